using CoachHop.Board;

namespace CoachHop.Game.Tools;

// Seats and their special features.
partial class Blueprint
{
    /// <summary>Adds a seat to a cell, if there is room for the whole seat. Luggage on that cell is removed.</summary>
    public Refusal? Put(SeatData seat) => Exchange(null, seat);

    /// <summary>Changes a seat, if there is room for the result.</summary>
    public Refusal? Change(SeatData seat, Action<SeatData> how)
    {
        var changed = Copy(seat);
        how(changed);
        return Exchange(seat, changed);
    }

    /// <summary>Turns a seat to the next direction in which there is room for it.</summary>
    public Refusal? Turn(SeatData seat)
    {
        Refusal? first = null;
        for (var quarter = 1; quarter < 4; quarter++)
        {
            var facing = (seat.turnNumber + quarter) % 4;
            if (Change(seat, it => it.turnNumber = facing) is not { } refused)
                return null;
            first ??= refused;
        }
        return first;
    }

    public void Remove(SeatData seat)
    {
        Design.seatData.Remove(seat);
        foreach (var parts in Parts)
            parts.Remove(seat.seatNumber);
    }

    /// <summary>Gives a seat a shape, and removes the special features that this shape can't have.</summary>
    public static void SetShape(SeatData seat, SeatShape shape)
    {
        seat.doubleSeat = shape == SeatShape.Double;
        seat.tripleSeat = shape == SeatShape.Triple;
        seat.fourSeater = shape == SeatShape.Four;
        seat.firstClass = shape == SeatShape.FirstClass;
        seat.split &= seat.doubleSeat;
        seat.vanish &= !seat.fourSeater;
        if (shape > SeatShape.Double)
            seat.iceCount = 0;
    }

    /// <summary>Whether a seat is for the driver or an elderly passenger. Such a seat is single and has no special features.</summary>
    public static bool IsPersonal(SeatData seat) => seat.colorNumber is CustomerF.Driver or CustomerF.Elderly;

    public static bool Has(SeatData seat, SeatMarks mark) => mark switch
    {
        SeatMarks.Grey => seat.staticSeat,
        SeatMarks.Locked => seat.isLocked,
        SeatMarks.Rocket => seat.vanish,
        SeatMarks.Zipper => seat.split,
        _ => seat.transparentSeat,
    };

    public static bool CanHave(SeatData seat, SeatMarks mark) => !IsPersonal(seat) && mark switch
    {
        SeatMarks.Grey => true,
        SeatMarks.Rocket => !seat.staticSeat && !seat.fourSeater,
        SeatMarks.Zipper => seat.doubleSeat,
        _ => !seat.staticSeat,
    };

    public static bool CanFreeze(SeatData seat) => !IsPersonal(seat) && seat.Shape() <= SeatShape.Double;

    /// <summary>Removes all special features of a seat.</summary>
    public static void Strip(SeatData seat)
    {
        seat.staticSeat = seat.isLocked = seat.vanish = seat.split = seat.transparentSeat = false;
        seat.iceCount = 0;
    }

    /// <summary>
    /// Puts ice on a seat and removes its other special features. The ice breaks when this many passengers have sat down. A count of 0
    /// removes the ice.
    /// </summary>
    public static void Freeze(SeatData seat, int count)
    {
        if (count > 0)
            Strip(seat);
        seat.iceCount = Math.Clamp(count, 0, 999);
    }

    /// <summary>
    /// Adds or removes a special feature, and removes any ice. Grey seats are for blue passengers. A seat can't be both glass and locked:
    /// nobody can sit down on a glass seat before it's moved onto a tile, and a locked one can't be moved before somebody sits down.
    /// </summary>
    public static void Toggle(SeatData seat, SeatMarks mark, int color)
    {
        var isOn = !Has(seat, mark);
        seat.iceCount = 0;
        switch (mark)
        {
            case SeatMarks.Grey:
                seat.staticSeat = isOn;
                seat.transparentSeat &= !isOn;
                seat.colorNumber = isOn ? (int)SeatColorEnum.Blue : color;
                break;
            case SeatMarks.Locked:
                seat.isLocked = isOn;
                seat.transparentSeat &= !isOn;
                break;
            case SeatMarks.Rocket: seat.vanish = isOn; break;
            case SeatMarks.Zipper: seat.split = isOn; break;
            default:
                seat.transparentSeat = isOn;
                seat.isLocked &= !isOn;
                break;
        }
    }

    /// <summary>Whether a seat can have a base, and an armrest on one side.</summary>
    public static bool CanHaveParts(SeatData seat) => seat.Shape() is not (SeatShape.Double or SeatShape.Four);

    /// <summary>
    /// Adds a seat to one of the design's lists of seats with a base, a left armrest or a right armrest. If the seat is already in that
    /// list, removes it. A seat can't have both armrests.
    /// </summary>
    public void TogglePart(SeatData seat, List<int> part)
    {
        if (part.Remove(seat.seatNumber))
            return;
        if (part != Design.seatAltList)
        {
            Design.seatLeftArmList.Remove(seat.seatNumber);
            Design.seatRightArmList.Remove(seat.seatNumber);
        }
        part.Add(seat.seatNumber);
    }

    List<int>[] Parts => [Design.seatAltList, Design.seatLeftArmList, Design.seatRightArmList];

    Refusal? Exchange(SeatData? old, SeatData seat)
    {
        var shape = seat.Shape() ?? SeatShape.Single;
        var cells = CellsOf(seat);
        var refused = new Refusal($"No room here for {Name(shape)}", 0);
        if (cells == 0)
            return refused with { Cells = Vehicle.Bit(seat.seatNumber) };
        var taken = ClosedCells;
        foreach (var other in Design.seatData)
            if (other != old)
                taken |= CellsOf(other);
        foreach (var obstacle in Design.obstacleList)
            if (obstacle.seatAreaNumber != seat.seatNumber)
                taken |= Vehicle.Bit(obstacle.seatAreaNumber);
        if ((cells & taken) != 0)
            return refused with { Cells = cells & taken };
        foreach (var hatch in Design.holeObstacles)
            if (IsHalf(cells, SetOf(hatch.affectedSeatAreaNumbers)))
                return new("A hatch would cover half of it", cells);

        Design.obstacleList.RemoveAll(obstacle => obstacle.seatAreaNumber == seat.seatNumber);
        if (old == null)
            Design.seatData.Add(seat);
        else
            Design.seatData[Design.seatData.IndexOf(old)] = seat;
        if (!CanHaveParts(seat))
            foreach (var parts in Parts)
                parts.Remove(seat.seatNumber);
        return null;
    }

    static string Name(SeatShape shape) => shape switch
    {
        SeatShape.Single => "a seat",
        SeatShape.Double => "a double seat",
        SeatShape.Triple => "a triple seat",
        SeatShape.Four => "four seats",
        _ => "a first-class seat",
    };
}
