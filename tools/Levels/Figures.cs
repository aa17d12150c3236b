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
        Console.WriteLine("levels      kind       drops  planned  preparation  difficulty  clock  left  won by trying");
        foreach (var (first, last) in new[] { (1, 20), (21, 40), (41, 60), (61, 100), (101, 200), (201, 300) })
            foreach (var (kind, digits) in new[] { ("ordinary", "123478"), ("hard", "5"), ("very hard", "9"), ("breather", "0") })
                PrintRow($"{first,3} to {last,3}  {kind,-9}", [.. Enumerable.Range(first, last - first + 1).Where(level => digits.Contains((char)('0' + level % 10)))]);

        void PrintRow(string title, List<int> levels)
        {
            var rows = levels.ConvertAll(level => (Rating: ratings[tables.Plan[level - 1]], Seconds: tables.Seconds(tables.Plan[level - 1], level)));
            Console.WriteLine($"{title} {rows.Average(row => row.Rating.Drops),6:0.0} {rows.Average(row => row.Rating.Planned),8:0.0}"
                + $" {rows.Average(row => row.Rating.Preparation),12:0.0} {rows.Average(row => row.Rating.Difficulty),11:0.0}"
                + $" {rows.Average(row => row.Seconds),4:0} s {rows.Average(row => 1 - row.Rating.Thinking / row.Seconds),5:0%}"
                + $" {levels.Average(level => shares[level]),14:0%}");
        }
    }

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
