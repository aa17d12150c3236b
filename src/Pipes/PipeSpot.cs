namespace CoachHop.Pipes;

/// <summary>
/// What stands on one cell. <see cref="Behind"/> runs in from the <see cref="Inlet"/> towards all other openings and pushes
/// <see cref="Ahead"/> out; <see cref="PipeState.Front"/> tells how far it has come. In a pipe at rest both are the same.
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

    /// <summary>False for a cell without a piece, where nothing else holds.</summary>
    public bool IsPiece { get; }

    public PipeType Kind { get; }

    /// <summary>The colour of a source or an end.</summary>
    public PipeColor Color { get; }

    /// <summary>Where the last tap turns the piece to.</summary>
    public int Facing { get; internal set; }

    /// <summary>How the piece lies: as it did before the tap until its turn is over.</summary>
    public int SettledFacing { get; internal set; }

    /// <summary>To which sides the piece is open now.</summary>
    public readonly PipeSides Openings => IsPiece ? Kind.OpenTo(SettledFacing) : PipeSides.None;

    /// <summary>The water that a source sends here, or none when the piece is cut off. An end takes its own colour only.</summary>
    public PipeColor Fed { get; internal set; }

    /// <summary>From where the water in this piece comes or came. A source has none.</summary>
    public PipeSide Inlet { get; internal set; }

    public PipeColor Behind { get; internal set; }
    public PipeColor Ahead { get; internal set; }

    /// <summary>All that is in the piece is the same, and nothing moves in it but that.</summary>
    public readonly bool IsEven => Behind == Ahead;

    /// <summary>Full of the water that is meant for it, or empty when it's cut off.</summary>
    internal readonly bool IsSettled => IsEven && Ahead == Fed;

    internal readonly bool IsMoving => FrontEnds < Never;
    internal readonly bool IsTurning => TurnEnds < Never;

    /// <summary>Where the front stands while it doesn't move.</summary>
    internal double FrontAt { get; set; }
    internal double FrontEnds { get; set; } = Never;
    internal double TurnEnds { get; set; } = Never;
    internal double RestEnds { get; set; }

    /// <summary>Nothing drives the water any more, so air comes in at the inlet.</summary>
    internal bool IsCut { get; set; }

    internal void StopFront(double at)
    {
        FrontAt = at;
        FrontEnds = Never;
    }

    internal void StopTurn() => TurnEnds = Never;

    /// <summary>Forgets a front that can't go on: what fills more of the piece fills all of it.</summary>
    internal void Even()
    {
        if (FrontAt >= 0.5)
            Ahead = Behind;
        else
            Behind = Ahead;
        FrontAt = 0;
    }
}
