/*
 * Paints a convertible and a limousine from above, with helpers for the bonnet, the boot lid and
 * chrome bars. Both cars are painted from the bottom up: wheels, chrome and mirrors come first so
 * that the shell hides their inner parts, then the bonnet and windscreen, then the floor and boot.
 * Lamps, bonnet and fins are placed symmetrically about x = 0, so the canvas origin has to lie on
 * the vehicle's middle line.
 */
using SkiaSharp;

namespace CoachHop.Art;

public static partial class Bodies
{
    static void DrawConvertible(SKCanvas canvas, BodyPlan plan, Tone tone)
    {
        var body = plan.Body;
        // The rear axle hangs on row 4, not on the back of the body, so a car with another number
        // of rows would need another row here.
        DrawWheels(canvas, body, plan.Front + 130, plan.RowTop(4) + 90);
        DrawChrome(canvas, body.Left + 14, body.Right - 14, plan.Front - 6);
        DrawChrome(canvas, body.Left + 20, body.Right - 20, body.Bottom + 6);
        DrawMirrors(canvas, body, plan.Front + 196, Tone.Steel);
        // The back edge lies at body.Bottom - 24 between two points at body.Bottom + 14, so the
        // tail ends in two tips.
        var shell = Shape.Of($"M{body.Left + 40} {plan.Front + 10}Q0 {plan.Front - 16} {body.Right - 40} {plan.Front + 10}"
            + $"Q{body.Right} {plan.Front + 40} {body.Right} {plan.Front + 130}V{body.Bottom - 20}L{body.Right - 26} {body.Bottom + 14}"
            + $"L{body.Right - 56} {body.Bottom - 24}H{body.Left + 56}L{body.Left + 26} {body.Bottom + 14}L{body.Left} {body.Bottom - 20}"
            + $"V{plan.Front + 130}Q{body.Left} {plan.Front + 40} {body.Left + 40} {plan.Front + 10}Z").Expanded(4);
        DrawShell(canvas, shell, tone);
        DrawHood(canvas, body, 160, tone);
        DrawLamps(canvas, 0, body.Width / 2 - 64, plan.Front + 36, 62, Tone.Yellow, 36);
        DrawWindscreen(canvas, new(body.Left + 30, plan.Front + 180, body.Right - 30, plan.Front + 218), 16);
        DrawFloor(canvas, plan, Tone.Pearl);
        DrawTrunk(canvas, plan, tone);
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
        {
            var x = side * (body.Width / 2 - 28);
            var fin = Shape.Of($"M{x - 13} {plan.Floor.Bottom + 30}l13 -26l13 26V{body.Bottom - 14}h-26Z").Expanded(3);
            canvas.Fill(fin, tone.Light, tone.Side);
            // The lamp comes after the fin because it covers the fin's back end.
            canvas.Fill(Shape.Disc(x, body.Bottom - 8, 15), Tone.Red.Light, Tone.Red.Main);
        }
    }

    static void DrawLimousine(SKCanvas canvas, BodyPlan plan, Tone tone)
    {
        var body = plan.Body;
        DrawWheels(canvas, body, plan.Front + 130, plan.RowTop(8) + 80);
        DrawChrome(canvas, body.Left + 24, body.Right - 24, plan.Front - 4);
        DrawMirrors(canvas, body, plan.Front + 196, tone);
        DrawShell(canvas, Snout(body, 34, 170), tone);
        DrawHood(canvas, body, 150, tone);
        canvas.Fill(Shape.Box(-50, plan.Front + 6, 100, 24, 8), SKColors.White, Tone.Grey.Main);
        DrawLamps(canvas, 0, body.Width / 2 - 62, plan.Front + 34, 56, Tone.Yellow, 24);
        DrawWindscreen(canvas, new(body.Left + 36, plan.Front + 176, body.Right - 36, plan.Front + 212), 12);
        DrawSideWindows(canvas, plan);
        DrawFloor(canvas, plan, tone);
        DrawTrunk(canvas, plan, tone);
        // The outline must match the shell's, or the band would stray from the edge. An inset of 9
        // and a width of 5 cover 6.5 to 11.5 inside it.
        DrawBand(canvas, Snout(body, 34, 170), 9, 5, Tone.Yellow.Main);
        DrawLamps(canvas, 0, body.Width / 2 - 60, body.Bottom - 12, 70, Tone.Red, 16);
    }

    /// <summary>Draws the bright panel on a bonnet, and the crease around it.</summary>
    static void DrawHood(SKCanvas canvas, SKRect body, float length, Tone tone)
    {
        // The body has to be wider than 192. A width of 400 gives 104 at the back of the panel and
        // 83.2 at its front.
        var half = body.Width / 2 - 96;
        var hood = Shape.Of($"M{-half * 0.8f} {body.Top + 14}H{half * 0.8f}L{half} {body.Top + length}"
            + $"Q0 {body.Top + length - 24} {-half} {body.Top + length}Z")
            .Expanded(8);
        canvas.Fill(hood, SKColors.White.Fade(0.34f), tone.Light.Fade(0.15f));
        canvas.Line(hood, tone.Side.Fade(0.4f), 4);
    }

    /// <summary>
    /// The faded colours let the paint show through, so the shell has to be there first. The lid
    /// needs more than 58 between the floor and the back of the body.
    /// </summary>
    static void DrawTrunk(SKCanvas canvas, BodyPlan plan, Tone tone)
    {
        var body = plan.Body;
        var lid = Shape.Box(new(body.Left + 62, plan.Floor.Bottom + 24, body.Right - 62, body.Bottom - 34), 26);
        canvas.Fill(lid, SKColors.White.Fade(0.32f), tone.Light.Fade(0.12f));
        canvas.Line(lid, tone.Side.Fade(0.45f), 4);
    }

    static void DrawChrome(SKCanvas canvas, float left, float right, float y)
    {
        var bar = Shape.Box(left, y - 15, right - left, 30, 15);
        canvas.Fill(bar.Moved(0, 6), Tone.Grey.Deep);
        canvas.Fill(bar, SKColors.White, Tone.Grey.Main);
    }
}
