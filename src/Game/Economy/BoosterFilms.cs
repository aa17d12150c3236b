using CoachHop.Game.Foundation;
using CoachHop.Game.PublisherSdk;

namespace CoachHop.Game.Economy;

/// <summary>Boosters that can be had for watching ads instead of for coins, some times a day.</summary>
public static class BoosterFilms
{
    static RemoteConfig Remote => RemoteConfig.GetInstance();

    /// <summary>Boosters for one ad.</summary>
    public static int Gain => Math.Min(Remote.GetInt("non_buyer_booster_gain_amount", 3), Rewards.Most);

    /// <summary>0 sets no limit.</summary>
    static int Limit => Remote.GetInt("non_buyer_booster_rewarded_daily_limit", 5);

    /// <summary>Another suffix gives every player a fresh day.</summary>
    static string Suffix => Remote.Get("non_buyer_prefs_override_key", "");

    static Daily Today => new("non_buyer_booster_rewarded_daily_count" + Suffix, "non_buyer_booster_date" + Suffix,
        Limit == 0 ? int.MaxValue : Limit);

    public static bool IsAnyLeft() => RemoteManager.canGetBoosterWithRewarded && Gain > 0 && Today.Left > 0;

    /// <summary>One can be had for a film right now.</summary>
    public static bool HasFilm => IsAnyLeft() && AdManager.instance?.RwReady() == true;

    public static void Use() => Today.Use();
}
