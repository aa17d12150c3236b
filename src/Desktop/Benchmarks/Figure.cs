namespace CoachHop.Desktop;

/// <summary>A row in the table of the benchmark.</summary>
static class Figure
{
    /// <summary>Prints what was measured beside what it should stay under; an exclamation mark stands before one that doesn't.</summary>
    public static void Print(string name, double measured, string unit, double target) =>
        Console.WriteLine($"{(measured <= target ? " " : "!")} {name,-44}{measured,10:0.00} {unit,-6}{target,8:0.##}");

    /// <summary>What half of all runs stay under, however busy the computer is now and then.</summary>
    public static double Median(IEnumerable<double> measured)
    {
        var sorted = measured.Order().ToList();
        return sorted[sorted.Count / 2];
    }
}
