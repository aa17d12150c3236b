namespace CoachHop.Game.Economy;

/// <summary>The settings for rewarded ads that let the player continue a level after its time has run out.</summary>
public sealed class TimeoutSettings
{
    public bool isActive;
    public int unlockLevel;

    /// <summary>Seconds added to the level's clock.</summary>
    public int rewardedTime;

    /// <summary>How many times a day a player can continue a level by watching an ad.</summary>
    public int maxCount;
}
