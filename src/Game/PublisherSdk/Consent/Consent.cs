using CoachHop.Engine;
using CoachHop.Game.Foundation;

namespace CoachHop.Game.PublisherSdk;

/// <summary>What the player allows to be recorded. A "no" holds at once and in all later runs.</summary>
public static class Consent
{
    const string AnalyticsKey = "consent_analytics", CrashReportsKey = "consent_crash_reports";

    /// <summary>How the game is played: levels, coins, pages.</summary>
    public static bool Analytics
    {
        get => Stored.GetFlag(AnalyticsKey, true);
        set
        {
            Stored.SetFlag(AnalyticsKey, value);
            if (!value)
                EventSink.Current.Clear();
        }
    }

    /// <summary>What the program was doing before something failed.</summary>
    public static bool CrashReports
    {
        get => Stored.GetFlag(CrashReportsKey, true);
        set
        {
            Stored.SetFlag(CrashReportsKey, value);
            if (!value)
                CrashReport.Current.Clear();
        }
    }

    static Preferences Stored => World.Current.Preferences;

    /// <summary>Both choices in the form in which requests carry them.</summary>
    public static string Text => $"analytics={(Analytics ? 1 : 0)}&crash_reports={(CrashReports ? 1 : 0)}";
}
