/*
 * Draws numbered vehicles on a two-column sheet, each as stacked pictures from Art.Bodies: what
 * lies below, the hull, the slide when open, then the doors. The vehicle list is read on first use
 * and shared by the sheets of this class.
 */
using CoachHop.Engine;
using CoachHop.Game.Board;
using SkiaSharp;

namespace CoachHop.Game.Art;

public static partial class Gallery
{
    /// <summary>Shows four vehicles with their doors in different states.</summary>
    static Action<SKCanvas> Bodies(params int[] numbers) => canvas =>
    {
        canvas.Clear(new SKColor(0xFF8493CF));
        foreach (var (i, number) in numbers.Index())
        {
            var vehicle = vehicles.Value[number];
            // Even positions stand left and shut, odd ones right and open: i = 3 lands at x 790, y
            // 1440.
            canvas.At(i % 2 == 0 ? 300 : 790, i / 2 * 950 + 490, () => Body(canvas, vehicle, i % 2 == 1), 0, 0.5f);
        }
    };

    static void Body(SKCanvas canvas, Vehicle vehicle, bool open, Tone? paint = null)
    {
        Art.Bodies.Below(vehicle, paint).Draw(canvas);
        Art.Bodies.Hull(vehicle, paint).Draw(canvas);
        if (open)
            Art.Bodies.Slide(vehicle, paint).Draw(canvas);
        Art.Bodies.Door(vehicle, 0, open ? 1 : 0, paint).Draw(canvas);
        if (vehicle.Doors.Count > 1)
            canvas.At(open ? -Cell : 0, 0, () => Art.Bodies.Door(vehicle, 1, 1, paint).Draw(canvas));
    }

    static readonly Lazy<List<Vehicle>> vehicles = new(() => Vehicle.ReadAll(new Content()));
}
