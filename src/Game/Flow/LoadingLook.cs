using CoachHop.Engine;
using CoachHop.Game.Art;
using SkiaSharp;

namespace CoachHop.Game.Flow;

/// <summary>The town flies past, in the light of the season. It lies where the menu's street will be.</summary>
public sealed class LoadingLook : Drawn
{
    static readonly SKColor[] airs = [SKColors.White, new(0xFFFFFAE6), new(0xFF8F78D8), new(0xFFE4F0FF)];

    /// <param name="skin">0 the usual one, 1 summer, 2 autumn nights, 3 winter.</param>
    public static SKColor Air(int skin) => airs[skin];

    public override void Draw(Painter painter)
    {
        var (window, time) = (World.View.Size, (float)World.Clock.RealTime);
        var sides = (int)MathF.Ceiling(window.X / Town.Strip / 2 + 0.5f);
        for (var i = -sides; i <= sides; i++)
        {
            painter.Draw(Town.Skyline, i * Town.Strip - time * 40 % Town.Strip, -130);
            painter.Draw(Town.Shops, i * Town.Strip - time * 260 % Town.Strip, -30);
            painter.Draw(Town.Ground, i * Town.Strip - time * 520 % Town.Strip, -30);
        }
    }
}
