namespace CoachHop.Levels;

/// <summary>One step of a search: the move, and the index of the step before it. Index 0 is the start.</summary>
public readonly record struct Step(int Parent, Drop Drop)
{
    /// <summary>The moves from the start up to this step.</summary>
    public List<Move> Trace(List<Step> steps)
    {
        var moves = new List<Move> { Drop.Move };
        for (var step = Parent; step > 0; step = steps[step].Parent)
            moves.Add(steps[step].Drop.Move);
        moves.Reverse();
        return moves;
    }
}
