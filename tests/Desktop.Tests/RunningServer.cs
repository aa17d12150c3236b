using System.Diagnostics;

namespace CoachHop.Desktop.Tests;

/// <summary>The real server in a process of its own, which can be killed and started again. What it keeps is gone with the test.</summary>
sealed class RunningServer : IDisposable
{
    /// <summary>These tests lie in a folder like that of the server.</summary>
    static readonly string Built = AppContext.BaseDirectory.Replace(
        Path.Combine("tests", "Desktop.Tests"), Path.Combine("src", "Server"), StringComparison.Ordinal);

    readonly string folder = Directory.CreateTempSubdirectory("friends").FullName;
    Process? process;

    public RunningServer() => Start();

    /// <summary>What it prints for friends.</summary>
    public string Invitation { get; private set; } = "";

    /// <summary>Any that is free, and the same one after each start.</summary>
    int Port => Invitation == "" ? 0 : int.Parse(Invitation.Split('/')[0].Split(':')[^1]);

    public void Start()
    {
        process = Process.Start(new ProcessStartInfo(
            Path.Combine(Built, "CoachHop.Server"), ["--folder", folder, "--port", $"{Port}"])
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

    /// <summary>Ends it without a word.</summary>
    public void Kill()
    {
        process?.Kill();
        process?.WaitForExit();
        process?.Dispose();
        process = null;
    }

    public void Dispose()
    {
        Kill();
        Directory.Delete(folder, recursive: true);
    }
}
