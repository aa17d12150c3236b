namespace CoachHop.Pipes;

/// <summary>
/// The board of one stage in play and all of its rules, without anything to see.
/// <para>
/// <b>Cells</b> are numbered as their <see cref="PipeLayout"/> says, and each is read with <see cref="this[int]"/>. <b>A move</b> is
/// <see cref="Turn"/>. It changes the facing at once; what the piece is joined to changes when the turn is over.
/// </para>
/// <para>
/// <b>Time</b> passes only in <see cref="Advance"/>, called every frame, or <see cref="Settle"/>, which goes on until nothing moves.
/// Water runs from pipe to pipe there, and whatever happens does so at its own time, so that every frame rate ends alike. With
/// <see cref="Events"/> set, it is reported there.
/// </para>
/// <para>
/// <b>Water</b> goes on from where it stands. What a source reaches fills from the side it comes from, at a branch into both arms at
/// once; another colour runs in behind the old one. What is cut off runs dry from the cut outwards. Where several sources are joined,
/// the first one of the level feeds them all.
/// </para>
/// </summary>
public sealed partial class PipeState
{
    /// <summary>So much more than the board a level's camera can show at most.</summary>
    public const float MostZoom = 1.6f;

    readonly PipeSpot[] spots;
    readonly int[] sources;

    /// <param name="level">A level without <see cref="PipeCheck.Reasons"/>.</param>
    /// <param name="times">How long things take; the usual times when left out.</param>
    public PipeState(PipeLevelData level, PipeTimes? times = null)
    {
        Layout = level.Layout;
        Zoom = level.cameraSize > 0 ? Math.Clamp(Layout.CameraSize / level.cameraSize, 1 / MostZoom, 1) : 1;
        Times = times ?? PipeTimes.Default;
        spots = new PipeSpot[Layout.Count];
        Array.Fill(spots, new());
        foreach (var piece in level.pipes)
        {
            var cell = Layout.CellAt(piece.position);
            spots[cell] = new(piece);
            Pieces |= 1UL << cell;
        }
        sources = [.. level.pipes.Where(piece => piece.type == PipeType.Start).Select(piece => Layout.CellAt(piece.position))];
        Connect();
    }

    public PipeLayout Layout { get; }
    public PipeTimes Times { get; }

    /// <summary>How large the board is shown, up to 1 for as large as there's room.</summary>
    public float Zoom { get; }

    /// <summary>A bit for each cell with a piece.</summary>
    public ulong Pieces { get; }

    /// <summary>Where to report what happens; whoever listens takes it from there.</summary>
    public Queue<FlowEvent>? Events { get; set; }

    /// <summary>Seconds since the board was built.</summary>
    public double Time { get; private set; }

    /// <summary>Every end is joined to a source of its colour and nothing turns any more.</summary>
    public bool IsSolved { get; private set; }

    /// <summary>The stage is solved and its water has arrived at every end.</summary>
    public bool HasArrived { get; private set; }

    public ref readonly PipeSpot this[int cell] => ref spots[cell];

    /// <summary>How far the front in a piece has come from the inlet to the other openings, from 0 to 1.</summary>
    public double Front(int cell)
    {
        ref readonly var spot = ref spots[cell];
        return spot.IsMoving ? Math.Clamp(1 - (spot.FrontEnds - Time) / Duration(spot), 0, 1) : spot.IsEven ? 1 : spot.FrontAt;
    }

    /// <summary>How much of its quarter turn a piece still has before it, from 1 to 0. So far it stands back from its facing.</summary>
    public double TurnLeft(int cell) => spots[cell].IsTurning ? Math.Clamp((spots[cell].TurnEnds - Time) / Times.Turn, 0, 1) : 0;

    /// <summary>A piece rests for a moment after each turn, and nothing turns on a solved board.</summary>
    public bool CanTurn(int cell) => spots[cell].IsPiece && !IsSolved && Time >= spots[cell].RestEnds;

    /// <summary>Begins a quarter turn clockwise. Returns false when the piece can't be turned now.</summary>
    public bool Turn(int cell)
    {
        if (!CanTurn(cell))
            return false;
        ref var spot = ref spots[cell];
        spot.Facing = spot.Facing + 1 & 3;
        spot.TurnEnds = Time + Times.Turn;
        spot.RestEnds = spot.TurnEnds + Times.Rest;
        return true;
    }

    /// <summary>How the pieces face, to be laid over the level with <see cref="PipeLevelData.Turned"/>.</summary>
    public Dictionary<GridCell, int> Facings() => Enumerable.Range(0, spots.Length).Where(cell => spots[cell].IsPiece)
        .ToDictionary(Layout.PositionOf, cell => spots[cell].Facing);

    /// <summary>Lets time pass. What falls due happens in order, and whatever it causes is timed from it, not from the frame.</summary>
    public void Advance(double seconds)
    {
        var end = Time + seconds;
        while (NextDue() is var due && due <= end)
            CarryOut(due);
        Time = end;
    }

    /// <summary>Lets time pass until nothing moves.</summary>
    public void Settle()
    {
        while (NextDue() is var due && due < double.PositiveInfinity)
            CarryOut(due);
    }

    double NextDue()
    {
        var next = double.PositiveInfinity;
        foreach (ref readonly var spot in spots.AsSpan())
            next = Math.Min(next, Math.Min(spot.TurnEnds, spot.FrontEnds));
        return next;
    }

    /// <summary>Turns that end in the same moment count together, so that nothing is joined in passing.</summary>
    void CarryOut(double due)
    {
        Time = due;
        var hasTurned = false;
        for (var cell = 0; cell < spots.Length; cell++)
        {
            ref var spot = ref spots[cell];
            if (spot.FrontEnds <= due)
                FinishFront(cell);
            if (spot.TurnEnds > due)
                continue;
            spot.StopTurn();
            spot.SettledFacing = spot.Facing;
            // The water in it has turned along.
            spot.Inlet = spot.Inlet.Turn(1);
            Tell(FlowEventKind.Turned, cell);
            hasTurned = true;
        }
        if (hasTurned)
            Connect();
        else
            Flow();
    }

    void Tell(FlowEventKind kind, int cell = -1) => Events?.Enqueue(new(kind, cell, Time));
}
