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

/// <summary>An offer in several sizes. The segment of the player decides which size is on offer.</summary>
public sealed class BundlePacksData
{
    public string name = "";

    /// <summary>The products of the sizes, from the lowest segment to the highest.</summary>
    public List<string> BundlePacks = [];

    /// <summary>Returns the product for a segment. Segments beyond the last size get the last size.</summary>
    public string Of(int segment) => BundlePacks[Math.Clamp(segment, 0, BundlePacks.Count - 1)];

    /// <summary>
    /// Returns the product that an offer sells in this run. A name that belongs to no offer in several sizes is returned as it is, because
    /// it's a product's id.
    /// </summary>
    public static string Offered(string name) =>
        Assets.Products.packs.Find(pack => pack.name == name)?.Of(SegmentationManager.Instance?.StartSegment ?? 0) ?? name;
}

/// <summary>
/// A row of the shop. Players who see ads find <see cref="whileAdsRun"/> in it, and others <see cref="product"/>. A row that has only
/// <see cref="product"/> shows it to everybody.
/// </summary>
public sealed class Shelf
{
    public string product = "", whileAdsRun = "";
}
