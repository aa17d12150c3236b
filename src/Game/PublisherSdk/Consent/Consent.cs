using CoachHop.Engine;
using CoachHop.Game.Foundation;

namespace CoachHop.Game.PublisherSdk;

/// <summary>
/// What the player allows: reports, personalised ads, and the sale of personal data. A refusal applies immediately, and also in later runs.
/// </summary>
public static class Consent
{
    const string AnalyticsKey = "consent_analytics", CrashReportsKey = "consent_crash_reports";
    const string PersonalAdsKey = "consent_personal_ads", DataSaleKey = "consent_sale";

    /// <summary>Whether the game may report how the player plays, such as levels won, coins spent and pages opened.</summary>
    public static bool AllowsAnalytics
    {
        get => Stored.GetFlag(AnalyticsKey, true);
        set
        {
            Stored.SetFlag(AnalyticsKey, value);
            LaunchFiles.TCString = Text;
            if (value)
                return;
            EventSink.Current.Clear();
            HadrixCore.Instance?.DropForbiddenReports();
        }
    }

    /// <summary>Whether the game may keep its latest log lines, to write them to a crash report.</summary>
    public static bool AllowsCrashReports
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

    /// <summary>Whether ads may be personalised; null if the player hasn't answered that yet.</summary>
    public static bool? AllowsPersonalAds => Answer(PersonalAdsKey);

    /// <summary>Whether data about the player may be sold; null if the player hasn't answered that yet.</summary>
    public static bool? AllowsDataSale => Answer(DataSaleKey);

    /// <summary>Raised when the player has answered one of the questions about ads.</summary>
    public static event Action? Changed
    {
        add => World.Current.Shared<Listeners>().Changed += value;
        remove => World.Current.Shared<Listeners>().Changed -= value;
    }

    static readonly string[] reportPaths = ["/v3/event", "/v3/ad_event", "/v3/transaction", "/v3/session", "/v3/monitoring"];

    static Preferences Stored => World.Current.Preferences;

    /// <summary>Restores the player's refusals of reports from a separate file, if the saved progress was lost or deleted.</summary>
    internal static void Restore()
    {
        var text = LaunchFiles.TCString;
        if (text.Contains("analytics=0") && !Stored.HasKey(AnalyticsKey))
            AllowsAnalytics = false;
        if (text.Contains("crash_reports=0") && !Stored.HasKey(CrashReportsKey))
            AllowsCrashReports = false;
    }

    /// <summary>
    /// Whether a record may be sent to this address. Reports may be sent only if the player allows them. Other records, such as the
    /// player's answers, may always be sent.
    /// </summary>
    public static bool Allows(string address) => AllowsAnalytics || !IsReport(address);

    internal static bool IsReport(string address) => reportPaths.Any(address.EndsWith);

    /// <summary>
    /// Stores and sends the player's answer to the question that Californian law requires: whether personal data may be sold. A "no" also
    /// stops gameplay reports, but a "yes" doesn't allow them again.
    /// </summary>
    public static void SendCcpaStatus(bool accepted)
    {
        if (!accepted)
            AllowsAnalytics = false;
        SendStatus("/v3/ccpa/status", DataSaleKey, accepted);
    }

    /// <summary>Stores and sends the player's answer to the question that European law requires: whether ads may be personalised.</summary>
    public static void SendGdprAdConsentStatus(bool accepted) => SendStatus("/v3/gdpr/status", PersonalAdsKey, accepted);

    static bool? Answer(string key) => Stored.HasKey(key) ? Stored.GetFlag(key) : null;

    static void SendStatus(string path, string key, bool accepted)
    {
        Stored.SetFlag(key, accepted);
        World.Current.Shared<Listeners>().Changed?.Invoke();
        if (HadrixCore.Instance is { } core)
            core.AddToQueue(path, core.Filled(new CcpaGdprStatusRequestData { accepted = accepted }));
    }

    /// <summary>Whether the player allows gameplay reports and crash reports, as a text that is sent with requests.</summary>
    public static string Text => $"analytics={(AllowsAnalytics ? 1 : 0)}&crash_reports={(AllowsCrashReports ? 1 : 0)}";

    sealed class Listeners
    {
        public Action? Changed;
    }
}
