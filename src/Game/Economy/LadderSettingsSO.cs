namespace CoachHop.Game.Economy;

/// <summary>
/// When the ladder runs. It has two versions with weekdays of their own: fields with `twisty` belong to version 0, those with `fortune` to
/// version 1. In the start days, 0 is Sunday.
/// </summary>
public sealed class LadderSettingsSO
{
    public bool IsActive;
    public int UnlockLevel;

    /// <summary>The version that comes first if both are scheduled for the same time. After that, the versions alternate.</summary>
    public int Version;

    public int twistyStartDay = 5;
    public int twistyStartHour = 8;

    /// <summary>Days for which version 0 runs each week; 0 if it never runs. <see cref="fortuneDays"/> is the same for version 1.</summary>
    public int twistyDays = 3;

    public int fortuneStartDay = 1;
    public int fortuneStartHour = 8;
    public int fortuneDays = 4;
}
