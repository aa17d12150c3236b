using System.Diagnostics;

namespace CoachHop.Engine.Tests.Data;

/// <summary>
/// Makes a file unwritable until this object is disposed. On Windows, the file is locked, as by a virus scanner. Elsewhere, the right to
/// write is taken away, which also works for folders. Privileged processes ignore such rights, so for them the file is marked as immutable.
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

    /// <summary>
    /// Whether the tests can make files unwritable on this computer. Some systems don't let even a privileged process mark them as
    /// immutable.
    /// </summary>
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
