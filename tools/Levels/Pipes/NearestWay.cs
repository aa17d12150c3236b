using CoachHop.Pipes;

namespace CoachHop.Levels;

/// <summary>
/// Plays the pipe game like somebody who never looks ahead. It connects the nearest fountain first, then the next one, always with the
/// fewest pipes. Each fountain is connected to a source or to pipes that already lead to another fountain.
/// </summary>
public sealed class NearestWay
{
    /// <summary>
    /// The cost of each pipe in a way. A quarter turn costs only 1, so a way with fewer pipes is always cheaper, however many turns it
    /// needs.
    /// </summary>
    const int PipeCost = 1000;

    readonly PipeLevelData level;
    readonly PipePiece?[] pieces;

    /// <summary>The sides to which each piece must be open for the ways found so far.</summary>
    readonly PipeSides[] used;

    /// <summary>The colour of the water that runs through each piece, or null if none does yet.</summary>
    readonly string?[] colors;

    NearestWay(PipeLevelData level)
    {
        this.level = level;
        pieces = new PipePiece?[level.Layout.CellCount];
        foreach (var piece in level.pipes)
            pieces[level.Layout.CellAt(piece.position)] = piece;
        used = new PipeSides[pieces.Length];
        colors = new string?[pieces.Length];
    }

    /// <summary>Returns how many quarter turns somebody needs who always takes the nearest way. Null if one way blocks another.</summary>
    public static int? CountTurns(PipeLevelData level)
    {
        var player = new NearestWay(level);
        for (var ends = level.pipes.Count(piece => piece.type == PipeType.End); ends > 0; ends--)
            if (!player.JoinNext())
                return null;
        var facings = level.pipes.ToDictionary(piece => piece.position, player.FacingOf);
        return new PipeState(level.Turned(facings)).IsSolved ? PipeSolver.CountTurns(level, facings) : null;
    }

    int FacingOf(PipePiece piece)
    {
        var turns = CountTurnsToOpen(level.Layout.CellAt(piece.position), PipeSides.None);
        return (piece.desiredDirection + turns) & 3;
    }

    /// <summary>A step on the way of the water: it leaves a piece on one side. `Before` is the previous step.</summary>
    sealed record Step(int Cell, PipeSide Side, string Color, Step? Before = null);

    bool JoinNext()
    {
        var open = new PriorityQueue<Step, int>();
        var seen = new HashSet<(int, PipeSide)>();
        for (var cell = 0; cell < pieces.Length; cell++)
            if (pieces[cell] is { } piece && CanBegin(cell, piece))
                foreach (var side in PipeSideExtensions.All)
                    if (!used[cell].Has(side))
                        Enqueue(new(cell, side, colors[cell] ?? piece.color), side.ToSides(), 0);
        while (open.TryDequeue(out var step, out var cost))
        {
            if (!seen.Add((step.Cell, step.Side)))
                continue;
            var cell = level.Layout.Neighbour(step.Cell, step.Side);
            if (cell < 0 || pieces[cell] is not { } piece || used[cell] != PipeSides.None)
                continue;
            var inlet = step.Side.Opposite();
            if (piece.type == PipeType.End && piece.color == step.Color)
            {
                LayWay(step, cell);
                return true;
            }
            if (piece.type is PipeType.Start or PipeType.End)
                continue;
            foreach (var side in PipeSideExtensions.All)
                if (side != inlet)
                    Enqueue(new(cell, side, step.Color, step), side.ToSides() | inlet.ToSides(), cost + PipeCost);
        }
        return false;

        void Enqueue(Step step, PipeSides sides, int cost)
        {
            var turns = CountTurnsToOpen(step.Cell, sides);
            if (turns < 4)
                open.Enqueue(step, cost + turns);
        }
    }

    /// <summary>
    /// Whether a way can begin at a piece: an unused source, or a pipe through which water runs and that doesn't branch yet.
    /// </summary>
    bool CanBegin(int cell, PipePiece piece) =>
        piece.type == PipeType.Start ? used[cell] == PipeSides.None : used[cell].Count() == 2;

    /// <summary>Notes the sides and colours of all pieces on a way.</summary>
    /// <param name="last">The last step of the way.</param>
    /// <param name="end">The cell to which this step leads.</param>
    void LayWay(Step last, int end)
    {
        var next = end;
        for (var step = last; step != null; step = step.Before)
        {
            used[next] |= step.Side.Opposite().ToSides();
            used[step.Cell] |= step.Side.ToSides();
            colors[next] = colors[step.Cell] = step.Color;
            next = step.Cell;
        }
    }

    /// <summary>
    /// Returns how many quarter turns open a piece to all sides that it already needs and to <paramref name="more"/>, or 4 if that is
    /// impossible.
    /// </summary>
    int CountTurnsToOpen(int cell, PipeSides more)
    {
        var piece = pieces[cell]!;
        var sides = used[cell] | more;
        for (var turn = 0; turn < 4; turn++)
            if ((piece.type.OpeningsAt(piece.desiredDirection + turn) & sides) == sides)
                return turn;
        return 4;
    }
}
