using CoachHop.Game.Foundation;
using CoachHop.Game.PublisherSdk;
using static CoachHop.Game.Foundation.EventState;

namespace CoachHop.Game.Economy;

// Reports of purchases for analytics.
partial class VeskoPurchasing
{
    /// <summary>The player's segments and league, for the events that report them.</summary>
    static Params CommonParameters()
    {
        var segments = SegmentationManager.Instance;
        return Params.New().Set("current_segmnet", segments?.CurrentSegment ?? 0).Set("last_segmnet", segments?.LastSegment ?? 0)
            .AddLeague();
    }

    Params CommonParameters(string product) => CommonParameters().Set("product", product).Set("IapSource", purchaseFrom);

    static void ReportRestore(string name)
    {
        Hadrix.Event(name, StoredLevel, CommonParameters(), LevelId);
        VeskoEvent.AnalyticsServiceEvent(name);
    }

    void Report(string name, string product, string? reason = null)
    {
        var parameters = CommonParameters(product);
        if (reason != null)
            parameters.Set("reason", reason);
        Hadrix.Event(name, StoredLevel, parameters, LevelId);
        if (reason == null)
        {
            VeskoEvent.AnalyticsServiceEvent(name, ("product", product));
            return;
        }
        // This isn't a mistake: here, the product's id is both the key and the value.
        VeskoEvent.AnalyticsServiceEvent(name, (product, product), ("reason", reason));
    }

    void ReportPurchase(string product)
    {
        // A float can't hold most prices exactly, so the price is rounded to cents.
        var dollars = Math.Round((decimal)Catalogue.PriceOf(product), 2);
        var paid = StorePriceOf(product, false);
        Hadrix.Event("attribution_event", StoredLevel, Params.New().Set("token", Catalogue.TokenOf(product))
            .Set("revenue", (double)(paid?.Amount ?? dollars)).Set("currency", paid?.Currency ?? "USD"));
        AdManager.instance?.IAP_LTV_Check();
        Hadrix.Transaction("iap_item", StoredLevel, -(long)dollars, 0, product);
        Hadrix.Event("iap_item_purchased", StoredLevel, CommonParameters(product).Set("price", (double)dollars), LevelId);
        // This isn't a mistake: here, too, the product's id is both the key and the value.
        VeskoEvent.AnalyticsServiceEvent("iap_item_purchased", (product, product), ("price", (double)dollars));
        if (product == "tramloop_1kgold")
            VeskoEvent.AnalyticsServiceEvent($"{product}_purchased");
    }
}
