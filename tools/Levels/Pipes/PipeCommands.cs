using CoachHop.Pipes;

namespace CoachHop.Levels;

/// <summary>
/// Carries out a designer's commands for the levels of the pipe game. The levels form sets, each with one level for every stage.
/// </summary>
sealed class PipeCommands(PipeLevelLibrary library, Work work)
{
    const int Sets = 4;

    /// <returns>Whether no fault was found, or null if there is no such command.</returns>
    public bool? Run(List<string> words)
    {
        switch (words)
        {
            case ["check", .. var names]:
                return Check(names);
            case ["make", .. var names]:
                Make(names);
                return true;
            case ["rate", .. var names]:
                Rate(names);
                return true;
            case ["draw", var folder, .. var names]:
                PipeDrawing.Write(Choose(names).Select(id => (id, library.Levels[id])), folder);
                return true;
            default:
                return null;
        }
    }

    /// <summary>
    /// Creates the named levels of the pipe game and replaces their old versions. If no level is named, creates the planned levels that
    /// don't exist yet.
    /// </summary>
    void Make(List<string> names)
    {
        var recipes = PipeRecipe.ReadAll();
        var missingCount = Math.Max(0, Sets * recipes.Count - library.Levels.Count);
        var wanted = names.Count > 0 ? names.ConvertAll(IdOf) : [.. Enumerable.Range(library.Levels.Count, missingCount)];
        var made = new PipeLevelData?[Sets * recipes.Count];
        work.Each("made", wanted, (id, stop) =>
        {
            // The time is part of the seed, because a level that is replaced must become a different one.
            for (var seed = Environment.TickCount; made[id] == null && !stop.IsCancellationRequested; seed++)
                made[id] = new PipeMaker(recipes[id % recipes.Count], seed * 97 + id).Make(stop);
        });
        foreach (var id in wanted.Order())
        {
            if (made[id] is not { } level || id > library.Levels.Count)
                break;
            if (id == library.Levels.Count)
                library.Levels.Add(level);
            else
                library.Levels[id] = level;
        }
        library.Save();
    }

    /// <summary>Prints how many turns levels take: in the best solution, and for players who always take the nearest way.</summary>
    void Rate(List<string> names)
    {
        Console.WriteLine("  ID  cells  pieces  colours  ends  turns  nearest way      time");
        foreach (var id in Choose(names))
        {
            var level = library.Levels[id];
            var clock = System.Diagnostics.Stopwatch.StartNew();
            var turns = new PipeSolver().Solve(level) is { } facings ? $"{PipeSolver.CountTurns(level, facings)}" : "?";
            var time = clock.Elapsed.TotalMilliseconds;
            var sources = level.pipes.Count(piece => piece.type == PipeType.Start);
            var ends = level.pipes.Count(piece => piece.type == PipeType.End);
            var nearestWay = NearestWay.CountTurns(level)?.ToString() ?? "blocks";
            Console.WriteLine($"{id,4}  {level.Layout.Columns} × {level.Layout.Rows}  {level.pipes.Count,6}  {sources,7}"
                + $"  {ends,4}  {turns,5}  {nearestWay,11}  {time,5:0.0} ms");
        }
    }

    /// <summary>Prints every fault and returns whether there was none.</summary>
    bool Check(List<string> names)
    {
        var faults = Choose(names).SelectMany(id => PipeLevelLibrary.Faults(library.Levels[id]).Select(fault => $"{id}: {fault}")).ToList();
        faults.ForEach(Console.WriteLine);
        Console.WriteLine(faults.Count == 0 ? "Every level can be solved." : $"{faults.Count} faults");
        return faults.Count == 0;
    }

    List<int> Choose(List<string> names) => names.Count == 0 ? [.. Enumerable.Range(0, library.Levels.Count)] : [.. names.Select(IdOf)];

    int IdOf(string name) => int.TryParse(name, out var id) && id >= 0 && id < library.Levels.Count
        ? id
        : throw new ArgumentException($"There is no level \"{name}\".");
}
