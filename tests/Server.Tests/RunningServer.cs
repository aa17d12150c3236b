using System.Diagnostics;

namespace CoachHop.Server.Tests;

/// <summary>The real server in a process of its own.</summary>
sealed class RunningServer : IDisposable
{
    readonly Process process;

    /// <param name="port">0 for any that is free.</param>
    public RunningServer(string folder, int port = 0)
    {
        process = Process.Start(new ProcessStartInfo(
            Path.Combine(AppContext.BaseDirectory, "CoachHop.Server"), ["--folder", folder, "--port", $"{port}"])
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
