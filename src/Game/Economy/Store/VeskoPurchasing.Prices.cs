using System.Globalization;

namespace CoachHop.Game.Economy;

/// <summary>What products cost: the store's own price, or the catalogue's in dollars until the store has told it.</summary>
partial class VeskoPurchasing
{
    /// <summary>Labels ask again and again, and the answer changes only once.</summary>
    readonly Dictionary<string, string> prices = [], singlePrices = [];

    /// <summary>A price to be shown. It may change while it is seen, so let the label follow it.</summary>
    /// <param name="getDefault">In dollars, whatever the store says.</param>
    public string GetRealPrice(string id, bool getDefault = false)
    {
        if (getDefault)
            return Write(id, null);
        if (!prices.TryGetValue(id, out var text))
            prices.Add(id, text = Write(id, StorePriceOf(id, false)));
        return text;
    }

    public float GetPrice(string id, bool getDefault = false) =>
        StorePriceOf(id, getDefault) is { } price ? (float)price.Amount : Catalogue.PriceOf(id);

    /// <summary>The price in dollars.</summary>
    public float GetPriceFromMap(string id) => Catalogue.PriceOf(id);

    /// <summary>What the contents of a product would cost one by one, written like its own price.</summary>
    public string GetSinglePrice(Product product)
    {
        if (!singlePrices.TryGetValue(product.id, out var text))
            singlePrices.Add(product.id, text = Like(GetRealPrice(product.id), Bargain.SinglePrice(product, id => (decimal)GetPrice(id))));
        return text;
    }

    /// <summary>Writes an amount as another price is written: 9.99 like "5,49 €" is "9,99 €".</summary>
    public static string Like(string price, decimal amount)
    {
        const string figures = "0123456789";
        var (first, last) = (price.IndexOfAny([.. figures]), price.LastIndexOfAny([.. figures]));
        if (first < 0)
            return price;
        var mark = price.LastIndexOfAny(['.', ','], last);
        // What stands behind a mark in threes are thousands.
        var decimals = mark > first && last - mark < 3 ? last - mark : 0;
        var text = amount.ToString("F" + decimals, CultureInfo.InvariantCulture);
        return price[..first] + (decimals > 0 ? text.Replace('.', price[mark]) : text) + price[(last + 1)..];
    }

    /// <summary>Without the store's price it is the catalogue's.</summary>
    static string Write(string id, StorePrice? price) =>
        price?.Text ?? (Catalogue.Has(id) ? PracticeMoney.Dollars((decimal)Catalogue.PriceOf(id)) : "...");

    StorePrice? StorePriceOf(string id, bool getDefault) => isInitialized && !getDefault ? Store.PriceOf(id) : null;
}
