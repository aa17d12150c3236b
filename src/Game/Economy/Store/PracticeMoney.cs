using System.Globalization;

namespace CoachHop.Game.Economy;

/// <summary>Writes prices as the player's country does. Where money counts much like a dollar, it goes by its own name.</summary>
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
