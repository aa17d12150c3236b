using CoachHop.Board;
using CoachHop.Engine;
using SkiaSharp;

namespace CoachHop.Art;

// The submarine's screw, the fire engine's beacon, and the beams of headlights.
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

    /// <summary>
    /// Vertical position of the submarine's screw or the fire engine's beacon on the vehicle's middle line. Null for other vehicles.
    /// </summary>
    public static float? MovingPartY(Vehicle vehicle) => vehicle.Kind switch
    {
        "submarine" => new BodyPlan(vehicle).Back + 34,
        "fire engine" => new BodyPlan(vehicle).Front + 29,
        _ => null
    };

    /// <summary>The beams of a vehicle's two headlights, which fall on the ground ahead.</summary>
    public static Picture Beams(Vehicle vehicle)
    {
        const float reach = 460;
        var plan = new BodyPlan(vehicle);
        var half = plan.Body.Width / 2;
        var front = plan.Front + 20;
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

    /// <summary>Draws the submarine's screw. Seen from above, its blades seem to grow and shrink as they turn.</summary>
    public static void DrawScrew(Painter painter, float y, float turn)
    {
        var reach = 100 * (0.25f + 0.75f * MathF.Abs(MathF.Cos(turn)));
        painter.Draw(blades, new SKRect(-reach, y - 24, reach, y + 24));
        painter.Draw(hub, 0, y);
    }

    /// <summary>Draws the light of the fire engine's beacon, whose two lamps flash alternately.</summary>
    public static void DrawBeacon(Painter painter, float y, float beat)
    {
        var swing = MathF.Sin(beat);
        painter.Draw(flash, -66, y, alpha: Math.Max(0, swing));
        painter.Draw(flash, 66, y, alpha: Math.Max(0, -swing));
    }
}
