using CoachHop.Engine;

namespace CoachHop.Game.Flow;

/// <summary>Brings the player where he wants to go, but past nothing that waits for him.</summary>
public sealed partial class MainAnimation
{
    /// <summary>A tap so soon after another scene was the second half of a double tap there.</summary>
    const double Deaf = 0.4;

    /// <summary>Whoever has left before so many lessons would never see any, so the next one comes first.</summary>
    const int Patience = 2;

    /// <summary>What the player has tapped before the first popup could open.</summary>
    Action? tapped;

    double madeAt;

    /// <summary>
    /// Follows a tap at once, whatever still plays. While popups wait, the next one opens instead: whoever goes on would never see it. Lessons
    /// come again.
    /// </summary>
    public static void FollowTap(Action action)
    {
        var it = instance!;
        // What a lesson points at is there to be tapped.
        if (TutorialPanel.IsPlaying)
            action();
        else if (it.hasBegun)
            it.GoOn(action, Lessons.Missed < Patience ? MenuTurn.Beginning : MenuTurn.Reminder);
        else if (SceneWipe.IsAgain || World.Current.Clock.Time >= it.madeAt + Deaf)
            it.tapped = action;
    }

    /// <param name="last">Popups of a later turn don't keep the player.</param>
    void GoOn(Action action, MenuTurn last)
    {
        var tab = Tab;
        tapped = null;
        OpenWaiting();
        if (IsHere())
            LandAll();
        // What has landed may have brought another one.
        OpenWaiting();
        if (!IsHere())
            return;
        EventSystemActivated(true);
        action();
        if (World.Scenes.IsLeaving && functionList.Count > 0 && !World.Shared<Visit>().Contains(Lesson))
            Lessons.Missed++;

        // Nothing has opened, and the player is where he has tapped.
        bool IsHere() => !IsAnythingOpen && !World.Scenes.IsLeaving && Tab == tab;

        void OpenWaiting()
        {
            while (IsInStreet && IsHere() && functionList is [var next, ..] && next.Turn <= last)
                OpenNext();
        }
    }
}
