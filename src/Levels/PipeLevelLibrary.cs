using CoachHop.Engine;
using CoachHop.Pipes;

namespace CoachHop.Levels;

/// <summary>The pipe game's levels in the content folder. A level's id is its index in the list.</summary>
public sealed class PipeLevelLibrary
{
    readonly string file;

    /// <param name="content">The content folder.</param>
    /// <exception cref="FormatException">The file is broken, or one of its levels has a fault.</exception>
    public PipeLevelLibrary(string content)
    {
        file = Path.Combine(content, "settings", "PipeLevels.json");
        Levels = LevelLibrary.Read(file, text =>
        {
            var levels = LevelLibrary.ReadRecord<ConnectPipesLevelDesing>(text).levelData;
            var faults = levels.SelectMany((level, id) => PipeCheck.FindFaults(level).Select(reason => $"Level {id}: {reason}"));
            return faults.FirstOrDefault() is { } fault ? throw new FormatException(fault) : levels;
        });
    }

    public List<PipeLevelData> Levels { get; }

    /// <summary>The text of the file, with each level on a line of its own.</summary>
    public string Text =>
        $$"""
        {
          "levelData": [
            {{string.Join(",\n    ", Levels.Select(RecordJson.WriteChanged))}}
          ]
        }
        """;

    public void Save() => LevelLibrary.Write(file, Text);

    /// <summary>The reasons why a level can't be in the game.</summary>
    public static IEnumerable<string> Faults(PipeLevelData level)
    {
        if (PipeCheck.FindFaults(level).ToList() is { Count: > 0 } reasons)
            return reasons;
        return new PipeState(level).IsSolved ? ["Solved already"] : new PipeSolver().Solve(level) == null ? ["No solution was found"] : [];
    }

    /// <summary>Adds or replaces a level and saves the file, unless there is something wrong with the level.</summary>
    /// <param name="id">The index of the level to replace. If there is no such level, the new one is added at the end.</param>
    /// <returns>Why the level was refused, or the fewest quarter turns that solve it.</returns>
    public (string? Refusal, int Turns) AddOrReplace(int id, PipeLevelData level)
    {
        if (Faults(level).FirstOrDefault() is { } fault)
            return (fault, 0);
        if (id < Levels.Count)
            Levels[id] = level;
        else
            Levels.Add(level);
        Save();
        return (null, PipeSolver.CountTurns(level, new PipeSolver().Solve(level)!));
    }
}
