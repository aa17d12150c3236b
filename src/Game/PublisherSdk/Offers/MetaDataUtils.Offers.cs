using CoachHop.Game.Foundation;

namespace CoachHop.Game.PublisherSdk;

// Remembers which offers the player has seen and bought.
public static partial class MetaDataUtils
{
    internal const string LastOffersKey = "hadrix_last_X_offers", SessionOffersKey = "hadrix_session_last_X_offers";
    internal const string OfferCountsKey = "hadrix_offer_counts", FirstOffersKey = "hadrix_first_offer_timestamps";
    internal const string PurchasedOffersKey = "hadrix_purchased_offers";

    internal static List<T> Get<T>(string key) => Stored.GetRecord<List<T>>(key);

    /// <summary>Notes that an offer was shown.</summary>
    public static void AddOffer(DesignedOffer offer)
    {
        foreach (var key in (ReadOnlySpan<string>)[LastOffersKey, SessionOffersKey])
            Change<DesignedOffer>(key, last =>
            {
                last.Add(offer.WithoutLook());
                last.RemoveRange(0, Math.Max(0, last.Count - MaxHistoryLength));
            });
        Change<OfferCounts>(OfferCountsKey, counts =>
        {
            if (counts.Find(known => known.key == offer.offer_name) is not { } count)
                counts.Add(count = new() { key = offer.offer_name });
            count.count++;
        });
        Change<FirstOfferTimestamp>(FirstOffersKey, first =>
        {
            if (!first.Exists(known => known.key == offer.offer_name))
                first.Add(new() { key = offer.offer_name, timestamp = Utils.Timestamp() });
        });
    }

    /// <summary>Notes that the player has bought an offer.</summary>
    public static void AddPurchasedOffer(string offerName) => Change<string>(PurchasedOffersKey, all => all.Add(offerName));

    static void Change<T>(string key, Action<List<T>> change)
    {
        var list = Get<T>(key);
        change(list);
        Stored.SetRecord(key, list);
    }
}
