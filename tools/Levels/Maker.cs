using CoachHop.Board;

namespace CoachHop.Levels;

/// <summary>
/// Makes levels from a recipe. First, it draws random designs that can be won. Then it changes the best one little by little, and drops
/// every change that takes it further away from what the recipe asks for.
/// </summary>
public sealed class Maker(Recipe recipe, IReadOnlyList<Vehicle> vehicles, int seed)
{
    /// <summary>Number of random games that are played to find out whether players can get stuck in a level.</summary>
    public const int DeadEndGames = 200;

    /// <summary>Number of random games for a new level, which is tested more thoroughly.</summary>
    public const int NewLevelGames = 10 * DeadEndGames;

    /// <summary>
    /// Levels that introduce something new must be easier than this <see cref="Rating.Difficulty"/>, so that players can win them by
    /// trying.
    /// </summary>
    const double MaxLessonDifficulty = 4.5;

    /// <summary>The search for a level begins with this many random designs. After that, it changes the best design so far.</summary>
    const int Sketches = 20;

    /// <summary>Number of designs without an improvement after which the search ends.</summary>
    const int Patience = 200;

    /// <summary>Number of designs after which the search ends in any case.</summary>
    const int MaxChanges = 1500;

    /// <summary>The share of passengers who may sit down before the player has moved a seat.</summary>
    const double MaxShareAtOnce = 0.25;

    /// <summary>
    /// How much each move beyond the recipe's limit adds to the result of <see cref="FlawScore"/>, which says how bad a design is.
    /// </summary>
    const double ExtraMovePenalty = 0.3;

    readonly Random random = new(seed);
    readonly Solver quick = new(60), fair = new(150), thorough = new(2000);
    readonly Planner planner = new(10_000);
    readonly Composer composer = new(recipe, new(seed));

    /// <summary>Returns a level, or null if this seed leads to none. Another seed may lead to one.</summary>
    public Level? Make(CancellationToken stop)
    {
        if (Draft(stop) is not { } draft || Trim(draft) is not { } design || thorough.Solve(Build(design)) is not { } solution)
            return null;
        if (solution.Count < recipe.Drops[0])
            return null;
        if (design.IdleKinds(vehicles[design.seatPanelNumber], solution.Count, thorough).Any())
            return null;
        var isLesson = recipe.Level != 0;
        if (isLesson && Rating.Of(Build(design), solution, 30).Difficulty >= MaxLessonDifficulty)
            return null;
        var deadEnd = new CasualPlayer(seed).FindDeadEnd(Build(design), NewLevelGames);
        return deadEnd is null ? new(design, solution) : null;
    }

    /// <summary>
    /// Removes seats that make no difference, until only few such seats are left. Returns null if the design no longer suits the recipe
    /// then.
    /// </summary>
    LevelDesign? Trim(LevelDesign design)
    {
        var vehicle = vehicles[design.seatPanelNumber];
        while (fair.Solve(Build(design)) is { } solution)
        {
            var idle = design.IdleSeats(vehicle, solution.Count, fair).ToArray();
            if (idle.Length <= 0.35 * design.seatData.Count)
                return FlawScore(design) < 0.5 ? design : null;
            design = design.Without(idle[random.Next(idle.Length)]);
        }
        return null;
    }

    LevelDesign? Draft(CancellationToken stop)
    {
        var tidy = random.Next(2) == 0;
        LevelDesign? best = null;
        var flaws = 1000.0;
        var vain = 0;
        for (var i = 0; i < MaxChanges && vain < Patience && flaws > 0.2 && !stop.IsCancellationRequested; i++, vain++)
        {
            var isNew = best is null || i < Sketches;
            var design = isNew ? Sketch.Draw(recipe, vehicles, random, tidy) : Change(best!);
            var needsLines = isNew || random.Next(3) == 0;
            if (needsLines && !Compose(design))
                continue;
            var found = FlawScore(design, flaws);
            if (found < flaws)
                vain = 0;
            if (found <= flaws)
                (best, flaws) = (design, found);
        }
        return flaws < 0.5 ? best : null;
    }

    bool Compose(LevelDesign design) =>
        !DesignCheck.FindFaults(design, vehicles).Any() && composer.FillLines(design, vehicles[design.seatPanelNumber]);

    /// <summary>
    /// Returns how far a design is from what the recipe asks for. The result is 100 or more if the design is faulty or no way to win is
    /// found.
    /// </summary>
    /// <param name="most">The result for the best design so far. If this design is worse, its result needn't be exact.</param>
    double FlawScore(LevelDesign design, double most = 1000)
    {
        if (DesignCheck.FindFaults(design, vehicles).Any())
            return 1000;
        var board = Build(design);
        board.Settle();
        foreach (ref readonly var hatch in board.Hatches)
            if (hatch.IsOpening)
                return 900;
        var atOnce = board.SeatedCount / (double)board.PlaceCount;
        var plan = planner.Play(board, recipe.Drops[^1] + 2 + (int)Math.Min(most / ExtraMovePenalty, 50));
        if (!board.IsWon || plan.Count == 0)
            return 100 + 50.0 * (board.PlaceCount - board.SeatedCount) / board.PlaceCount;
        var preparation = plan.Max(boarding => boarding.Drops);
        var drops = plan.Sum(boarding => boarding.Drops);
        var largestGroup = plan.Max(boarding => boarding.People) / (double)board.PlaceCount;
        var flaws = 1.5 * Math.Max(0, recipe.Preparation - preparation) + 0.7 * Math.Max(0, preparation - recipe.Preparation)
            + ExtraMovePenalty * Math.Max(0, drops - recipe.Drops[^1] - 2)
            + 3 * Math.Max(0, largestGroup - 0.6)
            + 3 * Math.Max(0, atOnce - MaxShareAtOnce);
        // It's only worth looking for the solution if the rest is nearly right.
        if (flaws > 1.5 || quick.Solve(Build(design), 30) is not { } solution)
            return flaws + 5;
        flaws += 0.5 * (Math.Max(0, solution.Count - recipe.Drops[^1]) + Math.Max(0, recipe.Drops[0] - solution.Count))
            + 2 * Math.Max(0, Rating.ShareOfStill(Build(design), solution) - recipe.Still / 100.0);
        if (flaws < 1 && design.IdleKinds(vehicles[design.seatPanelNumber], solution.Count, quick).Any())
            flaws++;
        if (flaws >= 0.5)
            return flaws;
        // There can be several equally short ways to win, and the planner has taken only one. Most of them should make players plan as far
        // ahead as the recipe asks for.
        var usualPreparation = Rating.PreparationOf(SimulatedPlayer.Thinker.Play(Build(design), 5));
        return flaws + Math.Max(0, recipe.Preparation - usualPreparation);
    }

    BoardState Build(LevelDesign design) => new(vehicles[design.seatPanelNumber], design);

    /// <summary>Returns a copy of a design with one or two small changes. It still has a seat for every passenger.</summary>
    LevelDesign Change(LevelDesign old)
    {
        var design = old.Copy();
        for (var changes = random.Next(1, 3); changes > 0; changes--)
            switch (random.Next(6))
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

    /// <summary>
    /// Makes a few moves that don't let anybody board. If the level begins with the seats in these places, the way to win is often longer.
    /// </summary>
    void StepBack(LevelDesign design)
    {
        var board = Build(design);
        var next = Build(design);
        board.Settle();
        var drops = new List<Drop>();
        for (var left = random.Next(1, 5); left > 0; left--)
        {
            Drop.Find(board, drops);
            if (drops.Count == 0)
                return;
            var drop = drops[random.Next(drops.Count)];
            drop.Play(board, next);
            // A zipper seat may have come apart already. Its halves aren't seats of the design, so they stay where they are.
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
        if (seats.Length == 0)
            return;
        var first = seats[0];
        if (Array.Find(seats, seat => seat.colorNumber != first.colorNumber && seat.Shape() == first.Shape()) is { } other)
            (first.colorNumber, other.colorNumber) = (other.colorNumber, first.colorNumber);
    }

    void MoveSeat(LevelDesign design)
    {
        var vehicle = vehicles[design.seatPanelNumber];
        var board = Build(design);
        var index = random.Next(design.seatData.Count);
        var seat = design.seatData[index];
        var underOtherSeats = board.CellsUnderSeats & ~board.Seat(index).Cells;
        var taken = ~(board.FreeCells | board.BlockedCells) | underOtherSeats;
        var holes = board.Hatches.ToArray().Select(hatch => hatch.Cells).ToArray();
        var isFixed = seat.staticSeat || seat.colorNumber == CustomerF.Driver;
        if (isFixed)
            taken |= vehicle.Doors.Aggregate(0UL, (sum, door) => sum | Vehicle.Bit(door));
        for (var tries = 0; tries < 20; tries++)
        {
            var anchor = random.Next(vehicle.CellCount);
            if (!Sketch.HasRoom(vehicle, taken, holes, board.Seat(index).Shape, seat.turnNumber, anchor))
                continue;
            seat.seatNumber = anchor;
            return;
        }
    }
}
