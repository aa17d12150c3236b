using System.Globalization;

namespace CoachHop.Game.Economy;

// Prices: the store's own, or the catalogue's in dollars until the store has given them.
partial class VeskoPurchasing
{
    /// <summary>
    /// The texts of prices, by product. They are kept because labels ask for them again and again. They are cleared when the store opens,
    /// because the store's own prices apply from then on.
    /// </summary>
    readonly Dictionary<string, string> prices = [], separatePrices = [];

    /// <summary>
    /// Returns a product's price as text. The price can change while a page shows it, so the page has to update its label.
    /// </summary>
    /// <param name="getDefault">Whether to return the price in dollars, even if the store has its own.</param>
    public string GetRealPrice(string id, bool getDefault = false)
    {
        if (getDefault)
            return PriceText(id, null);
        if (prices.TryGetValue(id, out var known))
            return known;
        var text = PriceText(id, StorePriceOf(id, false));
        prices.Add(id, text);
        return text;
    }

    public float GetPrice(string id, bool getDefault = false) =>
        StorePriceOf(id, getDefault) is { } price ? (float)price.Amount : Catalogue.PriceOf(id);

    /// <summary>Returns the catalogue's price in US dollars.</summary>
    public float GetPriceFromMap(string id) => Catalogue.PriceOf(id);

    /// <summary>
    /// Returns what the contents of a product would cost if they were bought one by one, in the same format as the product's price.
    /// </summary>
    public string GetSeparatePrice(Product product)
    {
        if (separatePrices.TryGetValue(product.id, out var known))
            return known;
        var price = GetRealPrice(product.id);
        var amount = Bargain.SeparatePrice(product, id => (decimal)GetPrice(id));
        var text = FormatLike(price, amount);
        separatePrices.Add(product.id, text);
        return text;
    }

    /// <summary>Writes an amount in the format of another price. For instance, 9.99 in the format of "5,49 €" is "9,99 €".</summary>
    public static string FormatLike(string price, decimal amount)
    {
        const string figures = "0123456789";
        var first = price.IndexOfAny([.. figures]);
        var last = price.LastIndexOfAny([.. figures]);
        if (first < 0)
            return price;
        var mark = price.LastIndexOfAny(['.', ','], last);
        // A point or comma with three digits after it separates thousands, not decimals.
        var decimals = mark > first && last - mark < 3 ? last - mark : 0;
        var text = amount.ToString("F" + decimals, CultureInfo.InvariantCulture);
        if (decimals > 0)
            text = text.Replace('.', price[mark]);
        return price[..first] + text + price[(last + 1)..];
    }

    /// <summary>
    /// Returns the text of the store's price, or of the catalogue's if the store has given none. Three dots if neither has one.
    /// </summary>
    static string PriceText(string id, StorePrice? price) =>
        price?.Text ?? (Catalogue.Has(id) ? PracticeMoney.Dollars((decimal)Catalogue.PriceOf(id)) : "...");

    StorePrice? StorePriceOf(string id, bool getDefault) => isInitialized && !getDefault ? Store.PriceOf(id) : null;
}
