using System.Numerics;

namespace CoachHop.Board;

/// <summary>
/// Makes the seat that the player is dragging follow the finger, in small steps and only over free cells. The seat can't jump over anything
/// or cut corners, so it gets exactly to the cells of <see cref="BoardState.FindReachableCells"/>.
/// </summary>
public static class SeatDrag
{
    /// <summary>The longest step in which a dragged seat moves, in cells.</summary>
    const float Step = 0.2f / Vehicle.Pitch;

    /// <summary>How far a dragged seat may stick out over a cell that isn't free, in cells.</summary>
    const float Slack = 0.05f / Vehicle.Pitch;

    /// <summary>How fast a dragged seat catches up with the finger.</summary>
    const float Pull = 15;

    /// <summary>
    /// Returns the position of the dragged seat's anchor after one frame in which the finger pulls it towards <paramref name="target"/>.
    /// Points are on the vehicle's floor, with X to the right and Y to the front.
    /// </summary>
    public static Vector2 Follow(BoardState board, Vector2 position, Vector2 target, float frameTime)
    {
        // From here on, X counts columns to the left and Y rows to the back.
        var outline = new Outline(board);
        var corner = new Vector2(board.Vehicle.MaxX, board.Vehicle.MaxZ);
        var here = (corner - position) / Vehicle.Pitch;
        var goal = outline.Clamp((corner - target) / Vehicle.Pitch);

        var way = (goal - here) * (1 - MathF.Exp(-Pull * frameTime));
        var steps = Math.Max(1, (int)MathF.Ceiling(way.Length() / Step));
        for (var i = 0; i < steps; i++)
            here = Move(outline, here, goal, way.Length() / steps);
        return corner - here * Vehicle.Pitch;
    }

    /// <summary>Returns where the dragged seat's anchor comes to rest when the finger stays at <paramref name="target"/>.</summary>
    public static Vector2 FindRestingPoint(BoardState board, Vector2 position, Vector2 target)
    {
        const int most = 20;
        const float still = 0.01f;
        // Around corners, the seat can't move in a straight line, so it needs several pulls.
        for (var pull = 0; pull < most; pull++)
        {
            var before = position;
            position = Follow(board, before, target, 1);
            if (Vector2.Distance(before, position) < still)
                break;
        }
        return position;
    }

    /// <summary>
    /// Moves the dragged seat straight towards its goal. If something is in the way, the seat moves along one axis only, if possible the
    /// one on which it has further to go.
    /// </summary>
    static Vector2 Move(in Outline outline, Vector2 here, Vector2 goal, float length)
    {
        var rest = goal - here;
        if (rest.Length() < 1e-4f)
            return here;
        var step = rest * MathF.Min(1, length / rest.Length());
        if (outline.Fits(here + step))
            return here + step;
        var columnsFirst = MathF.Abs(rest.X) >= MathF.Abs(rest.Y);
        return TryAxis(outline, here, goal, step, columnsFirst) ?? TryAxis(outline, here, goal, step, !columnsFirst) ?? here;
    }

    /// <summary>
    /// Moves the dragged seat along one axis, if need be only up to the next obstacle. If only a corner is in the way, the seat slides past
    /// it. Returns null if neither is possible.
    /// </summary>
    static Vector2? TryAxis(in Outline outline, Vector2 here, Vector2 goal, Vector2 step, bool alongColumns)
    {
        var axis = alongColumns ? Vector2.UnitX : Vector2.UnitY;
        var ahead = step * axis;
        if (ahead == Vector2.Zero)
            return null;
        if (outline.Fits(here + ahead))
            return here + ahead;

        var cell = new Vector2(MathF.Round(here.X), MathF.Round(here.Y));
        var toCell = cell - here;
        if (Vector2.Dot(toCell, ahead) > 0 && outline.Fits(here + toCell * axis))
            return here + toCell * axis;

        var across = Vector2.One - axis;
        var aside = toCell * across;
        if (aside == Vector2.Zero)
            return null;
        // Slide past a corner only if the seat then still has further to go along the axis than across it. Otherwise, it would swing to and
        // fro at the corner.
        var restAlong = ((goal - here) * axis).Length();
        var restAcross = ((goal - cell) * across).Length();
        if (restAcross >= restAlong || !outline.Fits(cell + Vector2.Normalize(ahead) / 2))
            return null;
        var slide = here + Vector2.Normalize(aside) * MathF.Min(aside.Length(), ahead.Length());
        return outline.Fits(slide) ? slide : null;
    }

    /// <summary>The rectangle of the dragged seat, and the cells that it may cover.</summary>
    readonly struct Outline
    {
        readonly Vehicle vehicle;
        readonly ulong free;
        readonly int columns, left, right, front, back;

        public Outline(BoardState board)
        {
            ref readonly var seat = ref board.Seat(board.HeldSeat);
            vehicle = board.Vehicle;
            free = board.FreeCells | seat.Cells;
            columns = board.IsExpanded ? vehicle.Columns : vehicle.OrdinaryColumns;
            for (var place = 1; place < seat.Shape.CellCount(); place++)
            {
                var (column, row) = seat.Shape.PlaceOffset(seat.Facing, place);
                (right, left) = (Math.Min(right, column), Math.Max(left, column));
                (front, back) = (Math.Min(front, row), Math.Max(back, row));
            }
        }

        /// <summary>The nearest anchor that keeps the whole seat inside the vehicle.</summary>
        public Vector2 Clamp(Vector2 anchor) =>
            Vector2.Clamp(anchor, new(-right, -front), new(columns - 1 - left, vehicle.Rows - 1 - back));

        public bool Fits(Vector2 anchor)
        {
            var firstColumn = (int)MathF.Floor(anchor.X + right + Slack);
            var lastColumn = (int)MathF.Ceiling(anchor.X + left - Slack);
            var lastRow = (int)MathF.Ceiling(anchor.Y + back - Slack);
            for (var row = (int)MathF.Floor(anchor.Y + front + Slack); row <= lastRow; row++)
                for (var column = firstColumn; column <= lastColumn; column++)
                {
                    var cell = vehicle.CellAt(column, row);
                    if (cell < 0 || (free >> cell & 1) == 0)
                        return false;
                    // The wall is on the right side of the cell, so it's only in the way if the seat also covers the cell beyond it.
                    if (column > firstColumn && (vehicle.WalledCells >> cell & 1) != 0)
                        return false;
                }
            return true;
        }
    }
}
