using Microsoft.Data.Sqlite;
using SQLitePCL;

namespace CoachHop.Disk;

/// <summary>
/// On Windows, virus scanners, indexers, backups and cloud drives open files whenever they like, mostly for some milliseconds, and keep others
/// out meanwhile.
/// </summary>
/// <example>
/// <code>
/// FileRetry.Run(() => File.Move(made, path, overwrite: true));
/// </code>
/// </example>
public static class FileRetry
{
    const int Longest = 500, Pause = 5;

    /// <summary>
    /// Does something with files again and again while another program holds one, for half a second after the first refusal. It's for the
    /// start, for tools and for servers: a running game would stand still.
    /// </summary>
    /// <param name="waits">False to try only once, where that depends on the caller.</param>
    public static T Run<T>(Func<T> action, bool waits = true)
    {
        long? end = waits ? null : 0;
        while (true)
            try
            {
                return action();
            }
            catch (Exception e) when (IsHeld(e) && Environment.TickCount64 < (end ??= Environment.TickCount64 + Longest))
            {
                Thread.Sleep(Pause);
            }
    }

    /// <inheritdoc cref="Run{T}"/>
    public static void Run(Action action, bool waits = true) => Run(() =>
    {
        action();
        return true;
    }, waits);

    /// <summary>
    /// Whether another program may be to blame. Elsewhere than on Windows, a denial comes from the file's rights and lasts, and only programs
    /// of the same kind as this one keep others out.
    /// </summary>
    public static bool IsHeld(Exception e) => e switch
    {
        SqliteException database => database.SqliteErrorCode is raw.SQLITE_READONLY or raw.SQLITE_CANTOPEN,
        UnauthorizedAccessException => OperatingSystem.IsWindows(),
        IOException => e.HResult == (OperatingSystem.IsWindows() ? unchecked((int)0x80070020) : OperatingSystem.IsMacOS() ? 35 : 11),
        _ => false
    };
}
