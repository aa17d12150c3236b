/*
 * Paints side views of vehicles and a page of horse carts. Each entry is drawn around its own
 * origin, which canvas.At moves into a grid and scales down, and its parts are put from back to
 * front.
 */
using CoachHop.Art;
using SkiaSharp;

namespace CoachHop.Game.Gallery;

public static partial class Drawings
{
    /// <summary>Shows ten vehicles from the side, two in a row.</summary>
    static Action<SKCanvas> PageOfCoaches(int first) => canvas =>
    {
        canvas.Clear(new SKColor(0xFFBFE6FF));
        for (var i = 0; i < 10; i++)
        {
            var coach = Art.Coaches.Of(vehicles.Value[first + i]);
            canvas.At(i % 2 == 0 ? 275 : 805, 330 + i / 2 * 375, () =>
            {
                // Scaled by 0.48, the clip is about 518 wide and 350 high, less than the 530 and
                // 375 between entries, so neighbours can't overlap.
                canvas.ClipRect(new(-540, -640, 540, 90));
                if (coach.Track != null)
                    Put(canvas, coach.Track, 0, -220);
                coach.Draw(canvas);
            }, scale: 0.48f);
        }
    };

    /// <summary>
    /// Shows the cart and its horse in nine directions: to the right, to the left, and those in between that point upwards.
    /// </summary>
    static void Carts(SKCanvas canvas)
    {
        canvas.Clear(new SKColor(0xFFE9C48F));
        for (var i = 0; i < 9; i++)
        {
            var at = i * 2;
            var (sin, cos) = MathF.SinCos(float.DegreesToRadians(at * Art.Carts.DegreesPerHeading));
            var way = new System.Numerics.Vector2(cos, -sin);
            // The near side changes over when the cart points left. The 0.01 settles the heading
            // straight up, where the cosine is about 0: without it the sign could be -1, or 0,
            // which would put the wheels on the cart's middle line.
            var nearSide = Math.Sign(cos + 0.01f) * 106;
            canvas.At(190 + i % 3 * 340, 330 + i / 3 * 600, () =>
            {
                Put(canvas, Art.Carts.Horse[at], way.X * 290, way.Y * 290);
                // The far wheels go under the cart's body, the near ones over it.
                PutWheel(-95, -nearSide);
                PutWheel(95, -nearSide);
                Put(canvas, Art.Carts.Back[at], 0, 0);
                Put(canvas, Art.Carts.Front[at], 0, 0);
                PutWheel(-95, nearSide);
                PutWheel(95, nearSide);
            }, scale: 0.62f);

            void PutWheel(int along, int across)
            {
                var wheel = Art.Carts.Project(way, along, across, 0);
                Put(canvas, Art.Carts.Wheels[at * 4], wheel.X, wheel.Y);
            }
        }
    }
}
