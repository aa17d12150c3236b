using System.Globalization;
using CoachHop.Engine;

namespace CoachHop.Game.Foundation;

public static class CountryCodeConverter
{
    /// <summary>The code of the country that this computer is set up for.</summary>
    public static string HomeCode => (World.Current.Culture is { Name: not "", IsNeutralCulture: false } culture
        ? new RegionInfo(culture.Name) : RegionInfo.CurrentRegion).TwoLetterISORegionName;

    /// <summary>The English name of a country, or "Local" for a code that nobody knows.</summary>
    public static string ConvertCodeToCountry(string? countryCode)
    {
        if (string.Equals(countryCode, "TR", StringComparison.OrdinalIgnoreCase))
            return "Türkiye";
        try
        {
            return new RegionInfo(countryCode ?? "").EnglishName;
        }
        catch (ArgumentException)
        {
            return "Local";
        }
    }
}
