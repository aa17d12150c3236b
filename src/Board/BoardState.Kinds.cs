using System.Numerics;

namespace CoachHop.Board;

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
    public void MakeRocketSeat(int seat)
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
        if (IsExpanded)
            return;
        IsExpanded = isExpanding = true;
        var openedCells = Vehicle.ExpanderCells & ~Vehicle.ClosedExpanderCells;
        ClosedCells &= ~openedCells;
        if (lines.Length > 1 && Design.customerSiralistesi2.Count > 0)
            lines[1].Cell = (byte)(Vehicle.Doors[1] + 1);
        Plan(DueKind.Expanded, Times.ExpanderOpen, -1);
    }

    /// <summary>Removes an empty seat from the board. The player can then win without filling it.</summary>
    public void Remove(int seat)
    {
        if (seats[seat].Is(SeatMarks.Gone) || seats[seat].TakenPlaces != 0 || seat == HeldSeat)
            return;
        PlaceCount -= seats[seat].Shape.Capacity();
        seats[seat].Cells = 0;
        seats[seat].Marks |= SeatMarks.Gone;
        isBoardingDue = true;
    }

    /// <summary>Gives an empty seat another colour.</summary>
    public void SetSeatColor(int seat, int color)
    {
        if (seats[seat].TakenPlaces != 0)
            return;
        seats[seat].Color = (short)color;
        isBoardingDue = true;
    }

    void FinishExpander()
    {
        isExpanding = false;
        isBoardingDue = true;
        Tell(new(BoardEventKind.Expanded, Time));
    }

    void FinishPainting(int seat)
    {
        seats[seat].Marks &= ~(SeatMarks.Grey | SeatMarks.Painting);
        isBoardingDue = true;
        Tell(new(BoardEventKind.Painted, Time) { Seat = seat });
    }

    void Thaw()
    {
        for (var i = 0; i < SeatCount; i++)
        {
            ref var seat = ref seats[i];
            if (seat.IceCount == 0)
                continue;
            seat.IceCount--;
            if (seat.IceCount == 0)
                isBoardingDue = true;
            Tell(new(BoardEventKind.IceCountChanged, Time) { Seat = i, Count = seat.IceCount });
        }
    }

    void CountForHatches(int passenger)
    {
        var color = passengers[passenger];
        // Hatches don't wait for the driver or for elderly passengers.
        if (color > 6)
            return;
        for (var i = 0; i < hatches.Length; i++)
        {
            ref var hatch = ref hatches[i];
            if (hatch.IsOpening || hatch.Counts[color] == 0)
                continue;
            hatch.Counts[color]--;
            Tell(new(BoardEventKind.HatchCountChanged, Time) { Hatch = i, Passenger = passenger, Count = hatch.Counts[color] });
            ReadOnlySpan<short> counts = hatch.Counts;
            var waitsForMore = counts.ContainsAnyExcept((short)0);
            if (waitsForMore)
                continue;
            hatch.IsOpening = true;
            var seconds = Times.HatchOpeningSeconds(CountCoveredCells(hatch));
            Tell(new(BoardEventKind.HatchOpening, Time) { Hatch = i, Seconds = seconds });
            Plan(DueKind.OpenHatch, seconds, i);
        }
    }

    /// <summary>Number of cells under a hatch that are covered by seats. Each of these cells makes the hatch open more slowly.</summary>
    int CountCoveredCells(in BoardHatch hatch) => BitOperations.PopCount(CellsUnderSeats & hatch.Cells);

    void OpenHatch(int index)
    {
        var cells = hatches[index].Cells;
        BlockedCells &= ~cells;
        for (var i = 0; i < SeatCount; i++)
            if ((seats[i].Cells & cells) != 0)
                seats[i].Marks &= ~SeatMarks.Hidden;
        isBoardingDue = true;
        Tell(new(BoardEventKind.HatchOpened, Time) { Hatch = index });
    }

    /// <summary>
    /// Takes the seat out of the player's hand once the rocket booster's rocket has settled on it. A seat that is already full flies off.
    /// </summary>
    void SettleRocket(int seat)
    {
        if (HeldSeat == seat)
            PutBack();
        if (seats[seat].IsFull && seats[seat].AwaitedPlaces == 0)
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
        isBoardingDue = true;
        Tell(new(BoardEventKind.Gone, Time) { Seat = seat });
    }
}
