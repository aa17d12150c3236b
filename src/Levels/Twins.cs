/*
 * Gives a level a text key, so that puzzles can be compared as strings. Key describes the level in
 * eight orientations and takes the smallest text in ordinal order, so it doesn't matter which of
 * them the level was drawn in. Describe writes the colours of the waiting lines, then the pieces
 * cell by cell, with colours renumbered and positions counted from the leftmost column and the top
 * row in use.
 */
using CoachHop.Board;

namespace CoachHop.Levels;

/// <summary>Finds levels that are the same puzzle, only turned, mirrored or in other colours.</summary>
public static class Twins
{
    /// <summary>Returns a text that is the same for all levels that are the same puzzle, even in different vehicles.</summary>
    public static string Key(LevelDesign design, Vehicle vehicle) =>
        Enumerable.Range(0, 8).Select(turn => Describe(design, vehicle, turn)).Min(StringComparer.Ordinal)!;

    static string Describe(LevelDesign design, Vehicle vehicle, int turn)
    {
        var colors = new Dictionary<int, int>();
        // The lines come first, so their order sets the colour numbers in every orientation:
        // colours 5, 2, 5 become "0 1 0".
        var line = Waiting(design.customerSiralistesi) + (design.secondDoor ? "/" + Waiting(design.customerSiralistesi2) : "");
        var pieces = new List<(int X, int Y, string What)>();
        foreach (var seat in design.seatData)
        {
            var shape = seat.Shape() ?? SeatShape.Single;
            var (column, row) = Sides.BackrestSide(seat.turnNumber) switch
            {
                Side.Front => (0, -1),
                Side.Right => (-1, 0),
                Side.Left => (1, 0),
                _ => (0, 1),
            };
            // The backrest's side is turned as an offset, just like the cells. A seat of shape
            // Four gets (0, 0), so its backrest makes no difference.
            var back = shape == SeatShape.Four ? (0, 0) : Turn(column, row, turn);
            var color = seat.transparentSeat ? "glass" : $"{Rename(seat.colorNumber)}";
            var kind = $"{shape}{back}{color}{seat.staticSeat}{seat.isLocked}{seat.split}{seat.vanish}{seat.iceCount}";
            for (var place = 0; place < shape.CellCount(); place++)
                Add(vehicle.CellOf(shape, seat.turnNumber, seat.seatNumber, place), kind);
        }
        foreach (var obstacle in design.obstacleList)
            Add(obstacle.seatAreaNumber, "block");
        foreach (var tile in design.coloredGridDatas)
            Add(tile.seatNumber, "tile" + Rename(tile.colorIndex - 1));
        foreach (var cell in design.BlockedCells)
            Add(cell, "blocked");
        foreach (var hole in design.holeObstacles)
        {
            // Zero counts are dropped before Rename, so they use up no colour number.
            var counts = hole.blockSettings.colorCounts.Where(color => color.count > 0)
                .Select(color => $"{Rename(color.colorIndex)}x{color.count}").Order(StringComparer.Ordinal);
            var kind = "hole" + string.Join('+', counts);
            foreach (var cell in hole.affectedSeatAreaNumbers)
                Add(cell, kind);
        }
        foreach (var door in vehicle.Doors.Take(design.secondDoor ? 2 : 1))
            Add(door, "door");
        // Turning can make coordinates negative. Subtracting the smallest ones leaves only
        // positions relative to each other.
        var (left, top) = (pieces.Min(piece => piece.X), pieces.Min(piece => piece.Y));
        var described = pieces.Select(piece => $"{piece.X - left},{piece.Y - top}{piece.What}");
        // Sorting removes the order in which the pieces were added.
        return line + "|" + string.Join(' ', described.Order(StringComparer.Ordinal));

        // The first passenger of a line always shows their colour, even if the level covers it.
        string Waiting(List<CustomerF> passengers) => string.Join(' ', passengers.Select((passenger, place) =>
            Rename(passenger.customerSiralistesi) + (place > 0 && passenger.IsCovered ? "?" : "")));

        // Colours are numbered in the order in which they first appear.
        int Rename(int color)
        {
            colors.TryAdd(color, colors.Count);
            return colors[color];
        }

        void Add(int cell, string what)
        {
            var (x, y) = Turn(vehicle.Column(cell), vehicle.Row(cell), turn);
            pieces.Add((x, y, what));
        }
    }

    /// <summary>
    /// Turns 0 to 3 are quarter turns; 4 to 7 do the same and then mirror x. For turn 5, (2, 1)
    /// becomes (1, -2), then (-1, -2).
    /// </summary>
    static (int X, int Y) Turn(int x, int y, int turn)
    {
        for (var quarter = turn & 3; quarter > 0; quarter--)
            (x, y) = (y, -x);
        return turn < 4 ? (x, y) : (-x, y);
    }
}
