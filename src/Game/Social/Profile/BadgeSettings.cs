/*
 * Decides whether badges are available, from a remotely configured switch and the first level that
 * has them.
 */
using CoachHop.Game.Board;
using CoachHop.Game.PublisherSdk;

namespace CoachHop.Game.Social;

public struct BadgeSettings
{
    public bool isActive;
    public int startLevel;

    /// <summary>Whether badges are shown and can be won.</summary>
    public static bool IsOn => Get() is { isActive: true } settings && LevelManager.CurrentLevel >= settings.startLevel;

    /// <summary>
    /// The fallback leaves isActive false, so badges stay off without a remote record.
    /// </summary>
    public static BadgeSettings Get() => RemoteConfig.GetInstance().GetRecord("BadgeSettings", new BadgeSettings { startLevel = 35 });
}
