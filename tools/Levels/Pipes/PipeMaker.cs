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
            if (Sketch() && MakeLevel() is var level && solver.Solve(level) is { } facings
                && PipeSolver.CountTurns(level, facings) == recipe.Turns
                && HasLongPipes(level.Turned(facings)) && Suits(NearestWay.CountTurns(level)))
                return level;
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
    bool Suits(int? nearest) => recipe.IsPlanned
        ? nearest is not { } turns || 3 * turns >= 4 * recipe.Turns && turns <= 2 * recipe.Turns
        : 3 * nearest < 4 * recipe.Turns;

    bool Sketch()
    {
        Array.Clear(sides);
        Array.Clear(water);
        Array.Clear(kinds);
        return recipe.Ends.Index().All(it => Lay(colors[it.Index], it.Item));
    }

    /// <summary>Lays a source and the ways to its fountains. All ways but the first branch off from an earlier one.</summary>
    bool Lay(PipeColor color, int ends)
    {
        var source = Pick(cell => water[cell] == PipeColor.None);
        water[source] = color;
        kinds[source] = PipeType.Start;
        var isLaid = Lay(source);
        while (isLaid && --ends > 0)
            isLaid = Pick(cell => water[cell] == color && sides[cell].Count() == 2) is >= 0 and var branch && Lay(branch);
        return isLaid;
    }

    bool Lay(int cell)
    {
        for (var left = random.Next(MinPipes, layout.Columns + layout.Rows - 3); left >= 0; left--)
        {
            var ways = PipeSideExtensions.All.Where(side => layout.Neighbour(cell, side) is >= 0 and var next && water[next] == PipeColor.None).ToList();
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
    }

    PipeLevelData MakeLevel()
    {
        // Some pieces already face the right way. The more of them do, the longer the ways can be with the same number of turns.
        var right = random.NextDouble();
        var level = new PipeLevelData { cameraSize = layout.CameraSize, camPosition = layout.Camera, sceneIndex = recipe.Layout };
        for (var cell = 0; cell < layout.CellCount; cell++)
        {
            if ((kinds[cell] ?? KindOf(sides[cell]) ?? fillers[random.Next(fillers.Length)]) is not { } kind)
                continue;
            var facing = random.Next(4);
            while (sides[cell] != PipeSides.None && random.NextDouble() < right && kind.OpeningsAt(facing) != sides[cell])
                facing = random.Next(4);
            level.pipes.Add(new()
            {
                position = layout.PositionOf(cell),
                type = kind,
                color = (water[cell] == PipeColor.None || kinds[cell] == null ? PipeColor.Blue : water[cell]).ToString(),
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
