using CoachHop.Engine;
using CoachHop.Pipes;

namespace CoachHop.Levels;

/// <summary>The pipe game's levels in the content folder. A level's place in the list is its id.</summary>
public sealed class PipeShelf
{
    readonly string file;

    /// <param name="content">The content folder.</param>
    /// <exception cref="FormatException">The file is broken, or has a level that can't be built.</exception>
    public PipeShelf(string content)
    {
        file = Path.Combine(content, "settings", "PipeLevels.json");
        Levels = Shelf.Read(file, text =>
        {
            var levels = Shelf.ReadRecord<ConnectPipesLevelDesing>(text).levelData;
            var faults = levels.SelectMany((level, id) => PipeCheck.Reasons(level).Select(reason => $"Level {id}: {reason}"));
            return faults.FirstOrDefault() is { } fault ? throw new FormatException(fault) : levels;
        });
    }

    public List<PipeLevelData> Levels { get; }

    /// <summary>The file with all levels, each on a line of its own.</summary>
    public string Text =>
        $$"""
        {
          "levelData": [
            {{string.Join(",\n    ", Levels.Select(RecordJson.WriteChanged))}}
          ]
        }
        """;

    public void Save() => Shelf.Write(file, Text);

    /// <summary>What keeps a level out of the game.</summary>
    public static IEnumerable<string> Faults(PipeLevelData level)
    {
        if (PipeCheck.Reasons(level).ToList() is { Count: > 0 } reasons)
            return reasons;
        return new PipeState(level).IsSolved ? ["Solved already"] : new PipeSolver().Solve(level) == null ? ["No solution was found"] : [];
    }

    /// <summary>Takes a level in among the others, or says why not.</summary>
    /// <param name="id">Its place, or that after the last one.</param>
    /// <returns>The fewest quarter turns that solve it.</returns>
    public (string? Refusal, int Turns) Take(int id, PipeLevelData level)
    {
        if (Faults(level).FirstOrDefault() is { } fault)
            return (fault, 0);
        if (id < Levels.Count)
            Levels[id] = level;
        else
            Levels.Add(level);
        Save();
        return (null, PipeSolver.Turns(level, new PipeSolver().Solve(level)!));
    }
}
