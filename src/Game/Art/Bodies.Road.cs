/*
 * Draws road vehicles from above with Skia, one method for each kind, laid out by a BodyPlan with
 * the body's outline, its front edge, the rows and the floor. Each of these methods paints in
 * layers: first the wheels and other parts that stick out from under the body, then the shell,
 * then what lies on it, such as the floor. Later layers cover earlier ones, so the order of the
 * calls decides what stays visible. On the canvas, x = 0 is the vehicle's middle line, and y grows
 * from front to back. The helpers draw shared shapes or single details and keep nothing between
 * calls.
 */
using SkiaSharp;

namespace CoachHop.Game.Art;

public static partial class Bodies
{
    /// <summary>
    /// The lamps come after the shell and the hood, so they lie on the bodywork instead of looking
    /// out from under it as in DrawMinibus. The hood's length of 74 and the windscreen's start at
    /// 78 belong together: a longer hood would run under the glass.
    /// </summary>
    static void DrawMiniVan(SKCanvas canvas, BodyPlan plan, Tone tone)
    {
        var body = plan.Body;
        DrawWheels(canvas, body, plan.RowTop(0) + 10, plan.RowTop(4) + 20);
        DrawMirrors(canvas, body, plan.Front + 96, tone);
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
        // These must come before the shell, which then hides their rear part. Only what reaches
        // beyond the front edge stays visible.
        DrawLamps(canvas, 0, body.Width / 2 - 92, plan.Front + 2, 66, Tone.Yellow);
        DrawShell(canvas, Shape.Box(body, 76), tone);
        // The band follows the edge of the shell only because both use the same box with the same
        // corner radius of 76. Change them together.
        DrawBand(canvas, Shape.Box(body, 76), 11, 8, SKColors.White);
        DrawCab(canvas, new(body.Left + 26, plan.Front + 24, body.Right - 26, plan.Floor.Top - 18), tone, "7");
        DrawSideWindows(canvas, plan);
        DrawFloor(canvas, plan, tone);
        DrawTail(canvas, body);
    }

    /// <summary>The engine sits in a long snout before the windscreen, and a stop sign hangs at its side.</summary>
    static void DrawSchoolBus(SKCanvas canvas, BodyPlan plan, Tone tone)
    {
        var body = plan.Body;
        var snout = new SKRect(body.Left + 78, plan.Front, body.Right - 78, plan.Front + 150);
        // The front wheels stand 34 further in on each side than the rear ones, because the snout
        // beside them is 78 narrower than the body on each side. At the full width they would
        // stand apart from it.
        DrawWheels(canvas, SKRect.Inflate(body, -34, 0), plan.Front + 66);
        DrawWheels(canvas, body, plan.RowTop(4) + 30);
        DrawLamps(canvas, 0, snout.Width / 2 + 10, plan.Front + 50, 56, Tone.Yellow, 36);
        DrawShell(canvas, Shape.Box(snout, 54), tone);
        canvas.Fill(Shape.Box(snout.MidX - 66, snout.Top + 14, 132, 15, 7), rubber);
        canvas.Line(Shape.Of($"M{snout.MidX - 74} {snout.Top + 48}V{snout.Top + 92}M{snout.MidX + 74} {snout.Top + 48}V{snout.Top + 92}"),
            tone.Side, 7);

        // SKRect is a struct, so this shortens only the local copy, and the plan keeps its full
        // length. From here on, body means the cabin behind the snout. The wheels above still
        // needed the full outline, and the cabin's shell now covers the rear end of the snout,
        // which reaches to 150.
        body.Top = plan.Front + 84;
        DrawMirrors(canvas, body, body.Top + 16, Tone.Navy);
        DrawShell(canvas, Shape.Box(body, 44), tone);
        DrawBand(canvas, Shape.Box(body, 44), 11, 7, rubber);
        DrawWindscreen(canvas, new(body.Left + 38, body.Top + 20, body.Right - 38, body.Top + 64));
        DrawLamps(canvas, 0, body.Width / 2 - 58, body.Top + 80, 26, Tone.Red, 18);
        DrawSideWindows(canvas, plan);
        DrawFloor(canvas, plan, tone);
        DrawTail(canvas, body);
        canvas.At(body.Left - 20, plan.RowTop(1) + 10, () =>
        {
            // Four points with the nearly equal radii 25 and 23 give eight corners, close to an
            // octagon. The turn of 22.5 degrees is half the angle between neighbouring corners.
            var sign = Shape.Star(0, 0, 25, 23, 4, 22.5f);
            canvas.Shadow(sign, 10, 8, 0.4f);
            // The larger white shape goes below the red one, so that a white rim is left around
            // the sign.
            canvas.Fill(sign.Swollen(5), SKColors.White);
            canvas.Fill(sign, Tone.Red.Light, Tone.Red.Main);
            canvas.Fill(Shape.Box(-15, -5, 30, 10, 3), SKColors.White);
        });
    }

    static void DrawCamper(SKCanvas canvas, BodyPlan plan, Tone tone)
    {
        var body = plan.Body;
        DrawWheels(canvas, body, plan.RowTop(0) + 4, plan.RowTop(4) + 10);
        DrawMirrors(canvas, body, plan.Front + 90, tone);
        // Kept in a variable because the fill, the clipping and the band must all follow exactly
        // the same outline.
        var shell = Snout(body, 40, 190);
        DrawShell(canvas, shell, tone);
        // The cream shape has square corners at the back and starts at the body's full width,
        // where the shell is still narrower. Without the clipping it would stick out at both
        // places.
        canvas.Inside(shell, () =>
        {
            // The cream-coloured upper half runs down to a point between the lamps.
            var front = Shape.Of($"M{body.Left} {plan.Front + 104}C-150 {plan.Front + 100} -70 {plan.Front + 40} 0 {plan.Front + 12}"
                + $"C70 {plan.Front + 40} 150 {plan.Front + 100} {body.Right} {plan.Front + 104}V{body.Bottom}H{body.Left}Z");
            canvas.Fill(front, SKColors.White, Tone.Cream.Main);
            canvas.Line(front, tone.Side.Fade(0.6f), 5);
        });
        DrawBand(canvas, shell, 6, 9, tone.Main);
        DrawLamps(canvas, 0, body.Width / 2 - 84, plan.Front + 52, 48, Tone.Yellow, 44);
        DrawWindscreen(canvas, new(body.Left + 40, plan.Front + 92, body.Right - 40, plan.Front + 130), 6);
        DrawSideWindows(canvas, plan);
        // DrawKitchen is handed over as a function that paints into the cell it is given. It
        // therefore needs the same parameters as DrawHose and DrawWashroom.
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
        // Repeats the values 26 and 130 of the shell above. If only one of the two calls changes,
        // the band leaves the edge.
        DrawBand(canvas, Snout(body, 26, 130), 10, 8, Tone.Cream.Main);
        DrawCab(canvas, new(body.Left + 30, plan.Front + 48, body.Right - 30, plan.Floor.Top - 16), tone, "12");
        DrawSideWindows(canvas, plan);
        DrawFloor(canvas, plan, tone);
        DrawTail(canvas, body);
    }

    /// <summary>
    /// The lamps are centred on the front edge and drawn before the shell, so that just their front
    /// part looks out from under it. The same call after the shell would put them on top of the
    /// body.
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

    /// <summary>Long, with a deep panoramic windscreen, mirrors on horns and a washroom near the back.</summary>
    static void DrawCoach(SKCanvas canvas, BodyPlan plan, Tone tone)
    {
        var body = plan.Body;
        // Three positions instead of two: the last two lie only a row apart and form a double axle
        // at the back.
        DrawWheels(canvas, body, plan.RowTop(0) + 50, plan.RowTop(6) + 40, plan.RowTop(7) + 50);
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
        {
            // The arm starts 20 behind the front edge, where the shell, which is drawn later,
            // hides its root. From there it swings forward and outward by 74, so the mirror's
            // middle ends up at half the body's width plus 4, just outside the body.
            var x = side * (body.Width / 2 - 70);
            canvas.Line(Shape.Of($"M{x} {plan.Front + 20}C{x + side * 10} {plan.Front - 34} {x + side * 60} {plan.Front - 30} {x + side * 74} {plan.Front + 4}"),
                rubber, 11);
            var mirror = Shape.Box(x + side * 74 - 15, plan.Front - 4, 30, 44, 12);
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

    /// <summary>
    /// Has blue lamps at the back instead of the red ones of DrawTail. They and the ladder come
    /// after the floor, so that they lie on top of everything at the rear.
    /// </summary>
    static void DrawFireEngine(SKCanvas canvas, BodyPlan plan, Tone tone)
    {
        var body = plan.Body;
        DrawWheels(canvas, body, plan.RowTop(0) + 20, plan.RowTop(5) + 20);
        DrawMirrors(canvas, body, plan.Front + 64, Tone.Pearl);
        // Reaches from 14 before the front edge to 26 behind it. The shell is drawn over the rear
        // part, so mainly the front strip shows.
        var bumper = Shape.Box(body.Left + 10, plan.Front - 14, body.Width - 20, 40, 16);
        canvas.Fill(bumper, SKColors.White);
        canvas.Inside(bumper, () =>
        {
            // Each stripe is 26 wide and the next begins 52 further on, so colour and white take
            // turns in equal widths. The stripes run from 20 before the front edge to 30 behind
            // it, further than the bumper on both sides, and the clipping cuts off their slanted
            // ends.
            for (var x = body.Left; x < body.Right; x += 52)
                canvas.Fill(Shape.Of($"M{x} {plan.Front + 30}l50 -50h26l-50 50Z"), tone.Main);
        });
        DrawShell(canvas, Shape.Box(body, 48), tone);
        DrawBand(canvas, Shape.Box(body, 48), 10, 8, SKColors.White);
        DrawCab(canvas, new(body.Left + 28, plan.Front + 46, body.Right - 28, plan.Floor.Top - 16), tone, "112");
        var bar = Shape.Box(-96, plan.Front + 16, 192, 26, 13);
        // A shadow in a light blue and without an offset works as a glow around the bar.
        canvas.Shadow(bar, 26, 0, 0.6f, Tone.Blue.Light);
        canvas.Fill(bar.Moved(0, 5), Tone.Blue.Deep);
        canvas.Fill(bar, Tone.Blue.Light, Tone.Blue.Main);
        canvas.Fill(Shape.Box(-24, plan.Front + 16, 48, 26, 4), SKColors.White, Tone.Grey.Light);
        DrawSideWindows(canvas, plan);
        DrawFloor(canvas, plan, tone, DrawHose);
        DrawLadder(canvas, body.Left + 60, body.Right - 60, body.Bottom - 28);
        DrawLamps(canvas, 0, body.Width / 2 - 34, body.Bottom + 8, 36, Tone.Blue, 16);
    }

    /// <summary>
    /// Has no side windows and no tail lamps. A chain of bulbs runs along the edge instead, and two
    /// dark boxes sit at the back.
    /// </summary>
    static void DrawPartyBus(SKCanvas canvas, BodyPlan plan, Tone tone)
    {
        var body = plan.Body;
        DrawWheels(canvas, body, plan.RowTop(0) + 40, plan.RowTop(4) + 40);
        DrawMirrors(canvas, body, plan.Front + 60, Tone.Pink);
        DrawShell(canvas, Shape.Box(body, 84), tone);
        DrawCab(canvas, new(body.Left + 28, plan.Front + 24, body.Right - 28, plan.Floor.Top - 18), tone, "Party!");
        DrawFloor(canvas, plan, tone);
        // The chain runs 21 inside the long sides and 15 inside the ends. The boxes below are
        // drawn later because they must cover the bulbs that would otherwise shine through at the
        // back.
        DrawBulbs(canvas, Shape.Box(SKRect.Inflate(body, -21, -15), 70));
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
            canvas.At(side * 170, body.Bottom - 20, () =>
            {
                canvas.Fill(Shape.Box(-54, -14, 108, 34, 12), rubber);
                canvas.Fill(Shape.Disc(-24, 3, 12).And(Shape.Disc(24, 3, 12)), Tone.Grey.Light, Tone.Grey.Side);
                canvas.Fill(Shape.Disc(-24, 3, 5).And(Shape.Disc(24, 3, 5)), rubber);
            });
    }

    /// <summary>Bunting along its sides and a striped awning over the driver.</summary>
    static void DrawCarnivalBus(SKCanvas canvas, BodyPlan plan, Tone tone)
    {
        var body = plan.Body;
        DrawWheels(canvas, body, plan.RowTop(0) + 40, plan.RowTop(5) + 30);
        DrawLamps(canvas, 0, body.Width / 2 - 100, plan.Front + 4, 60, Tone.Yellow, 30);
        DrawShell(canvas, Shape.Box(body, 84), tone);
        DrawCab(canvas, new(body.Left + 28, plan.Front + 52, body.Right - 28, plan.Floor.Top - 16), tone, driver: 0.5f);
        // The awning widens by 24 on each side towards the back. It is drawn after the cab, which
        // begins at 52, and so covers the cab's front edge.
        var awning = Shape.Of($"M{body.Left + 40} {plan.Front + 14}H{body.Right - 40}L{body.Right - 16} {plan.Front + 66}H{body.Left + 16}Z").Swollen(8);
        canvas.Shadow(awning, 14, 12, 0.4f);
        canvas.Inside(awning, () =>
        {
            canvas.Fill(awning, SKColors.White, Tone.Cream.Main);
            // Draws the stripes with odd numbers and leaves the even ones white. A stripe is 29
            // wide in front and 33 at the back, so that the stripes fan out with the awning.
            // Number 1, for example, goes from 29 to 58 in front and from 33 to 66 at the back.
            for (var i = -9; i < 10; i += 2)
                canvas.Fill(Shape.Of($"M{i * 29} {plan.Front}h29L{(i + 1) * 33} {plan.Front + 90}h-33Z"), Tone.Purple.Light, Tone.Purple.Main);
            // Still inside the clipping, so only the inner half of this line, 3 of its 6, can be
            // seen.
            canvas.Line(awning, SKColors.White.Fade(0.8f), Tone.Purple.Deep.Fade(0.5f), 6);
        });
        canvas.At(0, plan.Front + 36, () => Icons.Of(Icon.Star, 96).Draw(canvas));
        DrawFloor(canvas, plan, tone);
        DrawBunting(canvas, plan);
        DrawTail(canvas, body);
    }

    /// <summary>
    /// An open car, so there are no side windows. Both chrome bumpers are drawn before the shell,
    /// which lies over them where the two overlap.
    /// </summary>
    static void DrawCadillac(SKCanvas canvas, BodyPlan plan, Tone tone)
    {
        var body = plan.Body;
        DrawWheels(canvas, body, plan.Front + 130, plan.RowTop(4) + 90);
        DrawChrome(canvas, body.Left + 14, body.Right - 14, plan.Front - 6);
        DrawChrome(canvas, body.Left + 20, body.Right - 20, body.Bottom + 6);
        DrawMirrors(canvas, body, plan.Front + 196, Tone.Steel);
        // Clockwise from the front left. The control point at 16 before the front edge bends the
        // front only to 3 before it in the middle. At the back the outline runs out into two
        // points, 14 beyond the body's end, with the edge between them drawn in by 24, where the
        // rear bumper shows.
        var shell = Shape.Of($"M{body.Left + 40} {plan.Front + 10}Q0 {plan.Front - 16} {body.Right - 40} {plan.Front + 10}"
            + $"Q{body.Right} {plan.Front + 40} {body.Right} {plan.Front + 130}V{body.Bottom - 20}L{body.Right - 26} {body.Bottom + 14}"
            + $"L{body.Right - 56} {body.Bottom - 24}H{body.Left + 56}L{body.Left + 26} {body.Bottom + 14}L{body.Left} {body.Bottom - 20}"
            + $"V{plan.Front + 130}Q{body.Left} {plan.Front + 40} {body.Left + 40} {plan.Front + 10}Z").Swollen(4);
        DrawShell(canvas, shell, tone);
        DrawHood(canvas, body, 160, tone);
        DrawLamps(canvas, 0, body.Width / 2 - 64, plan.Front + 36, 62, Tone.Yellow, 36);
        DrawWindscreen(canvas, new(body.Left + 30, plan.Front + 180, body.Right - 30, plan.Front + 218), 16);
        DrawFloor(canvas, plan, Tone.Pearl);
        DrawTrunk(canvas, plan, tone);
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
        {
            // The fins end 15 inside the body's sides and begin 41 inside. The trunk lid begins at
            // 62, so the two stay apart.
            var x = side * (body.Width / 2 - 28);
            canvas.Fill(Shape.Of($"M{x - 13} {plan.Floor.Bottom + 30}L{x} {plan.Floor.Bottom + 4}L{x + 13} {plan.Floor.Bottom + 30}V{body.Bottom - 14}H{x - 13}Z")
                .Swollen(3), tone.Light, tone.Side);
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
        // Drawn late, so that the line lies over the floor and the trunk. Its Snout values must
        // match those of the shell.
        DrawBand(canvas, Snout(body, 34, 170), 9, 5, Tone.Yellow.Main);
        DrawLamps(canvas, 0, body.Width / 2 - 60, body.Bottom - 12, 70, Tone.Red, 16);
    }

    /// <summary>A straight body whose front narrows to a rounded nose.</summary>
    static SKPath Snout(SKRect body, float inset, float length) => Shape.Path(path =>
    {
        // The nose is at x = 0, not at the middle of the rectangle, so the body must be centred on
        // 0. It must also be at least 124 wide and longer than the snout's length plus 62, or the
        // rounded rear corners run into other parts of the outline.
        var (l, t, r, b) = (body.Left, body.Top, body.Right, body.Bottom);
        const float corner = 62;
        path.MoveTo(0, t);
        // The first control point is level with the nose, as is its mirror image in the last
        // curve, so both halves meet without a kink. With a right side at 150, an inset of 40 and
        // a length of 190, the control points are (70, 0) and (138, 19) from the top, and the
        // curve ends at (150, 190).
        path.CubicTo(r - inset - 40, t, r - inset * 0.3f, t + length * 0.1f, r, t + length);
        path.LineTo(r, b - corner);
        // A quarter circle would need a factor of about 0.45 here. With 0.3 the curve reaches
        // further into the corner and looks squarer.
        path.CubicTo(r, b - corner * 0.3f, r - corner * 0.3f, b, r - corner, b);
        path.LineTo(l + corner, b);
        path.CubicTo(l + corner * 0.3f, b, l, b - corner * 0.3f, l, b - corner);
        path.LineTo(l, t + length);
        path.CubicTo(l + inset * 0.3f, t + length * 0.1f, l + inset + 40, t, 0, t);
        path.Close();
    });

    /// <summary>The bonnet's crease and shine.</summary>
    static void DrawHood(SKCanvas canvas, SKRect body, float length, Tone tone)
    {
        // Half the width of the hood's rear edge; the front edge has 0.8 of it. A body 400 wide
        // gives 104 and 83.2. The body must be wider than 192, where this becomes 0.
        var half = body.Width / 2 - 96;
        var hood = Shape.Of($"M{-half * 0.8f} {body.Top + 14}H{half * 0.8f}L{half} {body.Top + length}Q0 {body.Top + length - 24} {-half} {body.Top + length}Z")
            .Swollen(8);
        // Both colours are see-through, so the hood takes its hue from the shell, which must
        // already be there.
        canvas.Fill(hood, SKColors.White.Fade(0.34f), tone.Light.Fade(0.15f));
        canvas.Line(hood, tone.Side.Fade(0.4f), 4);
    }

    static void DrawTrunk(SKCanvas canvas, BodyPlan plan, Tone tone)
    {
        var body = plan.Body;
        // Fills the space between the floor and the rear end. That space must be longer than 58,
        // since 24 and 34 are kept free.
        var lid = Shape.Box(new(body.Left + 62, plan.Floor.Bottom + 24, body.Right - 62, body.Bottom - 34), 26);
        canvas.Fill(lid, SKColors.White.Fade(0.32f), tone.Light.Fade(0.12f));
        canvas.Line(lid, tone.Side.Fade(0.45f), 4);
    }

    static void DrawChrome(SKCanvas canvas, float left, float right, float y)
    {
        // The radius is half the height, which makes the ends round. The dark copy, moved down by
        // 6, shows below as the bar's thickness.
        var bar = Shape.Box(left, y - 15, right - left, 30, 15);
        canvas.Fill(bar.Moved(0, 6), Tone.Grey.Deep);
        canvas.Fill(bar, SKColors.White, Tone.Grey.Main);
    }

    /// <summary>
    /// Lies across the rear edge, so it has to come after the shell. Vehicles with other lamps at
    /// the back leave it out.
    /// </summary>
    static void DrawTail(SKCanvas canvas, SKRect body)
        => DrawLamps(canvas, 0, body.Width / 2 - 104, body.Bottom + 6, 78, Tone.Red, 16);

    static void DrawLadder(SKCanvas canvas, float left, float right, float y)
    {
        // Drawn turns the lines into an outline that can be filled. Rails and rungs are joined in
        // one path, so that shadow, edge and shine treat the ladder as a whole and no rung casts a
        // shadow on a rail.
        var ladder = Shape.Of($"M{left} {y - 15}H{right}M{left} {y + 15}H{right}").Drawn(8);
        // From -140 to 140, for example, the rungs stand at -120, -84 and so on up to 132, which
        // makes eight.
        for (var x = left + 20; x < right; x += 36)
            ladder = ladder.And(Shape.Of($"M{x} {y - 15}V{y + 15}").Drawn(7));
        canvas.Shadow(ladder, 8, 8, 0.5f);
        canvas.Fill(ladder.Moved(0, 4), Tone.Grey.Deep);
        canvas.Fill(ladder, SKColors.White, Tone.Grey.Light);
    }

    static void DrawBulbs(SKCanvas canvas, SKPath along)
    {
        using var measure = new SKPathMeasure(along);
        // Rounding down makes the gaps at least 58, and dividing the whole length by the count
        // spreads the rest evenly. A length of 1500 gives 25 bulbs, 60 apart. On a closed path the
        // last one stays a gap away from the first. A path shorter than 58 gets no bulbs, and the
        // division below is never reached.
        var count = (int)(measure.Length / 58);
        canvas.Line(along, rubber.Fade(0.5f), 4);
        for (var i = 0; i < count; i++)
        {
            var at = measure.GetPosition(measure.Length * i / count);
            // Steps of 2 through seven tones give 0, 2, 4, 6, 1, 3, 5, so each tone has its turn
            // and bulbs that follow each other differ. The list needs at least seven tones.
            var tone = Tone.Passengers[i * 2 % 7];
            var bulb = Shape.Disc(at.X, at.Y, 9);
            canvas.Shadow(bulb, 18, 0, 0.9f, tone.Light);
            canvas.Fill(bulb, Ink.Mix(tone.Light, SKColors.White, 0.6f), tone.Light);
        }
    }

    static void DrawBunting(SKCanvas canvas, BodyPlan plan)
    {
        // Counts on across both sides, so the second side goes on with the colours where the first
        // stopped.
        var number = 0;
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
        {
            var x = side * (plan.Floor.Width / 2 + Wall / 2 + 3);
            canvas.Line(Shape.Of($"M{x} {plan.Floor.Top}V{plan.Floor.Bottom}"), SKColors.White, 5);
            // A flag is 34 long, so the limit lets the last tip hang less than 4 below the end of
            // the floor. A floor 500 long gets ten flags on each side.
            for (var y = plan.Floor.Top + 4; y < plan.Floor.Bottom - 30; y += 48)
            {
                var flag = Shape.Of($"M{x - 12} {y}h24l-12 34Z").Swollen(2);
                canvas.Fill(flag.Moved(0, 4), Ink.Shade.Fade(0.4f));
                var tone = Tone.Passengers[number++ * 3 % 7];
                canvas.Fill(flag, tone.Light, tone.Main);
            }
        }
    }

    /// <summary>
    /// Paints around the middle of the cell with fixed sizes. The worktop alone is 132 wide and
    /// doesn't shrink with a smaller cell.
    /// </summary>
    static void DrawKitchen(SKCanvas canvas, SKRect cell) => canvas.At(cell.MidX, cell.MidY, () =>
    {
        new Block(new(-66, -44, 66, 66), 18, 20, Tone.Wood) { Gloss = 0, Shadow = 0.6f }.Draw(canvas);
        foreach (var x in (ReadOnlySpan<float>)[-34, 2])
        {
            canvas.Fill(Shape.Disc(x, -12, 17), rubber);
            canvas.Line(Shape.Disc(x, -12, 9), Tone.Orange.Main, 4);
        }
        canvas.Fill(Shape.Box(24, -52, 34, 82, 12), SKColors.White, Tone.Grey.Light);
        canvas.Fill(Shape.Box(30, -44, 22, 66, 8), Tone.Grey.Main, Tone.Grey.Light);
        canvas.Line(Shape.Of("M41 -50V-28"), Tone.Grey.Deep, 6);
        canvas.Fill(Shape.Box(-52, 16, 66, 14, 5), SKColors.White.Fade(0.5f));
    });

    static void DrawHose(SKCanvas canvas, SKRect cell) => canvas.At(cell.MidX, cell.MidY, () =>
    {
        new Block(new(-66, -44, 66, 66), 18, 20, Tone.Steel) { Gloss = 0, Shadow = 0.6f }.Draw(canvas);
        canvas.Fill(Shape.Disc(0, -2, 44), Tone.Red.Deep);
        // The rings are 10 apart and 9 thick, so a thin line of the red disc stays visible between
        // them. The lighter, narrower ring lies 1 higher, which leaves a darker edge mainly below
        // and makes the hose look round.
        foreach (var radius in (ReadOnlySpan<float>)[36, 26, 16])
        {
            canvas.Line(Shape.Disc(0, -4, radius), Tone.Yellow.Side, 9);
            canvas.Line(Shape.Disc(0, -5, radius), Tone.Yellow.Light, Tone.Yellow.Main, 6);
        }
        canvas.Fill(Shape.Disc(0, -4, 9), SKColors.White, Tone.Grey.Main);
    });

    /// <summary>
    /// The icon's position is nested in that of the cell, so its -12 counts from the cell's middle.
    /// </summary>
    static void DrawWashroom(SKCanvas canvas, SKRect cell) => canvas.At(cell.MidX, cell.MidY, () =>
    {
        new Block(new(-66, -40, 66, 66), 20, 24, Tone.Blue) { Gloss = 0.5f, Shadow = 0.6f }.Draw(canvas);
        canvas.At(0, -12, () => Icons.Of(Icon.People, 84).Draw(canvas));
    });
}
