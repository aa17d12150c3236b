using CoachHop.Engine;

namespace CoachHop.Game.Flow;

// Taps that lead out of the menu. Waiting popups are opened first.
public sealed partial class MainAnimation
{
    /// <summary>
    /// Seconds for which a new menu ignores taps that would lead out of it. Such a tap may be the second half of a double tap in the
    /// previous scene.
    /// </summary>
    const double TapDelay = 0.4;

    /// <summary>
    /// How many times the player can leave the menu while a lesson is still waiting. After that, the lesson opens first when the player
    /// taps to leave. Otherwise a hurried player would never see one.
    /// </summary>
    const int MaxMissedVisits = 2;

    /// <summary>The action of a button that was tapped before the first popup could open. It is postponed until then.</summary>
    Action? postponedTapAction;

    double creationTime;

    /// <summary>
    /// Carries out the action of a tap without waiting for animations to end. If a popup is waiting, it opens instead, because the player
    /// would miss it by leaving. Lessons usually wait for another visit to the menu.
    /// </summary>
    public static void RunTapAction(Action action)
    {
        var it = instance!;
        // During a lesson, the player is meant to tap the button at which the lesson points.
        if (TutorialPanel.IsPlaying)
            action();
        else if (it.hasBegun)
            it.LandAndRun(action, Lessons.MissedVisits < MaxMissedVisits ? PopupOrder.Invitation : PopupOrder.Reminder);
        else if (SceneWipe.IsSceneRebuilt || World.Current.Clock.Time >= it.creationTime + TapDelay)
            it.postponedTapAction = action;
    }

    /// <summary>
    /// Opens a scene that is only a detour from the menu, such as the pipe game. When the player comes back, the visit to the menu goes on,
    /// so no second invitation or lesson opens.
    /// </summary>
    public static void OpenSideScene(string name)
    {
        World.Current.Shared<Visit>().IsInterrupted = true;
        World.Current.Scenes.Load(name);
    }

    /// <param name="last">The last kind of popup that opens before the action is carried out.</param>
    void LandAndRun(Action action, PopupOrder last)
    {
        var tab = Tab;
        postponedTapAction = null;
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
            Lessons.MissedVisits++;

        // Whether nothing has opened, and the player is still in the tab of the tap.
        bool IsHere() => !IsAnythingOpen && !World.Scenes.IsLeaving && Tab == tab;

        void OpenWaiting()
        {
            while (IsInStreet && IsHere() && functionList is [var next, ..] && next.Order <= last)
                OpenNext();
        }
    }
}
