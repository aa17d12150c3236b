/*
 * Takes an offer from the services' answer to the screen and back. Show loads and builds an
 * OfferView and hands it Buy and Leave as callbacks, and DismissOfferUI closes it. The last built
 * view stays in its field even after closing, so IsOpen decides whether an offer is showing.
 */
namespace CoachHop.Game.PublisherSdk;

// Shows offers, one at a time. If a part of an offer can't be shown, none of it appears.
partial class HadrixLiveOpsManager
{
    OfferView? view;

    /// <summary>Whether an offer is being prepared.</summary>
    bool isLoading;

    internal void DismissOfferUI()
    {
        if (view is not { IsOpen: true } shown)
        {
            HadrixLog.LogError(Tag, "No canvas to destroy.");
            return;
        }
        Hadrix.OfferClosedEvent(shown.Offer.segment, shown.JoinedNames, shown.Offer.offer_name, shown.TriggerPoint);
        shown.Close();
    }

    internal void EnablePurchaseButtons() => view?.AllowPurchase(true);

    async Task Show(DesignedOffer offer, string triggerPoint)
    {
        if (isLoading || view is { IsOpen: true })
        {
            HadrixLog.Log(Tag, "There is already a shown offer!");
            return;
        }
        // Set before the first await, so that a second offer arriving during loading is turned
        // away.
        isLoading = true;
        try
        {
            var made = new OfferView(offer, triggerPoint, purchaseOptions, localPricingCache);
            await made.Load();
            await made.Build(Buy, Leave);
            view = made;
        }
        catch (Exception e)
        {
            HadrixLog.Log(Tag, $"UI Couldn't be shown in trigger point: {triggerPoint} Reason: {e.Message}");
            Hadrix.Event("offerui_not_shown", -1, Params.New().Set("error", e.Message).Set("trigger_point", triggerPoint));
            return;
        }
        finally
        {
            isLoading = false;
        }
        Hadrix.OfferListener?.OnLiveOpsOfferShown(view.Options);
        Hadrix.OfferShownEvent(offer, view.JoinedNames, triggerPoint);
    }

    void Buy(PurchaseOption option)
    {
        // Prevents a second purchase request until OfferCanceledEvent enables the buttons again.
        view!.AllowPurchase(false);
        Hadrix.OfferListener?.OnLiveOpsOfferPurchaseRequested(option);
    }

    void Leave()
    {
        // The listener is told only here: when the game calls DismissOfferUI itself,
        // OnLiveOpsOfferDismissed isn't called.
        Hadrix.OfferListener?.OnLiveOpsOfferDismissed(view!.Options);
        DismissOfferUI();
    }
}
