using CoachHop.Art;

namespace CoachHop.Game.Play;

public static class LevelPause
{
    /// <summary>Pauses the level while the page is open. In the menu this does nothing.</summary>
    public static Page PauseLevel(this Page page, PauseReason reason)
    {
        page.Opened += () => Manager.instance?.Pause(reason);
        page.Closed += () => Manager.instance?.Resume(reason);
        return page;
    }
}
