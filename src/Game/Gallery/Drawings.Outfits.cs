/*
 * Draws one card per vehicle, four to a row, with three standing and two seated passengers whose
 * outfit and seat trim come from the vehicle.
 */
using CoachHop.Art;
using CoachHop.Board;
using SkiaSharp;

namespace CoachHop.Game.Gallery;

public static partial class Drawings
{
    /// <summary>Shows the passengers of each vehicle in their outfits, standing and sitting.</summary>
    static void Outfits(SKCanvas canvas)
    {
        canvas.Clear(new SKColor(0xFFC6D0EC));
        foreach (var (number, vehicle) in vehicles.Value.Index())
        {
            // x is the card's middle and y the top of its row: vehicle 5 gets x = 135 + 270 = 405
            // and y = 384.
            var (x, y) = (135 + number % 4 * 270, number / 4 * 384);
            canvas.Fill(Shape.Box(x - 130, y + 6, 260, 372, 24), new SKColor(0xFFEFF3FF));
            DrawText(canvas, vehicle.Kind, x, y + 352, 32, Tone.Navy.Side);
            var outfit = Art.Bodies.OutfitOf(vehicle);
            var trim = Art.Bodies.TrimOf(vehicle);
            for (var i = 0; i < 3; i++)
            {
                var at = x + i * 80 - 80;
                Put(canvas, Art.People.Shadow, at, y + 168);
                // Steps of 2 here and the offsets 1 and 3 for the seated two give the five people
                // on a card five different tones.
                var tone = Tone.Passengers[(number + i * 2) % 7];
                Put(canvas, Art.People.Of(Look.Of(number * 5 + i), tone, 2 - i, outfit: outfit), at, y + 168);
            }
            ShowSeated(-1, 2 + number % 2);
            ShowSeated(1, 0);

            void ShowSeated(int side, int facing)
            {
                var at = x + side * 64;
                var tone = Tone.Passengers[(number + side + 2) % 7];
                Put(canvas, Art.Seats.Body(SeatShape.Single, facing, tone, trim: trim), at, y + 262);
                Put(canvas, Art.People.Of(Look.Of(number * 5 + 3 + side), tone, facing, Pose.Sit, outfit: outfit), at, y + 262);
                // The front backrest is painted last to cover the person, and needs the same trim
                // as the seat's body.
                if (Art.Seats.BackrestsInFront(SeatShape.Single, facing, tone, trim: trim) is { } front)
                    Put(canvas, front, at, y + 262);
            }
        }
    }
}
