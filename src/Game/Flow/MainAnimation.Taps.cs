using CoachHop.Engine;

namespace CoachHop.Game.Flow;

// Taps that lead out of the menu: popups that wait come first.
public sealed partial class MainAnimation
{
    /// <summary>
    /// Seconds for which a new menu ignores taps that lead out of it. They may be the second half of a double tap in the scene before.
    /// </summary>
    const double Deaf = 0.4;

    /// <summary>
    /// Number of visits that the player can leave before a lesson opens. After that, the next lesson comes before the tap is followed: a
    /// hurried player would otherwise never see one.
    /// </summary>
    const int Patience = 2;

    /// <summary>The action of a tap that came before the first popup could open.</summary>
    Action? tapped;

    double madeAt;

    /// <summary>
    /// Follows a tap without waiting for the end of an animation. If popups wait, the next one opens instead, because a player who leaves
    /// would miss it. Lessons usually wait for another visit.
    /// </summary>
    public static void FollowTap(Action action)
    {
        var it = instance!;
        // During a lesson, the player is meant to tap what it points at.
        if (TutorialPanel.IsPlaying)
            action();
        else if (it.hasBegun)
            it.GoOn(action, Lessons.Missed < Patience ? MenuTurn.Beginning : MenuTurn.Reminder);
        else if (SceneWipe.IsAgain || World.Current.Clock.Time >= it.madeAt + Deaf)
            it.tapped = action;
    }

    /// <param name="last">The last turn whose popups come before the tap.</param>
    void GoOn(Action action, MenuTurn last)
    {
        var tab = Tab;
        tapped = null;
        OpenWaiting();
        if (IsHere())
            LandAll();
        // The rewards that have landed may have added another popup.
        OpenWaiting();
        if (!IsHere())
            return;
        EventSystemActivated(true);
        action();
        if (World.Scenes.IsLeaving && functionList.Count > 0 && !World.Shared<Visit>().Contains(Lesson))
            Lessons.Missed++;

        // Whether nothing has opened, and the player is still in the tab of the tap.
        bool IsHere() => !IsAnythingOpen && !World.Scenes.IsLeaving && Tab == tab;

        void OpenWaiting()
        {
            while (IsInStreet && IsHere() && functionList is [var next, ..] && next.Turn <= last)
                OpenNext();
        }
    }
}
