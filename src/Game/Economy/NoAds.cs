using CoachHop.Engine;
using CoachHop.Game.Board;
using CoachHop.Game.Foundation;
using CoachHop.Game.PublisherSdk;

namespace CoachHop.Game.Economy;

/// <summary>The end of advertising that players can buy: for good, or for a day.</summary>
public static class NoAds
{
    const string Owned = "PlayerNoAds", Timed = "timed_ADS", End = "time_88";

    static Preferences Stored => World.Current.Preferences;
    static DateTime Now => World.Current.Clock.UtcNow;

    public static bool IsOwned => Stored.GetFlag(Owned);

    /// <summary>It lasts for a day only.</summary>
    public static bool IsTimed => IsOwned && Stored.GetFlag(Timed);

    public static TimeSpan Left => Stored.GetMoment(End, Now) - Now;

    /// <summary>Where no ad can interrupt the player, nothing is sold that would end them.</summary>
    public static bool IsForSale => !IsOwned && AdManager.instance is { hasNoAds: false };

    /// <summary>It's offered outside the shop, too: to players who have seen the game, as soon as ads can interrupt them.</summary>
    public static bool IsOffered => IsForSale && LevelManager.CurrentLevel > 1 && AdManager.instance!.canShowInter;

    /// <summary>New players are offered a day for little money.</summary>
    public static bool IsDayForSale => IsForSale && RemoteConfig.GetInstance().GetRecord<NoAdsDays>("NoAds24Days") is var days
        && DaysHere > days.startDay && DaysHere < days.endDay;

    /// <summary>Days since the first start.</summary>
    public static double DaysHere => (World.Current.Clock.Now - StoredPreferencesManager.FirstStart).TotalDays;

    public static void GrantForever()
    {
        Stored.SetFlag(Owned, true);
        Stored.SetFlag(Timed, false);
    }

    /// <summary>A further day follows the one that runs. Whoever has it for good keeps it.</summary>
    public static void GrantDay()
    {
        if (IsOwned && !IsTimed)
            return;
        var from = IsTimed && Left > TimeSpan.Zero ? Now + Left : Now;
        Stored.SetFlag(Owned, true);
        Stored.SetFlag(Timed, true);
        Stored.SetMoment(End, from.AddDays(1));
    }

    /// <summary>Ends a day that is over, also one that has ended while the game was closed.</summary>
    public static void Settle()
    {
        if (!IsTimed || Left > TimeSpan.Zero)
            return;
        Stored.SetFlag(Owned, false);
        Stored.SetFlag(Timed, false);
    }
}

/// <summary>The days after the first start between which a day without ads is on offer.</summary>
public sealed class NoAdsDays
{
    public int startDay = 1, endDay = 7;
}
