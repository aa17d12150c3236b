/*
 * Draws each frame from the elapsed time alone: `Build` sets up one cart and gives `ShortScene` a
 * callback that recomputes distance, shaking and leaps, so a new loop needs no reset. The cart
 * keeps its place on the screen while scenery, stones and coins slide past by the result of
 * `DistanceAt`. The same function places stones and coins, which ties them to `BumpTime` and
 * `ArrivalTime`.
 */
using System.Numerics;
using CoachHop.Art;
using CoachHop.Engine;
using SkiaSharp;

namespace CoachHop.Game.Events;

/// <summary>
/// The film that explains the turbulence event: a cart drives over stones, some riders are thrown off, and the others reach the coins.
/// </summary>
static class TurbulenceFilm
{
    /// <summary>Seconds until the cart reaches the stones.</summary>
    const float BumpTime = 2;

    /// <summary>Seconds until the cart stops at the coins.</summary>
    const float ArrivalTime = 4.4f;

    /// <summary>
    /// The loop outlasts the drive by 2.2 seconds, so the cart rests at the coins before the film
    /// starts again.
    /// </summary>
    const float LoopSeconds = 6.6f, Speed = 430;

    const float HalfWidth = 552, RoadY = 66;

    static readonly Picture land = new("turbulence-film/land", new(-HalfWidth, -320, HalfWidth, 310), canvas =>
    {
        var card = Shape.Box(-HalfWidth, -314, 2 * HalfWidth, 610, 52);
        canvas.Fill(card, new SKColor(0xFF8FD4FF), new SKColor(0xFFE2F6FF), 0, 0.45f);
        canvas.Inside(card, () =>
        {
            canvas.Fill(Shape.Oval(-260, 60, 620, 190).Union(Shape.Oval(420, 70, 520, 150)), Tone.Green.Light, Tone.Green.Main);
            canvas.Fill(Shape.Box(-HalfWidth, RoadY - 96, 2 * HalfWidth, 190, 0), new SKColor(0xFFE9C08A));
            canvas.Fill(Shape.Box(-HalfWidth, RoadY - 104, 2 * HalfWidth, 14, 0), new SKColor(0xFFB98350));
            canvas.Fill(Shape.Box(-HalfWidth, RoadY + 92, 2 * HalfWidth, 200, 0), new SKColor(0xFF8FD469));
        });
    });

    public static Film Build(SceneObject parent)
    {
        var look = new CartLook(0);
        // The index goes up to 7 * 7 = 49, so `Portrait.All` needs at least 50 entries.
        look.Riders.AddRange(Enumerable.Range(0, 8).Select(i => new CartRider(i == 0 ? Portrait.You : Portrait.All[i * 7], i)));
        var thrown = look.Riders.Where(rider => rider.Seat is 2 or 4 or 6).ToList();
        var tree = Town.Tree(0);
        var bush = Town.Bush(1);
        var coins = Icons.Of(Icon.Coins, 240);
        return ShortScene.Build(parent, 430, 0.7f, LoopSeconds, (painter, time) =>
        {
            painter.Draw(land);
            var travelled = DistanceAt(time);
            for (var i = 0; i < 12; i++)
                DrawPassing(i % 2 == 0 ? tree : bush, i * 310 - 300, RoadY - 100, 0.55f);
            DrawPassing(Trail.Stones, DistanceAt(BumpTime) + 40, RoadY + 20, 0.8f);
            DrawPassing(coins, DistanceAt(ArrivalTime) + 390, RoadY - 40, 1 + 0.05f * MathF.Sin(time * 6));

            look.Speed = ShortScene.ProgressBetween(ArrivalTime - time, 0, 0.5f);
            // Peaks at 1 on the stones and reaches 0 after 0.625 seconds on either side. A quarter
            // of a second away it is 0.6.
            look.Shake = 1 - Math.Min(1, MathF.Abs(time - BumpTime) * 1.6f);
            var cart = new Vector2(-180, RoadY + 30);
            foreach (var (i, rider) in thrown.Index())
            {
                var flight = ShortScene.ProgressBetween(time, BumpTime + i * 0.12f, BumpTime + 0.9f + i * 0.12f);
                var from = CartLook.SeatOf(rider, cart, Vector2.UnitX);
                // Negative y is up. Halfway through the leap the rider is 165 left of the seat and
                // 205 above it, and at the end 330 left and 40 below.
                rider.PositionOffCart = flight > 0 ? from + new Vector2(-flight * 330, flight * 40 - 900 * flight * (1 - flight)) : null;
                rider.LeapProgress = flight;
            }
            look.Draw(painter, (cart, Vector2.UnitX), (cart + new Vector2(CartLook.HorseDistance, 0), Vector2.UnitX), travelled);
            foreach (var rider in thrown)
                if (rider is { PositionOffCart: { } place, LeapProgress: < 1 })
                    painter.Draw(rider.CheeringPicture, place.X, place.Y, CartLook.PersonScale, -360 * rider.LeapProgress);

            void DrawPassing(Picture picture, float x, float y, float size)
            {
                // Nothing clips these pictures to the card, so they vanish 125 before its edge.
                // The coins come to rest at 390, just inside the limit of 427.
                if (Math.Abs(x - travelled) < HalfWidth - 125)
                    painter.Draw(picture, x - travelled, y, size);
            }
        });
    }

    /// <summary>Returns how far the cart has driven after this many seconds. It brakes before it stops.</summary>
    static float DistanceAt(float time)
    {
        const float brake = 0.9f;
        var free = Math.Min(time, ArrivalTime - brake);
        var slow = Math.Clamp(time - free, 0, brake);
        // Braking takes 0.9 seconds and covers half the distance of a free drive. At 4 seconds the
        // result is 430 * (3.5 + 0.5 - 0.25 / 1.8), about 1660, and from `ArrivalTime` on it stays
        // at 1698.5.
        return Speed * (free + slow - slow * slow / (2 * brake));
    }
}
