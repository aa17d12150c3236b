using System.Globalization;

namespace CoachHop.Game.PublisherSdk;

public static partial class VersionCheckUtils
{
    /// <summary>
    /// Returns a number below 0 if the first version is older, and 0 if both are equal. "1.9" is older than "1.10", "2" equals "2.0", and
    /// an empty version equals every other.
    /// </summary>
    public static int CompareVersions(string a, string b)
    {
        if (a == "" || b == "")
            return 0;
        var own = Parts(a);
        var other = Parts(b);
        for (var i = 0; i < Math.Max(own.Length, other.Length); i++)
        {
            var order = own.ElementAtOrDefault(i).CompareTo(other.ElementAtOrDefault(i));
            if (order != 0)
                return order;
        }
        return 0;

        static int[] Parts(string version) => [.. version.Replace("_internal", "").Split('.')
            .Select(part => int.TryParse(part, NumberStyles.Any, CultureInfo.InvariantCulture, out var number) ? number : 0)];
    }
}
