using CoachHop.Engine;

namespace CoachHop.Levels;

/// <summary>Describes the levels for one stage of the pipe game. The recipes are in pipes.json, in the order of the stages.</summary>
public sealed class PipeRecipe
{
    public int Layout;

    /// <summary>The number of fountains of each colour.</summary>
    public List<int> Ends = [1];

    /// <summary>Number of quarter turns in the best solution.</summary>
    public int Turns;

    /// <summary>
    /// Whether players have to plan ahead. If they always take the nearest way in such a level, they need at least a third more turns than
    /// in the best solution, or one way blocks another.
    /// </summary>
    public bool IsPlanned = true;

    public static List<PipeRecipe> ReadAll() =>
        RecordJson.Read<List<PipeRecipe>>(File.ReadAllText(Path.Combine(AppContext.BaseDirectory, "pipes.json")))!;
}
