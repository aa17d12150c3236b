using System.Numerics;

namespace CoachHop.Board;

// Moves, splits and recolours seats.
partial class BoardState
{
    /// <summary>
    /// Begins to drag a seat. Throws an exception if the player is already dragging one, or if the seat can't be picked up.
    /// </summary>
    public void PickUp(int seat)
    {
        if (HeldSeat >= 0 || !seats[seat].CanBePickedUp)
            throw new InvalidOperationException($"Seat {seat} cannot be picked up.");
        HeldSeat = seat;
    }

    public bool Fits(int seat, int anchor)
    {
        ref readonly var piece = ref seats[seat];
        if (anchor < 0 || anchor >= Vehicle.CellCount)
            return false;
        var cells = Vehicle.Footprint(piece.Shape, piece.Facing, anchor);
        return cells != 0 && (cells & ~(FreeCells | piece.Cells)) == 0;
    }

    /// <summary>
    /// Puts down the seat that the player is dragging, with everybody who sits on it. If it doesn't fit on the given cell, it goes back to
    /// where it was picked up, and the result is false.
    /// </summary>
    public bool Drop(int anchor)
    {
        if (!Fits(HeldSeat, anchor))
        {
            PutBack();
            return false;
        }
        ref var seat = ref seats[HeldSeat];
        SetAnchor(ref seat, anchor);
        if (seat.Is(SeatMarks.Transparent) && seat.TakenPlaces == 0)
            TakeTileColor(ref seat);
        HeldSeat = -1;
        isBoardingDue = true;
        return true;
    }

    /// <summary>If the player is dragging a seat, puts it back to where it was picked up.</summary>
    public void PutBack()
    {
        if (HeldSeat < 0)
            return;
        Tell(new(BoardEventKind.PutBack, Time) { Seat = HeldSeat, Cell = seats[HeldSeat].AnchorCell });
        HeldSeat = -1;
        isBoardingDue = true;
    }

    /// <summary>Picks a seat up and drops it in one step, for callers that need no drag in between.</summary>
    public bool Move(int seat, int anchor)
    {
        PickUp(seat);
        return Drop(anchor);
    }

    /// <summary>
    /// The cells to which a seat's anchor can be dragged, including its current one. A seat slides from cell to cell and can't jump.
    /// </summary>
    public ulong FindReachableCells(int seat)
    {
        ref readonly var piece = ref seats[seat];
        var anchors = Vehicle.Anchors(piece.Shape, piece.Facing, FreeCells | piece.Cells);
        return Vehicle.Flood(Vehicle.Bit(piece.AnchorCell), anchors, Vehicle.Slides(piece.Shape, piece.Facing));
    }

    /// <summary>
    /// The shortest way to drag a seat to a cell that it can reach. Lists each cell on which the seat's anchor is on the way, from the
    /// first to the last.
    /// </summary>
    public List<int> FindDragPath(int seat, int anchor)
    {
        ref readonly var piece = ref seats[seat];
        var home = Vehicle.Bit(piece.AnchorCell);
        var unvisited = FindReachableCells(seat);
        if ((unvisited & Vehicle.Bit(anchor)) == 0)
            throw new InvalidOperationException($"Seat {seat} can't be dragged to cell {anchor}.");
        var slides = Vehicle.Slides(piece.Shape, piece.Facing);
        // Each ring holds the cells that are one step further from the destination than those of the previous ring.
        List<ulong> rings = [Vehicle.Bit(anchor)];
        while ((rings[^1] & home) == 0)
        {
            unvisited &= ~rings[^1];
            rings.Add(Vehicle.Neighbours(rings[^1], slides) & unvisited);
        }
        List<int> way = [piece.AnchorCell];
        for (var ring = rings.Count - 2; ring >= 0; ring--)
        {
            var nearerCells = Vehicle.Neighbours(Vehicle.Bit(way[^1]), slides) & rings[ring];
            way.Add(BitOperations.TrailingZeroCount(nearerCells));
        }
        return way;
    }

    /// <summary>
    /// Splits a double seat into two singles immediately, for the split booster. If the seat is grey or made of glass, so are the singles,
    /// but a lock, ice or a rocket disappears. Returns false if the seat isn't a double one, or is held, being painted, coming apart,
    /// flying off or gone.
    /// </summary>
    public bool Split(int seat)
    {
        const SeatMarks Busy = SeatMarks.Painting | SeatMarks.Unzipping | SeatMarks.Launched | SeatMarks.Gone;
        if (seats[seat].Shape != SeatShape.Double || seats[seat].Is(Busy) || seat == HeldSeat)
            return false;
        Split(seat, SeatMarks.Grey | SeatMarks.Hidden | SeatMarks.Transparent);
        return true;
    }

    void Split(int index, SeatMarks keep)
    {
        ref var old = ref seats[index];
        var first = SeatCount;
        for (var place = 0; place < 2; place++)
        {
            var single = new BoardSeat
            {
                Color = old.Color,
                Facing = old.Facing,
                Marks = old.Marks & keep,
                TakenPlaces = (byte)(old.TakenPlaces >> place & 1),
                AwaitedPlaces = (byte)(old.AwaitedPlaces >> place & 1),
                SeatedPlaces = (byte)(old.SeatedPlaces >> place & 1),
            };
            single.Sitters[0] = old.Sitters[place];
            SetAnchor(ref single, CellOf(old, place));
            seats[SeatCount++] = single;
        }
        old.Cells = 0;
        old.IceCount = 0;
        old.Marks |= SeatMarks.Gone;
        for (var i = 0; i < dueCount; i++)
            if (dues[i].IsAbout(index))
                dues[i] = dues[i] with { Seat = (short)(first + dues[i].Place), Place = 0 };
        Tell(new(BoardEventKind.Split, Time) { Seat = index, NewSeat = first });
        isBoardingDue = true;
    }

    /// <summary>
    /// Stores where each seat is, and the colour of glass seats. As long as no passenger sets off, moving seats changes nothing else.
    /// </summary>
    public void SaveSeats(Span<ushort> notes)
    {
        for (var i = 0; i < SeatCount; i++)
        {
            // A glass seat without a colour has -1, which becomes 0 here.
            var color = seats[i].Is(SeatMarks.Transparent) ? seats[i].Color + 1 : 0;
            notes[i] = (ushort)(color << 8 | seats[i].AnchorCell);
        }
    }

    /// <summary>Restores what <see cref="SaveSeats"/> stored. No passenger may have set off in between.</summary>
    public void RestoreSeats(ReadOnlySpan<ushort> notes)
    {
        for (var i = 0; i < SeatCount; i++)
            if (seats[i].Cells != 0)
            {
                SetAnchor(ref seats[i], notes[i] & 0xFF);
                if (seats[i].Is(SeatMarks.Transparent))
                    seats[i].Color = (short)((notes[i] >> 8) - 1);
            }
    }

    void SetAnchor(ref BoardSeat seat, int anchor)
    {
        seat.AnchorCell = (byte)anchor;
        seat.Cells = Vehicle.Footprint(seat.Shape, seat.Facing, anchor);
    }

    void TakeTileColor(ref BoardSeat seat)
    {
        var color = TileColorUnder(seat);
        if (color == seat.Color)
            return;
        seat.Color = (short)color;
        Tell(new(BoardEventKind.Colored, Time) { Seat = HeldSeat });
    }

    /// <summary>
    /// The colour that a glass seat takes from the tiles under it, or -1 for none. A double or triple seat needs the same colour under all
    /// its cells; for the others, the anchor's tile decides.
    /// </summary>
    int TileColorUnder(in BoardSeat seat)
    {
        var color = TileColor(seat.AnchorCell);
        if (seat.Shape is SeatShape.Double or SeatShape.Triple)
            for (var place = 1; place < seat.Shape.CellCount(); place++)
                if (TileColor(CellOf(seat, place)) != color)
                    return -1;
        return color;
    }
}
