/*
 * Reads the badge settings from RemoteConfig, passing a default with isActive false and startLevel
 * 35.
 */
using CoachHop.Game.PublisherSdk;

namespace CoachHop.Game.Social;

public struct BadgeSettings
{
    public bool isActive;
    public int startLevel;

    public static BadgeSettings Get() => RemoteConfig.GetInstance().GetRecord("BadgeSettings", new BadgeSettings { startLevel = 35 });
}
