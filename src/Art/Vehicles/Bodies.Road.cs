/*
 * Paints the hulls of road vehicles from above, with the roof off. The kinds table pairs each
 * vehicle kind with one of these methods, and Hull calls it with a BodyPlan for positions and a
 * Tone for colours. Painting runs from bottom to top: wheels and mirrors come before the shell
 * that covers their inner parts, and the floor comes after it. The middle of the vehicle is x = 0
 * and y grows towards the back, so front details are offsets from plan.Front, while axles follow
 * the rows of seats. Sill runs the same method again inside a clip, so repeated calls must give
 * the same picture.
 */
using SkiaSharp;

namespace CoachHop.Art;

public static partial class Bodies
{
    /// <summary>
    /// The lamps go on after the shell and the hood here, because they lie on top of the nose. The
    /// minibus paints its lamps before the shell, which then covers part of them.
    /// </summary>
    static void DrawMinivan(SKCanvas canvas, BodyPlan plan, Tone tone)
    {
        var body = plan.Body;
        DrawWheels(canvas, body, plan.RowTop(0) + 10, plan.RowTop(4) + 20);
        DrawMirrors(canvas, body, plan.Front + 96, tone);
        // With an inset of 66 and a length of 150, the nose curves back from the middle of the
        // front, and the sides become straight 150 further down.
        DrawShell(canvas, Snout(body, 66, 150), tone);
        DrawHood(canvas, body, 74, tone);
        DrawLamps(canvas, 0, body.Width / 2 - 82, plan.Front + 32, 50, Tone.Yellow, 30);
        DrawWindscreen(canvas, new(body.Left + 34, plan.Front + 78, body.Right - 34, plan.Front + 122), 12);
        DrawSideWindows(canvas, plan);
        DrawFloor(canvas, plan, tone);
        DrawTail(canvas, body);
    }

    static void DrawMinibus(SKCanvas canvas, BodyPlan plan, Tone tone)
    {
        var body = plan.Body;
        DrawWheels(canvas, body, plan.RowTop(0) + 20, plan.RowTop(4) + 10);
        DrawMirrors(canvas, body, plan.Front + 50, tone);
        DrawLamps(canvas, 0, body.Width / 2 - 92, plan.Front + 2, 66, Tone.Yellow);
        DrawShell(canvas, Shape.Box(body, 76), tone);
        // The band gets the same box and corner radius as the shell. If one of them changes, the
        // other must follow, or the band no longer runs parallel to the edge.
        DrawBand(canvas, Shape.Box(body, 76), 11, 8, SKColors.White);
        DrawCab(canvas, new(body.Left + 26, plan.Front + 24, body.Right - 26, plan.Floor.Top - 18), tone, "Line 7");
        DrawSideWindows(canvas, plan);
        DrawFloor(canvas, plan, tone);
        DrawTail(canvas, body);
    }

    /// <summary>Draws a school bus with a long bonnet in front of the windscreen, and a stop sign on its left side.</summary>
    static void DrawSchoolBus(SKCanvas canvas, BodyPlan plan, Tone tone)
    {
        var body = plan.Body;
        // The bonnet is 78 narrower than the body on each side and 150 long. The body later starts
        // 84 behind the front, so its shell covers the last 66 of the bonnet.
        var snout = new SKRect(body.Left + 78, plan.Front, body.Right - 78, plan.Front + 150);
        // The front axle belongs to the narrower bonnet, so its wheels move inwards by 34 on each
        // side. The rear axle uses the full width.
        DrawWheels(canvas, SKRect.Inflate(body, -34, 0), plan.Front + 66);
        DrawWheels(canvas, body, plan.RowTop(4) + 30);
        DrawLamps(canvas, 0, snout.Width / 2 + 10, plan.Front + 50, 56, Tone.Yellow, 36);
        DrawShell(canvas, Shape.Box(snout, 54), tone);
        canvas.Fill(Shape.Box(snout.MidX - 66, snout.Top + 14, 132, 15, 7), rubber);
        // Two grooves run along the bonnet, 74 from its middle. They end 92 behind the front, so
        // the body shell, which starts at 84, covers their ends.
        canvas.Line(Shape.Of($"M{snout.MidX - 74} {snout.Top + 48}V{snout.Top + 92}M{snout.MidX + 74} {snout.Top + 48}V{snout.Top + 92}"),
            tone.Side, 7);

        // SKRect is a struct, so this shortens only the local copy and the plan keeps its own
        // rectangle. From here on, body.Top means the front of the passenger part, while
        // plan.Front is still the tip of the bonnet.
        body.Top = plan.Front + 84;
        DrawMirrors(canvas, body, body.Top + 16, Tone.Navy);
        DrawShell(canvas, Shape.Box(body, 44), tone);
        DrawBand(canvas, Shape.Box(body, 44), 11, 7, rubber);
        DrawWindscreen(canvas, new(body.Left + 38, body.Top + 20, body.Right - 38, body.Top + 64));
        DrawLamps(canvas, 0, body.Width / 2 - 58, body.Top + 80, 26, Tone.Red, 18);
        DrawSideWindows(canvas, plan);
        DrawFloor(canvas, plan, tone);
        DrawTail(canvas, body);
        canvas.At(body.Left - 4, plan.RowTop(1) + 10, () =>
        {
            // A star with four points has eight corners. As its radii of 25 and 23 are nearly
            // equal, it looks like an octagon, and the turn of 22.5 degrees lays its edges level.
            var sign = Shape.Star(0, 0, 25, 23, 4, 22.5f);
            canvas.Shadow(sign, 10, 8, 0.4f);
            // The enlarged white shape goes first, so that a rim of 5 stays visible around the red
            // one.
            canvas.Fill(sign.Expanded(5), SKColors.White);
            canvas.Fill(sign, Tone.Red.Light, Tone.Red.Main);
            canvas.Fill(Shape.Box(-15, -5, 30, 10, 3), SKColors.White);
        });
    }

    static void DrawCamper(SKCanvas canvas, BodyPlan plan, Tone tone)
    {
        var body = plan.Body;
        DrawWheels(canvas, body, plan.RowTop(0) + 4, plan.RowTop(4) + 10);
        DrawMirrors(canvas, body, plan.Front + 90, tone);
        // One outline serves as the shell, as the clip for the cream part and as the path of the
        // band, so the three stay aligned.
        var shell = Snout(body, 40, 190);
        DrawShell(canvas, shell, tone);
        canvas.Inside(shell, () =>
        {
            // The cream-coloured part narrows to a point at the front, between the lamps.
            var front = Shape.Of($"M{body.Left} {plan.Front + 104}C-150 {plan.Front + 100} -70 {plan.Front + 40} 0 {plan.Front + 12}"
                + $"C70 {plan.Front + 40} 150 {plan.Front + 100} {body.Right} {plan.Front + 104}V{body.Bottom}H{body.Left}Z");
            canvas.Fill(front, SKColors.White, Tone.Cream.Main);
            canvas.Line(front, tone.Side.Fade(0.6f), 5);
        });
        DrawBand(canvas, shell, 6, 9, tone.Main);
        DrawLamps(canvas, 0, body.Width / 2 - 84, plan.Front + 52, 48, Tone.Yellow, 44);
        DrawWindscreen(canvas, new(body.Left + 40, plan.Front + 92, body.Right - 40, plan.Front + 130), 6);
        DrawSideWindows(canvas, plan);
        // The floor is cream instead of the vehicle's own tone, and DrawKitchen is handed over for
        // DrawFloor to use.
        DrawFloor(canvas, plan, Tone.Cream, DrawKitchen);
        DrawTail(canvas, body);
    }

    static void DrawCountryBus(SKCanvas canvas, BodyPlan plan, Tone tone)
    {
        var body = plan.Body;
        DrawWheels(canvas, body, plan.RowTop(0) + 30, plan.RowTop(6) + 10);
        DrawMirrors(canvas, body, plan.Front + 70, Tone.Cream);
        DrawShell(canvas, Snout(body, 26, 130), tone);
        DrawLamps(canvas, 0, body.Width / 2 - 92, plan.Front + 36, 42, Tone.Yellow, 36);
        canvas.Fill(Shape.Box(-62, plan.Front + 14, 124, 18, 9), Tone.Cream.Main, Tone.Cream.Side);
        // The numbers must match those of the shell above, as both calls build the outline anew.
        DrawBand(canvas, Snout(body, 26, 130), 10, 8, Tone.Cream.Main);
        DrawCab(canvas, new(body.Left + 30, plan.Front + 48, body.Right - 30, plan.Floor.Top - 16), tone, "Line 12");
        DrawSideWindows(canvas, plan);
        DrawFloor(canvas, plan, tone);
        DrawTail(canvas, body);
    }

    /// <summary>
    /// Of falls back to the city bus when the kinds table lacks a vehicle's kind, so this method
    /// also has to cope with plans that weren't made for a city bus.
    /// </summary>
    static void DrawCityBus(SKCanvas canvas, BodyPlan plan, Tone tone)
    {
        var body = plan.Body;
        DrawWheels(canvas, body, plan.RowTop(0) + 40, plan.RowTop(5) + 30);
        DrawMirrors(canvas, body, plan.Front + 66, Tone.Cream);
        DrawLamps(canvas, 0, body.Width / 2 - 130, plan.Front, 80, Tone.Yellow);
        DrawShell(canvas, Shape.Box(body, 70), tone);
        DrawCab(canvas, new(body.Left + 24, plan.Front + 20, body.Right - 24, plan.Floor.Top - 18), tone, "City 24");
        DrawSideWindows(canvas, plan);
        DrawFloor(canvas, plan, tone);
        DrawTail(canvas, body);
    }

    /// <summary>Draws a long coach with a panoramic windscreen, mirrors on curved arms, and a washroom near the back.</summary>
    static void DrawCoach(SKCanvas canvas, BodyPlan plan, Tone tone)
    {
        var body = plan.Body;
        DrawWheels(canvas, body, plan.RowTop(0) + 50, plan.RowTop(6) + 40, plan.RowTop(7) + 50);
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
        {
            // The arm starts 70 inside the body's edge and swings 74 outwards, so it ends 4 beyond
            // the side. The mirror is 30 wide and centred there, which puts it from 11 inside to
            // 19 outside the edge. The shell is painted later and hides the root of the arm.
            var x = side * (body.Width / 2 - 70);
            canvas.At(x, plan.Front, () => canvas.Line(Shape.Of($"M0 20C{side * 10} -34 {side * 60} -30 {side * 74} 4"), rubber, 11));
            var mirror = Shape.Box(x + side * 74 - 15, plan.Front - 4, 30, 44, 12);
            // A dark copy 5 further down is painted first. What the mirror leaves uncovered looks
            // like its near side.
            canvas.Fill(mirror.Moved(0, 5), tone.Deep);
            canvas.Fill(mirror, tone.Light, tone.Main);
        }
        DrawShell(canvas, Snout(body, 20, 90), tone);
        DrawBand(canvas, Snout(body, 20, 90), 10, 7, SKColors.White);
        DrawCab(canvas, new(body.Left + 30, plan.Front + 22, body.Right - 30, plan.Floor.Top - 18), tone, "Express");
        DrawSideWindows(canvas, plan);
        DrawFloor(canvas, plan, tone, DrawWashroom);
        DrawLamps(canvas, 0, 70, body.Bottom - 16, 60, Tone.Orange, 14);
        DrawTail(canvas, body);
    }

    static void DrawFireEngine(SKCanvas canvas, BodyPlan plan, Tone tone)
    {
        var body = plan.Body;
        DrawWheels(canvas, body, plan.RowTop(0) + 20, plan.RowTop(5) + 20);
        DrawMirrors(canvas, body, plan.Front + 64, Tone.Pearl);
        // The bumper reaches from 14 before the front to 26 behind it. The shell then covers what
        // lies behind the front, so about 14 stays visible.
        var bumper = Shape.Box(body.Left + 10, plan.Front - 14, body.Width - 20, 40, 16);
        canvas.Fill(bumper, SKColors.White);
        canvas.Inside(bumper, () =>
        {
            // Each slanted stripe is 26 wide and the step is 52, so red and white take equal
            // turns. The stripes are taller than the bumper, and the clip cuts them to its shape.
            for (var x = body.Left; x < body.Right; x += 52)
                canvas.Fill(Shape.Of($"M{x} {plan.Front + 30}l50 -50h26l-50 50Z"), tone.Main);
        });
        DrawShell(canvas, Shape.Box(body, 48), tone);
        DrawBand(canvas, Shape.Box(body, 48), 10, 8, SKColors.White);
        DrawCab(canvas, new(body.Left + 28, plan.Front + 46, body.Right - 28, plan.Floor.Top - 16), tone, "112");
        var bar = Shape.Box(-96, plan.Front + 16, 192, 26, 13);
        // Without an offset and in light blue, the shadow works as a glow around the light bar. It
        // has to come before the bar itself.
        canvas.Shadow(bar, 26, 0, 0.6f, Tone.Blue.Light);
        canvas.Fill(bar.Moved(0, 5), Tone.Blue.Deep);
        canvas.Fill(bar, Tone.Blue.Light, Tone.Blue.Main);
        canvas.Fill(Shape.Box(-24, plan.Front + 16, 48, 26, 4), SKColors.White, Tone.Grey.Light);
        DrawSideWindows(canvas, plan);
        DrawFloor(canvas, plan, tone, DrawHose);
        DrawLadder(canvas, body.Left + 60, body.Right - 60, body.Bottom - 28);
        DrawLamps(canvas, 0, body.Width / 2 - 34, body.Bottom + 8, 36, Tone.Blue, 16);
    }

    static void DrawPartyBus(SKCanvas canvas, BodyPlan plan, Tone tone)
    {
        var body = plan.Body;
        DrawWheels(canvas, body, plan.RowTop(0) + 40, plan.RowTop(4) + 40);
        DrawMirrors(canvas, body, plan.Front + 60, Tone.Pink);
        DrawShell(canvas, Shape.Box(body, 84), tone);
        DrawCab(canvas, new(body.Left + 28, plan.Front + 24, body.Right - 28, plan.Floor.Top - 18), tone, "Party!");
        DrawFloor(canvas, plan, tone);
        // The bulbs follow a box that lies 21 inside the body at the sides and 15 at the front and
        // back. They come after the floor so that it can't cover them.
        DrawBulbs(canvas, Shape.Box(SKRect.Inflate(body, -21, -15), 70));
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
            canvas.At(side * 170, body.Bottom - 20, () =>
            {
                // The box is 108 wide and 34 high. Its lower edge is at 20 in local coordinates,
                // which is exactly body.Bottom, since the origin was moved 20 above that.
                canvas.Fill(Shape.Box(-54, -14, 108, 34, 12), rubber);
                canvas.Fill(Shape.Disc(-24, 3, 12).Union(Shape.Disc(24, 3, 12)), Tone.Grey.Light, Tone.Grey.Side);
                canvas.Fill(Shape.Disc(-24, 3, 5).Union(Shape.Disc(24, 3, 5)), rubber);
            });
    }

    /// <summary>Draws a carnival bus with bunting along its sides and a striped awning at the front.</summary>
    static void DrawCarnivalBus(SKCanvas canvas, BodyPlan plan, Tone tone)
    {
        var body = plan.Body;
        DrawWheels(canvas, body, plan.RowTop(0) + 40, plan.RowTop(5) + 30);
        DrawLamps(canvas, 0, body.Width / 2 - 100, plan.Front + 4, 60, Tone.Yellow, 30);
        DrawShell(canvas, Shape.Box(body, 84), tone);
        DrawCab(canvas, new(body.Left + 28, plan.Front + 52, body.Right - 28, plan.Floor.Top - 16), tone, driver: 0.22f);
        // Expanding by 8 makes the awning reach from the front line to 46 behind it. The cab
        // starts at 52, which leaves a gap of 6.
        var awning = Shape.Of($"M{body.Left + 44} {plan.Front + 8}H{body.Right - 44}L{body.Right - 24} {plan.Front + 38}"
            + $"H{body.Left + 24}Z").Expanded(8);
        canvas.Shadow(awning, 14, 12, 0.4f);
        canvas.Inside(awning, () =>
        {
            canvas.Fill(awning, SKColors.White, Tone.Cream.Main);
            for (var i = -9; i < 10; i += 2)
            {
                // A stripe is 29 wide at the top and 33 at the bottom, so the stripes fan out. For
                // i = 1 it runs from 29 to 58 at the top and from 33 to 66 at the bottom. The
                // loop's step of 2 leaves white between them.
                var stripe = Shape.Of($"M{i * 29} {plan.Front}h29L{(i + 1) * 33} {plan.Front + 90}h-33Z");
                canvas.Fill(stripe, Tone.Purple.Light, Tone.Purple.Main);
            }
            canvas.Line(awning, SKColors.White.Fade(0.8f), Tone.Purple.Deep.Fade(0.5f), 6);
        });
        // The star is larger than the awning is deep, so it's drawn outside the clip, which would
        // cut off its points.
        canvas.At(0, plan.Front + 20, () => Icons.Of(Icon.Star, 80).Draw(canvas));
        DrawFloor(canvas, plan, tone);
        DrawBunting(canvas, plan);
        DrawTail(canvas, body);
    }

    /// <summary>The outline of a straight body whose front narrows to a rounded nose.</summary>
    static SKPath Snout(SKRect body, float inset, float length) => Shape.Path(path =>
    {
        var l = body.Left;
        var t = body.Top;
        var r = body.Right;
        var b = body.Bottom;
        const float corner = 62;
        path.MoveTo(0, t);
        // The first control point is level with the tip, so both halves meet without a corner. For
        // an inset of 40 and a length of 190, the controls are (r - 80, t) and (r - 12, t + 19),
        // and the curve ends at (r, t + 190). The body must be centred on x = 0 for the nose to be
        // symmetrical.
        path.CubicTo(r - inset - 40, t, r - inset * 0.3f, t + length * 0.1f, r, t + length);
        path.LineTo(r, b - corner);
        path.CubicTo(r, b - corner * 0.3f, r - corner * 0.3f, b, r - corner, b);
        path.LineTo(l + corner, b);
        path.CubicTo(l + corner * 0.3f, b, l, b - corner * 0.3f, l, b - corner);
        path.LineTo(l, t + length);
        path.CubicTo(l + inset * 0.3f, t + length * 0.1f, l + inset + 40, t, 0, t);
        path.Close();
    });

    /// <summary>
    /// Only the width and the bottom of the body matter here, so the school bus can pass its
    /// shortened rectangle.
    /// </summary>
    static void DrawTail(SKCanvas canvas, SKRect body)
        => DrawLamps(canvas, 0, body.Width / 2 - 104, body.Bottom + 6, 78, Tone.Red, 16);
}
