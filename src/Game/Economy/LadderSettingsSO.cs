namespace CoachHop.Game.Economy;

/// <summary>When the ladder offer runs: two versions take turns, each in its own weekly window. Weekdays count from Sunday, 0.</summary>
public sealed class LadderSettingsSO
{
    public bool IsActive;
    public int UnlockLevel;

    /// <summary>The version that the first window prefers.</summary>
    public int Version;

    public int twistyStartDay = 5;
    public int twistyStartHour = 8;

    /// <summary>
    /// Length of version 0's window; with none it never runs. The same holds for <see cref="fortuneDays"/> and version 1.
    /// </summary>
    public int twistyDays = 3;

    public int fortuneStartDay = 1;
    public int fortuneStartHour = 8;
    public int fortuneDays = 4;
}
