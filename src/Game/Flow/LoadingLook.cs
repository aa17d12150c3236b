using CoachHop.Engine;
using CoachHop.Game.Art;
using SkiaSharp;

namespace CoachHop.Game.Flow;

/// <summary>A coach on its way through the season.</summary>
public sealed class LoadingLook : Drawn
{
    const int Falling = 26;

    static readonly SKColor[] airs = [SKColors.White, new(0xFFFFF2C0), new(0xFFB08AE8), new(0xFFD7E9FF)];

    readonly Picture coach = Coaches.Body(Tone.Orange, "Coach Hop");
    readonly Picture[] fallen = [Widgets.Halo(16, SKColors.White), Widgets.Halo(16, SKColors.White), Icons.Of(Icon.Star, 40), Icons.Of(Icon.Snowflake, 46)];

    /// <summary>0 the usual one, 1 summer, 2 autumn nights, 3 winter.</summary>
    public int Skin { get; set => field = value is > 0 and <= 3 ? value : 0; }

    public override void Draw(Painter painter)
    {
        var (window, time) = (World.View.Size, (float)World.Clock.RealTime);
        Tint = airs[Skin];
        painter.Draw(Town.Sky, new SKRect(-window.X / 2, -window.Y / 2, window.X / 2, window.Y / 2));
        var sides = (int)MathF.Ceiling(window.X / Town.Strip / 2 + 0.5f);
        for (var i = -sides; i <= sides; i++)
        {
            painter.Draw(Town.Skyline, i * Town.Strip - time * 40 % Town.Strip, 120);
            painter.Draw(Town.Shops, i * Town.Strip - time * 260 % Town.Strip, 190);
            painter.Draw(Town.Ground, i * Town.Strip - time * 520 % Town.Strip, 190);
        }
        painter.Draw(coach, 0, 410 + MathF.Sin(time * 19) * 3, 0.92f, MathF.Sin(time * 3) * 0.7f);
        foreach (var axle in Coaches.Axles)
            painter.Draw(Coaches.Wheel, axle * 0.92f, 355, 0.92f, time * 480);
        for (var i = 0; i < Falling; i++)
        {
            var fall = (i * 0.61f + time * (0.07f + i % 4 * 0.02f)) % 1;
            painter.Draw(fallen[Skin], (i * 0.37f % 1 - 0.5f) * window.X + MathF.Sin(time + i) * 40, (fall - 0.5f) * (window.Y + 100), 0.6f + i % 3 * 0.25f,
                time * 40 + i * 30, 0.8f);
        }
    }
}
