using CoachHop.Art;
using CoachHop.Engine;
using CoachHop.Game.Foundation;
using CoachHop.Game.Play;
using CoachHop.Game.PublisherSdk;

namespace CoachHop.Game.Economy;

/// <summary>
/// The page that sells coins. It can open in front of another page, and closes after a purchase, so that the player is back where the coins
/// were missing.
/// </summary>
public static class CoinShop
{
    /// <summary>The scale of the cards, which are smaller than in the menu's shop.</summary>
    const float CardScale = 0.8f;

    /// <param name="needsCoins">Whether the page opens because the player had too few coins to pay for something.</param>
    public static void Open(bool needsCoins = false)
    {
        var page = Ui.Page(needsCoins ? "More coins needed" : "Coins", Tone.Green, Tone.Orange)
            .PauseLevel(PauseReason.Shop).CloseAfterPurchase();
        MoneyGauge.ShowWith(page, isShop: true);
        AddPacks(page.Body, CardScale);
        if (Product.Find(BundlePacksData.ProductIdOf("Shop")) is { } offer)
            OfferCard.Scaled(page.Body, CardScale, place => OfferCard.Bundle(place, offer, Tone.Purple));
        Ui.Label(page.Body, "Practice shop. Nothing is ever charged.", style: TextStyles.Plain(36, TextStyles.Pale));
        page.Open();
    }

    /// <summary>Adds all packs of coins side by side. The one with the most coins for the money is marked "BEST".</summary>
    public static void AddPacks(SceneObject parent, float scale = 1)
    {
        var ids = Assets.Products.coins.ToList();
        if (RemoteConfig.GetInstance().GetBool("GoldPacksAB", false))
            ids[0] = "tramloop_1500gold";
        var packs = ids.Where(Catalogue.Has).Select(id => Product.Find(id)!).ToList();
        var best = packs.MaxBy(pack => pack.CurrentContents.Rewards.money / Catalogue.PriceOf(pack.id));
        var grid = Ui.Grid(parent, 3, 0, 22 * scale);
        grid.Get<Layout>()!.CellSize = OfferCard.CoinsSize * scale;
        foreach (var (i, pack) in packs.Index())
            OfferCard.Scaled(grid, scale, place => OfferCard.Coins(place, pack, i, isBest: pack == best));
    }
}
