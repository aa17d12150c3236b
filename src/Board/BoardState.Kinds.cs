using System.Numerics;

namespace CoachHop.Game.Board;

// The rules for ice, hatches, rocket seats, the brush booster and the expander booster. Also removes and recolours seats.
partial class BoardState
{
    /// <summary>
    /// Begins to paint a grey seat, for the brush booster. When that is done, the seat isn't grey any more. Until then, no passenger sets
    /// off to it.
    /// </summary>
    public void Paint(int seat)
    {
        if (!seats[seat].Is(SeatMarks.Grey) || seats[seat].Is(SeatMarks.Painting))
            return;
        seats[seat].Marks |= SeatMarks.Painting;
        Plan(DueKind.Painted, Times.BrushSweep, seat);
    }

    /// <summary>
    /// Turns a seat into a rocket seat when the rocket booster's rocket has landed on it. Triple and four-seat pieces are too heavy for
    /// that.
    /// </summary>
    public void MakeRocket(int seat)
    {
        if (seats[seat].Shape is SeatShape.Triple or SeatShape.Four)
            return;
        seats[seat].Marks |= SeatMarks.Rocket;
        Plan(DueKind.RocketSettled, Times.RocketSettle, seat);
    }

    /// <summary>
    /// Opens the vehicle's extra column of cells, which is possible once on each board. No passenger sets off until it is open. Passengers
    /// at door 2 then enter through the new column.
    /// </summary>
    public void OpenExpander()
    {
        if (Expanded)
            return;
        Expanded = expanding = true;
        Closed &= ~(Vehicle.Expander & ~Vehicle.StaysShut);
        if (lines.Length > 1 && Design.customerSiralistesi2.Count > 0)
            lines[1].Cell = (byte)(Vehicle.Doors[1] + 1);
        Plan(DueKind.Expanded, Times.ExpanderOpen, -1);
    }

    /// <summary>Removes an empty seat from the board. The player can then win without filling it.</summary>
    public void Remove(int seat)
    {
        if (seats[seat].Is(SeatMarks.Gone) || seats[seat].Taken != 0 || seat == Held)
            return;
        Places -= seats[seat].Shape.Capacity();
        seats[seat].Cells = 0;
        seats[seat].Marks |= SeatMarks.Gone;
        askPassengers = true;
    }

    /// <summary>Gives an empty seat another colour.</summary>
    public void Dye(int seat, int color)
    {
        if (seats[seat].Taken != 0)
            return;
        seats[seat].Color = (short)color;
        askPassengers = true;
    }

    void FinishExpander()
    {
        expanding = false;
        askPassengers = true;
        Tell(new(BoardEventKind.Expanded, Time));
    }

    void FinishPainting(int seat)
    {
        seats[seat].Marks &= ~(SeatMarks.Grey | SeatMarks.Painting);
        askPassengers = true;
        Tell(new(BoardEventKind.Painted, Time) { Seat = seat });
    }

    void Thaw()
    {
        for (var i = 0; i < SeatCount; i++)
        {
            if (seats[i].Ice == 0)
                continue;
            seats[i].Ice--;
            askPassengers |= seats[i].Ice == 0;
            Tell(new(BoardEventKind.IceCounted, Time) { Seat = i, Count = seats[i].Ice });
        }
    }

    void CountForHoles(int passenger)
    {
        var color = passengers[passenger];
        for (var i = 0; i < holes.Length && color < 7; i++)
        {
            ref var hole = ref holes[i];
            if (hole.Opened || hole.Counts[color] == 0)
                continue;
            hole.Counts[color]--;
            Tell(new(BoardEventKind.HoleCounted, Time) { Hole = i, Passenger = passenger, Count = hole.Counts[color] });
            if (((ReadOnlySpan<short>)hole.Counts).ContainsAnyExcept((short)0))
                continue;
            hole.Opened = true;
            var seconds = Times.HoleOpening(SeatsUnder(hole));
            Tell(new(BoardEventKind.HoleOpening, Time) { Hole = i, Seconds = seconds });
            Plan(DueKind.HoleOpen, seconds, i);
        }
    }

    /// <summary>Number of cells under a hatch that are covered by seats. Each of these cells makes the hatch open more slowly.</summary>
    int SeatsUnder(in BoardHole hole) => BitOperations.PopCount(CellsUnderSeats & hole.Cells);

    void OpenHole(int index)
    {
        var cells = holes[index].Cells;
        Blocked &= ~cells;
        for (var i = 0; i < SeatCount; i++)
            if ((seats[i].Cells & cells) != 0)
                seats[i].Marks &= ~SeatMarks.Hidden;
        askPassengers = true;
        Tell(new(BoardEventKind.HoleOpened, Time) { Hole = index });
    }

    /// <summary>
    /// Takes the seat out of the player's hand once the rocket booster's rocket has settled on it. A seat that is already full flies off.
    /// </summary>
    void SettleRocket(int seat)
    {
        if (Held == seat)
            PutBack();
        if (seats[seat].IsFull && seats[seat].Walking == 0)
            Launch(seat);
    }

    void Launch(int seat)
    {
        if (!seats[seat].Is(SeatMarks.Rocket) || seats[seat].Is(SeatMarks.Launched))
            return;
        seats[seat].Marks |= SeatMarks.Launched;
        Tell(new(BoardEventKind.Launched, Time) { Seat = seat });
        Plan(DueKind.LaunchClear, Times.LaunchClear, seat);
    }

    void ClearLaunched(int seat)
    {
        seats[seat].Cells = 0;
        seats[seat].Marks |= SeatMarks.Gone;
        askPassengers = true;
        Tell(new(BoardEventKind.Gone, Time) { Seat = seat });
    }
}
