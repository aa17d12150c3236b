using CoachHop.Engine;

namespace CoachHop.Game.PublisherSdk;

/// <summary>
/// What an offer is chosen by. The game says where it asks and what the player has; <see cref="Complete"/> adds what is counted here.
/// </summary>
public sealed class OfferMetaData : BaseData
{
    public Level level = new();
    public TotalStats total_stats = new();
    public List<DesignedOffer> offers = [];
    public List<InventoryItem> inventory_items = [];
    public CurrencyAmount currency_amount = new();
    public SessionStats session_stats = new();

    /// <summary>The moment of the game at which it asks.</summary>
    public string trigger_point = "";

    public List<FirstOfferTimestamp> first_offer_timestamps = [];
    public List<string> purchased_offers = [];
    public List<string>? purchased_products;
    public string subscription_type = "";
    public List<OfferCounts> offer_counts = [];

    internal void Complete(HadrixCore core)
    {
        var stored = World.Current.Preferences;
        level = new()
        {
            current = stored.GetInt("hadrix_current_level"), current_id = stored.GetString("hadrix_current_level_id"),
            last_played = stored.GetInt("hadrix_last_level"), last_id = stored.GetString("hadrix_last_level_id"),
            state = stored.GetString("hadrix_last_level_state"), status = stored.GetString("hadrix_last_X_levels_fail_count")
        };
        Count(total_stats, "hadrix_");
        Count(session_stats, "hadrix_session_");
        session_stats.playtime = Utils.Timestamp() - core.realSessionId;
        total_stats.playtime = core.timeSpend + session_stats.playtime;
        total_stats.session_count = MetaDataUtils.GetTotalSessionCount();
        total_stats.ad_ltv = stored.GetFloat("ltv_storage_key");
        session_stats.ad_ltv = MetaDataUtils.GetSessionAdLtv();
        session_stats.daily_session_count = stored.GetInt("hadrix_daily_session_count");
        session_stats.fail_count = stored.GetInt("hadrix_session_level_fail_count");
        session_stats.recurring_fail_count = stored.GetInt("hadrix_session_level_recurring_fail_count");

        offers = MetaDataUtils.Get<DesignedOffer>(MetaDataUtils.LastOffers);
        session_stats.list_of_offers = MetaDataUtils.Get<DesignedOffer>(MetaDataUtils.SessionOffers);
        first_offer_timestamps = MetaDataUtils.Get<FirstOfferTimestamp>(MetaDataUtils.FirstOffers);
        offer_counts = MetaDataUtils.Get<OfferCounts>(MetaDataUtils.OfferCounts);
        purchased_offers = MetaDataUtils.Get<string>(MetaDataUtils.PurchasedOffers);

        void Count(Stats stats, string keys)
        {
            stats.interstitial_count = stored.GetInt(keys + "TMB_Interstitial_watch_Counter");
            stats.rewarded_count = stored.GetInt(keys + "TMB_rewarded_watch_Counter");
            stats.level_start_count = stored.GetInt(keys + "level_start_count");
            stats.level_complete_count = stored.GetInt(keys + "level_complete_count");
        }
    }
}

/// <summary>The level that was started last, and the one that has ended last.</summary>
public sealed class Level
{
    public int current, last_played;
    public string state = "", status = "", current_id = "", last_id = "";
}

public class Stats
{
    public int interstitial_count, rewarded_count, iap_count;

    /// <summary>In milliseconds.</summary>
    public long playtime;

    public int level_start_count, level_complete_count;
    public float iap_ltv, ad_ltv, currency_transaction_amount;
    public int boss_level_started_count, boss_level_completed_count, challenge_level_started_count, challenge_level_completed_count;
}

public sealed class TotalStats : Stats
{
    public int session_count;
}

public sealed class SessionStats : Stats
{
    public int daily_session_count, fail_count, recurring_fail_count;
    public List<DesignedOffer> list_of_offers = [];
}

public sealed class InventoryItem
{
    public string name = "";
    public int amount, max_amount;
}

public sealed class CurrencyAmount
{
    public int health, coin, booster;
}

public sealed class FirstOfferTimestamp
{
    public string key = "";
    public long timestamp;
}

public sealed class OfferCounts
{
    public string key = "";
    public int count;
}
