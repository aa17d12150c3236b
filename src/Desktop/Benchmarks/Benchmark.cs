namespace CoachHop.Desktop;

/// <summary>All that is measured. Whoever has a figure to watch adds a call here and prints it with <see cref="Figure.Print"/>.</summary>
static class Benchmark
{
    /// <summary>Openings come before all that runs in this process: players also meet code that has never run.</summary>
    public static void Run()
    {
        Console.WriteLine("  The targets hold for eight processors that also draw what a graphics card would.");
        Console.WriteLine($"  {"",-44}{"measured",10} {"",-6}{"target",8}");
        foreach (var measure in (Action[])
        [
            StartBenchmark.Run, OpeningBenchmark.Run, DrawingBenchmark.Run, PipeBenchmark.Run, EngineBenchmark.Run, BoardBenchmark.Run,
            LevelBenchmark.Run, FriendsBenchmark.Run,
        ])
        {
            try
            {
                measure();
            }
            catch (NotSupportedException e)
            {
                Console.WriteLine($"! {e.Message}");
            }
        }
    }
}
