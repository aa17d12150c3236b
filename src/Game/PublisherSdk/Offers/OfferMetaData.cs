namespace CoachHop.Game.PublisherSdk;

/// <summary>
/// The data by which the services choose an offer. The caller fills in what the player owns, and where in the game the offer is requested.
/// <see cref="Complete"/> adds the numbers from <see cref="MetaDataUtils"/>.
/// </summary>
public sealed class OfferMetaData : BaseData
{
    public Level level = new();
    public TotalStats total_stats = new();
    public List<DesignedOffer> offers = [];
    public List<InventoryItem> inventory_items = [];
    public CurrencyAmount currency_amount = new();
    public SessionStats session_stats = new();

    /// <summary>The moment in the game at which an offer is requested.</summary>
    public string trigger_point = "";

    public List<FirstOfferTimestamp> first_offer_timestamps = [];
    public List<string> purchased_offers = [];
    public List<string>? purchased_products;
    public string subscription_type = "";
    public List<OfferCounts> offer_counts = [];

    internal void Complete(HadrixCore core)
    {
        level = MetaDataUtils.LevelSummary;
        MetaDataUtils.Fill(total_stats);
        MetaDataUtils.Fill(session_stats);
        session_stats.playtime = Utils.Timestamp() - core.realSessionId;
        total_stats.playtime = core.timeSpend + session_stats.playtime;

        offers = MetaDataUtils.Get<DesignedOffer>(MetaDataUtils.LastOffersKey);
        session_stats.list_of_offers = MetaDataUtils.Get<DesignedOffer>(MetaDataUtils.SessionOffersKey);
        first_offer_timestamps = MetaDataUtils.Get<FirstOfferTimestamp>(MetaDataUtils.FirstOffersKey);
        offer_counts = MetaDataUtils.Get<OfferCounts>(MetaDataUtils.OfferCountsKey);
        purchased_offers = MetaDataUtils.Get<string>(MetaDataUtils.PurchasedOffersKey);
    }
}

/// <summary>The level that was started last, and the level that was won or lost last.</summary>
public sealed class Level
{
    public int current, last_played;
    public string state = "", status = "", current_id = "", last_id = "";
}

public class Stats
{
    public int interstitial_count, rewarded_count, iap_count;

    /// <summary>Milliseconds that the player has played. Short absences during the current session are included.</summary>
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
