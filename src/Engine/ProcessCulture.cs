using System.Globalization;

namespace CoachHop.Engine;

/// <summary>The form in which this process writes numbers and dates.</summary>
public static class ProcessCulture
{
    /// <summary>
    /// Makes the whole process write numbers and dates in one form, whatever the country, because they also go into drawings and stored
    /// texts. A program calls this before anything else. Returns the culture for which the computer is set up.
    /// </summary>
    public static CultureInfo UseInvariant()
    {
        var home = CultureInfo.CurrentCulture;
        CultureInfo.DefaultThreadCurrentCulture = CultureInfo.CurrentCulture = CultureInfo.InvariantCulture;
        return home;
    }
}
