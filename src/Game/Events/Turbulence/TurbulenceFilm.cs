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
    const float Bump = 2;

    /// <summary>Seconds until the cart stops at the coins.</summary>
    const float Arrival = 4.4f;

    /// <summary>Seconds until the film starts over.</summary>
    const float Length = 6.6f;

    /// <summary>How far the cart drives in a second.</summary>
    const float Pace = 430;

    const float Half = 552, Road = 66;

    static readonly Picture land = new("turbulence-film/land", new(-Half, -320, Half, 310), canvas =>
    {
        var card = Shape.Box(-Half, -314, 2 * Half, 610, 52);
        canvas.Fill(card, new SKColor(0xFF8FD4FF), new SKColor(0xFFE2F6FF), 0, 0.45f);
        canvas.Inside(card, () =>
        {
            canvas.Fill(Shape.Oval(-260, 60, 620, 190).And(Shape.Oval(420, 70, 520, 150)), Tone.Green.Light, Tone.Green.Main);
            canvas.Fill(Shape.Box(-Half, Road - 96, 2 * Half, 190, 0), new SKColor(0xFFE9C08A));
            canvas.Fill(Shape.Box(-Half, Road - 104, 2 * Half, 14, 0), new SKColor(0xFFB98350));
            canvas.Fill(Shape.Box(-Half, Road + 92, 2 * Half, 200, 0), new SKColor(0xFF8FD469));
        });
    });

    public static Film Build(SceneObject parent)
    {
        var look = new CartLook(0);
        look.Riders.AddRange(Enumerable.Range(0, 8).Select(i => new CartRider(i == 0 ? Portrait.You : Portrait.All[i * 7], i)));
        var thrown = look.Riders.Where(rider => rider.Seat is 2 or 4 or 6).ToList();
        var (tree, bush, coins) = (Town.Tree(0), Town.Bush(1), Icons.Of(Icon.Coins, 240));
        return ShortScene.Build(parent, 430, 0.7f, Length, (painter, time) =>
        {
            painter.Draw(land);
            var way = WayAt(time);
            for (var i = 0; i < 12; i++)
                Pass(i % 2 == 0 ? tree : bush, i * 310 - 300, Road - 100, 0.55f);
            Pass(Trail.Stones, WayAt(Bump) + 40, Road + 20, 0.8f);
            Pass(coins, WayAt(Arrival) + 390, Road - 40, 1 + 0.05f * MathF.Sin(time * 6));

            (look.Speed, look.Shake) = (ShortScene.Between(Arrival - time, 0, 0.5f), 1 - Math.Min(1, MathF.Abs(time - Bump) * 1.6f));
            var cart = new Vector2(-180, Road + 30);
            foreach (var (i, rider) in thrown.Index())
            {
                var flight = ShortScene.Between(time, Bump + i * 0.12f, Bump + 0.9f + i * 0.12f);
                var from = CartLook.SeatOf(rider, cart, Vector2.UnitX);
                rider.Place = flight > 0 ? from + new Vector2(-flight * 330, flight * 40 - 900 * flight * (1 - flight)) : null;
                rider.Flight = flight;
            }
            look.Draw(painter, (cart, Vector2.UnitX), (cart + new Vector2(CartLook.Horse, 0), Vector2.UnitX), way);
            foreach (var rider in thrown)
                if (rider is { Place: { } place, Flight: < 1 })
                    painter.Draw(rider.Cheering, place.X, place.Y, CartLook.Size, -360 * rider.Flight);

            void Pass(Picture picture, float x, float y, float size)
            {
                if (Math.Abs(x - way) < Half - 125)
                    painter.Draw(picture, x - way, y, size);
            }
        });
    }

    /// <summary>Returns how far the cart has driven after this many seconds. It brakes before it stops.</summary>
    static float WayAt(float time)
    {
        const float brake = 0.9f;
        var free = Math.Min(time, Arrival - brake);
        var slow = Math.Clamp(time - free, 0, brake);
        return Pace * (free + slow - slow * slow / (2 * brake));
    }
}
