using CoachHop.Game.Foundation;
using CoachHop.Game.PublisherSdk;

namespace CoachHop.Game.Economy;

/// <summary>Lets players get boosters for watching rewarded ads. The settings can limit how many times a day.</summary>
public static class BoosterFilms
{
    static RemoteConfig Remote => RemoteConfig.GetInstance();

    /// <summary>Number of boosters that the player gets for one ad.</summary>
    public static int Gain => Math.Min(Remote.GetInt("non_buyer_booster_gain_amount", 3), Rewards.MaxAmount);

    /// <summary>How many times a day the player can get boosters for an ad; 0 means no limit.</summary>
    static int Limit => Remote.GetInt("non_buyer_booster_rewarded_daily_limit", 5);

    /// <summary>
    /// The last part of the keys under which the daily count is stored. If the settings change it, the count starts over for all players.
    /// </summary>
    static string Suffix => Remote.Get("non_buyer_prefs_override_key", "");

    static DailyAllowance Allowance => new("non_buyer_booster_rewarded_daily_count" + Suffix, "non_buyer_booster_date" + Suffix,
        Limit == 0 ? int.MaxValue : Limit);

    public static bool IsAnyLeft() => RemoteManager.canGetBoosterWithRewarded && Gain > 0 && Allowance.Left > 0;

    /// <summary>Whether the player can watch an ad for boosters now.</summary>
    public static bool HasFilm => IsAnyLeft() && AdManager.instance?.RwReady() == true;

    public static void Use() => Allowance.Use();
}
