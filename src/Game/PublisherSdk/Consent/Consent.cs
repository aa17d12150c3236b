using CoachHop.Engine;
using CoachHop.Game.Foundation;

namespace CoachHop.Game.PublisherSdk;

/// <summary>What the player allows to be recorded. A "no" holds at once and in all later runs.</summary>
public static class Consent
{
    const string AnalyticsKey = "consent_analytics", CrashReportsKey = "consent_crash_reports";
    const string PersonalAdsKey = "consent_personal_ads", SaleKey = "consent_sale";

    /// <summary>How the game is played: levels, coins, pages.</summary>
    public static bool Analytics
    {
        get => Stored.GetFlag(AnalyticsKey, true);
        set
        {
            Stored.SetFlag(AnalyticsKey, value);
            LaunchFiles.TCString = Text;
            if (value)
                return;
            EventSink.Current.Clear();
            HadrixCore.Instance?.ForgetReports();
        }
    }

    /// <summary>What the program was doing before something failed.</summary>
    public static bool CrashReports
    {
        get => Stored.GetFlag(CrashReportsKey, true);
        set
        {
            Stored.SetFlag(CrashReportsKey, value);
            LaunchFiles.TCString = Text;
            if (!value)
                CrashReport.Current.Clear();
        }
    }

    /// <summary>Whether ads may follow what the player likes; none as long as nobody has asked.</summary>
    public static bool? PersonalAds => Answer(PersonalAdsKey);

    /// <summary>Whether others may buy what is known of the player; none as long as nobody has asked.</summary>
    public static bool? Sale => Answer(SaleKey);

    /// <summary>Raised when the player has answered one of the questions about ads.</summary>
    public static event Action? Changed
    {
        add => World.Current.Shared<Listeners>().Changed += value;
        remove => World.Current.Shared<Listeners>().Changed -= value;
    }

    static readonly string[] reports = ["/v3/event", "/v3/ad_event", "/v3/transaction", "/v3/session", "/v3/monitoring"];

    static Preferences Stored => World.Current.Preferences;

    /// <summary>A "no" outlives the progress, also when that was lost or deleted.</summary>
    internal static void Restore()
    {
        var text = LaunchFiles.TCString;
        if (text.Contains("analytics=0") && !Stored.HasKey(AnalyticsKey))
            Analytics = false;
        if (text.Contains("crash_reports=0") && !Stored.HasKey(CrashReportsKey))
            CrashReports = false;
    }

    /// <summary>Whether a record may be sent: the player's answers always, reports only if the player wants them.</summary>
    public static bool Allows(string address) => Analytics || !IsReport(address);

    internal static bool IsReport(string address) => reports.Any(address.EndsWith);

    /// <summary>
    /// The player's answer under the law of California. A "no" is about analytics, too; a "yes" to ads doesn't take back what was refused
    /// there.
    /// </summary>
    public static void SendCcpaStatus(bool accepted)
    {
        if (!accepted)
            Analytics = false;
        SendStatus("/v3/ccpa/status", SaleKey, accepted);
    }

    /// <summary>The player's answer under the law of the European Union.</summary>
    public static void SendGdprAdConsentStatus(bool accepted) => SendStatus("/v3/gdpr/status", PersonalAdsKey, accepted);

    static bool? Answer(string key) => Stored.HasKey(key) ? Stored.GetFlag(key) : null;

    static void SendStatus(string path, string key, bool accepted)
    {
        Stored.SetFlag(key, accepted);
        World.Current.Shared<Listeners>().Changed?.Invoke();
        if (HadrixCore.Instance is { } core)
            core.AddToQueue(path, core.Filled(new CcpaGdprStatusRequestData { accepted = accepted }));
    }

    /// <summary>Both choices in the form in which requests carry them.</summary>
    public static string Text => $"analytics={(Analytics ? 1 : 0)}&crash_reports={(CrashReports ? 1 : 0)}";

    sealed class Listeners
    {
        public Action? Changed;
    }
}
