namespace CoachHop.Desktop;

static class BenchmarkTable
{
    /// <summary>Prints a result and its target. Results that miss the target have an exclamation mark in front.</summary>
    public static void PrintRow(string name, double measured, string unit, double target) =>
        Console.WriteLine($"{(measured <= target ? " " : "!")} {name,-44}{measured,10:0.00} {unit,-6}{target,8:0.##}");

    /// <summary>Returns the median, on which a few slow runs of a busy computer have little effect.</summary>
    public static double Median(IEnumerable<double> measured)
    {
        var sorted = measured.Order().ToList();
        return sorted[sorted.Count / 2];
    }
}
