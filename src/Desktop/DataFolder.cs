using CoachHop.Disk;
using CoachHop.Services;

namespace CoachHop.Desktop;

/// <summary>Finds the folder for progress and settings.</summary>
static class DataFolder
{
    const string Key = "player.key";

    /// <summary>Without the last four, a player would be a stranger to the services, and to his friends.</summary>
    static readonly string[] progress = ["progress.db", "progress.db-wal"],
        belongings = [.. progress, "services.db", "services.db-wal", "files/USER_DB_ID", Key];

    /// <summary>Lies where this system keeps application data.</summary>
    public static string Usual { get; } = Path.Combine(
        Environment.GetFolderPath(Environment.SpecialFolder.LocalApplicationData, Environment.SpecialFolderOption.DoNotVerify), "Coach Hop");

    /// <summary>
    /// The folder the player asked for, or the usual one.
    /// Where that can't be written, the game still runs, with a folder for temporary files that is the player's own.
    /// </summary>
    public static string Open(string? wanted)
    {
        var folder = wanted ?? Usual;
        try
        {
            return Writable(folder);
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            var spare = Path.Combine(Path.GetTempPath(), $"Coach Hop {Environment.UserName}");
            TakeAlong(folder, spare);
            Notice.Tell($"Cannot write to {folder} ({e.Message}). Progress is kept in {spare} for now.");
            return spare;
        }
    }

    /// <summary>
    /// Keeps the folder to this run until the result is disposed or the process ends. A second run would write its own older progress
    /// over what is won in this one, so it gets a <see cref="NotSupportedException"/>.
    /// </summary>
    public static IDisposable? Claim(string folder)
    {
        if (!Directory.Exists(folder))
            return null;
        try
        {
            return Patience.Do(() => new FileStream(Path.Combine(folder, "in use"), FileMode.OpenOrCreate, FileAccess.Read, FileShare.None));
        }
        catch (IOException)
        {
            throw new NotSupportedException($"Coach Hop is already running with the progress in {folder}.");
        }
    }

    static string Writable(string folder)
    {
        folder = Directory.CreateDirectory(folder).FullName;
        var probe = Path.Combine(folder, $"probe-{Environment.ProcessId}");
        File.WriteAllText(probe, "");
        try
        {
            Patience.Do(() => File.Delete(probe));
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            // Some other program looks at it. What counts is that it could be written.
        }
        return folder;
    }

    /// <summary>Lets the player go on from the progress that can only be read, unless there is newer one in the other folder.</summary>
    static void TakeAlong(string folder, string spare)
    {
        try
        {
            if (LastWritten(folder) is not { } written || LastWritten(spare) >= written)
                return;
            foreach (var name in belongings)
                Copy(Path.Combine(folder, name), Path.Combine(spare, name));
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            Notice.Tell($"The progress in {folder} can't be read: {e.Message}");
        }
    }

    static DateTime? LastWritten(string folder) =>
        progress.Select(name => Path.Combine(folder, name)).Where(File.Exists).Max(file => (DateTime?)File.GetLastWriteTimeUtc(file));

    static void Copy(string from, string to)
    {
        Directory.CreateDirectory(Path.GetDirectoryName(to)!);
        File.Delete(to);
        if (!File.Exists(from))
            return;
        try
        {
            OwnFile.Write(to, Patience.Do(() => File.ReadAllBytes(from)));
        }
        catch (Exception e) when (Path.GetFileName(from) == Key && e is IOException or UnauthorizedAccessException)
        {
            // Another key does for playing.
        }
    }
}
