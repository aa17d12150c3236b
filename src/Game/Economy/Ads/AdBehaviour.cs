namespace CoachHop.Game.Economy;

/// <summary>How the game's own ad service behaves. Testers choose this to see how the game copes with a slow or faulty service.</summary>
public enum AdBehaviour
{
    Usual,

    /// <summary>Ads load slowly, and would appear only after the player has stopped waiting.</summary>
    Late,

    /// <summary>Ads can be loaded, but not shown.</summary>
    Fails,

    /// <summary>Ads can be loaded, but they never appear, and no failure is reported.</summary>
    Silent,
    Offline,

    /// <summary>Ads appear, but the service never reports that an ad is over.</summary>
    Forgetful,
}
