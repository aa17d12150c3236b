namespace CoachHop.Game.Economy;

/// <summary>The settings for rewarded ads that let the player continue a level after its time has run out.</summary>
public sealed class TimeoutSettings
{
    public bool isActive;
    public int unlockLevel;

    /// <summary>Seconds added to the level's clock.</summary>
    public int rewardedTime;

    /// <summary>How often a day a player can continue in this way.</summary>
    public int maxCount;
}
