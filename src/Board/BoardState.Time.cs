namespace CoachHop.Board;

// Lets time pass: passengers walk and sit down, and planned changes happen when they're due.
partial class BoardState
{
    enum DueKind : byte
    {
        MovedUp,
        SitDown,
        JumpDown,
        Land,
        Thaw,
        CountForHatches,
        OpenHatch,
        Launch,
        LaunchClear,
        RocketSettled,
        Split,
        Painted,
        Expanded,
    }

    /// <summary>
    /// A planned change on the board and its time. <see cref="Seat"/> is the number of a seat, except for <see cref="DueKind.MovedUp"/>,
    /// where it is that of a door, and <see cref="DueKind.OpenHatch"/>, where it is that of a hatch.
    /// </summary>
    readonly record struct Due(double Time, DueKind Kind, short Seat, byte Place = 0, short Passenger = -1)
    {
        public bool IsAbout(int seat) =>
            Seat == seat && Kind is not (DueKind.MovedUp or DueKind.OpenHatch);
    }

    /// <summary>
    /// Lets time pass on the board. Each planned change happens exactly at its time, and whatever follows from it is timed from there, not
    /// from the end of the frame. Otherwise, the result would depend on the frame rate.
    /// </summary>
    public void Advance(double seconds)
    {
        var end = Time + seconds;
        SendPassengersIfDue();
        while (dueCount > 0 && dues[dueCount - 1].Time <= end)
            CarryOutNext();
        Time = end;
    }

    /// <summary>Lets time pass on the board until nothing more is about to happen.</summary>
    public void Settle()
    {
        SendPassengersIfDue();
        while (dueCount > 0)
            CarryOutNext();
    }

    /// <summary>
    /// Throws the first passenger of a line onto a cell, for the jump booster. Returns false if the line is empty or the cell isn't one of
    /// the passenger's <see cref="JumpTargetCells"/>.
    /// </summary>
    public bool Jump(int door, int cell)
    {
        if (FirstInLine(door) < 0 || (JumpTargetCells(passengers[lines[door].First]) >> cell & 1) == 0)
            return false;
        var passenger = lines[door].First;
        var (seat, place) = ReservePlace(passenger, cell);
        Tell(new(BoardEventKind.JumpedOff, Time)
        {
            Door = door, Passenger = passenger, Seat = seat, Cell = cell, Seconds = Times.BoosterJump,
        });
        Plan(DueKind.JumpDown, Times.BoosterJump, seat, place, passenger);
        MoveUp(door);
        return true;
    }

    void SendPassengersIfDue()
    {
        if (!isBoardingDue || IsBoardingPaused || HeldSeat >= 0 || isExpanding)
            return;
        isBoardingDue = false;
        SendPassengers();
    }

    void CarryOutNext()
    {
        var due = dues[--dueCount];
        Time = due.Time;
        CarryOut(due);
        SendPassengersIfDue();
    }

    void CarryOut(in Due due)
    {
        switch (due.Kind)
        {
            case DueKind.MovedUp when FirstInLine(due.Seat) >= 0 && !IsMovingUp(due.Seat):
                Tell(new(BoardEventKind.MovedUp, Time) { Door = due.Seat, Passenger = FirstInLine(due.Seat) });
                isBoardingDue = true;
                break;
            case DueKind.SitDown or DueKind.JumpDown:
                SitDown(due.Seat, due.Place, due.Passenger, jumped: due.Kind == DueKind.JumpDown);
                break;
            case DueKind.Land:
                Land(due.Seat, due.Place, due.Passenger);
                break;
            case DueKind.Thaw:
                Thaw();
                break;
            case DueKind.CountForHatches:
                CountForHatches(due.Passenger);
                break;
            case DueKind.OpenHatch:
                OpenHatch(due.Seat);
                break;
            case DueKind.Launch:
                Launch(due.Seat);
                break;
            case DueKind.LaunchClear:
                ClearLaunched(due.Seat);
                break;
            case DueKind.RocketSettled:
                SettleRocket(due.Seat);
                break;
            case DueKind.Split:
                Split(due.Seat, SeatMarks.None);
                break;
            case DueKind.Painted:
                FinishPainting(due.Seat);
                break;
            case DueKind.Expanded:
                FinishExpander();
                break;
        }
    }

    /// <summary>
    /// Adds a change to the list of planned changes, which is sorted so that the next one to happen comes last. If two have the same time,
    /// the one that was added first happens first.
    /// </summary>
    void Plan(DueKind kind, double seconds, int seat, int place = 0, int passenger = -1)
    {
        if (dueCount == dues.Length)
            Array.Resize(ref dues, dues.Length * 2);
        var due = new Due(Time + seconds, kind, (short)seat, (byte)place, (short)passenger);
        var i = dueCount++;
        for (; i > 0 && dues[i - 1].Time <= due.Time; i--)
            dues[i] = dues[i - 1];
        dues[i] = due;
    }

    void Send(int door, int cell)
    {
        Span<byte> buffer = stackalloc byte[64];
        var length = FindPath(door, cell, buffer);
        var path = buffer[..length];
        var passenger = lines[door].First;
        var (seat, place) = ReservePlace(passenger, cell);
        var seconds = Times.WalkSeconds(path.Length);
        Tell(new(BoardEventKind.SetOff, Time) { Door = door, Passenger = passenger, Seat = seat, Cell = cell, Seconds = seconds }, path);
        Plan(DueKind.SitDown, seconds, seat, place, passenger);
        MoveUp(door);
    }

    (int Seat, int Place) ReservePlace(short passenger, int cell)
    {
        var index = SeatAt(cell);
        ref var seat = ref seats[index];
        // A first-class seat covers two cells but has only one place.
        var place = seat.Shape == SeatShape.FirstClass ? 0 : PlaceAt(index, cell);
        seat.Sitters[place] = passenger;
        seat.TakenPlaces |= (byte)(1 << place);
        seat.AwaitedPlaces |= (byte)(1 << place);
        SentCount++;
        return (index, place);
    }

    void MoveUp(int door)
    {
        ref var line = ref lines[door];
        line.First++;
        if (line.Count == 0)
            return;
        line.ReadyAt = Time + Times.MoveUp;
        Plan(DueKind.MovedUp, Times.MoveUp, door);
    }

    /// <summary>
    /// Makes a passenger who has reached a seat sit down. Passengers who have walked there still have to jump onto the seat, so they land a
    /// little later. Those thrown by the jump booster land immediately.
    /// </summary>
    void SitDown(int index, int place, int passenger, bool jumped)
    {
        ref var seat = ref seats[index];
        seat.AwaitedPlaces &= (byte)~(1 << place);
        Tell(new(BoardEventKind.SatDown, Time) { Seat = index, Place = place, Cell = CellOf(seat, place), Passenger = passenger });
        if (seat.Is(SeatMarks.Locked))
        {
            seat.Marks &= ~SeatMarks.Locked;
            Tell(new(BoardEventKind.Unlocked, Time) { Seat = index });
        }
        if (hasIce)
            Plan(DueKind.Thaw, jumped ? 0 : Times.CountDelay, -1);
        Plan(DueKind.Land, jumped ? 0 : Times.SitLand, index, place, passenger);
        if (seat.Is(SeatMarks.Rocket) && seat.IsFull && seat.AwaitedPlaces == 0)
            Plan(DueKind.Launch, jumped ? 0 : Times.SitLaunch, index);
        if (hatches.Length > 0)
            Plan(DueKind.CountForHatches, Times.CountDelay, -1, 0, passenger);
    }

    void Land(int index, int place, int passenger)
    {
        ref var seat = ref seats[index];
        seat.SeatedPlaces |= (byte)(1 << place);
        SeatedCount++;
        Tell(new(BoardEventKind.Landed, Time) { Seat = index, Place = place, Passenger = passenger });
        // A rocket seat doesn't come apart: once it's full, it flies off whole.
        if (seat.Is(SeatMarks.Zipper) && !seat.Is(SeatMarks.Rocket) && seat.SeatedCount == 2)
        {
            seat.Marks |= SeatMarks.Unzipping;
            Tell(new(BoardEventKind.Unzipping, Time) { Seat = index, Seconds = Times.ZipperSplit });
            Plan(DueKind.Split, Times.ZipperSplit, index);
        }
        if (SeatedCount == PlaceCount)
            Tell(new(BoardEventKind.Won, Time));
    }
}
