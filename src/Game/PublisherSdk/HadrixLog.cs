using System.Text.RegularExpressions;
using CoachHop.Engine;
using CoachHop.Game.Foundation;

namespace CoachHop.Game.PublisherSdk;

public enum HadrixLogLevel { Debug = 1, Prod = 2 }

/// <summary>
/// The log for everything that concerns the publisher's services. Its lines go to the crash report and, at the debug level, to the
/// program's log. Secrets, such as the code of a checkout, are cut out.
/// </summary>
public sealed partial class HadrixLog
{
    const int PreviewLength = 200;

    HadrixLogLevel level = HadrixLogLevel.Prod;

    static HadrixLog Current => World.Current.Shared<HadrixLog>();

    public static void Log(string filter, string message)
    {
        message = WithoutSecrets(message);
        if (Current.level == HadrixLogLevel.Debug)
            Engine.Log.Info($"<{filter}> {message}");
        CrashReport.Current.Add($"INFO|{filter}|{message}");
    }

    /// <param name="isCritical">Whether to write a crash report immediately, instead of only adding a line to the next one.</param>
    public static void LogError(string filter, string message, bool isCritical = false)
    {
        message = WithoutSecrets(message);
        if (Current.level == HadrixLogLevel.Debug)
            Engine.Log.Error($"<{filter}> {message}");
        CrashReport.Current.Add($"ERROR|{filter}|{message}");
        if (isCritical)
            CrashReport.Current.Report($"[{filter}] {message}");
    }

    /// <summary>Shortens a text for the log. A whole copy of the player's progress, for example, would bury all other lines.</summary>
    public static string Shorten(string text)
    {
        var line = text[..Math.Min(text.Length, PreviewLength + 1)].Replace("\r", "\\r").Replace("\n", "\\n");
        return line.Length > PreviewLength ? line[..PreviewLength] + "...(truncated)" : line;
    }

    public static void LogCustomKey(string key, string value) => CrashReport.Current.SetKey(key, value);

    /// <summary>Chooses the debug level in debug mode or if the remote settings ask for it, and the usual level otherwise.</summary>
    public static void ApplySettings()
    {
        var isLogged = RemoteValues.IsDebugActive || RemoteConfig.GetInstance().GetBool("hadrix_logs_enabled", false);
        UpdateLogLevel(isLogged ? HadrixLogLevel.Debug : HadrixLogLevel.Prod);
    }

    public static void UpdateLogLevel(HadrixLogLevel level)
    {
        var previous = Current.level;
        if (previous == level)
            return;
        Current.level = level;
        CrashReport.Current.Add($"CONFIG|HadrixLog|Log level updated from {previous} to: {level}");
        if (level == HadrixLogLevel.Debug)
            Engine.Log.Info($"<HadrixLog> Logging level changed to: {level}");
    }

    static string WithoutSecrets(string message) => Secret.Replace(message, "$1...");

    /// <summary>Matches the name of a secret together with its value, in a record, an address or the parameters of an event.</summary>
    [GeneratedRegex("""((?:device_token|escrow_code|[?&"]code)["\\]*[:=][ "\\]*)[^"\\&,]+""")]
    private static partial Regex Secret { get; }
}
