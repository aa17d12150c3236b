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
        Levels = LevelLibrary.Read(file, ReadLevels);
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
        var reasons = PipeCheck.FindFaults(level).ToList();
        if (reasons.Count > 0)
            return reasons;
        if (new PipeState(level).IsSolved)
            return ["Solved already"];
        return new PipeSolver().Solve(level) == null ? ["No solution was found"] : [];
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
        var solution = new PipeSolver().Solve(level)!;
        return (null, PipeSolver.CountTurns(level, solution));
    }

    static List<PipeLevelData> ReadLevels(string text)
    {
        var levels = LevelLibrary.ReadRecord<ConnectPipesLevelDesing>(text).levelData;
        var faults = levels.SelectMany((level, id) => PipeCheck.FindFaults(level).Select(reason => $"Level {id}: {reason}"));
        return faults.FirstOrDefault() is { } fault ? throw new FormatException(fault) : levels;
    }
}
