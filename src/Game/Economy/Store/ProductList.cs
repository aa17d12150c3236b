using CoachHop.Game.Foundation;

namespace CoachHop.Game.Economy;

/// <summary>All products, and the order in which the shop shows them.</summary>
public sealed class ProductList
{
    public List<Product> products = [];
    public List<BundlePacksData> packs = [];

    /// <summary>The rows of the shop, from the top.</summary>
    public List<Shelf> shop = [];

    /// <summary>The packs of coins, from the smallest.</summary>
    public List<string> coins = [];
}

/// <summary>An offer that comes in several sizes. Which size a player sees depends on the prices of earlier purchases.</summary>
public sealed class BundlePacksData
{
    public string name = "";

    /// <summary>The id of the product for each size. The first one is for players in the lowest segment.</summary>
    public List<string> BundlePacks = [];

    /// <summary>
    /// Returns the product for players in a segment. If there are more segments than sizes, the highest segments get the last size.
    /// </summary>
    public string Of(int segment) => BundlePacks[Math.Clamp(segment, 0, BundlePacks.Count - 1)];

    /// <summary>
    /// Returns the id of the product that is sold in this run under the name of an offer in several sizes. Any other name is returned as it
    /// is, because it's already a product's id.
    /// </summary>
    public static string ProductIdOf(string name)
    {
        var pack = Assets.Products.packs.Find(pack => pack.name == name);
        if (pack == null)
            return name;
        var segment = SegmentationManager.Instance?.StartSegment ?? 0;
        return pack.Of(segment);
    }
}

/// <summary>
/// The product in one row of the shop. Players who see ads get <see cref="whileAdsRun"/>, and others get <see cref="product"/>. If a row
/// has only <see cref="product"/>, everybody gets it.
/// </summary>
public sealed class Shelf
{
    public string product = "", whileAdsRun = "";
}
