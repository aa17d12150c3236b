/*
 * Keeps stored lists about offers under five keys. Hadrix.OfferShownEvent calls AddOffer, which
 * updates four of them, and OfferAcceptedEvent adds to the fifth through AddPurchasedOffer.
 * OfferMetaData.Complete reads them back with Get for the next offer request.
 */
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
        Change<DesignedOffer>(LastOffersKey, AddTo);
        Change<DesignedOffer>(SessionOffersKey, AddTo);
        Change<OfferCounts>(OfferCountsKey, counts =>
        {
            var count = counts.Find(known => known.key == offer.offer_name);
            if (count == null)
            {
                count = new() { key = offer.offer_name };
                counts.Add(count);
            }
            count.count++;
        });
        // Only the first showing sets a time, while the count above keeps growing: after three
        // showings the count is 3, and the time is still that of the first.
        Change<FirstOfferTimestamp>(FirstOffersKey, first =>
        {
            if (!first.Exists(known => known.key == offer.offer_name))
                first.Add(new() { key = offer.offer_name, timestamp = Utils.Timestamp() });
        });

        void AddTo(List<DesignedOffer> last)
        {
            last.Add(offer.WithoutLook());
            // Drops the oldest entries beyond MaxHistoryLength. In a shorter list the difference
            // is negative, which RemoveRange would reject, hence Math.Max.
            last.RemoveRange(0, Math.Max(0, last.Count - MaxHistoryLength));
        }
    }

    /// <summary>Notes that the player has bought an offer.</summary>
    public static void AddPurchasedOffer(string offerName) => Change<string>(PurchasedOffersKey, all => all.Add(offerName));

    /// <summary>
    /// The change is made to a list that was read from storage, and lasts only because SetRecord
    /// writes the whole list back.
    /// </summary>
    static void Change<T>(string key, Action<List<T>> change)
    {
        var list = Get<T>(key);
        change(list);
        Stored.SetRecord(key, list);
    }
}
