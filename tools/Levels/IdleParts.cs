using CoachHop.Board;

namespace CoachHop.Levels;

/// <summary>Finds seats and special features of a design that make no difference, by solving the level without them.</summary>
static class IdleParts
{
    /// <summary>The share of seats that could be left out, together with their passengers, without making the solution shorter.</summary>
    /// <param name="drops">Number of moves in the solution.</param>
    public static double IdleShare(this LevelDesign design, Vehicle vehicle, int drops, Solver solver) =>
        design.IdleSeats(vehicle, drops, solver).Count() / (double)design.seatData.Count;

    public static IEnumerable<int> IdleSeats(this LevelDesign design, Vehicle vehicle, int drops, Solver solver) =>
        Enumerable.Range(0, design.seatData.Count).Where(seat => solver.Solve(new(vehicle, design.Without(seat)), drops - 1) is null);

    /// <summary>The special features of a design that make no difference: without them, the solution is just as long.</summary>
    /// <param name="drops">Number of moves in the solution.</param>
    public static IEnumerable<string> IdleKinds(this LevelDesign design, Vehicle vehicle, int drops, Solver solver) =>
        design.Plainer().Where(plain => solver.Solve(new(vehicle, plain.Design), drops + 1)?.Count == drops).Select(plain => plain.Kind);

    /// <summary>
    /// Returns a copy of the design without its ice, one without its locks, and so on for each special feature that it has.
    /// </summary>
    static IEnumerable<(string Kind, LevelDesign Design)> Plainer(this LevelDesign design)
    {
        (string Kind, Predicate<SeatData> IsSpecial, Action<SeatData> Change)[] kinds =
        [
            ("grey seats", seat => seat.staticSeat, seat => seat.staticSeat = false),
            ("locks", seat => seat.isLocked, seat => seat.isLocked = false), ("zippers", seat => seat.split, seat => seat.split = false),
            ("rockets", seat => seat.vanish, seat => seat.vanish = false), ("ice", seat => seat.iceCount > 0, seat => seat.iceCount = 0),
            ("transparent seats", seat => seat.transparentSeat, seat => seat.transparentSeat = false),
        ];
        foreach (var (kind, isSpecial, change) in kinds)
            if (design.seatData.Exists(isSpecial))
                yield return (kind, Changed(plain => plain.seatData.ForEach(change)));
        if (design.obstacleList.Count > 0)
            yield return ("obstacles", Changed(plain => plain.obstacleList = []));
        if (design.holeObstacles.Count > 0)
            yield return ("hatches", Changed(plain => plain.holeObstacles = []));

        LevelDesign Changed(Action<LevelDesign> change)
        {
            var plain = design.Copy();
            change(plain);
            return plain;
        }
    }

    /// <summary>
    /// Returns a copy of a design without one of its seats. For each place on this seat, a passenger of its colour is removed, too, from
    /// the end of the line.
    /// </summary>
    public static LevelDesign Without(this LevelDesign design, int index)
    {
        var less = design.Copy();
        var seat = less.seatData[index];
        less.seatData.RemoveAt(index);
        for (var left = seat.Shape()!.Value.Capacity(); left > 0; left--)
        {
            var line = less.customerSiralistesi.Exists(HasSeatColor) ? less.customerSiralistesi : less.customerSiralistesi2;
            line.RemoveAt(line.FindLastIndex(HasSeatColor));
        }
        return less;

        bool HasSeatColor(CustomerF passenger) => passenger.customerSiralistesi == seat.colorNumber;
    }
}
