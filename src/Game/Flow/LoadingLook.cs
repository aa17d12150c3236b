using CoachHop.Art;
using CoachHop.Engine;
using SkiaSharp;

namespace CoachHop.Game.Flow;

/// <summary>The town flies past, in the light of the season. It lies where the menu's street will be.</summary>
public sealed class LoadingLook : Drawn
{
    readonly Picture ground = Town.Ground(SeasonAir.Now);

    public static SKColor Air(Season season) => season switch
    {
        Season.Summer => new(0xFFFFFAE6),
        Season.Autumn => new(0xFF8F78D8),
        Season.Winter => new(0xFFE4F0FF),
        _ => SKColors.White
    };

    public override void Draw(Painter painter)
    {
        var (window, time) = (World.View.Size, (float)World.Clock.RealTime);
        var sides = (int)MathF.Ceiling(window.X / Town.Strip / 2 + 0.5f);
        for (var i = -sides; i <= sides; i++)
        {
            painter.Draw(Town.Skyline, i * Town.Strip - time * 40 % Town.Strip, -130);
            painter.Draw(Town.Shops, i * Town.Strip - time * 260 % Town.Strip, -30);
            painter.Draw(ground, i * Town.Strip - time * 520 % Town.Strip, -30);
        }
    }
}

/// <summary>Sky and town fill the window: what lies behind them is drawn only when they fade.</summary>
sealed class LoadingVeil : Drawn, IVeil
{
    public bool HidesAllBehind => true;

    public override void Draw(Painter painter) { }
}
