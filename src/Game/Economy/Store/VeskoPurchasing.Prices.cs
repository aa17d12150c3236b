using System.Globalization;

namespace CoachHop.Game.Economy;

/// <summary>What products cost: the store's own price, or the catalogue's in dollars until the store has told it.</summary>
partial class VeskoPurchasing
{
    /// <summary>A price to be shown. It may change while it is seen, so let the label follow it.</summary>
    /// <param name="getDefault">In dollars, whatever the store says.</param>
    public string GetRealPrice(string id, bool getDefault = false) =>
        StorePriceOf(id, getDefault) is { } price ? price.Text
        : Catalogue.Has(id) ? "$" + Catalogue.PriceOf(id).ToString("0.00", CultureInfo.InvariantCulture) : "...";

    public float GetPrice(string id, bool getDefault = false) =>
        StorePriceOf(id, getDefault) is { } price ? (float)price.Amount : Catalogue.PriceOf(id);

    /// <summary>The price in dollars.</summary>
    public float GetPriceFromMap(string id) => Catalogue.PriceOf(id);

    StorePrice? StorePriceOf(string id, bool getDefault) => isInitialized && !getDefault ? Store.PriceOf(id) : null;
}
