using CoachHop.Art;
using CoachHop.Engine;
using CoachHop.Game.Flow;
using CoachHop.Game.Foundation;

namespace CoachHop.Game.Economy;

/// <summary>
/// Adds the offers to the menu. Each has a sign and a page, and some pages open by themselves once after each start of the game.
/// </summary>
static class OfferPages
{
    public static void OnMenuBuilt()
    {
        foreach (var (offer, left) in SessionOffers.Running)
        {
            var sign = MenuSigns.Add(offer.SignName, offer.Icon, offer.Tone, () => Open(offer.Name), MenuSign.SmallScale)
                .WithTitle(offer.Product.name);
            if (left is { } time)
                sign.WithTimeLeft(time);
        }
        if (!ThisRun.TryMarkFirstTime("offers"))
            return;
        foreach (var name in SessionOffers.ChoosePopups(IsAvailable))
            MainAnimation.instance!.AddFunction(OpenerOf(name), PopupOrder.Offer);
    }

    /// <summary>
    /// Adds a card with the summer pack to the shop, if the player can buy the pack now. The card disappears as soon as the player can't
    /// any more.
    /// </summary>
    public static void AddSeasonCard(SceneObject shelf)
    {
        if (!SessionOffers.IsSeasonPackForSale)
            return;
        var card = OfferCard.Bundle(shelf, Offer.Season.Product, Offer.Season.Tone);
        Ui.Label(card, " ", style: TextStyles.On(Offer.Season.Tone, 36)).In(180, 50).At(-416, -54, 1, 1)
            .BindText(() => DateTimeHelper.FormatRemainingTime(SessionOffers.SeasonTimeLeft));
        card.ShowWhile(() => SessionOffers.IsSeasonPackForSale);
    }

    /// <summary>
    /// Whether an offer that <see cref="SessionOffers"/> doesn't know is available now. These are the ladder and the removal of ads, which
    /// have their own rules.
    /// </summary>
    static bool IsAvailable(string name) => name switch
    {
        LadderPage.Name => Ladder.CanClimb && LadderPage.IsIntroduced,
        NoAdsPage.Name => NoAds.IsOffered,
        _ => false
    };

    static Action OpenerOf(string name) => name switch
    {
        LadderPage.Name => LadderPage.Open,
        NoAdsPage.Name => NoAdsPage.Open,
        _ => () => Open(name)
    };

    /// <summary>Opens the page of an offer, if the offer is still running.</summary>
    static void Open(string name)
    {
        var (offer, left) = SessionOffers.Running.FirstOrDefault(it => it.Offer.Name == name);
        if (offer != null)
            Open(offer, left);
    }

    /// <param name="left">The time left for the countdown; null for no countdown.</param>
    public static void Open(Offer offer, TimeSpan? left)
    {
        var product = offer.Product;
        var page = Ui.TintedPage(product.name, offer.Tone).CloseAfterPurchase().Reported(offer.Name);
        Ui.Rays(page.PictureArea, 430, Ink.Mix(offer.Tone.Light, SkiaSharp.SKColors.White, 0.5f)).At(0, -20);
        Ui.Icon(page.PictureArea, offer.Icon, 350).At(0, -4).Owner.PopUp(0.2);
        if (left is { } time)
            Ui.Countdown(page.Body, time);
        OfferCard.Contents(page.Body, product, 190);
        if (offer == Offer.Starter)
            Ui.Label(page.Body, SessionOffers.StarterText, 42);
        var row = Ui.Element(page.Body, "Price", 840, 190);
        var saved = Bargain.SavedPercent(product);
        var button = Sale.MoneyButton(row, product.id, "popup", saved > 0 ? 470 : 560, 186).At(saved > 0 ? 30 : 0, 0);
        if (left != null)
            button.DisableAfter(left.Value);
        if (saved > 0)
        {
            // The old price belongs to the button, so that both appear together. Alone, the old price would look like the price to pay.
            Ui.OldPrice(button.Owner, () => VeskoPurchasing.Instance?.GetSeparatePrice(product) ?? "", 200,
                TextStyles.Plain(58, TextStyles.Pale)).At(-342, 0);
            Ui.Sticker(button.Owner, $"-{saved}%", size: 178).At(22, 0, 1);
        }
        page.Open();
    }
}
