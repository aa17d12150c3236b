using CoachHop.Engine;
using CoachHop.Game.Board;
using CoachHop.Game.Foundation;
using CoachHop.Game.PublisherSdk;

namespace CoachHop.Game.Economy;

/// <summary>The end of banners and interstitials, which players can buy forever or for a day. Rewarded ads stay.</summary>
public static class NoAds
{
    const string Owned = "PlayerNoAds", Timed = "timed_ADS", End = "time_88";

    static Preferences Stored => World.Current.Preferences;
    static DateTime Now => World.Current.Clock.UtcNow;

    public static bool IsOwned => Stored.GetFlag(Owned);

    /// <summary>Whether ads have ended only for a limited time.</summary>
    public static bool IsTimed => IsOwned && Stored.GetFlag(Timed);

    public static TimeSpan Left => Stored.GetMoment(End, Now) - Now;

    /// <summary>Whether the player can buy an end of ads: it isn't bought yet, and there are banners or interstitials to end.</summary>
    public static bool IsForSale => !IsOwned && AdManager.instance is { hasNoAds: false };

    /// <summary>
    /// Whether an end of ads is also offered outside the shop. Players must have won the first level, and any time without interstitials on
    /// the first day must be over.
    /// </summary>
    public static bool IsOffered => IsForSale && LevelManager.CurrentLevel > 1 && AdManager.instance!.canShowInter;

    /// <summary>
    /// Whether the player can also buy a single day without ads. Only new players can, on the days that <see cref="NoAdsDays"/> sets.
    /// </summary>
    public static bool IsDayForSale => IsForSale && RemoteConfig.GetInstance().GetRecord<NoAdsDays>("NoAds24Days") is var days
        && DaysHere > days.startDay && DaysHere < days.endDay;

    /// <summary>Days since the first start.</summary>
    public static double DaysHere => (World.Current.Clock.Now - StoredPreferencesManager.FirstStart).TotalDays;

    public static void GrantForever()
    {
        Stored.SetFlag(Owned, true);
        Stored.SetFlag(Timed, false);
    }

    /// <summary>
    /// Ends ads for a day. If they have already ended for a time, the day is added to that; if they have ended forever, nothing changes.
    /// </summary>
    public static void GrantDay()
    {
        if (IsOwned && !IsTimed)
            return;
        var from = IsTimed && Left > TimeSpan.Zero ? Now + Left : Now;
        Stored.SetFlag(Owned, true);
        Stored.SetFlag(Timed, true);
        Stored.SetMoment(End, from.AddDays(1));
    }

    /// <summary>Brings ads back when the paid time without them is over, even if it ended while the game was closed.</summary>
    public static void Settle()
    {
        if (!IsTimed || Left > TimeSpan.Zero)
            return;
        Stored.SetFlag(Owned, false);
        Stored.SetFlag(Timed, false);
    }
}

/// <summary>When a day without ads is for sale, in days since the first start.</summary>
public sealed class NoAdsDays
{
    public int startDay = 1, endDay = 7;
}
