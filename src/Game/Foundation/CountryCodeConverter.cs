/*
 * Finds country names in a table built once from the system's cultures, upper-casing each code
 * first to match the keys.
 */
using System.Globalization;

namespace CoachHop.Game.Foundation;

public static class CountryCodeConverter
{
    /// <summary>
    /// Several cultures share a region, as en-US and es-US share US; without DistinctBy,
    /// ToDictionary would throw on the repeated key.
    /// </summary>
    static readonly Lazy<Dictionary<string, string>> Names = new(() => CultureInfo.GetCultures(CultureTypes.SpecificCultures)
        .Select(culture => new RegionInfo(culture.Name))
        .DistinctBy(region => region.TwoLetterISORegionName)
        .ToDictionary(region => region.TwoLetterISORegionName, region => region.EnglishName));

    /// <summary>The English name of a country, or "Local" for a code that nobody knows.</summary>
    public static string ConvertCodeToCountry(string? countryCode) => countryCode?.ToUpperInvariant() switch
    {
        null => "Local",
        "TR" => "Türkiye",
        var code => Names.Value.GetValueOrDefault(code, "Local")
    };
}
