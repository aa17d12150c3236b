using CoachHop.Game.Board;

namespace CoachHop.Levels;

/// <summary>Leaves things out of designs: what isn't missed has no place in a level.</summary>
static class Less
{
    /// <summary>The share of seats that could be left out, with their passengers, without making the solution any shorter.</summary>
    /// <param name="drops">Length of the solution.</param>
    public static double Idle(this LevelDesign design, Vehicle vehicle, int drops, Solver solver) =>
        Enumerable.Range(0, design.seatData.Count).Count(seat => solver.Solve(new(vehicle, design.Without(seat)), drops - 1) is null)
        / (double)design.seatData.Count;

    /// <summary>The same level with ordinary seats and without hatches and obstacles, or null if it has nothing of the kind.</summary>
    public static LevelDesign? Plain(this LevelDesign design)
    {
        var plain = design.Copy();
        var changed = plain.obstacleList.Count + plain.holeObstacles.Count > 0;
        (plain.obstacleList, plain.holeObstacles) = ([], []);
        foreach (var seat in plain.seatData)
        {
            changed |= seat.staticSeat || seat.isLocked || seat.split || seat.vanish || seat.iceCount > 0 || seat.transparentSeat;
            seat.staticSeat = seat.isLocked = seat.split = seat.vanish = seat.transparentSeat = false;
            seat.iceCount = 0;
        }
        return changed ? plain : null;
    }

    /// <summary>Seats and lines are new; what is never changed is shared.</summary>
    public static LevelDesign Copy(this LevelDesign old) => new()
    {
        seatPanelNumber = old.seatPanelNumber,
        secondDoor = old.secondDoor,
        customerSiralistesi = [.. old.customerSiralistesi],
        customerSiralistesi2 = [.. old.customerSiralistesi2],
        seatData = [.. old.seatData.Select(Copy)],
        obstacleList = old.obstacleList,
        holeObstacles = old.holeObstacles,
        coloredGridDatas = old.coloredGridDatas,
    };

    static SeatData Copy(SeatData old) => new()
    {
        seatNumber = old.seatNumber, staticSeat = old.staticSeat, fourSeater = old.fourSeater, doubleSeat = old.doubleSeat,
        isLocked = old.isLocked, colorNumber = old.colorNumber, turnNumber = old.turnNumber, split = old.split, vanish = old.vanish,
        transparentSeat = old.transparentSeat, firstClass = old.firstClass, iceCount = old.iceCount, tripleSeat = old.tripleSeat,
    };

    /// <summary>A copy without a seat and without the last passengers who would have sat there.</summary>
    static LevelDesign Without(this LevelDesign design, int index)
    {
        var less = design.Copy();
        var seat = less.seatData[index];
        less.seatData.RemoveAt(index);
        for (var left = seat.Shape()!.Value.Capacity(); left > 0; left--)
            if (less.customerSiralistesi.FindLastIndex(passenger => passenger.customerSiralistesi == seat.colorNumber) is var last and >= 0)
                less.customerSiralistesi.RemoveAt(last);
            else
                less.customerSiralistesi2.RemoveAt(less.customerSiralistesi2.FindLastIndex(passenger => passenger.customerSiralistesi == seat.colorNumber));
        return less;
    }
}
