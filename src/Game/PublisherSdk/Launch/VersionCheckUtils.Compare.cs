using System.Globalization;

namespace CoachHop.Game.PublisherSdk;

public static partial class VersionCheckUtils
{
    /// <summary>Below 0 when the first is older: "1.9" is older than "1.10", and "2" is "2.0". An empty one is as old as any other.</summary>
    public static int CompareVersions(string a, string b)
    {
        if (a == "" || b == "")
            return 0;
        var (own, other) = (Parts(a), Parts(b));
        for (var i = 0; i < Math.Max(own.Length, other.Length); i++)
            if (own.ElementAtOrDefault(i).CompareTo(other.ElementAtOrDefault(i)) is not 0 and var order)
                return order;
        return 0;

        static int[] Parts(string version) => [.. version.Replace("_internal", "").Split('.')
            .Select(part => int.TryParse(part, NumberStyles.Any, CultureInfo.InvariantCulture, out var number) ? number : 0)];
    }
}
