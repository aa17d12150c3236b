using CoachHop.Engine;
using CoachHop.Game.Art;
using SkiaSharp;

namespace CoachHop.Game.Flow;

/// <summary>The sky over the whole window, with a sun and clouds that drift by.</summary>
public sealed class StreetSky : Drawn
{
    const int Clouds = 7;

    static readonly SKPoint Sun = new(390, -700);

    readonly Picture[] clouds = [Town.Cloud(0), Town.Cloud(1), Town.Cloud(2)];
    readonly Picture rays = Widgets.Rays(900, SKColors.White.Fade(0.22f));

    public override void Draw(Painter painter)
    {
        var window = World.View.Size;
        painter.Draw(Town.Sky, new SKRect(-window.X / 2, -window.Y / 2, window.X / 2, 40));
        var time = (float)World.Clock.RealTime;
        painter.Draw(rays, Sun.X, Sun.Y, turn: time * 2);
        painter.Draw(Town.Sun, Sun.X, Sun.Y, 1 + 0.02f * MathF.Sin(time * 1.3f));

        var way = window.X + 500;
        for (var i = 0; i < Clouds; i++)
        {
            var x = (i * 0.37f * way + time * (9 + i % 3 * 5)) % way - way / 2;
            painter.Draw(clouds[i % 3], x, -760 + i * 173 % 560, 0.7f + i % 3 * 0.2f, alpha: 0.95f);
        }
    }
}
