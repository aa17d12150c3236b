namespace CoachHop.Desktop;

/// <summary>Runs all benchmarks. To add one, call it here and print its results with <see cref="BenchmarkTable.PrintRow"/>.</summary>
static class Benchmark
{
    /// <summary>
    /// The opening of levels and pages is measured before other benchmarks play the game in this process. Players also open pages whose
    /// code has never run, which takes longer.
    /// </summary>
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
