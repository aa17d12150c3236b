/*
 * Paints a railway carriage, a metro, a tram and a cable car from above, together with their
 * buffers, end doors and the cable car's post. Each vehicle is built in layers, where later shapes
 * cover earlier ones: what sticks out from under the body comes before the shell, and trim,
 * windows and floor come after it. The tram differs in having two shells, which meet over bellows
 * in the row of its first closed cell. Parts are mirrored about x = 0, so the origin has to be on
 * the vehicle's middle line.
 */
using SkiaSharp;

namespace CoachHop.Art;

public static partial class Bodies
{
    /// <summary>Draws an old-fashioned carriage with a yellow band, round lamps, and buffers and a coupling at both ends.</summary>
    static void DrawCarriage(SKCanvas canvas, BodyPlan plan, Tone tone)
    {
        var body = plan.Body;
        // The buffers reach under the body, so the shell has to be painted over their inner
        // halves.
        DrawBuffers(canvas, body);
        DrawShell(canvas, Shape.Box(body, 44), tone);
        // Both bands need the same box and radius as the shell to run parallel to its edge. This
        // one covers 6.5 to 13.5 inside the edge, and the next one 36 to 40.
        DrawBand(canvas, Shape.Box(body, 44), 10, 7, Tone.Yellow.Light);
        DrawBand(canvas, Shape.Box(body, 44), 38, 4, tone.Deep.Fade(0.35f));
        DrawGangway(canvas, body.Top + 46);
        DrawLamps(canvas, 0, body.Width / 2 - 76, body.Top + 46, 38, Tone.Yellow, 38);
        DrawSideWindows(canvas, plan);
        DrawFloor(canvas, plan, tone);
        DrawGangway(canvas, body.Bottom - 40);
        DrawLamps(canvas, 0, body.Width / 2 - 76, body.Bottom - 38, 34, Tone.Red, 34);
    }

    static void DrawMetro(SKCanvas canvas, BodyPlan plan, Tone tone)
    {
        var body = plan.Body;
        var shell = Snout(body, 50, 170);
        DrawShell(canvas, shell, tone);
        canvas.Inside(shell, () =>
        {
            canvas.Fill(Shape.Box(body.Left, body.Top, body.Width, 34, 0), Tone.Orange.Light, Tone.Orange.Main);
            // Only the inner half of a line on the outline survives the clipping, so 18 shows as 9
            // of orange, and the white line after it takes the outer 2.5 of that.
            canvas.Line(shell, Tone.Orange.Main, 18);
            canvas.Line(shell, SKColors.White.Fade(0.7f), 5);
        });
        DrawLamps(canvas, 0, body.Width / 2 - 124, body.Top + 36, 56, Tone.Yellow, 24);
        // The hollow starts at body.Top + 48, just where the lamps end: they are 24 tall around
        // body.Top + 36.
        DrawCab(canvas, new(body.Left + 58, body.Top + 48, body.Right - 58, plan.Floor.Top - 16), tone, "M 2");
        DrawSideWindows(canvas, plan);
        DrawFloor(canvas, plan, tone);
        DrawTail(canvas, body);
    }

    /// <summary>Draws a tram of two halves, which are joined by bellows so that it can turn corners.</summary>
    static void DrawTram(SKCanvas canvas, BodyPlan plan, Tone tone)
    {
        var body = plan.Body;
        // A tram needs at least one closed cell, because First throws if there is none. The whole
        // row of that cell becomes the joint.
        var joint = plan.Vehicle.Row(plan.Cells(plan.Vehicle.ClosedCells).First());
        var (top, bottom) = (plan.RowTop(joint), plan.RowTop(joint + 1));

        // The bellows reach 20 into the rows on either side, so that both shells overlap them and
        // no gap shows.
        var bellows = new SKRect(body.Left + 26, top - 20, body.Right - 26, bottom + 20);
        canvas.Fill(Shape.Box(bellows, 10), new SKColor(0xFF4A5688), rubber);
        for (var y = top + 12; y < bottom + 10; y += 18)
            canvas.Line(Shape.Of($"M{bellows.Left + 4} {y}H{bellows.Right - 4}"), SKColors.White.Fade(0.22f), SKColors.White.Fade(0.2f), 6);

        var back = new SKRect(body.Left, bottom - 18, body.Right, body.Bottom);
        DrawShell(canvas, Shape.Box(back, 46), tone);
        DrawBand(canvas, Shape.Box(back, 46), 10, 8, Tone.Cream.Main);
        // The front half stops at the start of the joint row because its near side hangs further
        // down into it. The back half starts 18 inside that row instead.
        var front = new SKRect(body.Left, body.Top, body.Right, top + 2);
        // With a reach of 0, both lamps fall on the same spot and show as a single headlight. The
        // shell then covers its lower part.
        DrawLamps(canvas, 0, 0, body.Top - 2, 56, Tone.Yellow, 30);
        var shell = Snout(front, 60, 130);
        DrawShell(canvas, shell, tone);
        canvas.Inside(shell, () => canvas.Line(shell, Tone.Cream.Main, 26));
        // This line hides the outer 5 of the cream one, which shows 13 wide inside the edge, so a
        // cream stripe remains from 5 to 13.
        canvas.Inside(shell, () => canvas.Line(shell, tone.Main, 10));
        DrawCab(canvas, new(body.Left + 60, body.Top + 28, body.Right - 60, plan.Floor.Top - 14), tone, "T 5");
        // The joint row gets no windows. If it were the first or last row, one of these two calls
        // would simply draw nothing.
        DrawSideWindows(canvas, plan, 0, joint - 1);
        DrawSideWindows(canvas, plan, joint + 1);
        DrawFloor(canvas, plan, Tone.Cream);
        DrawTail(canvas, body);
    }

    /// <summary>Draws a cable car, which hangs from the cable by the post in its middle.</summary>
    static void DrawCableCar(SKCanvas canvas, BodyPlan plan, Tone tone)
    {
        var body = plan.Body;
        foreach (var y in (ReadOnlySpan<float>)[body.Top + 6, body.Bottom + 8])
        {
            var bumper = Shape.Box(body.Left + 60, y - 20, body.Width - 120, 40, 20);
            canvas.Fill(bumper.Moved(0, 7), Ink.Shade);
            canvas.Fill(bumper, Tone.Navy.Light, Tone.Navy.Main);
        }
        DrawShell(canvas, Shape.Box(body, 100), tone);
        DrawBand(canvas, Shape.Box(body, 100), 11, 8, SKColors.White);
        DrawWindscreen(canvas, new(body.Left + 70, body.Top + 24, body.Right - 70, plan.Floor.Top - 20));
        DrawSideWindows(canvas, plan);
        // Passing a cover keeps the closed cells in the floor, plates included, and puts a post on
        // each of them.
        DrawFloor(canvas, plan, tone, DrawPost);
        DrawGlass(canvas, new(body.Left + 80, plan.Floor.Bottom + 20, body.Right - 80, body.Bottom - 20), 16);
    }

    static void DrawPost(SKCanvas canvas, SKRect cell) => canvas.At(cell.MidX, cell.MidY, () =>
    {
        new Block(new(-62, -50, 62, 62), 56, 14, Tone.Steel) { Gloss = 0, Shadow = 0.8f }.Draw(canvas);
        for (var i = 0; i < 6; i++)
        {
            // Six bolts stand 60 degrees apart. Since the cosine goes to y, the first is at the
            // bottom, at (0, 35), and the next at about (37, 13.5).
            var (sin, cos) = MathF.SinCos(MathF.Tau * i / 6);
            canvas.Fill(Shape.Disc(sin * 43, -8 + cos * 43, 5), Tone.Grey.Deep);
        }
        new Block(new(-32, -34, 32, 24), 32, 26, Tone.Yellow) { Gloss = 0.7f, Shadow = 0.7f }.Draw(canvas);
        canvas.Fill(Shape.Disc(0, -32, 11), Tone.Grey.Deep, Tone.Grey.Light);
    });

    static void DrawBuffers(SKCanvas canvas, SKRect body)
    {
        DrawEnd(body.Top, body.Top - 24);
        // The near side of the shell hangs SideHeight below the outline, so the rear buffers have
        // to start from there to stick out.
        DrawEnd(body.Bottom + SideHeight, body.Bottom + SideHeight + 24);

        // The coupling and the rods reach 24 to either side of y, the edge of the body. The wide
        // buffer plates lie around bufferY, at the outer ends of the rods.
        void DrawEnd(float y, float bufferY)
        {
            canvas.Fill(Shape.Box(-20, y - 24, 40, 48, 8), new SKColor(0xFF4A5688), rubber);
            foreach (var side in (ReadOnlySpan<int>)[-1, 1])
            {
                var x = side * (body.Width / 2 - 90);
                canvas.Fill(Shape.Box(x - 13, y - 24, 26, 48, 4), Tone.Grey.Side, Tone.Grey.Deep);
                canvas.Fill(Shape.Box(x - 34, bufferY - 9, 68, 20, 9), Tone.Grey.Light, Tone.Grey.Side);
            }
        }
    }

    /// <summary>Draws the closed door at one end of a carriage, which leads to the next carriage.</summary>
    static void DrawGangway(SKCanvas canvas, float y)
    {
        var frame = Shape.Box(-84, y - 26, 168, 54, 14);
        canvas.Fill(frame, Tone.Cream.Main, Tone.Cream.Side);
        // The two panes leave a bar 12 wide between them and 14 of frame at either end.
        DrawGlass(canvas, new(-70, y - 15, -6, y + 17), 8);
        DrawGlass(canvas, new(6, y - 15, 70, y + 17), 8);
    }
}
