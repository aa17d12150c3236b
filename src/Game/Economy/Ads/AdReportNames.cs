namespace CoachHop.Game.Economy;

/// <summary>The result of a rewarded ad.</summary>
public enum TMBRewardedAdResult
{
    Failed,
    Skipped,
    Finished,
}

/// <summary>The kind of reward that a rewarded ad gives, as analytics name it.</summary>
public enum RewardedAdCategory
{
    Upgrade,
    Cosmetic,
    Booster,
    Income,

    /// <summary>A random prize.</summary>
    Gatcha,

    Level,
    Other,
}

/// <summary>The part of the game in which the player chose a rewarded ad, as analytics name it.</summary>
public enum RewardedAdSource
{
    NormalLevel,
    Shop,
    SpecialLevel,
    Meta,
    IapStore,
    LiveEvent,
    Other,
}

/// <summary>The moment at which an interstitial comes, as analytics name it.</summary>
public enum InterstitialAdSource
{
    InLevel,
    LevelComplete,
    LevelFail,
    Restart,
    InMeta,
    InSideLoop,
    Other,
}
