using System.Diagnostics;

namespace CoachHop.Levels;

/// <summary>Prints figures about the designs, and about how hard the levels are in the game.</summary>
sealed class Figures(LevelLibrary library, IReadOnlyDictionary<int, Rating> ratings)
{
    static readonly (int First, int Last)[] stretches =
    [
        (1, 10), (11, 20), (21, 30), (31, 40), (41, 50), (51, 60), (61, 80), (81, 100), (101, 150), (151, 200), (201, 300),
        (301, Tables.RowCount),
    ];

    /// <summary>The kinds of levels, each with the last digits of its level numbers.</summary>
    static readonly (string Name, string Digits)[] kinds =
        [("ordinary", "123478"), ("hard", "5"), ("very hard", "9"), ("breathers", "0"), ("convoys", "6")];

    readonly Outcomes outcomes = new(library.ContentFolder, ratings);

    public void Print()
    {
        PrintEncounters();
        Console.WriteLine("Levels         drops  preparation  still  clock  won by greedy  two-ahead  thinker  thinker always");
        foreach (var (kind, digits) in kinds)
        {
            Console.WriteLine($"  {kind}");
            foreach (var (first, last) in stretches)
            {
                var levels = Enumerable.Range(first, last - first + 1).Where(level => IsKind(level, digits)).ToList();
                if (levels.Count > 0)
                    PrintRow($"  {first,4} to {last,4}", levels);
            }
        }
    }

    /// <summary>
    /// Whether a level belongs to a kind, such as the hard levels. The kind is given by the last digits of its level numbers. Levels that
    /// end in 6 have several vehicles. If such a level has only one, it counts as an ordinary level.
    /// </summary>
    bool IsKind(int level, string digits)
    {
        if (outcomes[level].childId.Count > 0)
            return digits == "6";
        var isOrdinaryKind = digits.Length > 1;
        return level % 10 == 6 ? isOrdinaryKind : digits.Contains((char)('0' + level % 10));
    }

    void PrintRow(string title, List<int> levels)
    {
        var thinkers = levels.ConvertAll(level => outcomes.WinShare(level, rating => rating.ThinkerGames));
        Console.WriteLine($"{title} {Mean(rating => rating.Drops),6:0.0} {Mean(rating => rating.Preparation),12:0.0}"
            + $" {Mean(rating => rating.StillShare),6:0%} {levels.Average(level => outcomes[level].gameTime),4:0} s"
            + $" {MeanWinShare(rating => rating.GreedyGames),14:0%} {MeanWinShare(rating => rating.TwoAheadGames),10:0%}"
            + $" {thinkers.Average(),8:0%}  {thinkers.Count(share => share == 1)} of {levels.Count}");

        double Mean(Func<Rating, double> figure) => levels.Average(level => outcomes.Ratings(level).Average(figure));

        double MeanWinShare(Func<Rating, SimulatedPlayer.Game[]> games) => levels.Average(level => outcomes.WinShare(level, games));
    }

    /// <summary>Prints how soon new things, such as vehicles and kinds of seats, come back, and how long they stay away at most.</summary>
    void PrintEncounters()
    {
        Console.WriteLine($"Things              first on  in the next ten  longest pause up to {Tables.FreshLevelCount}");
        foreach (var thing in Encounters.In([.. Enumerable.Range(1, Tables.FreshLevelCount).Select(ThingsOn)]))
            Console.WriteLine($"  {thing.Thing,-18} {thing.FirstLevel,7} {thing.SoonCount,16} {thing.LongestPause,14}");

        IEnumerable<string> ThingsOn(int level) =>
            outcomes.Designs(level).SelectMany(id => Features.Of(library.Levels[id].Design, library.Vehicles));
    }

    public void PrintStock()
    {
        var designs = library.Levels.Values.Select(level => level.Design).ToList();
        Print("Vehicles", designs.Select(design => library.Vehicles[design.seatPanelNumber].Kind));
        Print("Kinds", designs.SelectMany(Features.Kinds));
        Print("Kinds that make no difference", ratings.Values.SelectMany(rating => rating.IdleKinds));
        var clock = Stopwatch.StartNew();
        var solver = new Solver();
        foreach (var level in library.Levels.Values)
            solver.Solve(library.Build(level.Design));
        var lengths = library.Levels.Values.Select(level => level.Solution.Count).Order().ToList();
        var unplayed = library.Levels.Keys.Count(id => outcomes.FirstLevelOf(id) == null);
        Console.WriteLine($"{lengths.Count} designs, of which {unplayed} are never played; "
            + $"solved in {clock.Elapsed.TotalSeconds:0.0} s on one core; "
            + $"solutions have {lengths[lengths.Count / 2]} drops in the middle and {lengths[^1]} at most");
    }

    static void Print(string title, IEnumerable<string> names)
    {
        Console.WriteLine(title);
        foreach (var name in names.GroupBy(name => name).OrderByDescending(name => name.Count()))
            Console.WriteLine($"  {name.Count(),4}  {name.Key}");
    }
}
