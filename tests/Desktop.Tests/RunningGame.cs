using System.Diagnostics;
using System.Text;
using CoachHop.Server.Tests;

namespace CoachHop.Desktop.Tests;

/// <summary>The real program in a process of its own, with a data folder of its own.</summary>
sealed class RunningGame : IDisposable
{
    /// <summary>
    /// Looks, each a moment after the last one, before a game counts as broken. Time would run on while the computer sleeps, and a busy one
    /// may need minutes to start a game.
    /// </summary>
    public const int Patience = 6000;

    readonly Process process;
    readonly StringBuilder errors = new();
    readonly bool ownsData;

    /// <param name="arguments">The command line.</param>
    /// <param name="environment">NAME=VALUE, added to this process's own.</param>
    public RunningGame(string arguments = "", params string[] environment)
        : this(Directory.CreateTempSubdirectory("player"), arguments, environment) => ownsData = true;

    /// <param name="data">What was played before. It stays when this game has ended.</param>
    /// <inheritdoc cref="RunningGame(string, string[])"/>
    public RunningGame(DirectoryInfo data, string arguments, params string[] environment)
    {
        Data = data.FullName;
        var program = Path.Combine(AppContext.BaseDirectory, $"CoachHop.Desktop{RunningServer.Exe}");
        var start = new ProcessStartInfo(program, $"--data \"{Data}\" {arguments}")
        {
            RedirectStandardError = true,
            WorkingDirectory = Data,
        };
        // A message box would wait for somebody to close it.
        start.Environment["TERM"] = "dumb";
        // On a desktop with Wayland, the window would open there and not on the screen of the test.
        start.Environment["WAYLAND_DISPLAY"] = "none";
        foreach (var pair in environment)
            start.Environment[pair.Split('=')[0]] = pair.Split('=')[1];
        process = Process.Start(start)!;
        process.ErrorDataReceived += (_, line) => errors.AppendLine(line.Data);
        process.BeginErrorReadLine();
    }

    public string Data { get; }

    /// <summary>What the program complained about, once it has ended.</summary>
    public string Errors => errors.ToString();

    /// <summary>Asks the program to end, as the system does when the computer is switched off.</summary>
    public int Close()
    {
        using var kill = Process.Start("sh", ["-c", $"kill -TERM {process.Id}"]);
        kill.WaitForExit();
        return WaitForEnd();
    }

    public int WaitForEnd()
    {
        for (var looks = 0; !process.WaitForExit(50); looks++)
            Assert.True(looks < Patience, "The program did not end.");
        process.WaitForExit();
        return process.ExitCode;
    }

    /// <summary>Waits until what is asked for can be seen or found, while the program runs.</summary>
    public void WaitUntil(Func<bool> condition, string what)
    {
        for (var looks = 0; !condition(); looks++)
        {
            Assert.False(process.HasExited, $"The program ended early. {errors}");
            Assert.True(looks < Patience, $"Waited in vain: {what}. {errors}");
            Thread.Sleep(50);
        }
    }

    /// <summary>Does something again and again until it has an effect, since what is still on its way takes no touch.</summary>
    public void Repeat(Action action, Func<bool> effect, string what)
    {
        action();
        var since = Stopwatch.StartNew();
        WaitUntil(() =>
        {
            if (effect())
                return true;
            if (since.Elapsed.TotalSeconds > 2)
            {
                action();
                since.Restart();
            }
            return false;
        }, what);
    }

    public void Kill()
    {
        process.Kill();
        process.WaitForExit();
    }

    public void Dispose()
    {
        if (!process.HasExited)
            Kill();
        process.Dispose();
        if (ownsData)
            Directory.Delete(Data, recursive: true);
    }
}
