using CoachHop.Engine;
using CoachHop.Game.Foundation;
using CoachHop.Game.PublisherSdk;

namespace CoachHop.Game.Economy;

/// <summary>
/// The products that the store sells: all that have a price and give something. Remote lists from the publisher can change prices and leave
/// products out. They don't affect products that belong to an offer in several sizes.
/// </summary>
public sealed class Catalogue
{
    readonly Dictionary<string, IAPData> map = [];

    public Catalogue()
    {
        var sized = Assets.Products.packs.SelectMany(pack => pack.BundlePacks).ToHashSet();
        var all = Assets.Products.products.ToLookup(product =>
            sized.Contains(product.id) ? "" : product.noAds ? "IAP_NonConsumable" : "IAP_Consumable");
        foreach (var list in all)
            foreach (var data in Read(list.Key) ?? [.. list.Select(Describe)])
                Add(data);
    }

    static Catalogue Current => World.Current.Shared<Catalogue>();

    public static IReadOnlyList<IAPData> All => [.. Current.map.Values];

    public static bool Has(string product) => Current.map.ContainsKey(product);

    /// <summary>Returns a product's price in US dollars.</summary>
    public static float PriceOf(string product) => Current.map.GetValueOrDefault(product)?.price ?? Product.Find(product)?.price ?? 0;

    public static string TokenOf(string product) => Current.map.GetValueOrDefault(product)?.attributionTokenID ?? "";

    static IAPData Describe(Product product) => new() { id = product.id, attributionTokenID = product.attributionTokenID, price = product.price };

    /// <summary>Returns the publisher's remote list of products. Null if it's empty or can't be read.</summary>
    static IAPData[]? Read(string key) =>
        JsonHelper.FromJson<IAPData>(RemoteConfig.GetInstance().Get(key, "")) is { Length: > 0 } list ? list : null;

    void Add(IAPData data)
    {
        var known = Assets.Products.products.Where(product => product.id == data.id).ToList();
        var fault = data.price <= 0 ? "It has no price" : known.Count > 1 ? "It stands there twice"
            : known is not [{ HasContents: true }] ? "It gives nothing" : null;
        if (fault == null)
            map[data.id] = data;
        else
            Log.Error($"{data.id} isn't sold. {fault}.");
    }
}
