using System.Globalization;
using CoachHop.Engine;

namespace CoachHop.Game.Foundation;

public static class CountryCodeConverter
{
    /// <summary>The code of the country in this computer's settings.</summary>
    public static string HomeCode => (World.Current.Culture is { Name: not "", IsNeutralCulture: false } culture
        ? new RegionInfo(culture.Name) : RegionInfo.CurrentRegion).TwoLetterISORegionName;

    /// <summary>The English name of a country, or "Local" if the code is unknown.</summary>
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
