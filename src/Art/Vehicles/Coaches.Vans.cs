/*
 * Paints the small road vehicles, each with its own outline and the same sequence of layers. What
 * stands on the roof comes first, then DrawShell fills the body and runs a callback for its
 * stripes or second colour, and windows, seams, handles, lights, bumpers and the mirror go on top.
 * The numbers for lights, bumpers and mirrors are chosen to suit each outline and don't follow
 * from it, so a change to an outline means going through the calls after it.
 */
using SkiaSharp;

namespace CoachHop.Art;

// The small vehicles: minivan, minibus and camper van.
public static partial class Coaches
{
    /// <summary>Draws a low minivan with a short nose and a sliding door.</summary>
    static void DrawMinivan(SKCanvas canvas, Tone tone, string sign)
    {
        canvas.Shadow(Shape.Oval(0, 8, 420, 24), 32, 0, 0.5f);
        DrawCase(canvas, -250, -372, 170, 70, Tone.Cream);
        DrawCase(canvas, -66, -372, 120, 48, Tone.Red);
        // The rail's two feet reach from -364 down to -352, which is the height of the roof.
        canvas.Line(Shape.Of("M-344 -364H96M-300 -364v12M40 -364v12"), Tone.Grey.Light, Tone.Grey.Side, 9);
        var shell = Shape.Of("M-392 -72V-270C-392 -330 -372 -352 -320 -352H96C170 -352 206 -318 252 -238L356 -216"
            + "C404 -206 418 -176 418 -140V-72Z").Expanded(6);
        DrawShell(canvas, shell, tone, () => DrawStripe(canvas, -184, 20, Tone.Cream));
        // The rider stands at the pane's middle: -366 + 140 / 2 = -296. The next window follows
        // the same rule with -202 + 152 / 2 = -126.
        DrawWindow(canvas, Shape.Box(-366, -322, 140, 112, 24), tone, Rider(0), -296, -158);
        DrawWindow(canvas, Shape.Box(-202, -322, 152, 112, 20), tone, Rider(6), -126, -158);
        DrawWindow(canvas, Shape.Of("M-18 -316H84C134 -316 160 -296 200 -216H-18Z").Expanded(7), tone, (Look.Driver, Tone.Blue, 1), 70, -158);
        // The two upright seams bound the sliding door and leave 12 on each side of the second
        // window. The level line that runs back from the door is its rail. As they lie on the
        // body, they must follow the shell.
        canvas.Line(Shape.Of("M-214 -324V-92M-38 -324V-92M-214 -196H-330"), tone.Side.Fade(0.8f), 5);
        DrawHandle(canvas, -86, -176);
        DrawHandle(canvas, -8, -176);
        DrawLights(canvas, 398, -166, 42);
        DrawTailLight(canvas, -398, -206, 62);
        DrawBumpers(canvas, -410, 424);
        DrawMirror(canvas, 196, -226, tone);
    }

    /// <summary>Draws a minibus with a high roof and a short sloping nose.</summary>
    static void DrawMinibus(SKCanvas canvas, Tone tone, string sign)
    {
        canvas.Shadow(Shape.Oval(0, 8, 450, 25), 34, 0, 0.5f);
        DrawCase(canvas, -190, -462, 210, 44, Tone.Cream);
        var shell = Shape.Of("M-434 -70V-400C-434 -444 -414 -462 -372 -462H150C214 -462 244 -432 286 -300L392 -262"
            + "C430 -250 444 -222 444 -180V-70Z").Expanded(6);
        DrawShell(canvas, shell, tone, () =>
        {
            DrawStripe(canvas, -194, 24, Tone.Cream);
            DrawStripe(canvas, -160, 9, Tone.Cream);
        });
        for (var i = 0; i < 3; i++)
        {
            // The windows are 130 wide and 146 apart, so the third ends at x = 12, before the door
            // at 30. The middle one is empty, and the others get riders 2 and 6.
            var x = -410 + i * 146;
            DrawWindow(canvas, Shape.Box(x, -386, 130, 160, 26), tone, i == 1 ? null : Rider(i * 2 + 2), x + 65);
        }
        DrawDoor(canvas, tone, 30, -396);
        DrawWindow(canvas, Shape.Of("M176 -386H196C220 -386 226 -366 262 -236H176Z").Expanded(9), tone, (Look.Driver, Tone.Blue, 1), 206);
        // A seam on the nose, slightly transparent so that the body's shading shows through.
        canvas.Line(Shape.Of("M300 -290C320 -250 330 -200 330 -160"), tone.Side.Fade(0.6f), 5);
        DrawLights(canvas, 416, -200, 46);
        DrawTailLight(canvas, -440, -230, 80);
        DrawBumpers(canvas, -450, 452);
        DrawMirror(canvas, 262, -250, tone);
        DrawSign(canvas, sign, -160, -448, 300);
    }

    /// <summary>Draws a camper van in two colours, with a raised folding roof and a surfboard on top.</summary>
    static void DrawCamper(SKCanvas canvas, Tone tone, string sign)
    {
        canvas.Shadow(Shape.Oval(0, 8, 430, 24), 32, 0, 0.5f);
        // The raised roof is a wedge, high at the back and almost flat at the front. Its base at
        // -370 lies just below the top of the shell, which is painted later and closes the gap.
        var tent = Shape.Of("M-318 -370L-300 -508H-286L214 -384V-370Z");
        canvas.Fill(tent, Tone.Orange.Light, Tone.Orange.Main);
        canvas.Inside(tent, () =>
        {
            // Cream stripes 42 wide at steps of 84 leave equally wide orange ones between them.
            // They are taller than the wedge at every point and are trimmed to it.
            for (var x = -300; x < 220; x += 84)
                canvas.Fill(Shape.Box(x, -520, 42, 160, 0), Tone.Cream.Light, Tone.Cream.Main);
            canvas.Fill(Shape.Box(-250, -466, 96, 60, 14), Tone.Navy.Side.Fade(0.75f));
        });
        // This thick line is the lid. It follows the wedge's sloping edge and covers it, so its
        // ends must move with the tent. The surfboard is painted afterwards to lie on top.
        canvas.Line(Shape.Of("M-326 -514L230 -380"), Tone.Cream.Light, Tone.Cream.Side, 30);
        canvas.Line(Shape.Of("M-270 -532C-160 -520 -20 -480 110 -442"), Tone.Blue.Light, Tone.Blue.Main, 20);
        canvas.Line(Shape.Of("M-210 -524L70 -456"), SKColors.White, 5);
        var shell = Shape.Of("M-404 -72C-416 -150 -412 -262 -388 -320C-372 -360 -340 -374 -290 -374H210C290 -374 330 -340 362 -262"
            + "C396 -220 420 -170 416 -72Z").Expanded(6);
        // The shell itself is cream, and the vehicle's own tone appears only in the lower part,
        // which the callback adds.
        DrawShell(canvas, shell, Tone.Cream, () =>
        {
            var below = Shape.Of("M-430 -214H190C300 -214 360 -180 400 -92L440 -60H-430Z");
            canvas.Fill(below, tone.Light, tone.Main);
            // Repeats the upper edge of the coloured area as an open line, so that only the border
            // between the two colours is marked. Both paths must be changed together.
            canvas.Line(Shape.Of("M-430 -214H190C300 -214 360 -180 400 -92"), tone.Side, 7);
            canvas.Fill(Shape.Box(-430, -112, 880, 60, 0), tone.Side.Fade(0.5f), tone.Deep.Fade(0.5f));
        });
        for (var i = 0; i < 4; i++)
        {
            // The windows start at -372, -236, -100 and 36. The first and third hold riders 1 and
            // 3, while the second is empty and gets curtains, which must be painted after its
            // glass.
            var x = -372 + i * 136;
            DrawWindow(canvas, Shape.Box(x, -342, 118, 106, 28), tone, i is 0 or 2 ? Rider(i + 1) : null, x + 59, -184);
            if (i == 1)
                DrawCurtains(x + 59);
        }
        DrawWindow(canvas, Shape.Of("M186 -336H226C280 -336 300 -306 326 -244H186Z").Expanded(8), tone, (Look.Driver, Tone.Blue, 1), 242, -184);
        canvas.Line(Shape.Of("M172 -350V-96M34 -230V-96"), tone.Side.Fade(0.7f), 5);
        // The two handles lie on either side of the seam at x = 172, one for each door that meets
        // there.
        DrawHandle(canvas, 136, -192);
        DrawHandle(canvas, 196, -192);
        DrawLights(canvas, 384, -178, 56);
        DrawTailLight(canvas, -410, -196, 50);
        DrawBumpers(canvas, -420, 424);
        DrawMirror(canvas, 330, -254, tone);

        // Two curtains, tied at the sides.
        void DrawCurtains(int middle)
        {
            foreach (var side in (ReadOnlySpan<int>)[-1, 1])
            {
                // The side mirrors the curtain about the window's middle. For a middle of -177,
                // the outer edges are at -229 and -125, 7 inside the pane, and the tops leave a
                // gap of 16 between them. Each curtain then narrows towards its outer edge, as if
                // tied back.
                var outerX = middle + side * 52;
                var curtain = Shape.Of($"M{outerX} -334H{middle + side * 8}Q{middle + side * 18} -280 {outerX} -262Z");
                canvas.Fill(curtain, Tone.Orange.Light, Tone.Orange.Main);
            }
        }
    }
}
