/*
 * Draws a sheet of ten vehicles from the side, taken in order from the shared list, which must
 * therefore hold at least first + 10 entries.
 */
using SkiaSharp;

namespace CoachHop.Game.Art;

public static partial class Gallery
{
    /// <summary>Vehicles from the side, two in a row.</summary>
    static Action<SKCanvas> Coaches(int first) => canvas =>
    {
        canvas.Clear(new SKColor(0xFFBFE6FF));
        for (var i = 0; i < 10; i++)
        {
            var coach = Art.Coaches.Of(vehicles.Value[first + i]);
            canvas.At(i % 2 == 0 ? 275 : 805, 330 + i / 2 * 375, () =>
            {
                canvas.ClipRect(new(-540, -640, 540, 90));
                if (coach.Way != null)
                    Put(canvas, coach.Way, 0, -220);
                Put(canvas, coach.Body, 0, 0);
                // The point 60 units below a wheel's origin lands on y 0 at any size, since -60s +
                // 60s = 0.
                foreach (var axle in coach.Axles)
                    canvas.At(axle, -60 * coach.WheelSize, () => Art.Coaches.Wheel.Draw(canvas), scale: coach.WheelSize);
            }, scale: 0.48f);
        }
    };
}
