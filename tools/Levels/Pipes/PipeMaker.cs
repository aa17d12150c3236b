using CoachHop.Pipes;

namespace CoachHop.Levels;

/// <summary>
/// Makes levels of the pipe game. It lays pipes from sources to fountains, adds other pieces around them, and turns all pieces at random.
/// It tries again until a level takes as many turns as the recipe asks for.
/// </summary>
public sealed class PipeMaker
{
    const int Attempts = 100_000;

    /// <summary>The smallest number of pipes between a fountain and the source or branch that its water comes from.</summary>
    const int MinPipes = 3;

    /// <summary>
    /// Pieces for the cells through which no water has to run. One is chosen at random, so those that are named more often are more likely.
    /// Null leaves the cell empty.
    /// </summary>
    static readonly PipeType?[] fillers =
    [
        .. Enumerable.Repeat<PipeType?>(PipeType.Turn, 9), .. Enumerable.Repeat<PipeType?>(PipeType.Straight, 7), PipeType.Multiplier,
        PipeType.Multiplier, null, null,
    ];

    readonly PipeRecipe recipe;
    readonly PipeLayout layout;
    readonly Random random;
    readonly PipeSolver solver = new(20_000);
    readonly PipeColor[] colors = [PipeColor.Blue, PipeColor.Red, PipeColor.Green, PipeColor.Yellow];

    // The ways that have been laid in the current attempt. For each cell: the sides to which it is open, the colour of its water, and its
    // piece if that is a source or a fountain.
    readonly PipeSides[] sides;
    readonly PipeColor[] water;
    readonly PipeType?[] kinds;

    public PipeMaker(PipeRecipe recipe, int seed)
    {
        this.recipe = recipe;
        layout = PipeLayout.All[recipe.Layout];
        random = new(seed);
        sides = new PipeSides[layout.CellCount];
        water = new PipeColor[layout.CellCount];
        kinds = new PipeType?[layout.CellCount];
        random.Shuffle(colors);
    }

    /// <summary>Returns a level, or null if this seed leads to none. Another seed may lead to one.</summary>
    public PipeLevelData? Make(CancellationToken stop)
    {
        for (var attempt = 0; attempt < Attempts && !stop.IsCancellationRequested; attempt++)
        {
            if (!TrySketch())
                continue;
            var level = MakeLevel();
            if (solver.Solve(level) is { } facings && PipeSolver.CountTurns(level, facings) == recipe.Turns
                && HasLongPipes(level.Turned(facings)) && Suits(NearestWay.CountTurns(level)))
                return level;
        }
        return null;
    }

    /// <summary>Whether the water of each colour runs through several pipes.</summary>
    static bool HasLongPipes(PipeLevelData solved)
    {
        var board = new PipeState(solved);
        return Enumerable.Range(0, board.Layout.CellCount).Where(cell => board[cell].SuppliedContent != PipeColor.None)
            .CountBy(cell => board[cell].SuppliedContent).All(color => color.Value >= MinPipes + 2);
    }

    /// <summary>
    /// Whether a level is as hard as the recipe wants for players who always take the nearest way. More than twice the turns of the best
    /// solution would be a trap for them.
    /// </summary>
    /// <param name="nearest">The turns that such players need, or null if one way blocks another.</param>
    bool Suits(int? nearest)
    {
        if (nearest is not { } turns)
            return recipe.IsPlanned;
        var isMuchLonger = 3 * turns >= 4 * recipe.Turns;
        return recipe.IsPlanned ? isMuchLonger && turns <= 2 * recipe.Turns : !isMuchLonger;
    }

    bool TrySketch()
    {
        Array.Clear(sides);
        Array.Clear(water);
        Array.Clear(kinds);
        return recipe.Ends.Index().All(it => TryLay(colors[it.Index], it.Item));
    }

    /// <summary>Lays a source and the ways to its fountains. All ways but the first branch off from an earlier one.</summary>
    bool TryLay(PipeColor color, int ends)
    {
        var source = Pick(cell => water[cell] == PipeColor.None);
        water[source] = color;
        kinds[source] = PipeType.Start;
        if (!TryLay(source))
            return false;
        for (var left = ends - 1; left > 0; left--)
        {
            var branch = Pick(cell => water[cell] == color && sides[cell].Count() == 2);
            if (branch < 0 || !TryLay(branch))
                return false;
        }
        return true;
    }

    /// <summary>Lays a way of random length from a source or pipe to a new fountain.</summary>
    bool TryLay(int cell)
    {
        for (var left = random.Next(MinPipes, layout.Columns + layout.Rows - 3); left >= 0; left--)
        {
            var ways = PipeSideExtensions.All.Where(side => IsFree(layout.Neighbour(cell, side))).ToList();
            if (ways.Count == 0)
                return false;
            var way = ways[random.Next(ways.Count)];
            var beyond = layout.Neighbour(cell, way);
            sides[cell] |= way.ToSides();
            sides[beyond] = way.Opposite().ToSides();
            water[beyond] = water[cell];
            cell = beyond;
        }
        kinds[cell] = PipeType.End;
        return true;

        bool IsFree(int next) => next >= 0 && water[next] == PipeColor.None;
    }

    PipeLevelData MakeLevel()
    {
        // Some pieces already face the right way. The more of them do, the longer the ways can be with the same number of turns.
        var right = random.NextDouble();
        var level = new PipeLevelData { cameraSize = layout.CameraSize, camPosition = layout.Camera, sceneIndex = recipe.Layout };
        for (var cell = 0; cell < layout.CellCount; cell++)
        {
            var chosen = kinds[cell] ?? KindOf(sides[cell]) ?? fillers[random.Next(fillers.Length)];
            if (chosen is not { } kind)
                continue;
            var facing = random.Next(4);
            while (sides[cell] != PipeSides.None && random.NextDouble() < right && kind.OpeningsAt(facing) != sides[cell])
                facing = random.Next(4);
            var isColored = water[cell] != PipeColor.None && kinds[cell] != null;
            level.pipes.Add(new()
            {
                position = layout.PositionOf(cell),
                type = kind,
                color = (isColored ? water[cell] : PipeColor.Blue).ToString(),
                desiredDirection = facing,
                sourceID = kind == PipeType.Start ? level.pipes.Count(piece => piece.type == PipeType.Start) : -1,
            });
        }
        return level;
    }

    static PipeType? KindOf(PipeSides sides) => sides == PipeSides.None ? null
        : Enum.GetValues<PipeType>().First(kind => Enumerable.Range(0, 4).Any(facing => kind.OpeningsAt(facing) == sides));

    /// <summary>Returns a random cell for which a condition is true, or -1 if there is none.</summary>
    int Pick(Predicate<int> condition)
    {
        var cells = Enumerable.Range(0, layout.CellCount).Where(cell => condition(cell)).ToList();
        return cells.Count == 0 ? -1 : cells[random.Next(cells.Count)];
    }
}
