namespace CoachHop.Pipes;

/// <summary>
/// The kinds of pieces. Level files contain their names and leave out the first one, so neither the names nor the first kind may change.
/// </summary>
public enum PipeType
{
    /// <summary>A straight pipe, open above and below at facing 0.</summary>
    Straight,

    /// <summary>An elbow, open above and to the right at facing 0.</summary>
    Turn,

    /// <summary>A source, open above at facing 0. Its water never runs out.</summary>
    Start,

    /// <summary>A branch, open to all sides but below at facing 0.</summary>
    Multiplier,

    /// <summary>A fountain, open above at facing 0. It needs water of its own colour.</summary>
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

    public static PipeSides OpenTo(this PipeType kind, int facing) => Openings[(int)kind].Turn(facing);

    /// <summary>Number of quarter turns after which a piece is open to the same sides again.</summary>
    public static int Facings(this PipeType kind) => kind == PipeType.Straight ? 2 : 4;
}
