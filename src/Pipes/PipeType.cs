namespace CoachHop.Pipes;

/// <summary>
/// The kinds of pieces. Level files contain their names and leave out the first one, so neither the names nor the first kind may change.
/// </summary>
public enum PipeType
{
    /// <summary>A straight pipe. If it isn't turned, it's open above and below.</summary>
    Straight,

    /// <summary>An elbow. If it isn't turned, it's open above and on the right.</summary>
    Turn,

    /// <summary>A source, whose water never runs out. If it isn't turned, it's open above.</summary>
    Start,

    /// <summary>A branch. If it isn't turned, it's open above, on the left and on the right.</summary>
    Multiplier,

    /// <summary>A fountain, which needs water of its own colour. If it isn't turned, it's open above.</summary>
    End,
}

public static class PipeTypes
{
    /// <summary>The sides to which each kind of piece is open at facing 0. Each quarter turn moves them on clockwise.</summary>
    static readonly PipeSides[] Openings =
    [
        PipeSides.Up | PipeSides.Down,
        PipeSides.Up | PipeSides.Right,
        PipeSides.Up,
        PipeSides.Up | PipeSides.Right | PipeSides.Left,
        PipeSides.Up,
    ];

    public static PipeSides OpeningsAt(this PipeType kind, int facing) => Openings[(int)kind].Turn(facing);

    /// <summary>Number of quarter turns after which a piece is open to the same sides again.</summary>
    public static int FacingCount(this PipeType kind) => kind == PipeType.Straight ? 2 : 4;
}
