using System.Diagnostics;

namespace CoachHop.Levels;

/// <summary>Tells what the stock of levels is like, and whether the ratings agree with how simulated people fare.</summary>
sealed class Figures(Shelf shelf, Tables tables, IReadOnlyDictionary<int, Rating> ratings)
{
    const int Games = 20;

    public void Print(Work work)
    {
        var designs = shelf.Levels.Values.Select(level => level.Design).ToList();
        Print("Vehicles", designs.Select(design => shelf.Vehicles[design.seatPanelNumber].Kind));
        Print("Kinds", designs.SelectMany(Features.Kinds));
        PrintSolver();

        var shares = new double[Tables.Fresh + 1];
        work.Each("played", Enumerable.Range(1, Tables.Fresh).ToList(), (level, _) =>
        {
            var id = tables.Plan[level - 1];
            var (board, seconds) = (shelf.Build(shelf.Levels[id].Design), tables.Seconds(id, level));
            shares[level] = Enumerable.Range(0, Games).Count(seed => new Player(seed).IsGreedyInTime(board, seconds)) / (double)Games;
        });
        Console.WriteLine("Won in time by the greedy player");
        foreach (var (first, last) in new[] { (1, 20), (21, 100), (101, 300) })
            Console.WriteLine($"  levels {first} to {last}: {shares[first..(last + 1)].Average():0%}, "
                + $"difficulty {Levels(first, last).Average(id => ratings[id].Difficulty):0.0}, "
                + $"{Levels(first, last).Select((id, i) => tables.Seconds(id, first + i)).Average():0} s");
        foreach (var band in Enumerable.Range(1, Tables.Fresh).GroupBy(level => (int)ratings[tables.Plan[level - 1]].Difficulty).OrderBy(band => band.Key))
            Console.WriteLine($"  difficulty {band.Key} to {band.Key + 1}: {band.Average(level => shares[level]):0%} of {band.Count()} levels");
    }

    IEnumerable<int> Levels(int first, int last) => tables.Plan.Take(last).Skip(first - 1);

    static void Print(string title, IEnumerable<string> names)
    {
        Console.WriteLine(title);
        foreach (var name in names.GroupBy(name => name).OrderByDescending(name => name.Count()))
            Console.WriteLine($"  {name.Count(),4}  {name.Key}");
    }

    void PrintSolver()
    {
        var clock = Stopwatch.StartNew();
        var solver = new Solver();
        foreach (var level in shelf.Levels.Values)
            solver.Solve(shelf.Build(level.Design));
        var lengths = shelf.Levels.Values.Select(level => level.Solution.Count).Order().ToList();
        Console.WriteLine($"{lengths.Count} designs, solved in {clock.Elapsed.TotalSeconds:0.0} s on one core; "
            + $"solutions have {lengths[lengths.Count / 2]} drops in the middle and {lengths[^1]} at most");
    }
}
