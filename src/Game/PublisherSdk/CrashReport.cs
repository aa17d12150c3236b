using CoachHop.Engine;

namespace CoachHop.Game.PublisherSdk;

/// <summary>
/// Remembers the latest steps of the program, so that a failure can be understood afterwards. Crash reports stay on this computer.
/// </summary>
public sealed class CrashReport
{
    const int MaxBreadcrumbs = 100;

    readonly Queue<string> breadcrumbs = [];
    readonly Dictionary<string, string> keys = [];

    /// <summary>The latest log lines, the oldest first.</summary>
    public IReadOnlyCollection<string> Breadcrumbs => breadcrumbs;

    /// <summary>Facts about the run, such as the level in play.</summary>
    public IReadOnlyDictionary<string, string> Keys => keys;

    public static CrashReport Current => World.Current.Shared<CrashReport>();

    public void Add(string breadcrumb)
    {
        if (!Consent.AllowsCrashReports)
            return;
        if (breadcrumbs.Count == MaxBreadcrumbs)
            breadcrumbs.Dequeue();
        breadcrumbs.Enqueue(breadcrumb);
    }

    public void SetKey(string key, string value)
    {
        if (Consent.AllowsCrashReports)
            keys[key] = value;
    }

    /// <summary>Forgets all lines and facts, because the player wants no crash reports.</summary>
    public void Clear()
    {
        breadcrumbs.Clear();
        keys.Clear();
    }

    /// <summary>Logs a failure that didn't end the game, together with the latest log lines and facts.</summary>
    public void Report(string failure)
    {
        var lines = keys.Select(key => $"{key.Key} = {key.Value}").Concat(breadcrumbs);
        Log.Error($"{failure}\n  {string.Join("\n  ", lines)}");
    }
}
