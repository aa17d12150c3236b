namespace CoachHop.Engine;

public enum LogLevel { Info, Warning, Error }

/// <summary>What the program says of itself. Every world has its own, so that a test can fail on an error it did not expect.</summary>
public sealed class Log
{
    /// <summary>Called for each line, in the order they were written.</summary>
    public event Action<LogLevel, string>? Written;

    public void Write(LogLevel level, string text) => Written?.Invoke(level, text);

    public static void Info(string text) => World.Current.Log.Write(LogLevel.Info, text);
    public static void Warning(string text) => World.Current.Log.Write(LogLevel.Warning, text);
    public static void Error(string text) => World.Current.Log.Write(LogLevel.Error, text);

    /// <summary>For a failure that ended one action while everything else goes on.</summary>
    public static void Error(Exception failure, string during) => Error($"{during}: {failure}");
}
