using Microsoft.Data.Sqlite;
using SQLitePCL;

namespace CoachHop.Disk;

/// <summary>
/// Repeats file operations that fail because another program has locked a file. On Windows, virus scanners, indexers, backups and cloud
/// drives may lock any file at any time, mostly for some milliseconds.
/// </summary>
/// <example>
/// <code>
/// FileRetry.Run(() => File.Move(made, path, overwrite: true));
/// </code>
/// </example>
public static class FileRetry
{
    const int MaxMilliseconds = 500, Pause = 5;

    /// <summary>
    /// Runs an action. If it fails because another program has locked a file, tries again for up to half a second. A running game would
    /// freeze during that time, so this is mainly for the start, for tools and for servers.
    /// </summary>
    /// <param name="waits">False to try only once.</param>
    public static T Run<T>(Func<T> action, bool waits = true)
    {
        var end = waits ? long.MaxValue : 0;
        while (true)
            try
            {
                return action();
            }
            catch (Exception e) when (IsFileLockError(e) && Environment.TickCount64 < end)
            {
                // The first failure sets the end, and later ones don't postpone it.
                end = Math.Min(end, Environment.TickCount64 + MaxMilliseconds);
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
    /// Whether an exception may come from a file that another program has locked, so that trying again may help. On Windows, a locked file
    /// can look like a missing permission. On other systems, waiting doesn't help against a missing permission, but another .NET program,
    /// such as a second run of the game, may have locked the file.
    /// </summary>
    public static bool IsFileLockError(Exception e) => e switch
    {
        SqliteException database => database.SqliteErrorCode is raw.SQLITE_READONLY or raw.SQLITE_CANTOPEN,
        UnauthorizedAccessException => OperatingSystem.IsWindows(),
        IOException => e.HResult == LockedFileHResult,
        _ => false
    };

    /// <summary>The <see cref="Exception.HResult"/> by which each system reports a locked file.</summary>
    static int LockedFileHResult =>
        OperatingSystem.IsWindows() ? unchecked((int)0x80070020) // ERROR_SHARING_VIOLATION
        : OperatingSystem.IsMacOS() ? 35 // EWOULDBLOCK
        : 11; // EWOULDBLOCK
}
