namespace CoachHop.Pipes;

/// <summary>
/// The board of one level in play with all of its rules, but without graphics.
/// <para>
/// <b>Cells</b> are numbered as their <see cref="PipeLayout"/> says, and <see cref="this[int]"/> returns one. <b>A move</b> is
/// <see cref="Turn"/>. The piece's facing changes immediately, but its connections change only when the turn is over.
/// </para>
/// <para>
/// <b>Time</b> passes only in <see cref="Advance"/>, called every frame, and in <see cref="Settle"/>, which goes on until nothing moves.
/// Water runs from pipe to pipe in these calls. Each change happens exactly when it's due, so that the result doesn't depend on the frame
/// rate. <see cref="Events"/>, if set, receives what happens.
/// </para>
/// <para>
/// <b>Water</b> runs on from where it is when connections change. A piece that a source reaches fills from the side where the water comes
/// in, and a branch fills both arms at the same time. Water of another colour pushes the old water out. Pieces that are cut off run dry,
/// beginning at the cut. Where several sources are joined, the first one in the level feeds all the pipes.
/// </para>
/// </summary>
public sealed partial class PipeState
{
    /// <summary>The highest factor by which a level can reduce the size of its board.</summary>
    public const float MaxZoom = 1.6f;

    readonly PipeSpot[] spots;
    readonly int[] sources;

    /// <param name="level">A level in which <see cref="PipeCheck.FindFaults"/> finds no fault.</param>
    /// <param name="times">How long turns and water take. If null, the usual times apply.</param>
    public PipeState(PipeLevelData level, PipeTimes? times = null)
    {
        Layout = level.Layout;
        Zoom = level.cameraSize > 0 ? Math.Clamp(Layout.CameraSize / level.cameraSize, 1 / MaxZoom, 1) : 1;
        Times = times ?? PipeTimes.Default;
        spots = new PipeSpot[Layout.CellCount];
        Array.Fill(spots, new());
        foreach (var piece in level.pipes)
        {
            var cell = Layout.CellAt(piece.position);
            spots[cell] = new(piece);
            PieceCells |= 1UL << cell;
        }
        sources = [.. level.pipes.Where(piece => piece.type == PipeType.Start).Select(piece => Layout.CellAt(piece.position))];
        Connect();
    }

    public PipeLayout Layout { get; }
    public PipeTimes Times { get; }

    /// <summary>The size at which the board is shown, as a fraction of its full size.</summary>
    public float Zoom { get; }

    /// <summary>The cells that have a piece, with a bit for each.</summary>
    public ulong PieceCells { get; }

    /// <summary>Receives what happens on the board. The caller removes the events from the queue. Null if nobody needs them.</summary>
    public Queue<FlowEvent>? Events { get; set; }

    /// <summary>Seconds that have passed on the board since it was built.</summary>
    public double Time { get; private set; }

    /// <summary>Whether every fountain is joined to a source of its colour. Nothing can be turned any more then.</summary>
    public bool IsSolved { get; private set; }

    /// <summary>Whether the level is solved and its water has arrived at every fountain.</summary>
    public bool HasArrived { get; private set; }

    public ref readonly PipeSpot this[int cell] => ref spots[cell];

    /// <summary>How much of a piece is already filled with new water or air: 0 is nothing, and 1 the whole piece.</summary>
    public double FilledPart(int cell)
    {
        ref readonly var spot = ref spots[cell];
        if (spot.IsFlowing)
            return Math.Clamp(1 - (spot.FrontEndTime - Time) / Duration(spot), 0, 1);
        return spot.IsUniform ? 1 : spot.FrontPosition;
    }

    /// <summary>The part of its quarter turn that a piece still has to make, from 1 to 0.</summary>
    public double RemainingTurn(int cell) => spots[cell].IsTurning ? Math.Clamp((spots[cell].TurnEndTime - Time) / Times.Turn, 0, 1) : 0;

    /// <summary>Whether a piece can be turned. It rests for a moment after each turn, and nothing turns on a solved board.</summary>
    public bool CanTurn(int cell) => spots[cell].IsPiece && !IsSolved && Time >= spots[cell].RestEndTime;

    /// <summary>Begins a quarter turn clockwise. Returns false when the piece can't be turned now.</summary>
    public bool Turn(int cell)
    {
        if (!CanTurn(cell))
            return false;
        ref var spot = ref spots[cell];
        spot.Facing = spot.Facing + 1 & 3;
        spot.TurnEndTime = Time + Times.Turn;
        spot.RestEndTime = spot.TurnEndTime + Times.Rest;
        return true;
    }

    /// <summary>Returns the facing of each piece, for <see cref="PipeLevelData.Turned"/>.</summary>
    public Dictionary<GridCell, int> Facings() => Enumerable.Range(0, spots.Length).Where(cell => spots[cell].IsPiece)
        .ToDictionary(Layout.PositionOf, cell => spots[cell].Facing);

    /// <summary>
    /// Moves the time of the board on. Changes happen in the order in which they are due, and each one starts the next at its own exact
    /// time. Otherwise the frame rate would matter.
    /// </summary>
    public void Advance(double seconds)
    {
        var end = Time + seconds;
        for (var due = NextDueTime(); due <= end; due = NextDueTime())
            CarryOut(due);
        Time = end;
    }

    /// <summary>Moves the time of the board on until nothing moves any more.</summary>
    public void Settle()
    {
        for (var due = NextDueTime(); due < double.PositiveInfinity; due = NextDueTime())
            CarryOut(due);
    }

    double NextDueTime()
    {
        var next = double.PositiveInfinity;
        foreach (ref readonly var spot in spots.AsSpan())
            next = Math.Min(next, Math.Min(spot.TurnEndTime, spot.FrontEndTime));
        return next;
    }

    /// <summary>
    /// Carries out everything that is due at this time. Pieces are joined only after all turns that end now. Otherwise two pieces could be
    /// joined for a moment although one of them has just turned away.
    /// </summary>
    void CarryOut(double due)
    {
        Time = due;
        var hasTurned = false;
        for (var cell = 0; cell < spots.Length; cell++)
        {
            ref var spot = ref spots[cell];
            if (spot.FrontEndTime <= due)
                FinishFront(cell);
            if (spot.TurnEndTime > due)
                continue;
            spot.StopTurn();
            spot.SettledFacing = spot.Facing;
            // The water turns with the piece, and so does its inlet.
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
