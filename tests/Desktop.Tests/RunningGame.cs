using System.Diagnostics;
using CoachHop.Server.Tests;

namespace CoachHop.Desktop.Tests;

/// <summary>The real program in a process of its own, with a data folder of its own.</summary>
sealed class RunningGame : IDisposable
{
    /// <summary>
    /// How often a test checks for something, with a short pause after each check, before the game counts as broken. Checks are counted
    /// instead of measuring the time, which goes on while the computer sleeps. A busy computer may need minutes to start a game.
    /// </summary>
    public const int Patience = 6000;

    readonly Process process;
    readonly bool ownsData;

    /// <summary>
    /// Another thread adds the lines. It replaces the whole text each time, because the test may be reading the text at the same moment.
    /// </summary>
    volatile string errors = "";

    /// <param name="arguments">The command line.</param>
    /// <param name="environment">Environment variables for the game, as NAME=VALUE, in addition to those of the tests.</param>
    public RunningGame(string arguments = "", params string[] environment)
        : this(Directory.CreateTempSubdirectory("player"), arguments, environment) => ownsData = true;

    /// <param name="data">The data folder, perhaps with earlier progress. It isn't deleted when this object is disposed.</param>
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
        // With TERM set to "dumb", the game only prints its errors. Otherwise, it could show a message box and wait for somebody to close
        // that.
        start.Environment["TERM"] = "dumb";
        // On a desktop with Wayland, the game's window would otherwise open there, and not on the test's screen.
        start.Environment["WAYLAND_DISPLAY"] = "none";
        foreach (var pair in environment)
            start.Environment[pair.Split('=')[0]] = pair.Split('=')[1];
        process = Process.Start(start)!;
        process.ErrorDataReceived += (_, line) => errors += line.Data + Environment.NewLine;
        process.BeginErrorReadLine();
    }

    public string Data { get; }

    /// <summary>The errors that the program has printed so far. After it has ended, they are complete.</summary>
    public string Errors => errors;

    /// <summary>Asks the program to end, as the system does when the computer is switched off, and returns its exit code.</summary>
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

    /// <summary>Waits until a condition is true. Fails if the program ends before, or if this takes too long.</summary>
    public void WaitUntil(Func<bool> condition, string what)
    {
        for (var looks = 0; !condition(); looks++)
        {
            Assert.False(process.HasExited, $"The program ended early. {errors}");
            Assert.True(looks < Patience, $"Waited in vain: {what}. {errors}");
            Thread.Sleep(50);
        }
    }

    /// <summary>
    /// Repeats an action, such as a tap, every two seconds until it has an effect: things that are still moving can't be tapped.
    /// </summary>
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
