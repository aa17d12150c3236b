using System.Diagnostics;
using System.Runtime.InteropServices;
using System.Text.RegularExpressions;

namespace CoachHop.Server.Tests;

/// <summary>The real server in a process of its own, which can be killed and started again. What it keeps is gone with the test.</summary>
sealed class RunningServer : IDisposable
{
    /// <summary>The tests that use it lie in folders like that of the server.</summary>
    static readonly string Built = Regex.Replace(AppContext.BaseDirectory, @"tests([/\\])\w+\.Tests", "src$1Server");

    /// <summary>What the names of programs end in.</summary>
    public static readonly string Exe = OperatingSystem.IsWindows() ? ".exe" : "";

    Process? process;

    public RunningServer() => Start();

    /// <summary>What it keeps.</summary>
    public string Folder { get; } = Directory.CreateTempSubdirectory("friends").FullName;

    /// <summary>What it prints for friends.</summary>
    public string Invitation { get; private set; } = "";

    /// <summary>What else it has said at the last start.</summary>
    public string Said { get; private set; } = "";

    /// <summary>Any that is free, and the same one after each start.</summary>
    int Port => Invitation == "" ? 0 : int.Parse(Invitation.Split('/')[0].Split(':')[^1]);

    /// <exception cref="IOException">It has ended with these words.</exception>
    public void Start()
    {
        process = StartHearing(new(
            Path.Combine(Built, $"CoachHop.Server{Exe}"), ["--folder", Folder, "--port", $"{Port}"])
        {
            // Else it asks for Enter on Windows before it ends with a complaint.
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

    /// <summary>What these tests ignore, the server ignores too. Under nohup, it would never hear that its window is closed.</summary>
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

    /// <summary>Closes the terminal in which it runs.</summary>
    public void CloseWindow()
    {
        Process.Start("sh", ["-c", $"kill -HUP {process!.Id}"]).WaitForExit();
        End();
    }

    /// <summary>Ends it without a word.</summary>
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
