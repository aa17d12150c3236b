using CoachHop.Engine;
using CoachHop.Game.Board;
using SkiaSharp;

namespace CoachHop.Art;

/// <summary>Parts that move on their own.</summary>
public static partial class Bodies
{
    static readonly Picture blades = new("submarine-blades", new(-100, -24, 100, 24), canvas =>
    {
        foreach (var side in (ReadOnlySpan<float>)[-1, 1])
            canvas.Fill(Shape.Oval(side * 48, 0, 46, 17), Tone.Orange.Light, Tone.Orange.Side);
    });

    static readonly Picture hub = new("submarine-hub", new(-24, -24, 24, 24),
        canvas => canvas.Fill(Shape.Disc(0, 0, 19), Tone.Yellow.Light, Tone.Yellow.Side));

    static readonly Picture flash = WidgetPictures.Halo(120, Tone.Blue.Light);

    /// <summary>Where the moving part of a vehicle stands on its middle line, if it has one.</summary>
    public static float? MovingPart(Vehicle vehicle) => vehicle.Kind switch
    {
        "submarine" => new BodyPlan(vehicle).Back + 34,
        "fire engine" => new BodyPlan(vehicle).Front + 29,
        _ => null
    };

    /// <summary>The light that falls ahead of a vehicle from its two lamps.</summary>
    public static Picture Beams(Vehicle vehicle)
    {
        const float reach = 460;
        var plan = new BodyPlan(vehicle);
        var (half, front) = (plan.Body.Width / 2, plan.Front + 20);
        return new($"beams/{half}/{front}", new(-half - 120, front - reach, half + 120, front), canvas =>
        {
            foreach (var side in (ReadOnlySpan<float>)[-1, 1])
            {
                var x = side * (half - 84);
                var cone = Shape.Of($"M{x - 26} {front}L{x - 120 + side * 30} {front - reach}H{x + 120 + side * 30}L{x + 26} {front}Z");
                canvas.Fill(cone, Tone.Yellow.Light.Fade(0), Tone.Yellow.Light.Fade(0.75f), 0.1f, 1);
            }
        });
    }

    /// <summary>Seen from above, its blades grow and shrink while they turn.</summary>
    public static void DrawScrew(Painter painter, float y, float turn)
    {
        var reach = 100 * (0.25f + 0.75f * MathF.Abs(MathF.Cos(turn)));
        painter.Draw(blades, new SKRect(-reach, y - 24, reach, y + 24));
        painter.Draw(hub, 0, y);
    }

    /// <summary>Its two lamps flash in turn.</summary>
    public static void DrawBeacon(Painter painter, float y, float beat)
    {
        var swing = MathF.Sin(beat);
        painter.Draw(flash, -66, y, alpha: Math.Max(0, swing));
        painter.Draw(flash, 66, y, alpha: Math.Max(0, -swing));
    }
}
