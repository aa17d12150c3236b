namespace CoachHop.Board;

// Sums up the state of a board in one number, by which solvers recognise positions that they have seen before.
partial class BoardState
{
    /// <summary>
    /// Returns a hash of the state of a board on which nothing is moving. Boards have the same hash if they differ only in details that no
    /// longer matter, or only by two equal seats that have been swapped.
    /// </summary>
    public ulong Fingerprint()
    {
        var hash = Mix(ClosedCells ^ Mix(BlockedCells));
        foreach (ref readonly var line in lines.AsSpan())
            hash = Mix(hash ^ (uint)line.First);
        foreach (ref readonly var hatch in hatches.AsSpan())
            foreach (var count in hatch.Counts)
                hash = Mix(hash ^ (uint)count);
        foreach (ref readonly var seat in seats.AsSpan(0, SeatCount))
            hash += Fingerprint(seat);
        return hash;
    }

    /// <summary>
    /// Returns the <see cref="Fingerprint()"/> that the board would have if this seat were on another cell and no passenger had set off
    /// yet.
    /// </summary>
    public ulong FingerprintWith(int seat, int anchor, ulong fingerprint)
    {
        var moved = seats[seat];
        SetAnchor(ref moved, anchor);
        if (moved.Is(SeatMarks.Transparent) && moved.TakenPlaces == 0)
            moved.Color = (short)TileColorUnder(moved);
        return fingerprint - Fingerprint(seats[seat]) + Fingerprint(moved);
    }

    /// <summary>
    /// Returns the hash of one seat. A full seat takes no more passengers, so all that matters is which cells it covers and whether it can
    /// be moved.
    /// </summary>
    static ulong Fingerprint(in BoardSeat seat)
    {
        if (seat.Cells == 0)
            return 0;
        if (seat.IsFull && seat.OnTheWayCount == 0)
        {
            var cells = seat.CanBePickedUp ? seat.Cells : Mix(seat.Cells);
            return Mix(~cells);
        }
        return Mix(seat.AnchorCell | (ulong)seat.Facing << 8 | (ulong)seat.Shape << 10 | (ulong)seat.TakenPlaces << 14
            | (ulong)(ushort)seat.Color << 18 | (ulong)(ushort)seat.Marks << 34 | (ulong)(ushort)seat.IceCount << 50);
    }

    /// <summary>
    /// Scrambles a value so that a change in any one of its bits changes about half the bits of the result. Otherwise, different boards
    /// could easily add up to the same fingerprint.
    /// </summary>
    static ulong Mix(ulong value)
    {
        value += 0x9E3779B97F4A7C15;
        value = (value ^ value >> 30) * 0xBF58476D1CE4E5B9;
        value = (value ^ value >> 27) * 0x94D049BB133111EB;
        return value ^ value >> 31;
    }
}
