using System.Globalization;
using CoachHop.Engine;

namespace CoachHop.Game.Foundation;

public static class CountryCodeConverter
{
    static readonly Lazy<Dictionary<string, string>> Names = new(() => CultureInfo.GetCultures(CultureTypes.SpecificCultures)
        .Select(culture => new RegionInfo(culture.Name))
        .DistinctBy(region => region.TwoLetterISORegionName)
        .ToDictionary(region => region.TwoLetterISORegionName, region => region.EnglishName));

    /// <summary>The code of the country that this computer is set up for.</summary>
    public static string HomeCode => (World.Current.Culture is { Name: not "", IsNeutralCulture: false } culture
        ? new RegionInfo(culture.Name) : RegionInfo.CurrentRegion).TwoLetterISORegionName;

    /// <summary>The English name of a country, or "Local" for a code that nobody knows.</summary>
    public static string ConvertCodeToCountry(string? countryCode) => countryCode?.ToUpperInvariant() switch
    {
        null => "Local",
        "TR" => "Türkiye",
        var code => Names.Value.GetValueOrDefault(code, "Local")
    };
}
