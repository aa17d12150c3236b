using CoachHop.Game.Board;

namespace CoachHop.Levels;

/// <summary>A design with the moves that win it.</summary>
public sealed record Level(LevelDesign Design, List<Move> Solution);

/// <summary>
/// Makes levels after a recipe: draws designs until some can be won, then changes the best one little by little, and keeps what brings
/// it nearer to the wanted difficulty.
/// </summary>
public sealed class Maker(Recipe recipe, IReadOnlyList<Vehicle> vehicles, int seed)
{
    const int Drafts = 3, Sketches = 20, Changes = 70;

    readonly Random random = new(seed);
    readonly Solver quick = new(60), thorough = new(600);

    /// <summary>A level, or null when this seed leads to none. Other seeds may.</summary>
    public Level? Make(CancellationToken stop)
    {
        var aim = recipe.Difficulty[0] + random.NextDouble() * (recipe.Difficulty[^1] - recipe.Difficulty[0]);
        LevelDesign? best = null;
        var flaws = 1.0;
        for (var i = 0; i < Drafts && !stop.IsCancellationRequested; i++)
            if (Draft(aim, i % 2 == 0, stop) is { } draft && Flaws(draft, aim, thorough, 40) + 0.8 * Idle(draft) is var found && found < flaws)
                (best, flaws) = (draft, found);
        return best is null ? null : new(best, thorough.Solve(Build(best))!);
    }

    LevelDesign? Draft(double aim, bool tidy, CancellationToken stop)
    {
        LevelDesign? best = null;
        var flaws = 100.0;
        for (var i = 0; (i < Sketches + Changes || best is null && i < 10 * Sketches) && flaws > 0.1; i++)
        {
            if (stop.IsCancellationRequested)
                return null;
            var design = best is null || i < Sketches ? Sketch.Draw(recipe, vehicles, random, tidy) : Change(best, tidy);
            var found = Flaws(design, aim, quick, 6);
            if (found < flaws)
                (best, flaws) = (design, found);
        }
        return best;
    }

    BoardState Build(LevelDesign design) => new(vehicles[design.seatPanelNumber], design);

    /// <summary>How far a design is from what the recipe wants; 100 and more when it can't be played.</summary>
    double Flaws(LevelDesign design, double aim, Solver solver, int games)
    {
        if (DesignCheck.Reasons(design, vehicles).Any())
            return 1000;
        var board = Build(design);
        if (solver.Solve(board, 30) is not { Count: > 0 } solution)
            return 100;
        var rating = Rating.Of(board, solution, games, random.Next());
        var flaws = Math.Abs(rating.Difficulty - aim) + 3 * Math.Max(0, rating.Rush - 0.5) + 4 * rating.Stuck
            + 0.2 * Math.Max(0, rating.Drops - 12) + 0.3 * Math.Max(0, (int)(aim - 2) - rating.Quiet);
        // What is special about the level should make a difference.
        return flaws < 1 && Plain(design) is { } plain && solver.Solve(Build(plain), solution.Count + 1)?.Count == solution.Count
            ? flaws + 0.5
            : flaws;
    }

    /// <summary>The share of seats that could be left out, with their passengers, without making the solution any shorter.</summary>
    double Idle(LevelDesign design)
    {
        var length = quick.Solve(Build(design))?.Count;
        var idle = 0;
        for (var i = 0; i < design.seatData.Count; i++)
        {
            var less = Copy(design);
            var seat = less.seatData[i];
            less.seatData.RemoveAt(i);
            for (var left = seat.Shape()!.Value.Capacity(); left > 0; left--)
                if (less.customerSiralistesi.FindLastIndex(passenger => passenger.customerSiralistesi == seat.colorNumber) is var last and >= 0)
                    less.customerSiralistesi.RemoveAt(last);
                else
                    less.customerSiralistesi2.RemoveAt(less.customerSiralistesi2.FindLastIndex(passenger => passenger.customerSiralistesi == seat.colorNumber));
            idle += quick.Solve(Build(less), 30)?.Count >= length ? 1 : 0;
        }
        return idle / (double)design.seatData.Count;
    }

    /// <summary>The same level with ordinary seats and without hatches and obstacles, or null if it has nothing of the kind.</summary>
    static LevelDesign? Plain(LevelDesign design)
    {
        var plain = Copy(design);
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

    /// <summary>A copy with one small difference that leaves everybody a place.</summary>
    /// <param name="tidy">Seats keep their places.</param>
    LevelDesign Change(LevelDesign old, bool tidy)
    {
        var design = Copy(old);
        for (var changes = random.Next(1, 3); changes > 0; changes--)
            switch (random.Next(tidy ? 3 : 4))
            {
                case 0 or 1:
                    SwapPassengers(design);
                    break;
                case 2:
                    SwapColors(design);
                    break;
                default:
                    MoveSeat(design);
                    break;
            }
        return design;
    }

    void SwapPassengers(LevelDesign design)
    {
        var line = design.secondDoor && design.customerSiralistesi2.Count > 1 && random.Next(2) == 0
            ? design.customerSiralistesi2
            : design.customerSiralistesi;
        var (a, b) = (random.Next(line.Count), random.Next(line.Count));
        (line[a], line[b]) = (line[b], line[a]);
    }

    void SwapColors(LevelDesign design)
    {
        var seats = design.seatData.Where(seat => seat is { colorNumber: < 7, staticSeat: false, transparentSeat: false }).ToArray();
        random.Shuffle(seats);
        if (seats.Length == 0
            || Array.Find(seats, seat => seat.colorNumber != seats[0].colorNumber && seat.Shape() == seats[0].Shape()) is not { } other)
            return;
        (seats[0].colorNumber, other.colorNumber) = (other.colorNumber, seats[0].colorNumber);
    }

    void MoveSeat(LevelDesign design)
    {
        var vehicle = vehicles[design.seatPanelNumber];
        var board = Build(design);
        var index = random.Next(design.seatData.Count);
        var seat = design.seatData[index];
        var taken = ~(board.Free | board.Blocked) | board.Standing & ~board.Seat(index).Cells;
        var holes = board.Holes.ToArray().Select(hole => hole.Cells).ToArray();
        var fixedThere = seat.staticSeat || seat.colorNumber == CustomerF.Driver;
        if (fixedThere)
            taken |= vehicle.Doors.Aggregate(0UL, (sum, door) => sum | Vehicle.Bit(door));
        for (var tries = 0; tries < 20; tries++)
        {
            var anchor = random.Next(vehicle.Count);
            if (!Sketch.HasRoom(vehicle, taken, holes, board.Seat(index).Shape, seat.turnNumber, anchor))
                continue;
            seat.seatNumber = anchor;
            return;
        }
    }

    /// <summary>Seats and lines are new; what is never changed is shared.</summary>
    static LevelDesign Copy(LevelDesign old) => new()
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
}
