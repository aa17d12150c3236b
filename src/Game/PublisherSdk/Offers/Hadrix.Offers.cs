using CoachHop.Engine;

namespace CoachHop.Game.PublisherSdk;

// Offers that the publisher designs outside the game.
public static partial class Hadrix
{
    /// <summary>The listener that sells the contents of offers; null if there is none.</summary>
    internal static IOfferListener? OfferListener => World.Current.Shared<Listener>().It;

    static HadrixLiveOpsManager LiveOps => HadrixLiveOpsManager.GetInstance();

    /// <summary>Asks the services for an offer that suits the player now. If there is one, it's shown automatically.</summary>
    /// <param name="callback">
    /// Called with the services' answer, or with null if the request fails. Don't wait for this call, because it doesn't always come: for
    /// example, not if the answer is empty or if the remote settings don't allow such offers.
    /// </param>
    public static void IsOfferEligibleToShow(OfferMetaData offerMetaData, Action<DesignedOffer?> callback)
    {
        if (!HadrixLiveOpsManager.IsActive)
            HadrixLog.LogError("<OFFER>", "Live-Ops Tool Disabled");
        else if (Sender is { } core)
            LiveOps.OfferGenerateRequest(core, offerMetaData, callback);
    }

    /// <summary>Sets the listener for all offers. If offers can be requested already, its `OnLiveOpsReady` is called immediately.</summary>
    public static void SetOfferListener(IOfferListener? offerListener)
    {
        World.Current.Shared<Listener>().It = offerListener;
        if (LiveOps.IsReady)
            offerListener?.OnLiveOpsReady();
    }

    public static void DismissOfferUI() => LiveOps.DismissOfferUI();

    /// <summary>Reports that the player has bought an offer and received its contents.</summary>
    public static void OfferAcceptedEvent(string userSegment, string iapItemName, string offerName, string triggerPoint)
    {
        MetaDataUtils.AddPurchasedOffer(offerName);
        ReportOffer("hadrix_offer_purchased", userSegment, iapItemName, offerName, triggerPoint);
    }

    /// <summary>Reports that the player hasn't bought an offer after all, and enables its purchase buttons again.</summary>
    public static void OfferCanceledEvent(string closeReason, string userSegment, string iapItemName, string offerName, string triggerPoint)
    {
        LiveOps.EnablePurchaseButtons();
        ReportOffer("hadrix_offer_canceled", userSegment, iapItemName, offerName, triggerPoint, closeReason);
    }

    public static void OfferClosedEvent(string userSegment, string iapItemName, string offerName, string triggerPoint) =>
        ReportOffer("hadrix_offer_closed", userSegment, iapItemName, offerName, triggerPoint);

    internal static void OfferShownEvent(DesignedOffer offer, string iapItemName, string triggerPoint)
    {
        MetaDataUtils.AddOffer(offer);
        ReportOffer("hadrix_offer_shown", offer.segment, iapItemName, offer.offer_name, triggerPoint);
    }

    static void ReportOffer(string type, string userSegment, string iapItemName, string offerName, string triggerPoint,
        string closeReason = "") =>
        Event(type, -1, Params.New().Set("userSegment", userSegment).Set("iapItemName", iapItemName).Set("closeReason", closeReason)
            .Set(offerName, triggerPoint));

    sealed class Listener
    {
        public IOfferListener? It;
    }
}
