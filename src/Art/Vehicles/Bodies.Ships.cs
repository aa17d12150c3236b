/*
 * Paints vehicles that fly, float or dive, mostly in two separate pictures. Underlay shows the
 * lower one, with the shadow and the wings, fins, engines or foam, and Hull shows the upper one,
 * with the shell and the floor. The waiting area goes between them. Both build the body's outline
 * with the same helper, Tapered or Bow, from almost the same numbers, so a change to one outline
 * usually needs the same change in its partner. The upper outline stops SideHeight before
 * plan.Back to leave room for the near side of the body, while the lower one runs on to plan.Back
 * or beyond.
 */
using SkiaSharp;

namespace CoachHop.Art;

public static partial class Bodies
{
    static void DrawAeroplane(SKCanvas canvas, BodyPlan plan, Tone tone)
    {
        var half = plan.Body.Width / 2;
        var front = plan.Front;
        var back = plan.Back - SideHeight;
        var top = plan.RowTop(1) + 40;
        var bottom = plan.RowTop(plan.Vehicle.Rows - 1) - 20;
        var shell = Tapered(half, front, top, back, bottom, 0.34f, 0.3f, 0.58f);
        DrawShell(canvas, shell, tone);
        canvas.Inside(shell, () =>
        {
            // The lines are centred on the outline and the clip removes their outer halves. That
            // leaves 11 of the blue and 4.5 of the white on top of it, so a blue stripe of 6.5
            // shows inside a white edge.
            canvas.Line(shell, Tone.Blue.Main, 22);
            canvas.Line(shell, SKColors.White, 9);
            // The edge of the blue tail starts 26 behind the floor at the sides. Its control point
            // is at 74, so the curve reaches 50 in the middle.
            var tail = Shape.Of($"M{-half} {plan.Floor.Bottom + 26}Q0 {plan.Floor.Bottom + 74} {half} {plan.Floor.Bottom + 26}V{back}"
                + $"H{-half}Z");
            canvas.Fill(tail, Tone.Blue.Light, Tone.Blue.Main);
            canvas.Line(tail, SKColors.White, 7);
        });
        DrawCockpit(canvas, front + 96, 132);
        DrawPorts(canvas, plan, 1, plan.Vehicle.Rows - 2);
        DrawFloor(canvas, plan, tone);
        // The fin's rounded end reaches 8 beyond the shell's back, and 12 after expanding. It's
        // therefore drawn outside the clip, and last of all.
        var fin = Shape.Of($"M0 {plan.Floor.Bottom + 34}L17 {back - 6}Q0 {back + 22} -17 {back - 6}Z").Expanded(4);
        canvas.Shadow(fin, 14, 8, 0.5f);
        canvas.Fill(fin, SKColors.White, Tone.Pearl.Side);
    }

    /// <summary>
    /// Draws an aeroplane's shadow, its swept wings with their engines, and the tailplane. The waiting area covers part of them.
    /// </summary>
    static void DrawWings(SKCanvas canvas, BodyPlan plan, Tone tone)
    {
        var half = plan.Body.Width / 2;
        var root = plan.RowTop(2) + 60;
        var end = plan.RowTop(5) + 40;
        // The shadow runs to plan.Back, without the SideHeight that the hull's outline leaves out,
        // so it also lies under the near side.
        canvas.Shadow(Tapered(half, plan.Front, plan.RowTop(1), plan.Back, plan.RowTop(plan.Vehicle.Rows - 1), 0.34f, 0.3f, 0.58f), 44, 34, 0.42f);
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
        {
            canvas.Save();
            // The shapes below are for the right side, and a factor of -1 mirrors them to the
            // left. Save and Restore keep the factors from multiplying: otherwise the second pass
            // would stay mirrored, and the right wing would be missing.
            canvas.Scale(side, 1);
            // The wing starts 60 inside the body, where the hull later hides its root. Its tip
            // ends about 585 outside the body's edge. Underlay's bounds end 710 beyond the floor,
            // so check that number before making the wing longer.
            var wing = Shape.Of($"M{half - 60} {root}L{half + 560} {root + 320}Q{half + 590} {root + 350} {half + 560} {root + 390}"
                + $"L{half - 60} {end}Z")
                .Expanded(10);
            var tail = Shape.Of($"M{half * 0.35f} {plan.Floor.Bottom - 10}L{half + 120} {plan.Floor.Bottom + 96}"
                + $"V{plan.Floor.Bottom + 150}L{half * 0.3f} {plan.Floor.Bottom + 110}Z")
                .Expanded(10);
            canvas.Shadow(wing, 34, 34, 0.4f);
            canvas.Shadow(tail, 26, 26, 0.4f);
            // The engine is painted before the wing, which covers its rear part. At the engine's
            // inner side the wing's front edge is about 92 behind the root, and the engine starts
            // at 40, so its front sticks out.
            var engine = new SKRect(half + 118, root + 40, half + 218, root + 200);
            new Block(engine, 44, 16, Tone.Blue) { Shadow = 0.8f }.Draw(canvas);
            DrawShell(canvas, wing, tone, 16);
            DrawShell(canvas, tail, tone, 14);
            canvas.Line(Shape.Of($"M{half} {end - 50}L{half + 500} {root + 350}"), tone.Side, 5);
            // The coloured tip starts on the wing's front edge: 480 outside the body, that edge
            // has covered 540 of its 620 width, and so 279 of its 320 depth. Expanding by 8
            // instead of the wing's 10 leaves a narrow rim.
            var tip = Shape.Of($"M{half + 480} {root + 279}l80 41q30 30 0 70l-80 -2Z").Expanded(8);
            canvas.Fill(tip, Tone.Blue.Light, Tone.Blue.Main);
            canvas.Restore();
        }
    }

    /// <summary>Draws a ferry with a deck of planks, lifebuoys, and a cabin near the stern.</summary>
    static void DrawFerry(SKCanvas canvas, BodyPlan plan, Tone tone)
    {
        var half = plan.Body.Width / 2;
        var back = plan.Back - SideHeight;
        var shell = Bow(half, plan.Front, plan.RowTop(2) + 60, back);
        // The near side is 8 higher than usual. DrawFerryWater moves its outline down by the same
        // 8, so that the foam meets the bottom of the hull.
        DrawShell(canvas, shell, tone, SideHeight + 8);
        canvas.Inside(shell, () => canvas.Line(shell, Tone.Blue.Main, Tone.Blue.Side, 20));
        canvas.Inside(shell, () => canvas.Line(shell, SKColors.White, 8));
        var deck = Bow(half - 24, plan.Front + 36, plan.RowTop(2) + 66, back - 22);
        // A darker, slightly larger deck goes under the planks and leaves a rim of 4 around them.
        canvas.Fill(deck.Expanded(4), Tone.Wood.Deep.Fade(0.6f));
        DrawPlanks(canvas, deck);

        canvas.At(0, plan.Front + 102, () =>
        {
            new Block(new(-30, -20, 30, 26), 16, 12, Tone.Red) { Gloss = 0.6f, Shadow = 0.6f }.Draw(canvas);
            canvas.Line(Shape.Of("M-48 4H48"), Tone.Grey.Light, Tone.Grey.Side, 10);
        });
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
            DrawLifebuoy(canvas, side * (plan.Floor.Width / 2 - 96), plan.RowTop(0) + 104);
        DrawFloor(canvas, plan, Tone.Wood);
        canvas.At(0, plan.Floor.Bottom + 54, () =>
        {
            new Block(new(-150, -26, 150, 34), 22, 14, Tone.Red) { Gloss = 0.5f, Shadow = 0.7f }.Draw(canvas);
            // Five windows, 42 wide and 56 apart, span from -133 to 133 and so fit on the cabin,
            // which ends at 150 on each side.
            for (var i = -2; i < 3; i++)
                DrawGlass(canvas, new(i * 56 - 21, -28, i * 56 + 21, 4), 9);
        });
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
            DrawLifebuoy(canvas, side * (half - 110), plan.Floor.Bottom + 46);
    }

    /// <summary>Draws the ferry's shadow, and the foam along its waterline.</summary>
    static void DrawFerryWater(SKCanvas canvas, BodyPlan plan, Tone tone)
    {
        var half = plan.Body.Width / 2;
        var hull = Bow(half, plan.Front, plan.RowTop(2) + 60, plan.Back).Moved(0, 8);
        canvas.Shadow(hull, 40, 22, 0.35f);
        DrawFoam(canvas, hull);
    }

    /// <summary>
    /// Both lines are centred on the waterline, and the hull is painted over their inner halves
    /// later. About 31 of the faint foam and 12 of the bright foam stay visible outside. The wide
    /// line must come first, or it would dull the narrow one.
    /// </summary>
    static void DrawFoam(SKCanvas canvas, SKPath hull)
    {
        canvas.Line(hull, SKColors.White.Fade(0.28f), 62);
        canvas.Line(hull, SKColors.White.Fade(0.75f), 24);
    }

    static void DrawSubmarine(SKCanvas canvas, BodyPlan plan, Tone tone)
    {
        var half = plan.Body.Width / 2;
        var shell = Tapered(half, plan.Front, plan.RowTop(1) + 60, plan.Back - SideHeight, plan.RowTop(7) - 50, 0.5f, 0.42f);
        DrawShell(canvas, shell, tone);
        canvas.Inside(shell, () =>
        {
            canvas.Line(shell, tone.Side.Fade(0.7f), 6);
            // The red stripe is as wide as the whole body, and the clip trims it to the narrowing
            // stern.
            canvas.Fill(Shape.Box(-half, plan.Floor.Bottom + 50, half * 2, 34, 0), Tone.Red.Light, Tone.Red.Main);
        });
        DrawRivets(canvas, shell, 19, 66, tone);
        canvas.At(0, plan.Front + 96, () =>
        {
            // The great round window through which the captain looks out.
            canvas.Fill(Shape.Disc(0, 6, 66), tone.Deep);
            canvas.Fill(Shape.Disc(0, 0, 66), SKColors.White, Tone.Grey.Main);
            canvas.Fill(Shape.Disc(0, 0, 51), Tone.Navy.Main, Tone.Navy.Side);
            var captain = People.Of(Look.Driver, Tone.Navy, 2, Pose.Sit);
            // The captain is clipped to the pane, and the tinted glass and its reflection follow,
            // so that he appears to sit behind the window.
            canvas.Inside(Shape.Disc(0, 0, 51), () => canvas.At(0, 24, () => captain.Draw(canvas), scale: 0.82f));
            canvas.Fill(Shape.Disc(0, 0, 51), glassLight.Fade(0.35f), glass.Fade(0.2f));
            canvas.Line(Shape.Of("M-34 -14Q-28 -34 -8 -38"), SKColors.White.Fade(0.9f), 9);
        });
        DrawPorts(canvas, plan, 1, 6);
        DrawFloor(canvas, plan, tone);
    }

    static void DrawFins(SKCanvas canvas, BodyPlan plan, Tone tone)
    {
        var half = plan.Body.Width / 2;
        // Apart from the back, these numbers match the shell in DrawSubmarine. If they drift
        // apart, foam shows in the wrong place or vanishes under the hull.
        var hull = Tapered(half, plan.Front, plan.RowTop(1) + 60, plan.Back, plan.RowTop(7) - 50, 0.5f, 0.42f);
        canvas.Shadow(hull, 50, 30, 0.35f);
        DrawFoam(canvas, hull);
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
        {
            canvas.Save();
            canvas.Scale(side, 1);
            var fin = Shape.Of($"M{half * 0.4f} {plan.Floor.Bottom - 30}L{half + 34} {plan.Floor.Bottom + 70}V{plan.Floor.Bottom + 130}"
                + $"L{half * 0.25f} {plan.Floor.Bottom + 130}Z").Expanded(12);
            DrawShell(canvas, fin, Tone.Red, 14);
            canvas.Restore();
        }
    }

    static void DrawAirship(SKCanvas canvas, BodyPlan plan, Tone tone)
    {
        // The shell is 8 wider on each side than the plan's body. DrawRudders measures from the
        // plain half width, so 18 of each engine's strut disappears under the shell.
        var half = plan.Body.Width / 2 + 8;
        var (top, bottom) = (plan.RowTop(3), plan.RowTop(6));
        var shell = Tapered(half, plan.Front, top, plan.Back - SideHeight, bottom, 0.6f, 0.55f);
        DrawShell(canvas, shell, tone, SideHeight + 10);
        canvas.Inside(shell, () =>
        {
            // The airship's panels run from one tip to the other. Every other panel is cream-coloured.
            for (var i = -4; i < 4; i += 2)
            {
                // The panels bulge to 1.3 times these values. For i = 0 a panel spans from 0 to
                // 0.325 of the half width, and for i = 2 from 0.65 to 0.975. For i = -4 it goes
                // beyond the shell, where the clip cuts it off.
                var (left, right) = (half * i / 4f, half * (i + 1) / 4f);
                var panel = Shape.Of($"M0 {plan.Front}C{left * 0.62f} {plan.Front} {left * 1.3f} {top - 160} {left * 1.3f} {top}V{bottom}"
                    + $"C{left * 1.3f} {bottom + 160} {left * 0.6f} {plan.Back} 0 {plan.Back}"
                    + $"C{right * 0.6f} {plan.Back} {right * 1.3f} {bottom + 160} {right * 1.3f} {bottom}"
                    + $"V{top}C{right * 1.3f} {top - 160} {right * 0.62f} {plan.Front} 0 {plan.Front}Z");
                canvas.Fill(panel, SKColors.White, Tone.Cream.Main);
            }
            canvas.Line(shell, SKColors.White.Fade(0.9f), tone.Light, 9);
            // Taking away a copy moved up by 12 leaves a thin crescent along the rear edge, which
            // is darkened as shade.
            canvas.Fill(shell.Without(shell.Moved(0, -12)), tone.Deep.Fade(0.25f));
        });
        canvas.At(0, plan.Front + 8, () =>
        {
            // The cap on the nose reaches 20 beyond the front, so it's drawn after the clip has
            // ended.
            canvas.Fill(Shape.Disc(0, 16, 42), tone.Side);
            canvas.Fill(Shape.Disc(0, 12, 40), Tone.Yellow.Light, Tone.Yellow.Main);
        });
        DrawFloor(canvas, plan, tone);
    }

    static void DrawRudders(SKCanvas canvas, BodyPlan plan, Tone tone)
    {
        var half = plan.Body.Width / 2;
        // Where the airship's two engines are between its nose and its tail. They are so far forward that the extra column covers the whole
        // left engine when it slides out.
        var engine = plan.RowTop(7) - 40;
        canvas.Shadow(Tapered(half, plan.Front, plan.RowTop(3), plan.Back, plan.RowTop(6), 0.6f, 0.55f), 70, 90, 0.3f);
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
        {
            canvas.Save();
            canvas.Scale(side, 1);
            var fin = Shape.Of($"M{half * 0.45f} {plan.Floor.Bottom - 60}L{half * 0.95f} {plan.Floor.Bottom + 70}V{plan.Back + 20}"
                + $"L{half * 0.2f} {plan.Back - 50}Z").Expanded(14);
            DrawShell(canvas, fin, Tone.Blue, 16);
            canvas.Line(Shape.Of($"M{half - 10} {engine}H{half + 40}"), rubber, 14);
            canvas.Fill(Shape.Oval(half + 44, engine - 30, 60, 9), SKColors.White.Fade(0.7f), Tone.Grey.Light.Fade(0.5f));
            // The engine block comes last and covers the outer end of the strut, which stops at
            // 40, and part of the pale oval in front.
            new Block(new(half + 16, engine - 24, half + 72, engine + 66), 26, 12, Tone.Blue).Draw(canvas);
            canvas.Restore();
        }
    }

    /// <summary>
    /// The outline of a long body that is straight from <paramref name="top"/> to <paramref name="bottom"/> and rounded at both ends.
    /// </summary>
    static SKPath Tapered(float half, float front, float top, float back, float bottom, float nose, float tail,
        float point = 0.42f) => Shape.Path(path =>
    {
        path.MoveTo(0, front);
        // The first control point is level with the tip and the second is in line with the side,
        // so the curve joins both without a corner. A larger nose value makes the tip blunter. A
        // larger point value pulls the shoulder back and makes the end slimmer.
        path.CubicTo(half * nose, front, half, front + (top - front) * point, half, top);
        path.LineTo(half, bottom);
        path.CubicTo(half, back - (back - bottom) * point, half * tail, back, 0, back);
        path.CubicTo(-half * tail, back, -half, back - (back - bottom) * point, -half, bottom);
        path.LineTo(-half, top);
        path.CubicTo(-half, front + (top - front) * point, -half * nose, front, 0, front);
        path.Close();
    });

    /// <summary>
    /// The outline of a hull with a pointed front and a squarer back. The sides are straight from
    /// top to 80 before back, so back must be more than 80 beyond top, and half must be more than
    /// 80.
    /// </summary>
    static SKPath Bow(float half, float front, float top, float back) => Shape.Path(path =>
    {
        const float corner = 80;
        path.MoveTo(0, front);
        // The first control point lies 20 behind the tip, not level with it, so the two sides meet
        // at a slight angle in the middle.
        path.CubicTo(half * 0.4f, front + 20, half, front + (top - front) * 0.5f, half, top);
        path.LineTo(half, back - corner);
        path.CubicTo(half, back - corner * 0.3f, half - corner * 0.3f, back, half - corner, back);
        path.LineTo(corner - half, back);
        path.CubicTo(corner * 0.3f - half, back, -half, back - corner * 0.3f, -half, back - corner);
        path.LineTo(-half, top);
        path.CubicTo(-half, front + (top - front) * 0.5f, -half * 0.4f, front + 20, 0, front);
        path.Close();
    });

    /// <summary>
    /// Here half is half the width of the glass, not of the body. It must be well over 34, because
    /// the lower corners are 34 further in than the upper ones.
    /// </summary>
    static void DrawCockpit(SKCanvas canvas, float y, float half)
    {
        // Halfway along, the upper curve is at y - 9 and the lower one at y + 33, so the glass is
        // 42 deep in the middle before expanding.
        var pane = Shape.Of($"M{-half} {y + 34}Q0 {y - 52} {half} {y + 34}L{half - 34} {y + 62}"
            + $"Q0 {y + 4} {34 - half} {y + 62}Z").Expanded(8);
        canvas.Fill(pane.Moved(0, 5), rubber.Fade(0.3f));
        canvas.Fill(pane, glass, new SKColor(0xFF2F66B0));
        canvas.Inside(pane, () =>
        {
            canvas.Fill(Shape.Of($"M-70 {y - 30}h50l-50 110h-50Z"), SKColors.White.Fade(0.55f));
            canvas.Line(pane, SKColors.White.Fade(0.9f), glassDeep, 6);
        });
        canvas.Line(Shape.Of($"M0 {y - 10}V{y + 36}M{-half * 0.5f} {y + 4}L{-half * 0.44f} {y + 44}M{half * 0.5f} {y + 4}"
            + $"L{half * 0.44f} {y + 44}"), SKColors.White, 9);
    }

    /// <summary>
    /// Draws small rounded windows in both side walls: two beside each row from <paramref name="first"/> to <paramref name="last"/>.
    /// </summary>
    static void DrawPorts(SKCanvas canvas, BodyPlan plan, int first, int last)
    {
        // Starting a quarter of a cell into the row and moving on by half a cell puts windows at a
        // quarter and three quarters of each cell's height.
        for (var y = plan.RowTop(first) + CellSize / 4; y < plan.RowTop(last + 1); y += CellSize / 2)
            foreach (var side in (ReadOnlySpan<int>)[-1, 1])
            {
                var x = side * (plan.Floor.Width / 2 + WallWidth / 2 - 1);
                DrawGlass(canvas, new(x - 8, y - 19, x + 8, y + 19), 8);
            }
    }

    /// <summary>
    /// Sets rivets at equal distances along the outline. The last gap, back to the start, is
    /// whatever length remains and may be shorter than the step.
    /// </summary>
    static void DrawRivets(SKCanvas canvas, SKPath around, float inset, float step, Tone tone)
    {
        using var measure = new SKPathMeasure(around);
        for (var at = 0f; at < measure.Length; at += step)
        {
            var place = measure.GetPosition(at);
            var along = measure.GetTangent(at);
            // This turns the direction of travel by a right angle and goes inset that way. At the
            // tip of a Tapered outline the direction is (1, 0), so the rivet lands at (0, inset)
            // from the edge, inside the hull. An outline that ran anticlockwise would put the
            // rivets outside.
            var (x, y) = (place.X - along.Y * inset, place.Y + along.X * inset);
            canvas.Fill(Shape.Disc(x, y + 2, 5), tone.Deep.Fade(0.5f));
            canvas.Fill(Shape.Disc(x, y, 5), tone.Light);
        }
    }

    static void DrawPlanks(SKCanvas canvas, SKPath deck)
    {
        var box = deck.TightBounds;
        canvas.Fill(deck, Tone.Wood.Light, Tone.Wood.Main);
        canvas.Inside(deck, () =>
        {
            for (var x = box.Left + 36; x < box.Right; x += 36)
                canvas.Line(Shape.Of($"M{x} {box.Top}V{box.Bottom}"), Tone.Wood.Side.Fade(0.45f), 3);
            // The ring around the deck isn't painted itself. Only its shadow falls inwards across
            // the clip, which makes the deck look lower than its rim.
            canvas.Shadow(deck.Expanded(40).Without(deck), 18, 8, 0.4f);
        });
    }

    static void DrawLifebuoy(SKCanvas canvas, float x, float y)
    {
        var ring = Shape.Disc(x, y, 33).Without(Shape.Disc(x, y, 16));
        canvas.Shadow(ring, 12, 8, 0.4f);
        canvas.Fill(ring.Moved(0, 5), Tone.Red.Deep);
        canvas.Fill(ring, Tone.Red.Light, Tone.Red.Main);
        // The white cross is 14 wide and clipped to the ring, so only four bands remain and the
        // hole stays open to the deck.
        canvas.Inside(ring, () => canvas.Line(Shape.Of($"M{x - 33} {y}H{x + 33}M{x} {y - 33}V{y + 33}"), SKColors.White, 14));
    }
}
