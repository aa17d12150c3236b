namespace CoachHop.Game.PublisherSdk;

/// <summary>Compares versions of the game, and names the version of its requests to the services.</summary>
public static partial class VersionCheckUtils
{
    /// <summary>The version of the requests to the services. Raise it when the requests change in a way that matters there.</summary>
    public const string QuarvelVersion = "1.0.0";
}
