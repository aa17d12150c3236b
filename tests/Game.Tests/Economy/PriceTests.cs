using CoachHop.Engine;
using CoachHop.Game.Economy;
using CoachHop.Game.Foundation;
using CoachHop.Game.PublisherSdk;

namespace CoachHop.Game.Tests.Economy;

/// <summary>Rules for the shipped prices. New products have to follow them, too.</summary>
public sealed class PriceTests : IDisposable
{
    readonly TestWorld test = new();
    readonly SegmentedPayersSO bands;

    public PriceTests()
    {
        RemoteConfig.GetInstance().InitShipped();
        new SceneObject("Remote").Add<RemoteManager>();
        bands = RemoteConfig.GetInstance().GetRecord<SegmentedPayersSO>("segmented_payers_settings");
    }

    public void Dispose() => test.Dispose();

    static List<Product> Packs => [.. Assets.Products.coins.Select(id => Product.Find(id)!)];

    static float CoinsForDollar(Product product) => Bargain.Worth(product.contents) / product.price;

    [Fact]
    public void Every_product_is_sold_and_a_bundle_saves_20_to_50_percent()
    {
        // A product that can't be sold is logged as an error, which fails the test.
        Assert.Equal(Assets.Products.products.Count, Catalogue.All.Count);
        foreach (var product in Assets.Products.products)
        {
            Assert.DoesNotContain(bands.SegmentedPayers, band => (float)band.MinPurchaseAmount == product.price || (float)band.MaxPurchaseAmount == product.price);
            if (product.CurrentContents.CellCount > 1 && Bargain.Worth(product.CurrentContents.Rewards) > 0)
                Assert.True(Bargain.SavedPercent(product) is >= 20 and <= 50, $"{product.id} saves {Bargain.SavedPercent(product)} %.");
        }
    }

    /// <summary>
    /// To show how much a product saves, its price is compared with that of the coin packs that would pay for its contents. If a booster
    /// had an absurd price, that would be a huge number of packs.
    /// </summary>
    [Theory]
    [InlineData("2147483647")]
    [InlineData("1e20")]
    [InlineData("-1e9")]
    public void Remote_booster_prices_that_make_no_sense_do_not_change_what_products_save(string price)
    {
        List<int> savings = [.. Assets.Products.products.Select(Bargain.SavedPercent)];
        foreach (var booster in (string[])["Area", "Jump", "Split", "Undo", "Color"])
            RemoteConfig.GetInstance().Set($"Booster_{booster}_Price", price);
        Assert.Equal(savings, Assets.Products.products.Select(Bargain.SavedPercent));
    }

    [Fact]
    public void A_paid_step_of_the_ladder_offer_costs_half_of_what_its_contents_are_worth()
    {
        var steps = Assets.Products.products.Where(product => product.id.Contains("ladder", StringComparison.Ordinal)).ToList();
        Assert.Equal(6, steps.Count);
        Assert.All(steps, step => Assert.InRange(Bargain.SavedPercent(step), 49, 51));
        Assert.All(steps, step => Assert.True(Bargain.Worth(step.CurrentContents.Rewards) > Packs[0].contents.money));
    }

    [Fact]
    public void Dearer_packs_give_more_for_each_dollar_and_higher_segments_get_dearer_ones()
    {
        AssertRises(Packs);
        foreach (var pack in Assets.Products.packs)
        {
            var sizes = pack.BundlePacks.Select(id => Product.Find(id)!).ToList();
            AssertRises(sizes);
            Assert.Equal(Enumerable.Range(0, sizes.Count),
                sizes.Select(size => bands.SegmentedPayers.FindIndex(band => band.MinPurchaseAmount < size.price && size.price < band.MaxPurchaseAmount)));
        }

        static void AssertRises(List<Product> products) => Assert.All(products.Zip(products.Skip(1)), pair =>
            Assert.True(CoinsForDollar(pair.First) < CoinsForDollar(pair.Second), $"{pair.Second.id} gives less than {pair.First.id}."));
    }

    /// <summary>
    /// Compares each product that is always on sale with all mixes of other such products that don't cost more. Some products have a
    /// different size in each segment of players, so each segment is checked.
    /// </summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void No_mix_of_other_products_gives_the_contents_of_a_product_for_less(bool areAdsOn)
    {
        var products = Assets.Products;
        for (var segment = 0; segment < bands.SegmentedPayers.Count; segment++)
        {
            var goods = products.shop.Select(shelf => areAdsOn && shelf.whileAdsRun != "" ? shelf.whileAdsRun : shelf.product)
                .Where(name => name != "").Select(name => Product.Find(products.packs.Find(pack => pack.name == name)?.Of(segment) ?? name)!)
                .Where(product => product.counter == "" && !product.noAdsDay).Concat(Packs).ToList();
            foreach (var product in goods)
            {
                var others = goods.Where(other => other != product && other.price <= product.price).OrderByDescending(other => other.price).ToList();
                Assert.False(CanBeHad(Needs(product), product.noAds, Cents(product), others, 0), $"{product.id} costs too much in segment {segment}.");
            }
        }
    }

    static int Cents(Product product) => (int)MathF.Round(product.price * 100);

    static int[] Needs(Product product) => [.. RewardInfo.All.Select(reward => reward.AmountIn(product.contents))];

    /// <summary>
    /// Whether the products in the list, from index `next` on, can give everything that is still needed for at most `cents`.
    /// </summary>
    static bool CanBeHad(int[] needs, bool noAds, int cents, List<Product> from, int next)
    {
        if (!noAds && needs.All(need => need <= 0))
            return true;
        if (next == from.Count)
            return false;
        var product = from[next];
        var gives = Needs(from[next]);
        // With this many pieces, the product has covered every need that it can. More pieces would be useless.
        var most = needs.Zip(gives).Where(pair => pair is { First: > 0, Second: > 0 }).Select(pair => (pair.First + pair.Second - 1) / pair.Second)
            .Append(noAds && product.noAds ? 1 : 0).Max();
        for (var count = Math.Min(most, cents / Cents(product)); count >= 0; count--)
            if (CanBeHad([.. needs.Zip(gives, (need, give) => need - count * give)], noAds && !(product.noAds && count > 0),
                cents - count * Cents(product), from, next + 1))
                return true;
        return false;
    }
}
