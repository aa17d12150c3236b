using CoachHop.Game.Art;

namespace CoachHop.Game.Play;

public static class LevelPause
{
    /// <summary>Holds the level for as long as the panel is open. In the menu there is none to hold.</summary>
    public static Panel Holding(this Panel panel, PauseReason reason)
    {
        panel.Opened += () => Manager.instance?.Pause(reason);
        panel.Closed += () => Manager.instance?.Resume(reason);
        return panel;
    }
}
