using CoachHop.Game.PublisherSdk;

namespace CoachHop.Game.Economy;

// Reports what each ad has earned: to the parts of the game that add up the revenue, and to other firms' services, such as analytics.
partial class TMBAdvertisementManager
{
    const string Mediation = "mediation", Currency = "USD";

    void LogRevenue(AdNews ad, string format)
    {
        var placement = format switch { TMBAdFormat.Interstitial => interstitial, TMBAdFormat.RewardedAd => rewarded, _ => null };
        placement?.Report("impression", ad.Network);
        Attribution.Current.TrackAdRevenue(Mediation, ad.Revenue, Currency, ad.Network, ad.Unit, ad.Placement, format,
            [("network_placement", ad.NetworkPlacement), ("creative_id", ad.Creative), .. placement?.Facts ?? []]);
        RevenueForwardingUtils.GetInstance().UpdateRevenue(ad.Revenue);
        LtvManager.GetInstance().UpdateRevenue((float)ad.Revenue);

        (string, object)[] impression = [("ad_platform", Mediation), ("ad_source", ad.Network), ("ad_unit_name", ad.Unit),
            ("ad_format", format), ("value", ad.Revenue), ("currency", Currency)];
        SendEvent(EventReceiver.AnalyticsService, "ad_impression", impression);
        SendEvent(EventReceiver.AnalyticsService, "custom_ad_impression", impression);
        SendEvent(EventReceiver.SocialNetwork, "AdImpression", ("value", (float)ad.Revenue), ("currency", Currency));
        SendEvent(EventReceiver.ParentFirm, "ad_revenue", ("unit", ad.Unit), ("placement", placement?.Id ?? ""),
            ("format", NumberOf(format)), ("network", ad.Network), ("network_placement", ad.NetworkPlacement), ("revenue", ad.Revenue),
            ("precision", ad.RevenuePrecision));
        ImpressionPaid?.Invoke(ad.Revenue);
    }

    /// <summary>Returns the number for a kind of ad in reports to the publisher's parent firm.</summary>
    static int NumberOf(string format) =>
        format switch { TMBAdFormat.Banner => 1, TMBAdFormat.Interstitial => 2, TMBAdFormat.RewardedAd => 3, _ => 0 };

    static void SendEvent(EventReceiver receiver, string name, params (string, object)[] parameters) =>
        EventSink.Current.Add(new(receiver, name, null, null, parameters));
}
