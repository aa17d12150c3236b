using CoachHop.Board;

namespace CoachHop.Levels;

/// <summary>
/// Adds new levels to the existing ones. A level is refused if it has a fault, if no solution is found, if it takes too few moves, or if
/// the same puzzle exists already.
/// </summary>
public static class Intake
{
    /// <summary>The fewest moves that the solution of a level may have. Only level 1 may have fewer.</summary>
    public const int MinDrops = 3;

    /// <summary>The reason why a level was refused, or the number of moves that win it.</summary>
    public readonly record struct Answer(string? Refusal, int Drops = 0);

    public static Answer TryAdd(LevelLibrary library, LevelDesign design)
    {
        var faults = DesignCheck.FindFaults(design, library.Vehicles).Concat(DesignCheck.FindImbalances(design));
        if (faults.FirstOrDefault() is { } fault)
            return new(char.ToUpperInvariant(fault[0]) + fault[1..]);
        if (design.seatData.Count == 0)
            return new("There are no seats");
        if (new Solver().Solve(library.Build(design)) is not { } moves)
            return new("No solution was found");
        if (design.ID != 1 && moves.Count < MinDrops)
        {
            var fewer = moves.Count switch { 0 => "No move is needed", 1 => "One move wins it", _ => "Two moves win it" };
            return new($"{fewer}; levels take at least {MinDrops}");
        }
        var key = KeyOf(design);
        var twin = library.Levels.Values.FirstOrDefault(other => other.Design.ID != design.ID && KeyOf(other.Design) == key);
        if (twin != null)
            return new($"Level {twin.Design.ID} is the same puzzle");

        var level = new Level(design, moves);
        // Keep the old solution if it still works and has no more moves than the new one: a longer search may have found it.
        if (library.Levels.TryGetValue(design.ID, out var before) && before.Solution.Count <= moves.Count
            && !library.Faults(before with { Design = design }).Any())
            level = before with { Design = design };
        library.Save(level);
        return new(null, level.Solution.Count);

        string KeyOf(LevelDesign one) => Twins.Key(one, library.Vehicles[one.seatPanelNumber]);
    }
}
