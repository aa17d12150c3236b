using System.Diagnostics;
using System.Runtime.InteropServices;
using System.Text.RegularExpressions;

namespace CoachHop.Server.Tests;

/// <summary>The real server in a process of its own, which a test can kill and start again. Its files are deleted after the test.</summary>
sealed class RunningServer : IDisposable
{
    /// <summary>
    /// The folder with the built server. Its path is like that of the running tests, with the server's project in place of theirs.
    /// </summary>
    static readonly string Built = Regex.Replace(AppContext.BaseDirectory, @"tests([/\\])\w+\.Tests", "src$1Server");

    /// <summary>The ending of program files: ".exe" on Windows, and nothing elsewhere.</summary>
    public static readonly string Exe = OperatingSystem.IsWindows() ? ".exe" : "";

    Process? process;

    public RunningServer() => Start();

    /// <summary>The folder with the server's files.</summary>
    public string Folder { get; } = Directory.CreateTempSubdirectory("friends").FullName;

    /// <summary>The invitation that the server printed at its last start.</summary>
    public string Invitation { get; private set; } = "";

    /// <summary>The lines that the server printed before the invitation at its last start.</summary>
    public string Said { get; private set; } = "";

    /// <summary>The port to start with. At first it is 0, which means any free port; later starts use the same port again.</summary>
    int Port => Invitation == "" ? 0 : int.Parse(Invitation.Split('/')[0].Split(':')[^1]);

    /// <exception cref="IOException">The server has ended instead of starting. The message is the server's error output.</exception>
    public void Start()
    {
        process = StartHearing(new(
            Path.Combine(Built, $"CoachHop.Server{Exe}"), ["--folder", Folder, "--port", $"{Port}"])
        {
            // Otherwise, on Windows, a server that can't start would wait for Enter before it ends.
            RedirectStandardInput = true,
            RedirectStandardOutput = true,
            RedirectStandardError = true
        });
        Said = "";
        while (process.StandardOutput.ReadLine() is { } line)
        {
            if (line.StartsWith("coachhop:", StringComparison.Ordinal))
            {
                Invitation = line;
                return;
            }
            Said += line + "\n";
        }
        throw new IOException(process.StandardError.ReadToEnd());
    }

    /// <summary>
    /// Starts the server so that it notices when its window is closed. The system reports this with the signal SIGHUP. If the tests run
    /// under nohup, they ignore that signal, and a server that was started normally would ignore it, too.
    /// </summary>
    static Process StartHearing(ProcessStartInfo start)
    {
        if (OperatingSystem.IsWindows())
            return Process.Start(start)!;
        const int hangUp = 1, usual = 0;
        lock (Built)
        {
            var before = Handle(hangUp, usual);
            var started = Process.Start(start)!;
            Handle(hangUp, before);
            return started;
        }
    }

    [DllImport("libc", EntryPoint = "signal")]
    static extern nint Handle(int signal, nint how);

    /// <summary>Ends the server as if its terminal window were closed, and waits until it has ended.</summary>
    public void CloseWindow()
    {
        Process.Start("sh", ["-c", $"kill -HUP {process!.Id}"]).WaitForExit();
        End();
    }

    /// <summary>Kills the server, which gets no chance to finish anything.</summary>
    public void Kill()
    {
        process?.Kill();
        End();
    }

    void End()
    {
        process?.WaitForExit();
        process?.Dispose();
        process = null;
    }

    public void Dispose()
    {
        Kill();
        Directory.Delete(Folder, recursive: true);
    }
}
