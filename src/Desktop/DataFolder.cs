using CoachHop.Disk;

namespace CoachHop.Desktop;

/// <summary>The folder for progress and settings.</summary>
static class DataFolder
{
    /// <summary>Lies where this system keeps application data.</summary>
    public static string Usual { get; } = Path.Combine(
        Environment.GetFolderPath(Environment.SpecialFolder.LocalApplicationData, Environment.SpecialFolderOption.DoNotVerify), "Coach Hop");

    /// <summary>
    /// Keeps the folder to this run until the result is disposed or the process ends. A second run would write its own older progress
    /// over what is won in this one, so it gets a <see cref="NotSupportedException"/>.
    /// </summary>
    public static IDisposable? Claim(string folder)
    {
        try
        {
            Directory.CreateDirectory(folder);
            var path = Path.Combine(folder, "in use");
            return FileRetry.Run(() => new FileStream(path, FileMode.OpenOrCreate, FileAccess.Read, FileShare.None));
        }
        catch (IOException e) when (FileRetry.IsHeld(e))
        {
            throw new NotSupportedException($"Coach Hop is already running with the progress in {folder}.");
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            // Whoever can't write there plays all the same.
            return null;
        }
    }
}
