/*
 * Draws one test page on a floor grid of 7 by 13 cells: seats on benches in the upper rows, and
 * flat plan pictures with editor widgets from row 6 down. X and Y turn cell numbers into canvas
 * positions, and small offsets from them move a picture towards a cell's corner. Bench pairs a
 * bench with the seat that stands on it.
 */
using CoachHop.Art;
using CoachHop.Board;
using SkiaSharp;

namespace CoachHop.Game.Gallery;

public static partial class Drawings
{
    /// <summary>
    /// Shows seats on benches in all facings, and the flat pictures from which the level editor draws its plan of a level.
    /// </summary>
    static void BenchesAndPlans(SKCanvas canvas)
    {
        Floor(canvas, 7, 13);
        for (var facing = 0; facing < 4; facing++)
            for (var i = 0; i < 3; i++)
            {
                // Facings 0 and 2 fill columns 0 to 2 of the row with their own number. Facings 1
                // and 3 run down rows 0 to 2 in columns 4 and 6: for facing 3, 4 + 3 / 2 * 2 is 6,
                // as the division drops the remainder.
                var (x, y) = facing % 2 == 0 ? (i, facing) : (4 + facing / 2 * 2, i);
                Bench(canvas, x, y, SeatShape.Single, facing, Tone.Passengers[(facing + i) % 7]);
            }
        Bench(canvas, 0, 4, SeatShape.Triple, 0, Tone.Green);
        Bench(canvas, 4, 5, SeatShape.FirstClass, 2, Tone.Purple);

        for (var facing = 0; facing < 4; facing++)
        {
            Put(canvas, Plans.Seat(SeatShape.Single, facing, Tone.Passengers[facing], SeatKind.Plain), X(facing), Y(6));
            Put(canvas, Plans.Seat(SeatShape.Single, facing, Tone.Passengers[facing + 1], SeatKind.Glass), X(facing), Y(7));
            Put(canvas, Plans.Seat(SeatShape.Single, facing, Tone.Blue, SeatKind.Bolted), X(facing), Y(8));
        }
        Put(canvas, Plans.Seat(SeatShape.Double, 1, Tone.Red, SeatKind.Plain), X(5), Y(7));
        Put(canvas, Plans.Seat(SeatShape.Four, 0, Tone.Pink, SeatKind.Plain), X(0), Y(9));
        Put(canvas, Plans.Seat(SeatShape.FirstClass, 0, Tone.Orange, SeatKind.Plain), X(3), Y(10));
        Put(canvas, Plans.Tile(Tone.Purple), X(4), Y(10));
        Put(canvas, Plans.Blocked, X(5), Y(10));
        Put(canvas, Plans.Hatch(2, 2), X(5), Y(11));
        Put(canvas, Plans.Floor, X(0), Y(12));
        // Shares the floor's cell, moved up and to the left of its middle, and must follow the
        // floor to stay visible.
        Put(canvas, Plans.Number(42, isFree: true), X(0) - 54, Y(12) - 58);
        Put(canvas, WidgetPictures.ToolPlate(116, 116, isChosen: false), X(1), Y(12));
        Put(canvas, WidgetPictures.ToolPlate(116, 116, isChosen: true), X(2), Y(12));
        Put(canvas, WidgetPictures.KeyCap("R"), X(2) + 46, Y(12) + 46);
        Put(canvas, WidgetPictures.CellRing(Cell, Cell, isGood: true), X(3), Y(12));
        Put(canvas, WidgetPictures.CellRing(Cell, Cell, isGood: false), X(4), Y(12));
        // Lies over the upper right corner of the ring in the same cell, so it has to be drawn
        // after the ring.
        Put(canvas, WidgetPictures.CellCross, X(4) + 42, Y(12) - 42);
    }

    static void Bench(SKCanvas canvas, float column, float row, SeatShape shape, int facing, Tone tone)
    {
        // The bench goes first, because the seat has to cover it.
        Put(canvas, Art.Seats.Bench(shape, facing), X(column), Y(row));
        Put(canvas, Art.Seats.Whole(shape, facing, tone), X(column), Y(row));
    }
}
