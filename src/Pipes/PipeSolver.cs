using System.Numerics;

namespace CoachHop.Pipes;

/// <summary>
/// Finds the fewest quarter turns that solve a level. It follows the water from the sources: at each open end the next piece is either
/// turned so that the water runs in, or kept closed to it. Ways that need more turns than allowed are left, and more are allowed only
/// when there is none with fewer.
/// </summary>
/// <param name="patience">How many steps it tries before it gives up.</param>
public sealed class PipeSolver(int patience = 1_000_000)
{
    /// <summary>More turns than any level takes.</summary>
    const int Never = 1000;

    /// <summary>For each kind and side the facings that are open to it, as bits.</summary>
    static readonly int[,] openTo = OpenTo();

    readonly Stack<Front> fronts = [];
    PipeLayout layout = PipeLayout.All[0];
    PipePiece?[] pieces = [];

    /// <summary>The facings that are still possible, as bits, and the water in each piece.</summary>
    int[] facings = [];
    PipeColor[] water = [];

    List<Goal> ends = [];
    int steps, allowed, next;

    /// <summary>Water that stands before a side of a cell.</summary>
    readonly record struct Front(int Cell, PipeSide Side, PipeColor Color);

    /// <param name="Turns">How many turns lead here from each side of each cell, if nothing else were on the board.</param>
    sealed record Goal(int Cell, PipeColor Color, int[] Turns);

    /// <summary>How the pieces face in the best solution, or none when no way was found. That is no proof that there is none.</summary>
    public Dictionary<GridCell, int>? Solve(PipeLevelData level)
    {
        (layout, steps) = (level.Layout, 0);
        pieces = new PipePiece?[layout.Count];
        foreach (var piece in level.pipes)
            pieces[layout.CellAt(piece.position)] = piece;
        facings = [.. pieces.Select(piece => piece == null ? 0 : Bits(piece))];
        water = new PipeColor[layout.Count];
        fronts.Clear();
        ends = [.. Cells(PipeType.End).Select(cell => new Goal(cell, ColorOf(cell), TurnsTo(cell)))];
        var sources = Cells(PipeType.Start).ToArray();
        for (allowed = 0; allowed < Never && steps < patience; allowed = next)
        {
            next = Never;
            if (Begin(sources, 0))
                return level.pipes.ToDictionary(piece => piece.position, piece => Cheapest(layout.CellAt(piece.position)));
        }
        return null;
    }

    /// <summary>The quarter turns from the beginning of a level to these facings.</summary>
    public static int Turns(PipeLevelData level, IReadOnlyDictionary<GridCell, int> facings) =>
        level.pipes.Sum(piece => (facings[piece.position] - piece.desiredDirection & 3) % piece.type.Facings());

    /// <summary>Turns one source after the other.</summary>
    bool Begin(ReadOnlySpan<int> sources, int spent)
    {
        if (sources.IsEmpty)
            return Search(spent, 0);
        var cell = sources[0];
        for (var facing = 0; facing < 4; facing++)
        {
            var pushed = Fill(cell, facing, ColorOf(cell));
            if (Begin(sources[1..], spent + Cost(cell, facing)))
                return true;
            Empty(cell, 15, pushed);
        }
        return false;
    }

    /// <param name="spent">Turns of the pieces that hold water.</param>
    /// <param name="closed">Turns of those that had to be closed to it.</param>
    bool Search(int spent, int closed)
    {
        var least = spent + Math.Max(closed, StillNeeded());
        if (least > allowed || ++steps > patience)
        {
            next = Math.Min(next, least);
            return false;
        }
        if (!fronts.TryPop(out var front))
            return true;
        if (Meet(front, spent, closed))
            return true;
        fronts.Push(front);
        return false;
    }

    bool Meet(Front front, int spent, int closed)
    {
        var (cell, side, color) = front;
        if (pieces[cell] is not { } piece)
            return Search(spent, closed);
        var (before, open) = (facings[cell], openTo[(int)piece.type, (int)side]);
        if (water[cell] != PipeColor.None)
            return ((before & open) == 0 || water[cell] == color) && Search(spent, closed);

        var others = closed - Cost(cell, Cheapest(cell));
        var shut = before & ~open;
        facings[cell] = shut;
        var toShut = shut == 0 ? Never : Cost(cell, Cheapest(cell));
        if (piece.type != PipeType.End || ColorOf(cell) == color)
            // Where no end can be reached, letting water in only helps to save a turn.
            for (var turn = 0; turn < 4 && (turn < toShut || CanLead(front, allowed - spent)); turn++)
            {
                var facing = piece.desiredDirection + turn & 3;
                if ((before & open & 1 << facing) == 0)
                    continue;
                var pushed = Fill(cell, facing, color);
                if (Search(spent + turn, others))
                    return true;
                Empty(cell, before, pushed);
            }
        facings[cell] = shut;
        if (shut != 0 && Search(spent, others + toShut))
            return true;
        facings[cell] = before;
        return false;
    }

    bool CanLead(Front front, int turns)
    {
        foreach (var end in ends)
            if (end.Color == front.Color && water[end.Cell] == PipeColor.None && end.Turns[4 * front.Cell + (int)front.Side] <= turns)
                return true;
        return false;
    }

    /// <summary>Two colours never share a piece, so what the farthest end of each needs adds up.</summary>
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

    /// <returns>How many new fronts there are.</returns>
    int Fill(int cell, int facing, PipeColor color)
    {
        (facings[cell], water[cell]) = (1 << facing, color);
        var (kind, pushed) = (pieces[cell]!.type, 0);
        if (kind == PipeType.End)
            return 0;
        foreach (var side in PipeSideExtensions.All)
            if (kind.OpenTo(facing).Has(side) && layout.Neighbour(cell, side) is >= 0 and var beyond)
            {
                fronts.Push(new(beyond, side.Opposite(), color));
                pushed++;
            }
        return pushed;
    }

    void Empty(int cell, int before, int pushed)
    {
        (facings[cell], water[cell]) = (before, PipeColor.None);
        while (pushed-- > 0)
            fronts.Pop();
    }

    int[] TurnsTo(int end)
    {
        var turns = new int[4 * pieces.Length];
        Array.Fill(turns, Never);
        foreach (var side in PipeSideExtensions.All)
            turns[4 * end + (int)side] = Enumerable.Range(0, 4).First(turn => Opens(end, turn, side));
        for (var isNew = true; isNew;)
        {
            isNew = false;
            for (var cell = 0; cell < pieces.Length; cell++)
                if (pieces[cell] is { type: not (PipeType.End or PipeType.Start) })
                    foreach (var side in PipeSideExtensions.All)
                        for (var turn = 0; turn < 4; turn++)
                            if (Opens(cell, turn, side) && turn + Beyond(cell, turn, side) is var sum && sum < turns[4 * cell + (int)side])
                                (turns[4 * cell + (int)side], isNew) = (sum, true);
        }
        return turns;

        int Beyond(int cell, int turn, PipeSide inlet) => PipeSideExtensions.All.Where(side => side != inlet && Opens(cell, turn, side))
            .Min(side => layout.Neighbour(cell, side) is >= 0 and var beyond ? turns[4 * beyond + (int)side.Opposite()] : Never);
    }

    bool Opens(int cell, int turn, PipeSide side) => pieces[cell]!.type.OpenTo(pieces[cell]!.desiredDirection + turn).Has(side);

    IEnumerable<int> Cells(PipeType kind) => Enumerable.Range(0, pieces.Length).Where(cell => pieces[cell]?.type == kind);

    PipeColor ColorOf(int cell) => Enum.Parse<PipeColor>(pieces[cell]!.color);

    int Cost(int cell, int facing) => facing - pieces[cell]!.desiredDirection & 3;

    /// <summary>The first possible facing that the piece comes to.</summary>
    int Cheapest(int cell)
    {
        var start = pieces[cell]!.desiredDirection & 3;
        return start + BitOperations.TrailingZeroCount((facings[cell] | facings[cell] << 4) >> start) & 3;
    }

    /// <summary>Half a turn changes nothing for a straight pipe.</summary>
    static int Bits(PipePiece piece) => Enumerable.Range(0, piece.type.Facings()).Sum(turn => 1 << (piece.desiredDirection + turn & 3));

    static int[,] OpenTo()
    {
        var table = new int[Enum.GetValues<PipeType>().Length, 4];
        foreach (var kind in Enum.GetValues<PipeType>())
            foreach (var side in PipeSideExtensions.All)
                table[(int)kind, (int)side] = Enumerable.Range(0, 4).Where(facing => kind.OpenTo(facing).Has(side)).Sum(facing => 1 << facing);
        return table;
    }
}
