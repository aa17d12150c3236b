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
    /// <summary>So many random games show whether a level can become impossible.</summary>
    public const int DeadEndGames = 200;

    const int Drafts = 3, Sketches = 20, Changes = 70;

    /// <summary>A level that asks for a plan is looked for as long as it gets better.</summary>
    const int Patience = 100, MostChanges = 1000;

    readonly Random random = new(seed);
    readonly Solver quick = new(60), fair = new(150), thorough = new(600);
    readonly Planner planner = new(3000);

    /// <summary>A level, or null when this seed leads to none. Other seeds may.</summary>
    public Level? Make(CancellationToken stop)
    {
        var level = recipe.Preparation > 0 ? Deep(stop) : Usual(stop);
        return level is null || new Player(seed).FindDeadEnd(Build(level.Design), DeadEndGames) is not null ? null : level;
    }

    Level? Deep(CancellationToken stop)
    {
        var tidy = random.Next(2) == 0;
        LevelDesign? best = null;
        var flaws = 1000.0;
        for (var (i, vain) = (0, 0); i < MostChanges && vain < Patience && flaws > 0.2 && !stop.IsCancellationRequested; i++, vain++)
        {
            var design = best is null || i < Sketches ? Sketch.Draw(recipe, vehicles, random, tidy) : Change(best, tidy: false);
            var found = DeepFlaws(design);
            if (found < flaws)
                vain = 0;
            if (found <= flaws)
                (best, flaws) = (design, found);
        }
        return best is null || flaws >= 0.5 || thorough.Solve(Build(best)) is not { } solution
            || best.Idle(vehicles[best.seatPanelNumber], solution.Count, fair) > 0.35 ? null : new(best, solution);
    }

    Level? Usual(CancellationToken stop)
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

    /// <summary>How far a design is from the plan that the recipe asks for; 100 and more when it can't be played.</summary>
    double DeepFlaws(LevelDesign design)
    {
        if (DesignCheck.Reasons(design, vehicles).Any())
            return 1000;
        var board = Build(design);
        var plan = planner.Play(board);
        if (!board.IsWon || plan.Count == 0)
            return 100 + 50.0 * (board.Places - board.SeatedCount) / board.Places;
        var preparation = plan.Max(boarding => boarding.Drops);
        var flaws = 1.5 * Math.Max(0, recipe.Preparation - preparation) + 0.7 * Math.Max(0, preparation - recipe.Preparation)
            + 0.3 * Math.Max(0, plan.Sum(boarding => boarding.Drops) - recipe.Drops[^1] - 2)
            + 3 * Math.Max(0, plan.Max(boarding => boarding.People) / (double)board.Places - 0.6);
        // The solution is only worth looking for when the rest is nearly right.
        if (flaws > 1.5 || quick.Solve(Build(design), 30) is not { } solution)
            return flaws + 5;
        flaws += 0.5 * (Math.Max(0, solution.Count - recipe.Drops[^1]) + Math.Max(0, recipe.Drops[0] - solution.Count));
        return flaws < 1 && HasIdleKinds(design, solution.Count, quick) ? flaws + 1 : flaws;
    }

    /// <summary>What is special about a level should make a difference.</summary>
    bool HasIdleKinds(LevelDesign design, int drops, Solver solver) =>
        design.Plain() is { } plain && solver.Solve(Build(plain), drops + 1)?.Count == drops;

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
        return flaws < 1 && HasIdleKinds(design, solution.Count, solver) ? flaws + 1 : flaws;
    }

    /// <summary>A copy with one small difference that leaves everybody a place.</summary>
    /// <param name="tidy">Seats keep their places.</param>
    LevelDesign Change(LevelDesign old, bool tidy)
    {
        var design = old.Copy();
        for (var changes = random.Next(1, 3); changes > 0; changes--)
            switch (random.Next(tidy ? 3 : recipe.Preparation > 0 ? 6 : 4))
            {
                case 0 or 1:
                    SwapPassengers(design);
                    break;
                case 2:
                    SwapColors(design);
                    break;
                case 3:
                    MoveSeat(design);
                    break;
                default:
                    StepBack(design);
                    break;
            }
        return design;
    }

    /// <summary>Drags seats about without letting anybody in, so that the way from there is seldom shorter and mostly longer.</summary>
    void StepBack(LevelDesign design)
    {
        var (board, next) = (Build(design), Build(design));
        board.Settle();
        var drops = new List<Drop>();
        for (var left = random.Next(1, 5); left > 0; left--)
        {
            Drop.Find(board, drops);
            if (drops.Count == 0)
                return;
            var drop = drops[random.Next(drops.Count)];
            drop.Play(board, next);
            // The halves of a zipper seat that somebody opened at once are no seats of the design.
            if (next.SeatedCount > board.SeatedCount || drop.Seat >= design.seatData.Count)
                continue;
            design.seatData[drop.Seat].seatNumber = drop.Move.To;
            (board, next) = (next, board);
        }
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
