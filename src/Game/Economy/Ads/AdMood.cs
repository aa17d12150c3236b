namespace CoachHop.Game.Economy;

/// <summary>How the service of our own ads answers, for trying out what the game makes of it.</summary>
public enum AdMood
{
    Usual,

    /// <summary>It takes longer than anybody waits.</summary>
    Late,

    /// <summary>It has ads, but can't show them.</summary>
    Fails,

    /// <summary>It takes every order and answers none.</summary>
    Silent,
    Offline,

    /// <summary>It shows ads, and never says that one was closed.</summary>
    Forgetful,
}
