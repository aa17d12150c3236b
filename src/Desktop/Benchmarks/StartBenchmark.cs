/*
 * Starts this same program as a child process with an empty or prepared data folder, and takes the
 * time at which each of its first two output lines arrives. StartOnce does this for one start,
 * MeasureStarts takes medians, and Run compares a new player with one at level 2.
 */
using System.Diagnostics;
using CoachHop.Engine;

namespace CoachHop.Desktop;

/// <summary>
/// Starts the program several times, and measures how long players wait until they see the first picture and until they can use the game.
/// </summary>
static class StartBenchmark
{
    const int Starts = 7;

    public static void Run()
    {
        var (pictures, levels) = MeasureStarts(level: 0);
        var (_, menus) = MeasureStarts(level: 2);
        BenchmarkTable.PrintRow("program start to the first picture", pictures, "s", 0.8);
        BenchmarkTable.PrintRow("program start to the first level", levels, "s", 2.2);
        BenchmarkTable.PrintRow("program start to the menu", menus, "s", 2.2);
    }

    /// <summary>Returns the median times of several starts, for a player who has reached this level.</summary>
    static (double Picture, double Touch) MeasureStarts(int level)
    {
        // The list is needed because two medians are taken from it. Without it, each of them would
        // start the program seven times again.
        var times = Enumerable.Range(0, Starts).Select(_ => StartOnce(level)).ToList();
        return (BenchmarkTable.Median(times.Select(time => time.Picture)), BenchmarkTable.Median(times.Select(time => time.Touch)));
    }

    static (double Picture, double Touch) StartOnce(int level)
    {
        var data = Directory.CreateTempSubdirectory("benchmark").FullName;
        // The progress has to be written and closed before the program starts, as the program
        // opens the same folder. The clock begins only later, so this work isn't counted.
        if (level > 0)
            using (var progress = new Preferences(Path.Combine(data, "progress.db"), Console.Error.WriteLine))
                progress.SetInt("LEVEL", level);
        var start = new ProcessStartInfo(Environment.ProcessPath!, ["--data", data, "--start"])
        {
            RedirectStandardOutput = true,
            RedirectStandardError = true,
        };
        var begun = Stopwatch.GetTimestamp();
        using (var program = Process.Start(start)!)
        {
            // The error output is read and dropped, because the program would block once the pipe
            // is full.
            program.ErrorDataReceived += (_, _) => { };
            program.BeginErrorReadLine();
            var picture = Next();
            var touch = Next();
            program.WaitForExit();
            if (program.ExitCode != 0)
                throw new NotSupportedException("The start can't be measured: the program ended with an error.");
            Directory.Delete(data, recursive: true);
            return (picture, touch);

            // What the line says doesn't matter, only when it comes. Both times count from the
            // start, so the second includes the first.
            double Next() => program.StandardOutput.ReadLine() != null
                ? Stopwatch.GetElapsedTime(begun).TotalSeconds
                : throw new NotSupportedException("The start can't be measured: the program doesn't open its window.");
        }
    }
}
