namespace CoachHop.Pipes;

// Decides which water reaches which piece, and lets it run there.
partial class PipeState
{
    /// <summary>
    /// The neighbouring cell on the given side if its piece is joined to this one, otherwise -1. Both pieces must be open towards each
    /// other.
    /// </summary>
    public int Joined(int cell, PipeSide side) =>
        spots[cell].Openings.Has(side) && Layout.Neighbour(cell, side) is >= 0 and var next
            && spots[next].Openings.Has(side.Opposite()) ? next : -1;

    void Connect()
    {
        foreach (ref var spot in spots.AsSpan())
            if (spot.Kind != PipeType.Start)
                spot.Fed = PipeColor.None;
        foreach (var source in sources)
            Spread(source);
        for (var cell = 0; cell < spots.Length; cell++)
            spots[cell].IsCut = spots[cell].Fed == PipeColor.None && IsCut(cell);
        if (!IsSolved && spots.Any(spot => spot.Kind == PipeType.End)
            && !spots.Any(spot => spot.IsTurning || spot.Kind == PipeType.End && spot.Fed == PipeColor.None))
        {
            IsSolved = true;
            Tell(FlowEventKind.Solved);
        }
        Flow();
    }

    /// <summary>Feeds the pieces that a source can reach, the nearest first, so that water takes the shortest way to each.</summary>
    void Spread(int source)
    {
        Span<int> reached = stackalloc int[spots.Length];
        reached[0] = source;
        var (next, count, color) = (0, 1, spots[source].Color);
        while (next < count)
        {
            var cell = reached[next++];
            foreach (var side in PipeSideExtensions.All)
            {
                var other = Joined(cell, side);
                if (other < 0 || spots[other].Fed != PipeColor.None)
                    continue;
                ref var spot = ref spots[other];
                if (spot.Kind == PipeType.End && spot.Color != color)
                    continue;
                spot.Fed = color;
                ComeFrom(ref spot, side.Opposite());
                // Water doesn't run on through a fountain.
                if (spot.Kind != PipeType.End)
                    reached[count++] = other;
            }
        }
    }

    void ComeFrom(ref PipeSpot spot, PipeSide inlet)
    {
        if (spot.Inlet == inlet)
            return;
        Stop(ref spot);
        spot.Even();
        spot.Inlet = inlet;
    }

    /// <summary>
    /// Whether air comes directly into this piece, and not through another piece that runs dry first. That happens right where the water is
    /// cut off, and everywhere in a closed ring of pieces.
    /// </summary>
    bool IsCut(int cell)
    {
        var above = cell;
        for (var i = 0; i < spots.Length; i++)
        {
            above = Joined(above, spots[above].Inlet);
            if (above == cell)
                return true;
            if (above < 0 || spots[above].Fed != PipeColor.None)
                return i == 0;
        }
        return false;
    }

    /// <summary>
    /// Starts or stops the flow of water or air in each piece. If the content of a piece changes without delay, that can start the flow in
    /// its neighbours, so all pieces are checked again.
    /// </summary>
    void Flow()
    {
        bool again;
        do
        {
            again = false;
            for (var cell = 0; cell < spots.Length; cell++)
            {
                ref var spot = ref spots[cell];
                var isDriven = !spot.IsSettled && IsDriven(cell);
                if (spot.IsMoving && (!isDriven || spot.Behind != spot.Fed))
                    Stop(ref spot);
                if (!isDriven || spot.IsMoving)
                    continue;
                if (!spot.IsEven && spot.Behind != spot.Fed)
                {
                    spot.Even();
                    again = true;
                }
                if (!spot.IsSettled)
                    StartFront(cell);
            }
        }
        while (again);
        LookForArrival();
    }

    /// <summary>Whether the water or air that this piece should contain is waiting at its inlet.</summary>
    bool IsDriven(int cell)
    {
        ref readonly var spot = ref spots[cell];
        return spot.IsCut || Joined(cell, spot.Inlet) is >= 0 and var above && spots[above].Ahead == spot.Fed;
    }

    void StartFront(int cell)
    {
        ref var spot = ref spots[cell];
        if (spot.IsEven)
        {
            if (spot.Kind == PipeType.End && spot.Ahead != PipeColor.None)
                Tell(FlowEventKind.EndLost, cell);
            else if (spot.Kind != PipeType.End && spot.Fed != PipeColor.None)
                Tell(FlowEventKind.Entered, cell);
            spot.FrontAt = 0;
            spot.Behind = spot.Fed;
        }
        spot.FrontEnds = Time + (1 - spot.FrontAt) * Duration(spot);
    }

    void Stop(ref PipeSpot spot)
    {
        if (spot.IsMoving)
            spot.StopFront(1 - (spot.FrontEnds - Time) / Duration(spot));
    }

    void FinishFront(int cell)
    {
        ref var spot = ref spots[cell];
        spot.StopFront(0);
        spot.Ahead = spot.Behind;
        if (spot.Kind == PipeType.End && spot.Ahead != PipeColor.None)
            Tell(FlowEventKind.EndFull, cell);
    }

    void LookForArrival()
    {
        if (!IsSolved || HasArrived || spots.Any(spot => spot.Kind == PipeType.End && !spot.IsSettled))
            return;
        HasArrived = true;
        Tell(FlowEventKind.Arrived);
    }

    double Duration(in PipeSpot spot) => spot.Behind == PipeColor.None ? Times.Drain : Times.Fill;
}
