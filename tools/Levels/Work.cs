using System.Collections.Concurrent;
using System.Diagnostics;

namespace CoachHop.Levels;

/// <summary>Does long work on several cores. It shows its progress, and Ctrl+C ends it without losing what is done.</summary>
sealed class Work(int cores)
{
    readonly CancellationTokenSource stop = new();

    public bool IsStopped => stop.IsCancellationRequested;

    public void Each<T>(string title, IReadOnlyCollection<T> items, Action<T, CancellationToken> work)
    {
        var done = 0;
        var clock = Stopwatch.StartNew();
        ConsoleCancelEventHandler end = (_, key) =>
        {
            key.Cancel = true;
            stop.Cancel();
        };
        Console.CancelKeyPress += end;
        try
        {
            // Hand out the items one by one, because some take much longer than others.
            var queue = Partitioner.Create(items, EnumerablePartitionerOptions.NoBuffering);
            Parallel.ForEach(queue, new ParallelOptions { MaxDegreeOfParallelism = cores, CancellationToken = stop.Token }, item =>
            {
                work(item, stop.Token);
                lock (clock)
                {
                    done++;
                    // If the output goes to a file, ten lines about the progress are enough.
                    var isAnotherTenthDone = done * 10 / items.Count > (done - 1) * 10 / items.Count;
                    if (!Console.IsErrorRedirected || isAnotherTenthDone)
                        Show($"{title}: {done} of {items.Count}, {clock.Elapsed:m\\:ss}");
                }
            });
        }
        catch (OperationCanceledException)
        {
            Console.Error.WriteLine($"\nStopped; {done} of {items.Count} are done.");
        }
        catch (AggregateException failures) when (failures.InnerException is FormatException broken)
        {
            throw broken;
        }
        finally
        {
            Console.CancelKeyPress -= end;
        }
        if (!IsStopped && !Console.IsErrorRedirected)
            Console.Error.WriteLine();
    }

    static void Show(string text)
    {
        if (Console.IsErrorRedirected)
            Console.Error.WriteLine(text);
        else
            Console.Error.Write("\r" + text + "   ");
    }
}
