using CoachHop.Disk;

namespace CoachHop.Desktop;

/// <summary>Finds the folder for progress and settings.</summary>
static class DataFolder
{
    /// <summary>Lies where this system keeps application data.</summary>
    public static string Usual { get; } = Path.Combine(
        Environment.GetFolderPath(Environment.SpecialFolder.LocalApplicationData, Environment.SpecialFolderOption.DoNotVerify), "Coach Hop");

    /// <summary>
    /// The folder the player asked for, or the usual one.
    /// Where that can't be written, the game still runs, with a folder for temporary files that is the player's own.
    /// </summary>
    public static string Open(string? wanted)
    {
        var folder = Path.GetFullPath(wanted ?? Usual);
        try
        {
            Probe(folder);
            SpareFolder.BringBack(folder);
            return folder;
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            var spare = SpareFolder.TakeAlong(folder);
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

    static void Probe(string folder)
    {
        Directory.CreateDirectory(folder);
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
    }
}
