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
        // A lesson must be what it is meant to be; the tables find a good place for any other level.
        var flaws = recipe.Level > 0 ? 0.6 : 1.0;
        for (var i = 0; i < Drafts && !stop.IsCancellationRequested; i++)
            if (Draft(aim, i % 2 == 0, stop) is { } draft && Flaws(draft, aim, thorough, 40) + Idle(draft) is var found && found < flaws)
                (best, flaws) = (draft, found);
        return best is null ? null : new(best, thorough.Solve(Build(best))!);
    }

    double Idle(LevelDesign draft) => thorough.Solve(Build(draft)) is { } solution
        ? draft.Idle(vehicles[draft.seatPanelNumber], solution.Count, thorough)
        : 1;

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
            + (aim > 1 && rating.Drops < 3 ? 1 : 0) + 0.2 * Math.Max(0, rating.Drops - 12) + 0.3 * Math.Max(0, (int)(aim - 2) - rating.Quiet);
        // What is special about the level should make a difference.
        return flaws < 1 && design.Plain() is { } plain && solver.Solve(Build(plain), solution.Count + 1)?.Count == solution.Count
            ? flaws + 1
            : flaws;
    }

    /// <summary>A copy with one small difference that leaves everybody a place.</summary>
    /// <param name="tidy">Seats keep their places.</param>
    LevelDesign Change(LevelDesign old, bool tidy)
    {
        var design = old.Copy();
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
}
