using CoachHop.Engine;
using CoachHop.Game.Art;
using SkiaSharp;

namespace CoachHop.Game.Flow;

/// <summary>The town flies past, in the light of the season.</summary>
public sealed class LoadingLook : Drawn
{
    static readonly SKColor[] airs = [SKColors.White, new(0xFFFFFAE6), new(0xFF8F78D8), new(0xFFE4F0FF)];

    readonly Picture sky = Town.Sky();

    /// <summary>0 the usual one, 1 summer, 2 autumn nights, 3 winter.</summary>
    public int Skin { get; set => Tint = airs[field = value]; }

    public override void Draw(Painter painter)
    {
        var (window, time) = (World.View.Size, (float)World.Clock.RealTime);
        painter.Draw(sky, new SKRect(-window.X / 2, -window.Y / 2, window.X / 2, window.Y / 2));
        var sides = (int)MathF.Ceiling(window.X / Town.Strip / 2 + 0.5f);
        for (var i = -sides; i <= sides; i++)
        {
            painter.Draw(Town.Skyline, i * Town.Strip - time * 40 % Town.Strip, 120);
            painter.Draw(Town.Shops, i * Town.Strip - time * 260 % Town.Strip, 190);
            painter.Draw(Town.Ground, i * Town.Strip - time * 520 % Town.Strip, 190);
        }
    }
}
