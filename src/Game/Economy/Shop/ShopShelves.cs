using CoachHop.Art;
using CoachHop.Engine;
using CoachHop.Game.Events;
using CoachHop.Game.Flow;
using CoachHop.Game.Foundation;

namespace CoachHop.Game.Economy;

/// <summary>
/// The goods in the shop, in as many columns as fit into the window. A card disappears as soon as the player can't buy its product any
/// more, even while the shop is open.
/// </summary>
public sealed class ShopShelves : Component
{
    public const float Gap = 26;

    const int MaxColumns = 3;

    static readonly Tone[] tones = [Tone.Purple, Tone.Blue, Tone.Green, Tone.Pink, Tone.Orange];

    SceneObject[] columns = [];
    Routine? stocking;

    /// <summary>The content of the shop's scroll view, which holds the columns.</summary>
    public SceneObject ScrollContent { get; set; } = null!;

    public bool AreStocked => stocking is { IsRunning: false };

    static ProductList Products => Assets.Products;

    int FittingColumnCount => Math.Clamp((int)(World.View.Size.X / (OfferCard.Width + Gap)), 1, MaxColumns);

    /// <summary>The shortest column, which gets the next card.</summary>
    SceneObject ShortestColumn => columns.MinBy(column => column.Box!.Size.Y)!;

    protected override void OnCreate()
    {
        Build();
        stocking = StartRoutine(Stock());
    }

    protected override void OnFrame()
    {
        if (columns.Length == FittingColumnCount)
            return;
        var view = ScrollContent.GetAbove<ScrollView>()!;
        var position = view.Position;
        stocking!.Stop();
        Build();
        // The width of the window has changed, so the shop needs more or fewer columns. All goods are added in this frame, because the
        // player may be looking at the shop. Otherwise it would be empty for a moment, and then show its top.
        var shelves = Stock();
        while (shelves.MoveNext()) { }
        view.Position = position;
    }

    void Build()
    {
        ScrollContent.DestroyChildren();
        Ui.Element(ScrollContent, "Room", OfferCard.Width, 40);
        var row = Ui.Row(ScrollContent, Gap);
        row.Get<Layout>()!.Align = new(0.5f, 1);
        columns = [.. Enumerable.Range(0, FittingColumnCount).Select(_ => Ui.Column(row, Gap))];
        Ui.Element(ScrollContent, "Room", OfferCard.Width, MenuTabs.CoveredHeight);
    }

    /// <summary>Adds the goods one after the other over several frames, so that no frame takes long.</summary>
    IEnumerator<Wait> Stock()
    {
        PassOffer.AddCard(ShortestColumn);
        yield return Wait.Frame;
        OfferPages.AddSeasonCard(ShortestColumn);
        foreach (var (i, shelf) in Products.shop.Index())
        {
            var usual = Find(shelf.product);
            var withAds = Find(shelf.whileAdsRun);
            var place = ShortestColumn;
            var tone = tones[i % tones.Length];
            if (withAds != null)
                Put(place, withAds, tone, () => withAds.noAdsDay ? NoAds.IsDayForSale : NoAds.IsForSale);
            if (usual != null)
                Put(place, usual, tone, withAds == null ? null : () => !NoAds.IsForSale);
            yield return Wait.Frame;
        }
        CoinShop.AddPacks(ShortestColumn);
        yield return Wait.Frame;
        AddLives(ShortestColumn);
    }

    static void Put(SceneObject all, Product product, Tone tone, Func<bool>? holds)
    {
        var card = OfferCard.Bundle(all, product, tone);
        if (holds != null)
            card.ShowWhile(holds);
        if (product.counter != "")
            ShowStarterCount(card);
    }

    /// <summary>
    /// Adds a card with the player's lives. Unless lives are full or unlimited, the card has a button that opens the lives page.
    /// </summary>
    static void AddLives(SceneObject all)
    {
        var hearts = NoADSControl.instance!.heartControl;
        var card = Ui.Tile(all, OfferCard.Width, 200, Tone.Red);
        Ui.Icon(card, Icon.EndlessHeart, 140).At(120, 4, 0).ShowWhile(() => hearts.IsUnlimited);
        var heart = Ui.Icon(card, Icon.Heart, 140).At(120, 4, 0).ShowWhile(() => !hearts.IsUnlimited).Owner;
        Ui.Label(heart, " ", style: TextStyles.On(Tone.Red, 68)).In(120, 90).At(0, 6).BindText(() => $"{hearts.Count}");
        Ui.Label(card, " ", style: TextStyles.On(Tone.Red, 50)).In(380, 80).At(400, 4, 0).ShowWhile(() => hearts.NeedsHearts)
            .BindText(() => hearts.TimeText);
        Ui.Button(card, "More lives", Tone.Green, hearts.OpenPanel, 320, 124).At(-200, 4, 1).ShowWhile(() => hearts.NeedsHearts);
        Ui.Label(card, " ", style: TextStyles.On(Tone.Red, 50)).In(700, 80).At(570, 4, 0).ShowWhile(() => !hearts.NeedsHearts)
            .BindText(() => hearts.IsUnlimited ? $"Endless lives for {hearts.TimeText}" : "Your lives are full");
    }

    static Product? Find(string offer)
    {
        var id = BundlePacksData.ProductIdOf(offer);
        return Catalogue.Has(id) ? Product.Find(id) : null;
    }

    /// <summary>Shows on a card how many starter packs are left, and hides the card when there are none.</summary>
    static void ShowStarterCount(SceneObject card)
    {
        Ui.Label(card, " ", style: TextStyles.On(Tone.Purple, 36)).In(200, 50).At(-452, -56, 1, 1)
            .BindText(() => SessionOffers.StarterText);
        card.ShowWhile(() => SessionOffers.CanBuyStarter);
    }
}
