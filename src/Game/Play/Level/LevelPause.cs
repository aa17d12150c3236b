using CoachHop.Art;

namespace CoachHop.Game.Play;

public static class LevelPause
{
    /// <summary>Holds the level for as long as the page is open. In the menu there is none to hold.</summary>
    public static Page Holding(this Page page, PauseReason reason)
    {
        page.Opened += () => Manager.instance?.Pause(reason);
        page.Closed += () => Manager.instance?.Resume(reason);
        return page;
    }
}
