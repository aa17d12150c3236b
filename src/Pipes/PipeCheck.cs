/*
 * Checks a level in two stages and returns each fault as a text. A layout index out of range ends
 * the check at once, since the later tests need the layout. Otherwise faults of position, piece
 * type and colour follow in that order, worked out only as the caller enumerates them.
 */
namespace CoachHop.Pipes;

/// <summary>Lists the faults of a level of the pipe game. The game doesn't play a level with any of them.</summary>
public static class PipeCheck
{
    /// <param name="isInWork">Whether the level is still being edited. Fountains and sources may then be missing.</param>
    public static IEnumerable<string> FindFaults(PipeLevelData level, bool isInWork = false)
    {
        if (level.sceneIndex < 0 || level.sceneIndex >= PipeLayout.All.Count)
            return [$"There is no layout {level.sceneIndex}"];
        var layout = level.Layout;
        var outside = level.pipes.Where(pipe => !layout.Has(pipe.position))
            .Select(pipe => $"{Name(pipe.position)} lies outside the layout");
        // A crowded cell gives one message, however many pieces it holds.
        var crowded = level.pipes.GroupBy(pipe => pipe.position).Where(cell => cell.Count() > 1)
            .Select(cell => $"{Name(cell.Key)} holds several pieces");
        var unknown = level.pipes.Where(pipe => !Enum.IsDefined(pipe.type)).Select(pipe => $"There is no piece {pipe.type}");
        return outside.Concat(crowded).Concat(unknown).Concat(FindColorFaults(level, isInWork));
    }

    static string Name(GridCell cell) => $"Cell {cell.x}, {cell.y}";

    static IEnumerable<string> FindColorFaults(PipeLevelData level, bool isInWork)
    {
        var colored = level.pipes.ToLookup(pipe => pipe.type, pipe => pipe.color);
        foreach (var color in colored[PipeType.Start].Concat(colored[PipeType.End]).Distinct())
            if (!IsWater(color))
                yield return $"There is no water of the colour \"{color}\"";
        if (isInWork)
            yield break;
        if (!colored[PipeType.End].Any())
            yield return "There is no fountain";
        // Except also drops repeats, so two fountains of one colour without a source give one
        // message.
        foreach (var color in colored[PipeType.End].Except(colored[PipeType.Start]))
            yield return $"{color} has no source";
    }

    /// <summary>
    /// Names must match exactly: "blue" is refused, and so is "1", although Enum.Parse would accept
    /// it.
    /// </summary>
    static bool IsWater(string color) => color != nameof(PipeColor.None) && Enum.GetNames<PipeColor>().Contains(color);
}
