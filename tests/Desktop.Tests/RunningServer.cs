using System.Diagnostics;

namespace CoachHop.Desktop.Tests;

/// <summary>The real server in a process of its own.</summary>
sealed class RunningServer : IDisposable
{
    /// <summary>These tests lie in a folder like that of the server.</summary>
    static readonly string Built = AppContext.BaseDirectory.Replace(
        Path.Combine("tests", "Desktop.Tests"), Path.Combine("src", "Server"), StringComparison.Ordinal);

    readonly Process process;

    /// <param name="port">0 for any that is free.</param>
    public RunningServer(string folder, int port = 0)
    {
        process = Process.Start(new ProcessStartInfo(
            Path.Combine(Built, "CoachHop.Server"), ["--folder", folder, "--port", $"{port}"])
        {
            RedirectStandardOutput = true
        })!;
        while (process.StandardOutput.ReadLine() is { } line)
            if (line.StartsWith("coachhop:", StringComparison.Ordinal))
            {
                Invitation = line;
                return;
            }
        throw new IOException("The server invites nobody.");
    }

    /// <summary>What it prints for friends.</summary>
    public string Invitation { get; } = "";

    public int Port => int.Parse(Invitation.Split('/')[0].Split(':')[^1]);

    /// <summary>Ends it without a word.</summary>
    public void Dispose()
    {
        process.Kill();
        process.WaitForExit();
        process.Dispose();
    }
}
