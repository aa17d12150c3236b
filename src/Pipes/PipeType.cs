namespace CoachHop.Pipes;

/// <summary>The kinds of pieces. Levels name them, so their numbers stay.</summary>
public enum PipeType
{
    /// <summary>Open above and below while it faces 0.</summary>
    Straight,

    /// <summary>An elbow, open above and to the right.</summary>
    Turn,

    /// <summary>A source, open above. Its water never ends.</summary>
    Start,

    /// <summary>A branch, open to all sides but below.</summary>
    Multiplier,

    /// <summary>A fountain, open above, that wants water of its own colour.</summary>
    End,
}

public static class PipeTypes
{
    /// <summary>Where a piece is open that faces 0. With each quarter turn that goes on clockwise.</summary>
    static readonly PipeSides[] Openings =
    [
        PipeSides.Up | PipeSides.Down,
        PipeSides.Up | PipeSides.Right,
        PipeSides.Up,
        PipeSides.Up | PipeSides.Right | PipeSides.Left,
        PipeSides.Up,
    ];

    public static PipeSides OpenTo(this PipeType kind, int facing) => Openings[(int)kind].Turn(facing);

    /// <summary>After so many quarter turns a piece is open to the same sides again.</summary>
    public static int Facings(this PipeType kind) => kind == PipeType.Straight ? 2 : 4;
}
