namespace CoachHop.Pipes;

// Decides which water reaches which piece, and lets it run there.
partial class PipeState
{
    /// <summary>
    /// The neighbouring cell on the given side if its piece is joined to this one, otherwise -1. Both pieces must be open towards each
    /// other.
    /// </summary>
    public int JoinedNeighbour(int cell, PipeSide side)
    {
        if (!spots[cell].Openings.Has(side))
            return -1;
        var next = Layout.Neighbour(cell, side);
        return next >= 0 && spots[next].Openings.Has(side.Opposite()) ? next : -1;
    }

    void Connect()
    {
        foreach (ref var spot in spots.AsSpan())
            if (spot.Kind != PipeType.Start)
                spot.SuppliedContent = PipeColor.None;
        foreach (var source in sources)
            Spread(source);
        for (var cell = 0; cell < spots.Length; cell++)
            spots[cell].IsCut = spots[cell].SuppliedContent == PipeColor.None && IsCut(cell);
        if (!IsSolved && AreFountainsFed())
        {
            IsSolved = true;
            Tell(FlowEventKind.Solved);
        }
        Flow();
    }

    /// <summary>Whether there are fountains, each joined to a source of its colour, and nothing is turning.</summary>
    bool AreFountainsFed() => spots.Any(spot => spot.Kind == PipeType.End)
        && !spots.Any(spot => spot.IsTurning || (spot.Kind == PipeType.End && spot.SuppliedContent == PipeColor.None));

    /// <summary>Feeds the pieces that a source can reach, the nearest first, so that water takes the shortest way to each.</summary>
    void Spread(int source)
    {
        Span<int> reached = stackalloc int[spots.Length];
        reached[0] = source;
        var next = 0;
        var count = 1;
        var color = spots[source].Color;
        while (next < count)
        {
            var cell = reached[next++];
            foreach (var side in PipeSideExtensions.All)
            {
                var other = JoinedNeighbour(cell, side);
                if (other < 0 || spots[other].SuppliedContent != PipeColor.None)
                    continue;
                ref var spot = ref spots[other];
                if (spot.Kind == PipeType.End && spot.Color != color)
                    continue;
                spot.SuppliedContent = color;
                ChangeInlet(ref spot, side.Opposite());
                // Water doesn't run on through a fountain.
                if (spot.Kind != PipeType.End)
                    reached[count++] = other;
            }
        }
    }

    void ChangeInlet(ref PipeSpot spot, PipeSide inlet)
    {
        if (spot.Inlet == inlet)
            return;
        Stop(ref spot);
        spot.MakeUniform();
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
            above = JoinedNeighbour(above, spots[above].Inlet);
            if (above == cell)
                return true;
            if (above < 0 || spots[above].SuppliedContent != PipeColor.None)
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
        bool hasChanged;
        do
        {
            hasChanged = false;
            for (var cell = 0; cell < spots.Length; cell++)
                if (UpdateFlow(cell))
                    hasChanged = true;
        }
        while (hasChanged);
        LookForArrival();
    }

    /// <summary>Starts or stops the flow in one piece. Returns whether the piece's content changed without delay.</summary>
    bool UpdateFlow(int cell)
    {
        ref var spot = ref spots[cell];
        if (spot.IsSettled || !IsPushedFromInlet(cell))
        {
            Stop(ref spot);
            return false;
        }
        if (spot.IncomingContent == spot.SuppliedContent)
        {
            if (!spot.IsFlowing)
                StartFront(cell);
            return false;
        }

        // Until now, other water or air came in.
        Stop(ref spot);
        var mustMakeRoom = !spot.IsUniform;
        if (mustMakeRoom)
            spot.MakeUniform();
        if (!spot.IsSettled)
            StartFront(cell);
        return mustMakeRoom;
    }

    /// <summary>Whether the water or air that this piece should contain is waiting at its inlet.</summary>
    bool IsPushedFromInlet(int cell)
    {
        ref readonly var spot = ref spots[cell];
        if (spot.IsCut)
            return true;
        var upstream = JoinedNeighbour(cell, spot.Inlet);
        return upstream >= 0 && spots[upstream].Content == spot.SuppliedContent;
    }

    void StartFront(int cell)
    {
        ref var spot = ref spots[cell];
        if (spot.IsUniform)
        {
            if (spot.Kind == PipeType.End && spot.Content != PipeColor.None)
                Tell(FlowEventKind.EndLost, cell);
            else if (spot.Kind != PipeType.End && spot.SuppliedContent != PipeColor.None)
                Tell(FlowEventKind.Entered, cell);
            spot.FrontPosition = 0;
            spot.IncomingContent = spot.SuppliedContent;
        }
        spot.FrontEndTime = Time + (1 - spot.FrontPosition) * Duration(spot);
    }

    void Stop(ref PipeSpot spot)
    {
        if (spot.IsFlowing)
            spot.StopFront(1 - (spot.FrontEndTime - Time) / Duration(spot));
    }

    void FinishFront(int cell)
    {
        ref var spot = ref spots[cell];
        spot.StopFront(0);
        spot.Content = spot.IncomingContent;
        if (spot.Kind == PipeType.End && spot.Content != PipeColor.None)
            Tell(FlowEventKind.EndFull, cell);
    }

    void LookForArrival()
    {
        if (!IsSolved || HasArrived || spots.Any(spot => spot.Kind == PipeType.End && !spot.IsSettled))
            return;
        HasArrived = true;
        Tell(FlowEventKind.Arrived);
    }

    double Duration(in PipeSpot spot) => spot.IncomingContent == PipeColor.None ? Times.Drain : Times.Fill;
}
