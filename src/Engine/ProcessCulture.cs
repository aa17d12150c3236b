using System.Globalization;

namespace CoachHop.Engine;

/// <summary>How the player's computer writes numbers and dates.</summary>
public static class ProcessCulture
{
    /// <summary>
    /// Lets the whole process write numbers and dates in one form, whatever the country: they go into drawings and stored texts as well
    /// as on the screen. A program calls this before anything else. Gives the culture that the computer is set up for.
    /// </summary>
    public static CultureInfo UseInvariant()
    {
        var home = CultureInfo.CurrentCulture;
        CultureInfo.DefaultThreadCurrentCulture = CultureInfo.CurrentCulture = CultureInfo.InvariantCulture;
        return home;
    }
}
