/*
 * Paints the side views of four kinds of bus, each facing right, with heights as negative y above
 * the ground near y = 0. Nothing is kept between calls: a method gets its whole picture from the
 * canvas, the tone and the sign text. Later shapes cover earlier ones, so the order of calls is
 * the layering. The shadow comes first, then whatever the body should partly hide, the shell, and
 * the windows, doors and lights on it, with the sign on top of everything.
 */
using SkiaSharp;

namespace CoachHop.Art;

public static partial class Coaches
{
    /// <summary>Draws a school bus with a long bonnet, black rails along its side, and a stop sign.</summary>
    static void DrawSchoolBus(SKCanvas canvas, Tone tone, string sign)
    {
        var black = Tone.Navy.Deep;
        canvas.Shadow(Shape.Oval(0, 8, 480, 26), 34, 0, 0.5f);
        // The red lamps reach up to -470 while the roof is at about -452. They come before the
        // shell, which hides their lower part and leaves only their tops showing.
        foreach (var x in (ReadOnlySpan<int>)[-430, 166])
            canvas.Fill(Shape.Box(x, -470, 46, 34, 14), Tone.Red.Light, Tone.Red.Main);
        // The bonnet starts at x = 200, well inside the shell, whose front slopes out to 268.
        // Drawing it first lets the shell cover that overlap, so no gap shows at the joint.
        var hood = Shape.Of("M200 -72V-270H380C440 -270 462 -240 464 -190V-72Z").Expanded(6);
        DrawShell(canvas, hood, tone, () => canvas.Line(Shape.Of("M250 -214H430M250 -190H430"), tone.Side.Fade(0.7f), 6));
        var shell = Shape.Of("M-462 -72V-410C-462 -440 -444 -452 -410 -452H190C224 -452 236 -440 244 -408L268 -262V-72Z").Expanded(6);
        DrawShell(canvas, shell, tone, () =>
        {
            // The roof band and the rails are longer than the shell, and rely on DrawShell to
            // confine them to its outline.
            canvas.Fill(Shape.Box(-480, -470, 800, 44, 0), SKColors.White, Tone.Cream.Main);
            foreach (var y in (ReadOnlySpan<int>)[-226, -180, -110])
                canvas.Fill(Shape.Box(-480, y, 800, 9, 0), black);
        });
        for (var i = 0; i < 4; i++)
        {
            // A step of 108 with windows 92 wide leaves posts of 16. The last window ends at -116
            // + 92 = -24, just before the door at -2, so a wider step or a fifth window would run
            // into the door.
            var x = -440 + i * 108;
            // The person is placed at the middle of the window (x + 46) and 58 below its lower
            // edge at -248, so that only the upper body appears behind the glass. A null leaves
            // the window empty.
            DrawWindow(canvas, Shape.Box(x, -384, 92, 136, 16), tone, i % 2 == 0 ? Rider(i + 3) : null, x + 46, -190);
        }
        DrawDoor(canvas, tone, -2, -392);
        DrawWindow(canvas, Shape.Of("M142 -378H208Q220 -378 223 -364L238 -254H142Z").Expanded(6), tone, (Look.Driver, Tone.Blue, 1),
            184, -190);
        // Four points with nearly equal radii, 36 and 33, give eight corners, so the star reads as
        // an octagon.
        var stop = Shape.Star(-62, -146, 36, 33, 4, 22.5f);
        canvas.Shadow(stop, 8, 5, 0.4f);
        canvas.Fill(stop.Expanded(6), SKColors.White);
        canvas.Fill(stop, Tone.Red.Light, Tone.Red.Main);
        canvas.Fill(Shape.Box(-84, -153, 44, 14, 5), SKColors.White);
        DrawLights(canvas, 438, -214, 46);
        DrawTailLight(canvas, -468, -230, 54);
        DrawBumpers(canvas, -478, 478);
        canvas.Line(Shape.Of("M252 -330Q330 -360 336 -312"), black, 9);
        // Drawn after its arm to cover the arm's end at x = 336, which is the middle of the
        // mirror.
        canvas.Fill(Shape.Box(320, -318, 32, 62, 14), Tone.Navy.Light, black);
        DrawSign(canvas, sign, -310, -440, 300);
    }

    /// <summary>Draws an old country bus that is round at both ends, with luggage and a hen on its roof.</summary>
    static void DrawCountryBus(SKCanvas canvas, Tone tone, string sign)
    {
        canvas.Shadow(Shape.Oval(0, 8, 480, 26), 34, 0, 0.5f);
        DrawCase(canvas, -276, -444, 150, 74, Tone.Wood);
        DrawCase(canvas, -128, -444, 116, 100, Tone.Red);
        DrawCase(canvas, 24, -444, 160, 62, Tone.Blue);
        DrawHen(canvas, 150, -452);
        // The rail runs in front of the luggage, so it follows the cases. Its posts go down to
        // -430, below the roof line at -440, and the shell drawn later hides their feet.
        canvas.Line(Shape.Of("M-352 -470H214M-352 -470V-430M-164 -470V-430M24 -470V-430M214 -470V-430"), Tone.Grey.Light, Tone.Grey.Side, 9);
        // The rungs are relative strokes of 28, exactly the distance between the ladder's uprights
        // at -462 and -434.
        canvas.Line(Shape.Of("M-462 -140V-400Q-460 -452 -410 -462M-434 -140V-390M-462 -340h28M-462 -280h28M-462 -220h28M-462 -160h28"),
            Tone.Grey.Light, Tone.Grey.Side, 9);
        var snout = Shape.Of("M300 -72V-250H400C452 -246 474 -210 476 -150V-72Z").Expanded(6);
        DrawShell(canvas, snout, tone, () =>
        {
            for (var y = -206; y < -90; y += 26)
                canvas.Line(Shape.Of($"M372 {y}H446"), Tone.Cream.Light, 9);
        });
        var shell = Shape.Of("M-424 -72C-438 -200 -436 -330 -400 -390C-376 -428 -340 -440 -290 -440H190C290 -440 330 -400 350 -300"
            + "L372 -238V-72Z").Expanded(6);
        DrawShell(canvas, shell, tone, () =>
        {
            canvas.Fill(Shape.Of("M-450 -470H420V-222H-450Z"), Tone.Cream.Light, Tone.Cream.Main);
            canvas.Line(Shape.Of("M-450 -222H420"), tone.Side, 8);
            canvas.Line(Shape.Of("M-450 -150H420"), Tone.Cream.Light, 10);
        });
        for (var i = 0; i < 4; i++)
        {
            var x = -392 + i * 130;
            // Both control points of the arch are at -396, but a curve like this covers only three
            // quarters of the way to them: from -330 it rises to about -380, level with the top of
            // the door.
            DrawWindow(canvas, Shape.Of($"M{x} -246V-330C{x} -396 {x + 108} -396 {x + 108} -330V-246Z").Expanded(5), tone,
                i is 0 or 2 ? Rider(i + 5) : null, x + 54, -190);
        }
        DrawDoor(canvas, tone, 134, -382);
        DrawWindow(canvas, Shape.Of("M276 -372C300 -366 312 -340 322 -250H276Z").Expanded(8), tone, (Look.Driver, Tone.Blue, 1), 292, -186);
        DrawLights(canvas, 440, -214, 54);
        DrawTailLight(canvas, -426, -180, 46);
        DrawBumpers(canvas, -446, 488);
        DrawSign(canvas, sign, -150, -434, 280);
    }

    /// <summary>Draws a low city bus with large windows, two doors, and an illuminated sign.</summary>
    static void DrawCityBus(SKCanvas canvas, Tone tone, string sign)
    {
        canvas.Shadow(Shape.Oval(0, 8, 500, 26), 34, 0, 0.5f);
        foreach (var (x, width) in ((float, float)[])[(-270, 260), (70, 190)])
            DrawCase(canvas, x, -446, width, 40, Tone.Cream);
        // The body reaches down to -44 instead of -72, hence the taller doors: from -388, a height
        // of 336 takes them to -52.
        var shell = Shape.Of("M-480 -44V-410C-480 -436 -466 -448 -440 -448H430C466 -448 478 -430 482 -396L490 -200V-44Z").Expanded(6);
        DrawShell(canvas, shell, tone, () =>
        {
            // This dark band is a little taller than the windows, so that they blend into one
            // strip of glass.
            canvas.Fill(Shape.Box(-500, -396, 1000, 204, 0), Tone.Navy.Side, Tone.Navy.Deep);
            canvas.Fill(Shape.Of("M-500 -40V-170C-300 -170 -260 -60 -60 -40Z"), Tone.Cream.Light, Tone.Cream.Main);
        });
        // The windows form two pairs, because the doors at -194 and 216 take up the space after
        // each pair.
        foreach (var (i, x) in new[] { -462, -330, -52, 80 }.Index())
            DrawWindow(canvas, Shape.Box(x, -382, 118, 176, 16), Tone.Navy, i == 1 ? null : Rider(i * 2 + 1), x + 59, -152);
        DrawDoor(canvas, tone, -194, -388, 336);
        DrawDoor(canvas, tone, 216, -388, 336);
        DrawWindow(canvas, Shape.Of("M362 -382H452Q464 -382 466 -370L474 -204H362Z").Expanded(4), Tone.Navy, (Look.Driver, Tone.Blue, 1), 416, -152);
        DrawLights(canvas, 470, -128, 40);
        DrawTailLight(canvas, -486, -180, 84);
        canvas.Line(Shape.Of("M470 -408Q520 -414 522 -372"), Tone.Navy.Side, 10);
        canvas.Fill(Shape.Box(506, -380, 34, 84, 15), Tone.Cream.Light, Tone.Cream.Side);
        DrawSign(canvas, sign, 60, -442, 380);
    }

    /// <summary>Draws a coach for long journeys. Its passengers sit high above the luggage, behind one long band of dark glass.</summary>
    static void DrawTravelCoach(SKCanvas canvas, Tone tone, string sign)
    {
        canvas.Shadow(Shape.Oval(0, 8, 510, 26), 34, 0, 0.5f);
        DrawCase(canvas, -230, -502, 190, 34, Tone.Cream);
        var shell = Shape.Of("M-488 -60L-474 -440C-470 -486 -448 -502 -404 -502H330C410 -502 436 -470 452 -410L496 -190"
            + "C500 -150 498 -110 496 -60Z").Expanded(6);
        DrawShell(canvas, shell, tone, () =>
        {
            // The two stripes have the same slant and stay 40 apart, from -330 to -290 at the
            // bottom and from -70 to -30 at the top.
            canvas.Fill(Shape.Of("M-500 -60L-200 -276H-70L-330 -60Z"), Tone.Cream.Light.Fade(0.95f));
            canvas.Fill(Shape.Of("M-290 -60L-30 -276H20L-230 -60Z"), Tone.Yellow.Light, Tone.Yellow.Main);
        });
        // The lower edge drops from -282 to -216 towards the front, which makes room for the
        // driver's deeper window.
        var glass = Shape.Of("M-452 -282L-444 -430C-442 -454 -430 -462 -410 -462H340C390 -462 410 -444 422 -400L464 -216H330L300 -282Z")
            .Expanded(5);
        canvas.Fill(glass, Tone.Navy.Side, Tone.Navy.Deep);
        for (var i = 0; i < 5; i++)
        {
            var x = -430 + i * 138;
            DrawWindow(canvas, Shape.Box(x, -446, 126, 150, 14), Tone.Navy, i % 2 == 0 ? Rider(i + 4) : null, x + 63, -240);
        }
        DrawWindow(canvas, Shape.Of("M348 -440C386 -440 394 -424 402 -390L440 -232H348Z").Expanded(5), Tone.Navy,
            (Look.Driver, Tone.Blue, 1), 384, -186);
        canvas.Line(Shape.Of("M-110 -216V-84M40 -216V-84M190 -216V-84M-110 -216H190"), tone.Side.Fade(0.8f), 5);
        // The handles are 150 apart, like the luggage flaps, and each sits near the middle of its
        // flap.
        foreach (var x in (ReadOnlySpan<int>)[-36, 114])
            DrawHandle(canvas, x, -110);
        // The door starts at -290, just below the passengers' windows, which end at -296.
        DrawDoor(canvas, tone, 206, -290, 222);
        DrawLights(canvas, 474, -150, 44);
        DrawTailLight(canvas, -488, -250, 110);
        DrawBumpers(canvas, -496, 500);
        canvas.Line(Shape.Of("M404 -488C480 -520 540 -480 528 -420"), Tone.Navy.Side, 12);
        new Block(SKRect.Create(508, -430, 40, 92), 16, 0, tone) { Shadow = 0, Gloss = 0.5f }.Draw(canvas);
        DrawSign(canvas, sign, -140, -496, 300);
    }
}
