namespace CoachHop.Game.Economy;

/// <summary>What came of an ad that pays.</summary>
public enum TMBRewardedAdResult
{
    Failed,
    Skipped,
    Finished,
}

/// <summary>What an ad pays for, as analytics know it.</summary>
public enum RewardedAdCategory
{
    Upgrade,
    Cosmetic,
    Booster,
    Income,
    Gatcha,
    Level,
    Other,
}

/// <summary>Where in the game an ad that pays was asked for.</summary>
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

/// <summary>The moment at which an ad interrupts the game.</summary>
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
