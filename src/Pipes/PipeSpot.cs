namespace CoachHop.Pipes;

/// <summary>
/// One cell of the board with its piece and the water in it. New water or air comes in at the <see cref="Inlet"/> and pushes the old water
/// or air out through the other openings. <see cref="Behind"/> is the new content and <see cref="Ahead"/> the old one. They are the same
/// when the piece contains only one thing. <see cref="PipeState.Front"/> tells how far the new content has come.
/// </summary>
public struct PipeSpot
{
    const double Never = double.PositiveInfinity;

    public PipeSpot()
    {
    }

    internal PipeSpot(PipePiece piece)
    {
        IsPiece = true;
        Kind = piece.type;
        Facing = piece.desiredDirection & 3;
        SettledFacing = Facing;
        if (Kind is PipeType.Start or PipeType.End)
            Color = Enum.Parse<PipeColor>(piece.color);
        if (Kind == PipeType.Start)
            Fed = Behind = Ahead = Color;
    }

    /// <summary>Whether there is a piece on the cell. If not, the other properties mean nothing.</summary>
    public bool IsPiece { get; }

    public PipeType Kind { get; }

    /// <summary>The colour of a source or fountain. Other pieces have none.</summary>
    public PipeColor Color { get; }

    /// <summary>The piece's facing after the last tap, even while the piece is still turning.</summary>
    public int Facing { get; internal set; }

    /// <summary>The facing that decides where water can run. It changes only when a turn is over.</summary>
    public int SettledFacing { get; internal set; }

    /// <summary>To which sides the piece is open now.</summary>
    public readonly PipeSides Openings => IsPiece ? Kind.OpenTo(SettledFacing) : PipeSides.None;

    /// <summary>
    /// The water that a source sends to this piece, or none when the piece is cut off. A fountain takes only its own colour.
    /// </summary>
    public PipeColor Fed { get; internal set; }

    /// <summary>The side from which the water in this piece comes or came. Sources don't use it.</summary>
    public PipeSide Inlet { get; internal set; }

    public PipeColor Behind { get; internal set; }
    public PipeColor Ahead { get; internal set; }

    /// <summary>Whether the piece holds only one thing: water of one colour, or air.</summary>
    public readonly bool IsEven => Behind == Ahead;

    /// <summary>Whether the piece contains what it should: only the water that a source sends, or only air if no source does.</summary>
    internal readonly bool IsSettled => IsEven && Ahead == Fed;

    internal readonly bool IsMoving => FrontEnds < Never;
    internal readonly bool IsTurning => TurnEnds < Never;

    /// <summary>
    /// Position in the piece at which the border between new and old water or air has stopped: 0 is the inlet, and 1 the other openings.
    /// </summary>
    internal double FrontAt { get; set; }
    internal double FrontEnds { get; set; } = Never;
    internal double TurnEnds { get; set; } = Never;
    internal double RestEnds { get; set; }

    /// <summary>Whether air comes directly into this piece, and not through another piece that runs dry first.</summary>
    internal bool IsCut { get; set; }

    internal void StopFront(double at)
    {
        FrontAt = at;
        FrontEnds = Never;
    }

    internal void StopTurn() => TurnEnds = Never;

    /// <summary>
    /// Fills the whole piece with the water or air that fills most of it now. This makes room for other water or air, because a piece can
    /// contain only two things at a time.
    /// </summary>
    internal void Even()
    {
        if (FrontAt >= 0.5)
            Ahead = Behind;
        else
            Behind = Ahead;
        FrontAt = 0;
    }
}
