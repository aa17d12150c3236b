using CoachHop.Engine;
using CoachHop.Game.Art;
using CoachHop.Game.EventsProgression;
using CoachHop.Game.Flow;
using CoachHop.Game.Foundation;

namespace CoachHop.Game.Economy;

/// <summary>The menu's shop. What players own or can't use leaves it while it is open.</summary>
public static class ShopPage
{
    /// <summary>Two starter packs for every player. A late answer of the store can make it three.</summary>
    const int StarterPacks = 2;

    /// <summary>Shelves that the player sees at once.</summary>
    const int InSight = 4;

    static readonly Tone[] tones = [Tone.Purple, Tone.Blue, Tone.Green, Tone.Pink, Tone.Orange];

    static ProductList Products => Assets.Products;

    public static void InMenu() => MenuTabs.Add(MenuTab.Shop, Icon.Shop, "Shop", Fill);

    static void Fill(SceneObject page)
    {
        const float head = 150;
        var size = page.Box!.Size;
        Ui.Label(page, "Shop", style: Letters.On(Tone.Blue, 88)).At(0, -36, 0.5f, 1);
        Ui.Label(page, "Practice shop. Nothing is ever charged.", style: Letters.On(Tone.Blue, 38)).At(0, -108, 0.5f, 1);
        var all = Ui.Scroll(page, size.X, size.Y - head, 26);
        all.Parent!.At(0, (size.Y - head) / 2, 0.5f, 0);
        Ui.Element(all, "Room", OfferCard.Width, 14);
        all.Box!.Start(Stock(all));
    }

    /// <summary>Puts up a shelf in each frame, so that none takes long.</summary>
    static IEnumerator<Wait> Stock(SceneObject all)
    {
        PassOffer.AddCard(all);
        var chest = 0;
        foreach (var (i, shelf) in Products.shop.Index())
        {
            var (usual, withAds) = (Find(shelf.product), Find(shelf.whileAdsRun));
            var tone = tones[i % tones.Length];
            var kind = usual is { Kinds: > 4 } ? chest++ / 2 : 0;
            if (withAds != null)
                Put(all, withAds, tone, kind, () => withAds.noAdsDay ? NoAds.IsDaySold : NoAds.IsSold);
            if (usual != null)
                Put(all, usual, tone, kind, withAds == null ? null : () => !NoAds.IsSold);
            if (i >= InSight)
                yield return Wait.Frame;
        }
        CoinShop.AddPacks(all);
        yield return Wait.Frame;
        AddLives(all);
        Ui.Element(all, "Room", OfferCard.Width, 30);
    }

    static void Put(SceneObject all, Product product, Tone tone, int chest, Func<bool>? holds)
    {
        var card = OfferCard.Bundle(all, product, tone, chest);
        if (holds != null)
            card.While(holds);
        if (product.counter != "")
            Count(card, product);
    }

    /// <summary>Shows the lives. As long as one is missing, a button leads to more of them.</summary>
    static void AddLives(SceneObject all)
    {
        var hearts = NoADSControl.instance!.heartControl;
        var card = Ui.Tile(all, OfferCard.Width, 200, Tone.Red);
        var heart = Ui.Icon(card, Icon.Heart, 140).At(120, 4, 0).Owner;
        Ui.Label(heart, " ", style: Letters.On(Tone.Red, 68)).In(120, 90).At(0, 6).Follow(() => $"{hearts.Count}");
        Ui.Label(card, " ", style: Letters.On(Tone.Red, 50)).In(380, 80).At(400, 4, 0).Follow(() => hearts.IsFull ? "All lives are here" : hearts.TimeText);
        Ui.Button(card, "More lives", Tone.Green, hearts.OpenPanel, 320, 124).At(-200, 4, 1).While(() => !hearts.IsFull);
    }

    static Product? Find(string offer) => BundlePacksData.Offered(offer) is var id && Catalogue.Has(id) ? Product.Find(id) : null;

    /// <summary>Says how many are left, and lets the card go with the last.</summary>
    static void Count(SceneObject card, Product product)
    {
        int Left() => StarterPacks - World.Current.Preferences.GetInt(product.counter);
        Ui.Label(card, " ", style: Letters.On(Tone.Purple, 36)).In(230, 50).At(-436, -56, 1, 1)
            .Follow(() => $"{Math.Max(0, Left())}/{StarterPacks} Available");
        card.While(() => Left() > 0);
    }
}
