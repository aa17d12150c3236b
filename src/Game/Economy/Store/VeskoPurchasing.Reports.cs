using CoachHop.Game.Foundation;
using CoachHop.Game.PublisherSdk;
using static CoachHop.Game.Foundation.EventState;

namespace CoachHop.Game.Economy;

/// <summary>What analytics hear of purchases.</summary>
partial class VeskoPurchasing
{
    Params Common(string product) => Params.New().Set("product", product).Set("IapSource", purchaseFrom).AddLeague();

    void Report(string name, string product, string? reason = null)
    {
        var parameters = Common(product);
        if (reason != null)
            parameters.Set("reason", reason);
        Hadrix.Event(name, StoredLevel, parameters, LevelId);
        (string, object)[] copy = reason == null ? [("product", product)] : [(product, product), ("reason", reason)];
        VeskoEvent.AnalyticsServiceEvent(name, copy);
    }

    void ReportPurchase(Product product)
    {
        Hadrix.Transaction("iap_item", StoredLevel, -(long)product.price, 0, product.id);
        Hadrix.Event("iap_item_purchased", StoredLevel, Common(product.id).Set("price", (double)product.price), LevelId);
        VeskoEvent.AnalyticsServiceEvent("iap_item_purchased", (product.id, product.id), ("price", (double)product.price));
    }
}
