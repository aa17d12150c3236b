using CoachHop.Engine;

namespace CoachHop.Levels;

/// <summary>What one stage of the pipe game asks for. The recipes stand in pipes.json, in the order of the stages.</summary>
public sealed class PipeRecipe
{
    public int Layout;

    /// <summary>How many ends each colour has.</summary>
    public List<int> Ends = [1];

    /// <summary>The fewest quarter turns that solve it.</summary>
    public int Turns;

    /// <summary>Whoever takes the nearest way pays a third more, or blocks another way.</summary>
    public bool IsPlanned = true;

    public static List<PipeRecipe> ReadAll() => RecordJson.Read<List<PipeRecipe>>(File.ReadAllText(Path.Combine(AppContext.BaseDirectory, "pipes.json")))!;
}
