using CoachHop.Engine;

namespace CoachHop.Game.PublisherSdk;

/// <summary>Offers that the publisher designs from afar.</summary>
public static partial class Hadrix
{
    /// <summary>Who sells what offers promise.</summary>
    internal static IOfferListener? OfferListener => World.Current.Shared<Listener>().It;

    static HadrixLiveOpsManager LiveOps => HadrixLiveOpsManager.GetInstance();

    /// <summary>Asks whether there is an offer for the player now. If so, it appears by itself.</summary>
    /// <param name="callback">Told of the offer, or of none. It may never be told, so nothing must wait for it.</param>
    public static void IsOfferEligibleToShow(OfferMetaData offerMetaData, Action<DesignedOffer?> callback)
    {
        if (!HadrixLiveOpsManager.IsActive)
            HadrixLog.LogError("<OFFER>", "Live-Ops Tool Disabled");
        else if (Sender is { } core)
            LiveOps.OfferGenerateRequest(core, offerMetaData, callback);
    }

    /// <summary>Has somebody told of all offers from now on, and at once if these are ready already.</summary>
    public static void SetOfferListener(IOfferListener? offerListener)
    {
        World.Current.Shared<Listener>().It = offerListener;
        if (LiveOps.IsReady)
            offerListener?.OnLiveOpsReady();
    }

    public static void DismissOfferUI() => LiveOps.DismissOfferUI();

    /// <summary>The player has got what an offer sells.</summary>
    public static void OfferAcceptedEvent(string userSegment, string iapItemName, string offerName, string triggerPoint)
    {
        MetaDataUtils.AddPurchasedOffer(offerName);
        TellOffer("hadrix_offer_purchased", userSegment, iapItemName, offerName, triggerPoint);
    }

    /// <summary>Nothing came of it. The player can try again.</summary>
    public static void OfferCanceledEvent(string closeReason, string userSegment, string iapItemName, string offerName, string triggerPoint)
    {
        LiveOps.EnablePurchaseButtons();
        TellOffer("hadrix_offer_canceled", userSegment, iapItemName, offerName, triggerPoint, closeReason);
    }

    public static void OfferClosedEvent(string userSegment, string iapItemName, string offerName, string triggerPoint) =>
        TellOffer("hadrix_offer_closed", userSegment, iapItemName, offerName, triggerPoint);

    internal static void OfferShownEvent(DesignedOffer offer, string iapItemName, string triggerPoint)
    {
        MetaDataUtils.AddOffer(offer);
        TellOffer("hadrix_offer_shown", offer.segment, iapItemName, offer.offer_name, triggerPoint);
    }

    static void TellOffer(string type, string userSegment, string iapItemName, string offerName, string triggerPoint, string closeReason = "") =>
        Event(type, -1, Params.New().Set("userSegment", userSegment).Set("iapItemName", iapItemName).Set("closeReason", closeReason)
            .Set(offerName, triggerPoint));

    sealed class Listener
    {
        public IOfferListener? It;
    }
}
