using CoachHop.Engine;
using CoachHop.Game.Board;
using CoachHop.Game.Foundation;
using CoachHop.Game.PublisherSdk;

namespace CoachHop.Game.Economy;

/// <summary>The removal of banners and interstitials, which players can buy forever or for a day. Rewarded ads stay.</summary>
public static class NoAds
{
    const string OwnedKey = "PlayerNoAds", TimedKey = "timed_ADS", EndKey = "time_88";

    static Preferences Stored => World.Current.Preferences;
    static DateTime Now => World.Current.Clock.UtcNow;

    public static bool IsOwned => Stored.GetFlag(OwnedKey);

    /// <summary>Whether ads are removed only for a limited time.</summary>
    public static bool IsTimed => IsOwned && Stored.GetFlag(TimedKey);

    public static TimeSpan TimeLeft => Stored.GetMoment(EndKey, Now) - Now;

    /// <summary>Whether the player can pay to remove ads: they aren't removed yet, and the game shows banners or interstitials.</summary>
    public static bool IsForSale => !IsOwned && AdManager.instance is { hasNoAds: false };

    /// <summary>
    /// Whether the removal of ads is also offered outside the shop. The player must have won the first level. Settings can keep
    /// interstitials away from new players for up to a day, and that time must be over, too.
    /// </summary>
    public static bool IsOffered => IsForSale && LevelManager.CurrentLevel > 1 && AdManager.instance!.canShowInter;

    /// <summary>
    /// Whether the player can also buy a single day without ads. Only new players can, on the days that <see cref="NoAdsDays"/> sets.
    /// </summary>
    public static bool IsDayForSale
    {
        get
        {
            if (!IsForSale)
                return false;
            var days = RemoteConfig.GetInstance().GetRecord<NoAdsDays>("NoAds24Days");
            return DaysSinceInstall > days.startDay && DaysSinceInstall < days.endDay;
        }
    }

    /// <summary>Days since the player first started the game.</summary>
    public static double DaysSinceInstall => (World.Current.Clock.Now - StoredPreferencesManager.FirstStart).TotalDays;

    public static void GrantForever()
    {
        Stored.SetFlag(OwnedKey, true);
        Stored.SetFlag(TimedKey, false);
    }

    /// <summary>
    /// Removes ads for a day. If they are already removed for a time, adds the day to it. If they are removed forever, nothing changes.
    /// </summary>
    public static void GrantDay()
    {
        if (IsOwned && !IsTimed)
            return;
        var from = IsTimed && TimeLeft > TimeSpan.Zero ? Now + TimeLeft : Now;
        Stored.SetFlag(OwnedKey, true);
        Stored.SetFlag(TimedKey, true);
        Stored.SetMoment(EndKey, from.AddDays(1));
    }

    /// <summary>Brings ads back when the paid time without them is over, even if it ended while the game was closed.</summary>
    public static void EndIfExpired()
    {
        if (!IsTimed || TimeLeft > TimeSpan.Zero)
            return;
        Stored.SetFlag(OwnedKey, false);
        Stored.SetFlag(TimedKey, false);
    }
}

/// <summary>When players can buy a day without ads, in days since they first started the game.</summary>
public sealed class NoAdsDays
{
    public int startDay = 1, endDay = 7;
}
