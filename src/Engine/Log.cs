namespace CoachHop.Engine;

public enum LogLevel { Info, Warning, Error }

/// <summary>
/// The messages that a world logs. Each world has its own log, so that a test can fail on an error that it didn't expect.
/// </summary>
public sealed class Log
{
    /// <summary>Raised for each line, in the order in which the lines are written.</summary>
    public event Action<LogLevel, string>? Written;

    public void Write(LogLevel level, string text) => Written?.Invoke(level, text);

    public static void Info(string text) => World.Current.Log.Write(LogLevel.Info, text);
    public static void Warning(string text) => World.Current.Log.Write(LogLevel.Warning, text);
    public static void Error(string text) => World.Current.Log.Write(LogLevel.Error, text);

    /// <summary>Logs a failure that ended one action while everything else goes on.</summary>
    public static void Error(Exception failure, string during) => Error($"{during}: {failure}");
}
