using CoachHop.Game.Foundation;

namespace CoachHop.Game.Economy;

/// <summary>All products, and where the shop has them.</summary>
public sealed class ProductList
{
    public List<Product> products = [];
    public List<BundlePacksData> packs = [];

    /// <summary>The rows of the shop, from the top.</summary>
    public List<Shelf> shop = [];

    /// <summary>The packs of coins, from the smallest.</summary>
    public List<string> coins = [];
}

/// <summary>An offer in several sizes. Each segment of players has its own.</summary>
public sealed class BundlePacksData
{
    public string name = "";

    /// <summary>Their products, from the lowest segment to the highest.</summary>
    public List<string> BundlePacks = [];

    /// <summary>The size for a segment; one beyond the last gets the last.</summary>
    public string Of(int segment) => BundlePacks[Math.Clamp(segment, 0, BundlePacks.Count - 1)];

    /// <summary>The product that an offer sells in this run. A name without sizes is a product itself.</summary>
    public static string Offered(string name) =>
        Assets.Products.packs.Find(pack => pack.name == name)?.Of(SegmentationManager.Instance?.StartSegment ?? 0) ?? name;
}

/// <summary>A row of the shop: one product for players who see ads, and one for all others. Either can be missing.</summary>
public sealed class Shelf
{
    public string product = "", whileAdsRun = "";
}
