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
        foreach (var products in Assets.Products.products.ToLookup(RemoteKeyOf))
        {
            var list = Read(products.Key) ?? [.. products.Select(Describe)];
            foreach (var data in list)
                Add(data);
        }

        // Products that belong to an offer in several sizes have no remote list. Their key is empty.
        string RemoteKeyOf(Product product)
        {
            if (sized.Contains(product.id))
                return "";
            return product.noAds ? "IAP_NonConsumable" : "IAP_Consumable";
        }
    }

    static Catalogue Current => World.Current.Shared<Catalogue>();

    public static IReadOnlyList<IAPData> All => [.. Current.map.Values];

    public static bool Has(string product) => Current.map.ContainsKey(product);

    /// <summary>Returns a product's price in US dollars.</summary>
    public static float PriceOf(string product) => Current.map.GetValueOrDefault(product)?.price ?? Product.Find(product)?.price ?? 0;

    public static string TokenOf(string product) => Current.map.GetValueOrDefault(product)?.attributionTokenID ?? "";

    static IAPData Describe(Product product) =>
        new() { id = product.id, attributionTokenID = product.attributionTokenID, price = product.price };

    /// <summary>Returns the publisher's remote list of products. Null if it's empty or can't be read.</summary>
    static IAPData[]? Read(string key) =>
        JsonHelper.FromJson<IAPData>(RemoteConfig.GetInstance().Get(key, "")) is { Length: > 0 } list ? list : null;

    void Add(IAPData data)
    {
        var fault = FindFault(data);
        if (fault == null)
            map[data.id] = data;
        else
            Log.Error($"{data.id} isn't sold. {fault}.");
    }

    /// <summary>Says why a product can't be sold. Null if it can.</summary>
    static string? FindFault(IAPData data)
    {
        if (data.price <= 0)
            return "It has no price";
        var known = Assets.Products.products.Where(product => product.id == data.id).ToList();
        if (known.Count > 1)
            return "It stands there twice";
        return known is [{ HasContents: true }] ? null : "It gives nothing";
    }
}
