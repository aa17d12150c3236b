/*
 * Draws a halo and 14 stars that fly outward for 0.7 seconds, then destroys its own object. Play
 * creates that object at the given place, OnCreate notes the start, and Draw derives everything
 * from the share of the lifetime that has passed, so no spark keeps a state.
 */
using System.Numerics;
using CoachHop.Engine;
using CoachHop.Game.Art;
using SkiaSharp;

namespace CoachHop.Game.Flow;

/// <summary>Sparks that fly apart where something good has arrived. They take themselves away.</summary>
public sealed class Burst : Drawn
{
    const int Sparks = 14;
    const double Life = 0.7;

    static readonly Picture star = Icons.Of(Icon.Star, 46), glow = Widgets.Halo(150, SKColors.White);

    double since;

    public static void Play(SceneObject parent, Vector3 at)
    {
        var burst = Ui.Element(parent, "Burst", 0, 0);
        burst.Position = at;
        burst.Add<Burst>();
    }

    public override void Draw(Painter painter)
    {
        var part = (float)((World.Clock.RealTime - since) / Life);
        // The halo is gone at 0.4 of the lifetime; the maximum keeps its alpha from turning
        // negative after that.
        painter.Draw(glow, scale: 0.4f + part, alpha: Math.Max(0, 0.8f - part * 2));
        for (var i = 0; i < Sparks; i++)
        {
            // Shifts sparks by 0, 0.2 or 0.4 of a gap, so that the ring looks uneven without
            // random numbers.
            var (sin, cos) = MathF.SinCos(MathF.Tau * (i + i % 3 * 0.2f) / Sparks);
            var way = Ease.OutCubic(part) * (110 + i % 4 * 34);
            // The squared term pulls the stars downward more and more, like gravity.
            painter.Draw(star, sin * way, -cos * way + part * part * 90, (1 - part) * (0.55f + i % 3 * 0.25f), part * 200, 1 - part * part);
        }
    }

    protected override void OnCreate() => since = World.Clock.RealTime;

    protected override void OnFrame()
    {
        if (World.Clock.RealTime - since >= Life)
            Owner.Destroy();
    }
}
