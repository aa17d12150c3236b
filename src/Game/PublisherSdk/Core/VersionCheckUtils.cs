namespace CoachHop.Game.PublisherSdk;

/// <summary>
/// Compares versions of the game. Also contains the version of the format in which the game sends requests to the services.
/// </summary>
public static partial class VersionCheckUtils
{
    /// <summary>
    /// The version of the format in which the game sends requests to the services. Raise it when the format changes in a way that the
    /// services must know.
    /// </summary>
    public const string QuarvelVersion = "1.0.0";
}
