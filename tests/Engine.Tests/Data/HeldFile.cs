using System.Diagnostics;

namespace CoachHop.Engine.Tests.Data;

/// <summary>
/// Keeps others from writing to a file or folder, as virus scanners do on Windows. Elsewhere it takes away the right to write. That doesn't
/// stop the system's owner, for whom Linux knows files that nobody may change at all.
/// </summary>
sealed class HeldFile : IDisposable
{
    static readonly (string Hold, string LetGo) change =
        Environment.IsPrivilegedProcess ? ("chattr +i", "chattr -i") : ("chmod a-w", "chmod u+w");

    readonly string path;
    readonly FileStream? stream;

    public HeldFile(string path)
    {
        this.path = path;
        if (OperatingSystem.IsWindows())
            stream = new(path, FileMode.Open, FileAccess.Read, FileShare.Read);
        else
            Assert.True(Do(change.Hold, path));
    }

    /// <summary>The system's owner can't do it everywhere.</summary>
    public static bool IsPossible { get; } = OperatingSystem.IsWindows() || CanChange();

    public void Dispose()
    {
        if (stream == null)
            Do(change.LetGo, path);
        else
            stream.Dispose();
    }

    static bool CanChange()
    {
        var file = Path.GetTempFileName();
        try
        {
            return Do(change.Hold, file) && Do(change.LetGo, file);
        }
        finally
        {
            File.Delete(file);
        }
    }

    static bool Do(string change, string path)
    {
        using var shell = Process.Start(new ProcessStartInfo("sh", ["-c", $"{change} \"$0\" 2>/dev/null", path]))!;
        shell.WaitForExit();
        return shell.ExitCode == 0;
    }
}
