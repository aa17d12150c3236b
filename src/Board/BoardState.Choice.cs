using System.Numerics;

namespace CoachHop.Game.Board;

/// <summary>Who may sit where: the choice for the head of each line.</summary>
partial class BoardState
{
    /// <summary>Something may have opened a place or a way. The heads of the lines look as soon as nothing holds them.</summary>
    bool askPassengers = true;

    /// <summary>The expander is opening; nobody sets off meanwhile.</summary>
    bool expanding;

    /// <summary>
    /// The cells that waiting passengers would take one after another if nothing else changed, first those from door 1. Each line
    /// stops at the first who finds nothing.
    /// </summary>
    /// <returns>How many cells were written.</returns>
    public int Predict(Span<byte> cells)
    {
        var count = 0;
        var promised = 0UL;
        for (var door = 0; door < lines.Length; door++)
        {
            var area = WalkArea(door);
            for (var passenger = lines[door].Head; passenger < lines[door].End; passenger++)
            {
                var open = OpenPlaces(door, passengers[passenger], area) & ~promised;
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

    /// <summary>Whether the head of any line could go somewhere now. This is a coarse test, which sees no ice.</summary>
    public bool CanSomebodyGo()
    {
        for (var door = 0; door < lines.Length; door++)
            if (Head(door) is var head and >= 0 && OpenPlaces(door, passengers[head], WalkArea(door), throughIce: true) != 0)
                return true;
        return false;
    }

    /// <summary>
    /// The places that the head of a line could take if he climbed over their backrests, which nobody does. None while he has another way
    /// to a seat.
    /// </summary>
    public ulong PlacesBehindBacks(int door)
    {
        var area = WalkArea(door);
        if (Head(door) is not (>= 0 and var head) || area == 0 || OpenPlaces(door, passengers[head], area) != 0)
            return 0;
        var behind = 0UL;
        for (var i = 0; i < SeatCount; i++)
        {
            ref readonly var seat = ref seats[i];
            if (!TakesPassenger(seat, passengers[head]) || seat.Ice > 0 || i == Held)
                continue;
            for (var places = FreePlaces(seat) & ~(Closed | Blocked); places != 0; places &= places - 1)
            {
                var cell = BitOperations.TrailingZeroCount(places);
                // A four-seat piece can be entered from all sides.
                if ((Vehicle.Entrances(SeatShape.Four, 0, cell) & area) != 0)
                    behind |= Vehicle.Bit(cell);
            }
        }
        return behind;
    }

    /// <summary>Cells onto which a passenger of this colour can be thrown by the jump booster; no way is needed.</summary>
    public ulong JumpPlaces(int color)
    {
        var cells = 0UL;
        for (var i = 0; i < SeatCount; i++)
            if (TakesPassenger(seats[i], color) && seats[i].Ice == 0 && !seats[i].Is(SeatMarks.Locked))
                cells |= FreePlaces(seats[i]);
        return cells & ~(Blocked | Closed);
    }

    /// <summary>Sends at most one passenger from each door, door 2 first.</summary>
    void SendPassengers()
    {
        for (var door = lines.Length - 1; door >= 0; door--)
        {
            if (Head(door) < 0 || IsMovingUp(door))
                continue;
            var open = OpenPlaces(door, passengers[lines[door].Head], WalkArea(door));
            if (open != 0)
                Send(door, BitOperations.TrailingZeroCount(open));
        }
    }

    /// <summary>Every cell that can be reached from a door, or none when a seat fills the door.</summary>
    ulong WalkArea(int door)
    {
        var cell = Vehicle.Bit(lines[door].Cell);
        return (Standing & cell) != 0 ? 0 : Vehicle.Flood(cell, Free, Vehicle.Slides(SeatShape.Single, 0));
    }

    /// <summary>Cells where a passenger of this colour can go and sit down.</summary>
    ulong OpenPlaces(int door, int color, ulong area, bool throughIce = false)
    {
        var reachable = 0UL;
        var barred = Closed | Blocked;
        for (var i = 0; i < SeatCount; i++)
        {
            ref readonly var seat = ref seats[i];
            if (!TakesPassenger(seat, color) || seat.Ice > 0 && !throughIce)
                continue;
            for (var places = FreePlaces(seat) & ~barred; places != 0; places &= places - 1)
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
        // Of a seat that fills the door only the place inside the door can be taken, and of a triple only by its first passenger.
        if (area == 0)
            return cell == lines[door].Cell && (seat.Shape != SeatShape.Triple || seat.Taken == 0);
        return OldPathFinding ? HasPath(door, cell) : (Vehicle.Entrances(seat.Shape, seat.Facing, cell) & area) != 0;
    }

    static bool TakesPassenger(in BoardSeat seat, int color) =>
        seat.Color == color && !seat.IsFull && !seat.Is(SeatMarks.Painting | SeatMarks.Launched | SeatMarks.Gone);

    ulong FreePlaces(in BoardSeat seat)
    {
        if (seat.Taken == 0)
            return seat.Cells;
        var cells = 0UL;
        for (var place = 0; place < seat.Shape.Cells(); place++)
            if (!seat.IsTaken(place))
                cells |= Vehicle.Bit(CellOf(seat, place));
        return cells;
    }
}
