using CoachHop.Disk;

namespace CoachHop.Desktop;

/// <summary>The folder for progress and settings.</summary>
static class DataFolder
{
    /// <summary>The default folder, in the place where this system keeps application data.</summary>
    public static string Usual { get; } = Path.Combine(
        Environment.GetFolderPath(Environment.SpecialFolder.LocalApplicationData, Environment.SpecialFolderOption.DoNotVerify), "Coach Hop");

    /// <summary>
    /// Reserves the data folder for this run of the program, until the result is disposed or the process ends. Throws a
    /// <see cref="NotSupportedException"/> if the game is already running with this folder: the second run would overwrite the progress of
    /// the first one with its own, older progress. Returns null if the folder can't be written.
    /// </summary>
    public static IDisposable? Claim(string folder)
    {
        try
        {
            Directory.CreateDirectory(folder);
            var path = Path.Combine(folder, "in use");
            return FileRetry.Run(() => new FileStream(path, FileMode.OpenOrCreate, FileAccess.Read, FileShare.None));
        }
        catch (IOException e) when (FileRetry.IsFileLockError(e))
        {
            throw new NotSupportedException($"Coach Hop is already running with the progress in {folder}.");
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            // The game can also be played if nothing can be saved.
            return null;
        }
    }
}
