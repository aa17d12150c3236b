namespace CoachHop.Pipes;

/// <summary>
/// One cell of the board with its piece and the water in it. New water or air comes in at the <see cref="Inlet"/> and pushes the old water
/// or air out through the other openings. <see cref="IncomingContent"/> is the new content and <see cref="Content"/> the old one. They are
/// the same when the piece contains only one thing. <see cref="PipeState.FilledPart"/> tells how far the new content has come.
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
            SuppliedContent = IncomingContent = Content = Color;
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
    public readonly PipeSides Openings => IsPiece ? Kind.OpeningsAt(SettledFacing) : PipeSides.None;

    /// <summary>
    /// The water that a source sends to this piece, or none when the piece is cut off. A fountain takes only its own colour.
    /// </summary>
    public PipeColor SuppliedContent { get; internal set; }

    /// <summary>The side from which the water in this piece comes or came. Sources don't use it.</summary>
    public PipeSide Inlet { get; internal set; }

    public PipeColor IncomingContent { get; internal set; }
    public PipeColor Content { get; internal set; }

    /// <summary>Whether the piece holds only one thing: water of one colour, or air.</summary>
    public readonly bool IsUniform => IncomingContent == Content;

    /// <summary>Whether the piece contains what it should: only the water that a source sends, or only air if no source does.</summary>
    internal readonly bool IsSettled => IsUniform && Content == SuppliedContent;

    internal readonly bool IsFlowing => FrontEndTime < Never;
    internal readonly bool IsTurning => TurnEndTime < Never;

    /// <summary>
    /// How far new water or air had come into the piece when it stopped flowing: 0 is the inlet, and 1 the other openings. Later it flows on
    /// from there.
    /// </summary>
    internal double FrontPosition { get; set; }
    internal double FrontEndTime { get; set; } = Never;
    internal double TurnEndTime { get; set; } = Never;
    internal double RestEndTime { get; set; }

    /// <summary>Whether air comes directly into this piece, and not through another piece that runs dry first.</summary>
    internal bool IsCut { get; set; }

    internal void StopFront(double at)
    {
        FrontPosition = at;
        FrontEndTime = Never;
    }

    internal void StopTurn() => TurnEndTime = Never;

    /// <summary>
    /// Fills the whole piece with the water or air that fills most of it now. This makes room for other water or air, because a piece can
    /// contain only two things at a time.
    /// </summary>
    internal void MakeUniform()
    {
        if (FrontPosition >= 0.5)
            Content = IncomingContent;
        else
            IncomingContent = Content;
        FrontPosition = 0;
    }
}
