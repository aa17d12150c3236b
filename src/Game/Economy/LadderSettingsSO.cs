namespace CoachHop.Game.Economy;

/// <summary>
/// When the ladder runs. Its two versions take turns, each in its own weekly window: `twisty` is version 0, `fortune` is version 1. The
/// start days are weekdays; 0 is Sunday.
/// </summary>
public sealed class LadderSettingsSO
{
    public bool IsActive;
    public int UnlockLevel;

    /// <summary>The version that comes first if both windows are open. After that, the versions take turns.</summary>
    public int Version;

    public int twistyStartDay = 5;
    public int twistyStartHour = 8;

    /// <summary>
    /// Days that the window of version 0 is open; 0 if this version never runs. <see cref="fortuneDays"/> is the same for version 1.
    /// </summary>
    public int twistyDays = 3;

    public int fortuneStartDay = 1;
    public int fortuneStartHour = 8;
    public int fortuneDays = 4;
}
