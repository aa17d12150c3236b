using System.Numerics;

namespace CoachHop.Board;

/// <summary>The five shapes of seats, seen from above.</summary>
public enum SeatShape : byte
{
    Single,
    Double,
    Triple,
    Four,
    FirstClass,
}

public static class SeatShapes
{
    public const int Count = 5;

    /// <summary>Number of passengers that a seat takes. A first-class seat covers two cells but takes only one passenger.</summary>
    public static int Capacity(this SeatShape shape) => shape switch
    {
        SeatShape.Double => 2,
        SeatShape.Triple => 3,
        SeatShape.Four => 4,
        _ => 1,
    };

    public static int CellCount(this SeatShape shape) => shape == SeatShape.FirstClass ? 2 : shape.Capacity();

    /// <summary>
    /// The position of one of a seat's places relative to its anchor, in columns to the left and rows to the back. Each
    /// <paramref name="facing"/> is a quarter turn clockwise from the one before.
    /// </summary>
    public static (int Column, int Row) PlaceOffset(this SeatShape shape, int facing, int place)
    {
        var (column, row) = (shape, place) switch
        {
            (_, 0) => (0, 0),
            (SeatShape.FirstClass, _) => (0, -1),
            (SeatShape.Four, 2) => (-1, 1),
            (SeatShape.Four, 3) => (0, 1),
            _ => (-place, 0),
        };
        for (; facing > 0; facing--)
            (column, row) = (row, -column);
        return (column, row);
    }

    /// <summary>The direction in which the passenger on a place looks. The two rows of a four-seat piece are back to back.</summary>
    public static int FacingOf(this SeatShape shape, int facing, int place) =>
        shape == SeatShape.Four && place >= 2 ? (facing + 2) % 4 : facing;

    /// <summary>The middle of a seat relative to its anchor, in cells: X to the right and Y to the front.</summary>
    public static Vector2 Middle(this SeatShape shape, int facing)
    {
        var (low, high) = (Vector2.Zero, Vector2.Zero);
        for (var place = 1; place < shape.CellCount(); place++)
        {
            var (column, row) = shape.PlaceOffset(facing, place);
            low = Vector2.Min(low, new(-column, -row));
            high = Vector2.Max(high, new(-column, -row));
        }
        return (low + high) / 2;
    }

    /// <summary>The shape that a level design gives the seat, or null if the design's flags contradict each other.</summary>
    public static SeatShape? Shape(this SeatData seat) => (seat.doubleSeat, seat.tripleSeat, seat.fourSeater, seat.firstClass) switch
    {
        (false, false, false, false) => SeatShape.Single,
        (true, false, false, false) => SeatShape.Double,
        (false, true, false, false) => SeatShape.Triple,
        (false, false, true, false) => SeatShape.Four,
        (false, false, false, true) => SeatShape.FirstClass,
        _ => null,
    };
}
