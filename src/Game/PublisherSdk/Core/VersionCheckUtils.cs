namespace CoachHop.Game.PublisherSdk;

/// <summary>Versions of the game and of its side of the services.</summary>
public static partial class VersionCheckUtils
{
    /// <summary>Goes up when requests change in a way that the services must know of.</summary>
    public const string QuarvelVersion = "1.0.0";
}
