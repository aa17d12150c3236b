using System.Numerics;

namespace CoachHop.Pipes;

/// <summary>
/// Finds the fewest quarter turns that solve a level without joining sources of different colours. The search follows the water from the
/// sources. At each open end of a pipe, the next piece is either turned to let the water in or kept closed to it. The search abandons
/// attempts that need more turns than allowed, and allows more only when it finds no solution with fewer.
/// </summary>
/// <param name="patience">Number of steps after which the search gives up.</param>
public sealed class PipeSolver(int patience = 1_000_000)
{
    /// <summary>Stands for "impossible": more turns than any level takes.</summary>
    const int Never = 1000;

    /// <summary>For each kind of piece and each side, the facings in which the piece is open to that side. Each facing is a bit.</summary>
    static readonly int[,] openTo = OpenTo();

    readonly Stack<Front> fronts = [];
    PipeLayout layout = PipeLayout.All[0];
    PipePiece?[] pieces = [];

    /// <summary>The facings that are still possible for the piece on each cell, as bits.</summary>
    int[] facings = [];

    /// <summary>The water in the piece on each cell.</summary>
    PipeColor[] water = [];

    List<Goal> ends = [];
    int steps, allowed, nextAllowed;

    /// <summary>Water that has reached a side of a cell from outside.</summary>
    readonly record struct Front(int Cell, PipeSide Side, PipeColor Color);

    /// <param name="Turns">The fewest turns that lead water from each side of each cell to this fountain, if nothing is in the way.</param>
    sealed record Goal(int Cell, PipeColor Color, int[] Turns);

    /// <summary>
    /// Returns the facings of all pieces in the best solution, or null if the search found none. Even then, there may be a solution.
    /// </summary>
    public Dictionary<GridCell, int>? Solve(PipeLevelData level)
    {
        layout = level.Layout;
        steps = 0;
        pieces = new PipePiece?[layout.CellCount];
        foreach (var piece in level.pipes)
            pieces[layout.CellAt(piece.position)] = piece;
        facings = [.. pieces.Select(piece => piece == null ? 0 : Bits(piece))];
        water = new PipeColor[layout.CellCount];
        fronts.Clear();
        ends = [.. Cells(PipeType.End).Select(cell => new Goal(cell, ColorOf(cell), TurnsTo(cell)))];
        var sources = Cells(PipeType.Start).ToArray();
        for (allowed = 0; allowed < Never && steps < patience; allowed = nextAllowed)
        {
            nextAllowed = Never;
            if (TrySources(sources, 0))
                return level.pipes.ToDictionary(piece => piece.position, piece => CheapestFacing(layout.CellAt(piece.position)));
        }
        return null;
    }

    /// <summary>Number of quarter turns that bring the pieces of a level from their facings at the start to the given ones.</summary>
    public static int CountTurns(PipeLevelData level, IReadOnlyDictionary<GridCell, int> facings) =>
        level.pipes.Sum(piece => (facings[piece.position] - piece.desiredDirection & 3) % piece.type.FacingCount());

    /// <summary>Tries all facings of the sources, one source after the other. Returns whether one of them led to a solution.</summary>
    bool TrySources(ReadOnlySpan<int> sources, int spent)
    {
        if (sources.IsEmpty)
            return Search(spent, 0);
        var cell = sources[0];
        for (var facing = 0; facing < 4; facing++)
        {
            var pushed = Fill(cell, facing, ColorOf(cell));
            if (TrySources(sources[1..], spent + Cost(cell, facing)))
                return true;
            Empty(cell, 15, pushed);
        }
        return false;
    }

    /// <param name="spent">Turns made by the pieces that hold water.</param>
    /// <param name="closed">Turns needed by the pieces that had to be closed to the water.</param>
    bool Search(int spent, int closed)
    {
        var least = spent + Math.Max(closed, StillNeeded());
        var isAllowed = least <= allowed;
        if (isAllowed)
            steps++;
        if (!isAllowed || steps > patience)
        {
            nextAllowed = Math.Min(nextAllowed, least);
            return false;
        }
        if (!fronts.TryPop(out var front))
            return true;
        if (TryFront(front, spent, closed))
            return true;
        fronts.Push(front);
        return false;
    }

    bool TryFront(Front front, int spent, int closed)
    {
        var (cell, side, color) = front;
        if (pieces[cell] is not { } piece)
            return Search(spent, closed);
        var possible = facings[cell];
        var open = possible & openTo[(int)piece.type, (int)side];
        if (water[cell] != PipeColor.None)
            return (open == 0 || water[cell] == color) && Search(spent, closed);

        var closedElsewhere = closed - Cost(cell, CheapestFacing(cell));
        var shut = possible & ~open;
        facings[cell] = shut;
        var turnsToShut = shut == 0 ? Never : Cost(cell, CheapestFacing(cell));
        var canTakeWater = piece.type != PipeType.End || ColorOf(cell) == color;
        if (canTakeWater)
            // If the water can't reach a fountain from here, letting it in only helps when that takes fewer turns than closing the piece.
            for (var turn = 0; turn < 4 && (turn < turnsToShut || CanLead(front, allowed - spent)); turn++)
            {
                var facing = piece.desiredDirection + turn & 3;
                if ((open & 1 << facing) == 0)
                    continue;
                var pushed = Fill(cell, facing, color);
                if (Search(spent + turn, closedElsewhere))
                    return true;
                Empty(cell, possible, pushed);
            }
        facings[cell] = shut;
        if (shut != 0 && Search(spent, closedElsewhere + turnsToShut))
            return true;
        facings[cell] = possible;
        return false;
    }

    bool CanLead(Front front, int turns)
    {
        foreach (var end in ends)
            if (end.Color == front.Color && water[end.Cell] == PipeColor.None && end.Turns[4 * front.Cell + (int)front.Side] <= turns)
                return true;
        return false;
    }

    /// <summary>
    /// The fewest turns that may still be needed. Two colours never share a piece, so the turns for the farthest fountain of each colour
    /// add up.
    /// </summary>
    int StillNeeded()
    {
        Span<int> needed = stackalloc int[5];
        foreach (var end in ends)
        {
            if (water[end.Cell] != PipeColor.None)
                continue;
            var least = Never;
            foreach (var front in fronts)
                if (front.Color == end.Color)
                    least = Math.Min(least, end.Turns[4 * front.Cell + (int)front.Side]);
            needed[(int)end.Color] = Math.Max(needed[(int)end.Color], least);
        }
        var sum = 0;
        foreach (var turns in needed)
            sum += turns;
        return sum;
    }

    /// <returns>Number of neighbouring cells that the water now reaches from this piece.</returns>
    int Fill(int cell, int facing, PipeColor color)
    {
        facings[cell] = 1 << facing;
        water[cell] = color;
        var kind = pieces[cell]!.type;
        if (kind == PipeType.End)
            return 0;
        var pushed = 0;
        foreach (var side in PipeSideExtensions.All)
        {
            if (!kind.OpeningsAt(facing).Has(side))
                continue;
            var beyond = layout.Neighbour(cell, side);
            if (beyond < 0)
                continue;
            fronts.Push(new(beyond, side.Opposite(), color));
            pushed++;
        }
        return pushed;
    }

    void Empty(int cell, int before, int pushed)
    {
        facings[cell] = before;
        water[cell] = PipeColor.None;
        for (; pushed > 0; pushed--)
            fronts.Pop();
    }

    int[] TurnsTo(int end)
    {
        var turns = new int[4 * pieces.Length];
        Array.Fill(turns, Never);
        foreach (var side in PipeSideExtensions.All)
            turns[4 * end + (int)side] = Enumerable.Range(0, 4).First(turn => Opens(end, turn, side));
        bool hasChanged;
        do
        {
            hasChanged = false;
            for (var cell = 0; cell < pieces.Length; cell++)
                if (pieces[cell] is { type: not (PipeType.End or PipeType.Start) })
                    foreach (var side in PipeSideExtensions.All)
                        if (TryShorten(cell, side))
                            hasChanged = true;
        }
        while (hasChanged);
        return turns;

        bool TryShorten(int cell, PipeSide inlet)
        {
            var known = turns[4 * cell + (int)inlet];
            var fewest = known;
            for (var turn = 0; turn < 4; turn++)
                if (Opens(cell, turn, inlet))
                    fewest = Math.Min(fewest, turn + TurnsBeyond(cell, turn, inlet));
            turns[4 * cell + (int)inlet] = fewest;
            return fewest < known;
        }

        int TurnsBeyond(int cell, int turn, PipeSide inlet)
        {
            var fewest = Never;
            foreach (var outlet in PipeSideExtensions.All)
            {
                if (outlet == inlet || !Opens(cell, turn, outlet))
                    continue;
                var next = layout.Neighbour(cell, outlet);
                if (next >= 0)
                    fewest = Math.Min(fewest, turns[4 * next + (int)outlet.Opposite()]);
            }
            return fewest;
        }
    }

    bool Opens(int cell, int turn, PipeSide side) => pieces[cell]!.type.OpeningsAt(pieces[cell]!.desiredDirection + turn).Has(side);

    IEnumerable<int> Cells(PipeType kind) => Enumerable.Range(0, pieces.Length).Where(cell => pieces[cell]?.type == kind);

    PipeColor ColorOf(int cell) => Enum.Parse<PipeColor>(pieces[cell]!.color);

    int Cost(int cell, int facing) => facing - pieces[cell]!.desiredDirection & 3;

    /// <summary>Of the facings that are still possible for a piece, the one that takes the fewest turns.</summary>
    int CheapestFacing(int cell)
    {
        var start = pieces[cell]!.desiredDirection & 3;
        // Bit n stands for the facing after n turns.
        var afterTurns = (facings[cell] | facings[cell] << 4) >> start;
        return start + BitOperations.TrailingZeroCount(afterTurns) & 3;
    }

    /// <summary>The facings of a piece as bits. Half a turn changes nothing for a straight pipe, so it has only two.</summary>
    static int Bits(PipePiece piece) => Enumerable.Range(0, piece.type.FacingCount()).Sum(turn => 1 << (piece.desiredDirection + turn & 3));

    static int[,] OpenTo()
    {
        var table = new int[Enum.GetValues<PipeType>().Length, 4];
        foreach (var kind in Enum.GetValues<PipeType>())
            foreach (var side in PipeSideExtensions.All)
            {
                var open = Enumerable.Range(0, 4).Where(facing => kind.OpeningsAt(facing).Has(side));
                table[(int)kind, (int)side] = open.Sum(facing => 1 << facing);
            }
        return table;
    }
}
