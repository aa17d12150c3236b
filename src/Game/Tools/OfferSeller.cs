/*
 * Carries an offer from the question to its payment. Ask stores the services' answer, and the
 * listener methods follow what happens to the offer on the screen. A purchase request starts a
 * payment with money, ads or coins, whose outcome goes to Accept or Cancel. These report it and
 * clear requestedOption, the state that the payments share: null means that nothing is being paid
 * for.
 */
using CoachHop.Art;
using CoachHop.Engine;
using CoachHop.Game.Board;
using CoachHop.Game.Economy;
using CoachHop.Game.PublisherSdk;

namespace CoachHop.Game.Tools;

/// <summary>
/// The game's part in offers that the publisher designs. It describes the player to the services, takes the payment, and gives the player
/// what was bought.
/// </summary>
sealed class OfferSeller : IOfferListener
{
    /// <summary>
    /// The answer is what the last Ask brought, and shownOffer is taken from it when an offer
    /// appears. A later Ask can thus replace the answer without changing the offer that Accept and
    /// Cancel report.
    /// </summary>
    DesignedOffer? answer, shownOffer;
    PurchaseOption? requestedOption;

    public OfferSeller()
    {
        var shop = VeskoPurchasing.Instance!;
        shop.OnPurchaseEvent += (product, _) =>
        {
            // Only the product that the offer's request waits for counts. Give isn't called on
            // this path: for money, this class just reports the purchase and closes the offer.
            if (requestedOption?.value == product)
                Accept();
        };
        shop.Store.Failed += (product, reason) =>
        {
            if (requestedOption?.value == product)
                Cancel($"{reason}");
        };
    }

    public string StatusText { get; private set; } = "Nothing asked yet";

    /// <summary>Called when offers can be requested.</summary>
    public Action? Ready { get; set; }

    /// <summary>Called when an offer is shown.</summary>
    public Action? Shown { get; set; }

    public void Ask(string triggerPoint) => Hadrix.IsOfferEligibleToShow(DescribePlayer(triggerPoint), offer =>
    {
        answer = offer;
        StatusText = offer switch
        {
            null => "Nobody has answered",
            { show: true } => $"Offered: {offer.offer_name}",
            _ => "There is no offer",
        };
    });

    public void OnLiveOpsReady() => Ready?.Invoke();

    public void OnLiveOpsOfferShown(IReadOnlyList<PurchaseOption> purchaseOptions)
    {
        shownOffer = answer;
        Shown?.Invoke();
    }

    public void OnLiveOpsOfferDismissed(IReadOnlyList<PurchaseOption> purchaseOptions) => (shownOffer, requestedOption) = (null, null);

    public void OnLiveOpsOfferPurchaseRequested(PurchaseOption purchaseOption)
    {
        requestedOption = purchaseOption;
        // The meaning of the value depends on the type: a product ID for "iap", the number of ads
        // for "rewarded", otherwise the price in coins. The "iap" case doesn't use the count.
        var count = int.TryParse(purchaseOption.value, out var number) ? number : 0;
        switch (purchaseOption.type)
        {
            case "iap":
                VeskoPurchasing.Instance!.OnPurchaseClicked(purchaseOption.value, "OFFER");
                break;
            case "rewarded":
                AdManager.instance!.StartRoutine(Watch(count));
                break;
            default:
                Sale.SellForCoins(count, Give, "Offer", () => Cancel("coins"));
                break;
        }
    }

    static OfferMetaData DescribePlayer(string triggerPoint)
    {
        var boosters = Enumerable.Range(0, 4).Select(slot => new InventoryItem
        {
            name = Booster.LongNameOf(slot), amount = NoADSControl.instance!.BoosterCount(slot)
        }).ToList();
        // Counts stored keys, not their values: two keys with this prefix make an iap_count of 2.
        var purchases = World.Current.Preferences.All.Keys.Count(key =>
            key.StartsWith(VeskoPurchasing.GrantedKeyPrefix, StringComparison.Ordinal));
        return new()
        {
            trigger_point = triggerPoint,
            inventory_items = boosters,
            currency_amount = new()
            {
                coin = (int)IAPController.Instance!.Money, health = NoADSControl.instance!.heartControl.Count,
                booster = boosters.Sum(item => item.amount)
            },
            total_stats = new()
            {
                iap_count = purchases, iap_ltv = LtvManager.GetInstance().IapLifetimeRevenue
            }
        };
    }

    /// <summary>
    /// Shows as many rewarded ads as the offer costs, and then gives its contents. If the player closes the offer meanwhile, no further ad
    /// is shown.
    /// </summary>
    IEnumerator<Wait> Watch(int films)
    {
        for (; films > 0; films--)
        {
            // Closing the offer clears requestedOption, which must end this wait too. Otherwise
            // the routine would go on waiting for an ad and then show it. The test below tells the
            // two cases apart.
            yield return Wait.Until(() => requestedOption == null || AdManager.instance!.RwReady());
            if (requestedOption == null)
                yield break;
            // Stays null until the ad's callback answers. With 3 ads to watch, the prize texts are
            // "3 to go", "2 to go" and "1 to go".
            bool? isWatched = null;
            AdManager.instance!.Event(answer => isWatched = answer, "Offer", LevelManager.CurrentLevel,
                prize: new(Icon.Gift, $"{films} to go"));
            yield return Wait.Until(() => isWatched != null);
            if (isWatched == false)
            {
                Cancel("film");
                yield break;
            }
        }
        Give();
    }

    void Give()
    {
        // The contents must be read before Accept, which clears requestedOption.
        var contents = Rewards.Sum(requestedOption!.offer_products.Select(product => Rewards.FromName(product.name, product.amount)));
        Rewards.Grant(contents, "Offer");
        Accept();
        RewardPage.Open(contents, reason: "Thank you! It's all yours.");
    }

    void Accept()
    {
        // The report and the status need shownOffer, so they come before the dismissal, whose
        // listener method clears it.
        Hadrix.OfferAcceptedEvent(shownOffer!.segment, requestedOption!.name, shownOffer.offer_name, shownOffer.offer_name);
        StatusText = $"Taken: {shownOffer.offer_name}";
        requestedOption = null;
        Hadrix.DismissOfferUI();
    }

    /// <summary>
    /// Does nothing without an open request, for example after a dismissal. It keeps shownOffer and
    /// doesn't dismiss the offer, so a new request for the same offer can still be reported.
    /// </summary>
    void Cancel(string reason)
    {
        if (requestedOption == null)
            return;
        Hadrix.OfferCanceledEvent(reason, shownOffer!.segment, requestedOption.name, shownOffer.offer_name, shownOffer.offer_name);
        StatusText = $"Not taken: {reason}";
        requestedOption = null;
    }
}
