/*
 * Runs the program's own executable seven times in a row, each time for one frame and with a fresh
 * data folder, and prints the median time in seconds.
 */
using System.Diagnostics;
using CoachHop.Engine;

namespace CoachHop.Desktop;

/// <summary>Measures how long a player waits for the first picture, by starting the program again and again.</summary>
static class StartBenchmark
{
    const int Starts = 7;

    public static void Run()
    {
        var times = Enumerable.Range(0, Starts).Select(_ => Start()).Order().ToArray();
        // The times are sorted, so index 7 / 2 = 3 is the fourth of seven, and a single slow start
        // hardly moves the result.
        Figure.Print("start, first picture and end of the program", times[Starts / 2], "s", 0.8);
    }

    static double Start()
    {
        var data = Directory.CreateTempSubdirectory("benchmark").FullName;
        var begun = Stopwatch.GetTimestamp();
        var start = new ProcessStartInfo(Environment.ProcessPath!, ["--data", data, "--frames", "1"]) { RedirectStandardError = true };
        using (var program = Process.Start(start)!)
        {
            // Reads to the end before waiting: a program that filled the pipe with messages would
            // block and never exit.
            program.StandardError.ReadToEnd();
            program.WaitForExit();
            if (program.ExitCode != 0)
                throw new NotSupportedException("The start can't be measured: the program doesn't open its window.");
        }
        var time = Stopwatch.GetElapsedTime(begun).TotalSeconds;
        Directory.Delete(data, recursive: true);
        return time;
    }
}
