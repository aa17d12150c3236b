using System.Globalization;

namespace CoachHop.Game.Economy;

/// <summary>
/// Writes prices in the currency of the player's country if that is worth about as much as the dollar, and otherwise in dollars.
/// </summary>
static class PracticeMoney
{
    static readonly string[] LikeDollars = ["EUR", "GBP", "CHF", "CAD", "AUD"];

    public static StorePrice Of(decimal amount, CultureInfo culture)
    {
        var currency = culture.IsNeutralCulture || culture.Name == "" ? "USD" : new RegionInfo(culture.Name).ISOCurrencySymbol;
        return LikeDollars.Contains(currency)
            ? new(amount.ToString("C2", culture), amount, currency)
            : new(Dollars(amount), amount, "USD");
    }

    public static string Dollars(decimal amount) => "$" + amount.ToString("0.00", CultureInfo.InvariantCulture);
}
