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
            return new FileStream(Path.Combine(folder, "in use"), FileMode.OpenOrCreate, FileAccess.Read, FileShare.None);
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
            File.Delete(probe);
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
            var kept = Progress(folder).ToList();
            if (kept.Count == 0 || Progress(spare).Any(file => file.LastWriteTimeUtc >= kept.Max(it => it.LastWriteTimeUtc)))
                return;
            Directory.CreateDirectory(spare);
            foreach (var file in Progress(spare).ToList())
                file.Delete();
            foreach (var file in kept)
                file.CopyTo(Path.Combine(spare, file.Name));
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            Notice.Tell($"The progress in {folder} can't be read: {e.Message}");
        }
    }

    static IEnumerable<FileInfo> Progress(string folder) =>
        ((string[])["progress.db", "progress.db-wal"]).Select(name => new FileInfo(Path.Combine(folder, name))).Where(file => file.Exists);
}
