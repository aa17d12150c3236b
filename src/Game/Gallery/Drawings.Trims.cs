using CoachHop.Art;
using CoachHop.Board;
using SkiaSharp;

namespace CoachHop.Game.Gallery;

public static partial class Drawings
{
    /// <summary>
    /// Shows the decorations of backrests, one in each row: on single seats in all facings, on a grey seat and on a double one. The last
    /// rows show glass seats, frozen seats, and backrests that shake.
    /// </summary>
    static void Trims(SKCanvas canvas)
    {
        Floor(canvas, 7, 12);
        foreach (var (row, trim) in Enum.GetValues<SeatTrim>().Index())
        {
            for (var facing = 0; facing < 4; facing++)
                Show(facing, SeatShape.Single, facing);
            Show(4, SeatShape.Single, row % 4, SeatKind.Bolted);
            Show(row % 2 == 0 ? 5 : 6, SeatShape.Double, row % 2 * 2);

            void Show(int column, SeatShape shape, int facing, SeatKind kind = SeatKind.Plain) =>
                Put(canvas, Art.Seats.Whole(shape, facing, Tone.Passengers[(row + column) % 7], kind, trim: trim), X(column), Y(row));
        }
        for (var i = 0; i < 7; i++)
        {
            var tone = Tone.Passengers[i];
            var facing = i % 4;
            var trim = SeatTrim.Studs + i;
            Put(canvas, Art.Seats.Whole(SeatShape.Single, facing, Tone.Glass, SeatKind.Glass, trim: trim), X(i), Y(9));
            for (var row = 10; row < 12; row++)
                Put(canvas, Art.Seats.Whole(SeatShape.Single, facing, tone, trim: trim), X(i), Y(row));
            Put(canvas, Art.Seats.Ice(SeatShape.Single, facing, 1), X(i), Y(10));
            Put(canvas, Art.Seats.Backrests(SeatShape.Single, facing, tone, trim: trim), X(i) + 6, Y(11));
        }
    }
}
