using System.Numerics;

namespace CoachHop.Board;

// Chooses a place for the first passenger of each line.
partial class BoardState
{
    /// <summary>
    /// Whether to look for a free place again for the first passenger of each line, because the board has changed or a line has moved up.
    /// This happens as soon as passengers may set off.
    /// </summary>
    bool isBoardingDue = true;

    /// <summary>Whether the expander is opening. No passenger sets off meanwhile.</summary>
    bool isExpanding;

    /// <summary>
    /// Predicts on which cells the waiting passengers would sit if the player changed nothing more and the whole line at door 1 went first.
    /// In each line, the prediction ends at the first passenger who finds no place.
    /// </summary>
    /// <returns>How many cells were written.</returns>
    public int Predict(Span<byte> cells)
    {
        var count = 0;
        var promised = 0UL;
        for (var door = 0; door < lines.Length; door++)
        {
            var area = WalkArea(door);
            for (var passenger = lines[door].First; passenger < lines[door].End; passenger++)
            {
                var open = ReachableSeatCells(door, passengers[passenger], area) & ~promised;
                if (open == 0)
                    break;
                var cell = BitOperations.TrailingZeroCount(open);
                ref readonly var seat = ref seats[SeatAt(cell)];
                promised |= seat.Shape == SeatShape.FirstClass ? seat.Cells : Vehicle.Bit(cell);
                cells[count++] = (byte)cell;
            }
        }
        return count;
    }

    /// <summary>Whether the first passenger of at least one line can walk to a free place. Places on iced seats count as well.</summary>
    public bool CanAnybodyGo()
    {
        for (var door = 0; door < lines.Length; door++)
        {
            var head = FirstInLine(door);
            if (head >= 0 && ReachableSeatCells(door, passengers[head], WalkArea(door), throughIce: true) != 0)
                return true;
        }
        return false;
    }

    /// <summary>
    /// The places that the first passenger of a line could take if no backrest were in the way. None if the passenger can reach another
    /// place, or if a seat covers the cell inside the door.
    /// </summary>
    public ulong CellsBehindBackrests(int door)
    {
        var head = FirstInLine(door);
        if (head < 0)
            return 0;
        var color = passengers[head];
        var area = WalkArea(door);
        if (area == 0 || ReachableSeatCells(door, color, area) != 0)
            return 0;

        var behind = 0UL;
        for (var i = 0; i < SeatCount; i++)
        {
            ref readonly var seat = ref seats[i];
            if (!TakesPassenger(seat, color) || seat.IceCount > 0 || i == HeldSeat)
                continue;
            for (var places = FreeSeatCells(seat) & ~(ClosedCells | BlockedCells); places != 0; places &= places - 1)
            {
                var cell = BitOperations.TrailingZeroCount(places);
                // Treat the seat as a four-seat piece, because passengers can step onto that from all sides.
                if ((Vehicle.Entrances(SeatShape.Four, 0, cell) & area) != 0)
                    behind |= Vehicle.Bit(cell);
            }
        }
        return behind;
    }

    /// <summary>Cells onto which the jump booster can throw a passenger of this colour, even if no way leads there.</summary>
    public ulong JumpTargetCells(int color)
    {
        var cells = 0UL;
        for (var i = 0; i < SeatCount; i++)
            if (TakesPassenger(seats[i], color) && seats[i].IceCount == 0 && !seats[i].Is(SeatMarks.Locked))
                cells |= FreeSeatCells(seats[i]);
        return cells & ~(BlockedCells | ClosedCells);
    }

    /// <summary>
    /// Makes the first passenger of each line set off, if they can reach a free place on a seat that suits them. If the passengers at both
    /// doors can reach only the same place, the one at door 2 gets it.
    /// </summary>
    void SendPassengers()
    {
        for (var door = lines.Length - 1; door >= 0; door--)
        {
            if (FirstInLine(door) < 0 || IsMovingUp(door))
                continue;
            var reachable = ReachableSeatCells(door, passengers[lines[door].First], WalkArea(door));
            if (reachable != 0)
                Send(door, BitOperations.TrailingZeroCount(reachable));
        }
    }

    /// <summary>The cells that can be reached from a door, or none when a seat covers the cell inside the door.</summary>
    ulong WalkArea(int door)
    {
        var cell = Vehicle.Bit(lines[door].Cell);
        return (CellsUnderSeats & cell) != 0 ? 0 : Vehicle.Flood(cell, FreeCells, Vehicle.Slides(SeatShape.Single, 0));
    }

    /// <summary>Cells on which a passenger of this colour can sit down after walking there.</summary>
    ulong ReachableSeatCells(int door, int color, ulong area, bool throughIce = false)
    {
        var reachable = 0UL;
        var barred = ClosedCells | BlockedCells;
        for (var i = 0; i < SeatCount; i++)
        {
            ref readonly var seat = ref seats[i];
            if (!TakesPassenger(seat, color) || (seat.IceCount > 0 && !throughIce))
                continue;
            for (var places = FreeSeatCells(seat) & ~barred; places != 0; places &= places - 1)
            {
                var cell = BitOperations.TrailingZeroCount(places);
                if (CanBeEntered(seat, cell, door, area))
                    reachable |= Vehicle.Bit(cell);
            }
        }
        return reachable;
    }

    bool CanBeEntered(in BoardSeat seat, int cell, int door, ulong area)
    {
        // If a seat covers the cell inside the door, passengers can only take the place on that cell. On a triple seat, they can do so only
        // while the whole seat is empty.
        if (area == 0)
            return cell == lines[door].Cell && (seat.Shape != SeatShape.Triple || seat.TakenPlaces == 0);
        return UsesOldPathFinding ? HasPath(door, cell) : (Vehicle.Entrances(seat.Shape, seat.Facing, cell) & area) != 0;
    }

    static bool TakesPassenger(in BoardSeat seat, int color) =>
        seat.Color == color && !seat.IsFull && !seat.Is(SeatMarks.Painting | SeatMarks.Launched | SeatMarks.Gone);

    ulong FreeSeatCells(in BoardSeat seat)
    {
        if (seat.TakenPlaces == 0)
            return seat.Cells;
        var cells = 0UL;
        for (var place = 0; place < seat.Shape.CellCount(); place++)
            if (!seat.IsTaken(place))
                cells |= Vehicle.Bit(CellOf(seat, place));
        return cells;
    }
}
