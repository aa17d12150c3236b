namespace CoachHop.Game.Economy;

/// <summary>How often a player may continue a level that ran out of time by watching an ad, and what it gives.</summary>
public sealed class TimeoutSettings
{
    public bool isActive;
    public int unlockLevel;

    /// <summary>Seconds added to the level's clock.</summary>
    public int rewardedTime;

    /// <summary>Continues a day.</summary>
    public int maxCount;
}
