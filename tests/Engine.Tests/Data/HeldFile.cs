using System.Diagnostics;

namespace CoachHop.Engine.Tests.Data;

/// <summary>
/// Keeps others from writing to a file or folder, as virus scanners do on Windows. Linux only knows that for what nobody may change at all.
/// </summary>
sealed class HeldFile : IDisposable
{
    readonly string path;
    readonly FileStream? stream;

    public HeldFile(string path)
    {
        this.path = path;
        if (OperatingSystem.IsWindows())
            stream = new(path, FileMode.Open, FileAccess.Read, FileShare.Read);
        else
            Assert.True(Change("+i", path));
    }

    /// <summary>Only the system's owner can do it on Linux, and not in every file system.</summary>
    public static bool IsPossible { get; } = OperatingSystem.IsWindows() || CanChange();

    public void Dispose()
    {
        if (stream == null)
            Change("-i", path);
        else
            stream.Dispose();
    }

    static bool CanChange()
    {
        var file = Path.GetTempFileName();
        try
        {
            return OperatingSystem.IsLinux() && Change("+i", file) && Change("-i", file);
        }
        finally
        {
            File.Delete(file);
        }
    }

    static bool Change(string how, string path)
    {
        using var change = Process.Start(new ProcessStartInfo("sh", ["-c", "chattr \"$0\" \"$1\" 2>/dev/null", how, path]))!;
        change.WaitForExit();
        return change.ExitCode == 0;
    }
}
