using CoachHop.Engine;
using CoachHop.Game.Foundation;

namespace CoachHop.Game.Economy;

/// <summary>What the store gets to sell: every product that has a price and gives something.</summary>
public sealed class Catalogue
{
    readonly Dictionary<string, IAPData> map = [];

    public Catalogue()
    {
        foreach (var product in Assets.Products.products)
        {
            var fault = product.price <= 0 ? "has no price" : !product.HasContents ? "gives nothing" : map.ContainsKey(product.id) ? "stands there twice" : null;
            if (fault == null)
                map.Add(product.id, new() { id = product.id, attributionTokenID = product.attributionTokenID, price = product.price });
            else
                Log.Error($"{product.id} isn't sold: it {fault}.");
        }
    }

    static Catalogue Current => World.Current.Shared<Catalogue>();

    public static IReadOnlyList<IAPData> All => [.. Current.map.Values];

    public static bool Has(string product) => Current.map.ContainsKey(product);

    public static float PriceOf(string product) => Current.map.GetValueOrDefault(product)?.price ?? 0;
}
