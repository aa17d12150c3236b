using System.Numerics;

namespace CoachHop.Game.Board;

/// <summary>
/// Moves the held seat under a finger, in small steps and only over free cells. A finger therefore reaches exactly the cells of
/// <see cref="BoardState.Reach"/>: nothing is jumped over, and no corner is cut.
/// </summary>
public static class SeatDrag
{
    /// <summary>The longest step, and how far an outline may stick out over a cell it cannot enter.</summary>
    const float Step = 0.2f / Vehicle.Pitch, Slack = 0.05f / Vehicle.Pitch;

    /// <summary>How fast a seat catches up with the finger.</summary>
    const float Pull = 15;

    /// <summary>
    /// Where the held seat's anchor is after a frame in which the finger asks for <paramref name="target"/>. Points lie on the
    /// vehicle's floor: x to the right, y to the front.
    /// </summary>
    public static Vector2 Follow(BoardState board, Vector2 position, Vector2 target, float frameTime)
    {
        var vehicle = board.Vehicle;
        var corner = new Vector2(vehicle.MaxX, vehicle.MaxZ);
        var here = (corner - position) / Vehicle.Pitch;
        var way = ((corner - target) / Vehicle.Pitch - here) * (1 - MathF.Exp(-Pull * frameTime));

        // From here on x counts columns to the left and y rows to the back.
        var outline = new Outline(board);
        var steps = Math.Max(1, (int)MathF.Ceiling(way.Length() / Step));
        for (var i = 0; i < steps; i++)
            here = Move(outline, here, way / steps);
        return corner - here * Vehicle.Pitch;
    }

    static Vector2 Move(in Outline outline, Vector2 here, Vector2 step)
    {
        if (outline.Fits(here + step))
            return here + step;
        var columnsFirst = MathF.Abs(step.X) >= MathF.Abs(step.Y);
        return TryAxis(outline, here, step, columnsFirst) ?? TryAxis(outline, here, step, !columnsFirst) ?? here;
    }

    /// <summary>Goes on along one axis, at least up to the obstacle, or slides aside where only a corner is in the way.</summary>
    static Vector2? TryAxis(in Outline outline, Vector2 here, Vector2 step, bool alongColumns)
    {
        var ahead = alongColumns ? new Vector2(step.X, 0) : new Vector2(0, step.Y);
        if (ahead == Vector2.Zero)
            return null;
        if (outline.Fits(here + ahead))
            return here + ahead;

        var line = new Vector2(MathF.Round(here.X), MathF.Round(here.Y));
        var rest = line - here;
        if (Vector2.Dot(rest, ahead) > 0 && outline.Fits(here + (alongColumns ? rest with { Y = 0 } : rest with { X = 0 })))
            return here + (alongColumns ? rest with { Y = 0 } : rest with { X = 0 });

        var aside = alongColumns ? rest with { X = 0 } : rest with { Y = 0 };
        if (aside == Vector2.Zero || !outline.Fits(line + Vector2.Normalize(ahead)))
            return null;
        var slide = here + Vector2.Normalize(aside) * MathF.Min(aside.Length(), ahead.Length());
        return outline.Fits(slide) ? slide : null;
    }

    /// <summary>The held seat's rectangle and the cells it may cover.</summary>
    readonly struct Outline
    {
        readonly Vehicle vehicle;
        readonly ulong free;
        readonly int left, right, front, back;

        public Outline(BoardState board)
        {
            vehicle = board.Vehicle;
            free = board.Free;
            ref readonly var seat = ref board.Seat(board.Held);
            for (var place = 1; place < seat.Shape.Cells(); place++)
            {
                var (column, row) = seat.Shape.Place(seat.Facing, place);
                (right, left) = (Math.Min(right, column), Math.Max(left, column));
                (front, back) = (Math.Min(front, row), Math.Max(back, row));
            }
        }

        public bool Fits(Vector2 anchor)
        {
            var firstColumn = (int)MathF.Floor(anchor.X + right + Slack);
            var lastColumn = (int)MathF.Ceiling(anchor.X + left - Slack);
            var lastRow = (int)MathF.Ceiling(anchor.Y + back - Slack);
            for (var row = (int)MathF.Floor(anchor.Y + front + Slack); row <= lastRow; row++)
                for (var column = firstColumn; column <= lastColumn; column++)
                {
                    var cell = vehicle.CellAt(column, row);
                    if (cell < 0 || (free >> cell & 1) == 0 || column > firstColumn && (vehicle.Walls >> cell & 1) != 0)
                        return false;
                }
            return true;
        }
    }
}
