using CoachHop.Pipes;

namespace CoachHop.Levels;

/// <summary>
/// Makes levels of the pipe game: lays ways for the water, fills up the board, turns the pieces by chance, and keeps what takes as many
/// turns as the recipe asks for.
/// </summary>
public sealed class PipeMaker
{
    const int Attempts = 100_000;

    /// <summary>Pipes from a source or a branch to an end.</summary>
    const int Shortest = 3;

    /// <summary>What stands where no way leads, as often as it is named here. Some cells stay empty.</summary>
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

    // The ways of the sketch in work: to which sides each cell is open, its colour, and what stands there if it isn't a pipe.
    readonly PipeSides[] sides;
    readonly PipeColor[] water;
    readonly PipeType?[] kinds;

    public PipeMaker(PipeRecipe recipe, int seed)
    {
        (this.recipe, layout, random) = (recipe, PipeLayout.All[recipe.Layout], new(seed));
        (sides, water, kinds) = (new PipeSides[layout.Count], new PipeColor[layout.Count], new PipeType?[layout.Count]);
        random.Shuffle(colors);
    }

    /// <summary>A level, or none when this seed leads to none. Others may.</summary>
    public PipeLevelData? Make(CancellationToken stop)
    {
        for (var attempt = 0; attempt < Attempts && !stop.IsCancellationRequested; attempt++)
            if (Sketch() && Write() is var level && solver.Solve(level) is { } facings && PipeSolver.Turns(level, facings) == recipe.Turns
                && AreLong(level.Turned(facings)) && Suits(NearestWay.Turns(level)))
                return level;
        return null;
    }

    /// <summary>The water of each colour comes through several pipes.</summary>
    static bool AreLong(PipeLevelData solved)
    {
        var board = new PipeState(solved);
        return Enumerable.Range(0, board.Layout.Count).Where(cell => board[cell].Fed != PipeColor.None).CountBy(cell => board[cell].Fed)
            .All(color => color.Value >= Shortest + 2);
    }

    /// <summary>More than twice the turns for the nearest way would be a trap.</summary>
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

    /// <summary>Lays a source and its ways. Those after the first one branch off.</summary>
    bool Lay(PipeColor color, int ends)
    {
        var source = Pick(cell => water[cell] == PipeColor.None);
        (water[source], kinds[source]) = (color, PipeType.Start);
        var isLaid = Lay(source);
        while (isLaid && --ends > 0)
            isLaid = Pick(cell => water[cell] == color && sides[cell].Count() == 2) is >= 0 and var branch && Lay(branch);
        return isLaid;
    }

    bool Lay(int cell)
    {
        for (var left = random.Next(Shortest, layout.Columns + layout.Rows - 3); left >= 0; left--)
        {
            var ways = PipeSideExtensions.All.Where(side => layout.Neighbour(cell, side) is >= 0 and var next && water[next] == PipeColor.None).ToList();
            if (ways.Count == 0)
                return false;
            var way = ways[random.Next(ways.Count)];
            var beyond = layout.Neighbour(cell, way);
            sides[cell] |= way.Alone();
            sides[beyond] = way.Opposite().Alone();
            water[beyond] = water[cell];
            cell = beyond;
        }
        kinds[cell] = PipeType.End;
        return true;
    }

    PipeLevelData Write()
    {
        // Some pieces stand right already. The more do, the longer the ways can be.
        var right = random.NextDouble();
        var level = new PipeLevelData { cameraSize = layout.CameraSize, camPosition = layout.Camera, sceneIndex = recipe.Layout };
        for (var cell = 0; cell < layout.Count; cell++)
        {
            if ((kinds[cell] ?? KindOf(sides[cell]) ?? fillers[random.Next(fillers.Length)]) is not { } kind)
                continue;
            var facing = random.Next(4);
            while (sides[cell] != PipeSides.None && random.NextDouble() < right && kind.OpenTo(facing) != sides[cell])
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
        : Enum.GetValues<PipeType>().First(kind => Enumerable.Range(0, 4).Any(facing => kind.OpenTo(facing) == sides));

    /// <summary>Any cell of which something holds, or -1.</summary>
    int Pick(Predicate<int> holds)
    {
        var cells = Enumerable.Range(0, layout.Count).Where(cell => holds(cell)).ToList();
        return cells.Count == 0 ? -1 : cells[random.Next(cells.Count)];
    }
}
