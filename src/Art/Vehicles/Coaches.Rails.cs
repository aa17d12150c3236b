/*
 * Draws the side views of the train carriage, the metro and the tram, which Coaches.Of wraps in
 * pictures. Each method layers its vehicle from back to front: shadow and underframe, then the
 * shell, then windows, doors, sign and lamps on top. The wheels are missing here on purpose, since
 * Coach draws them separately at the shared axle positions. The driver sits at the right-hand end.
 */
using SkiaSharp;

namespace CoachHop.Art;

public static partial class Coaches
{
    /// <summary>
    /// Wheel positions for two bogies, mirrored about the middle. The three vehicles share this one
    /// array, so changing an element would move the wheels of them all. At their scale of 0.7 a
    /// wheel is about 87 across, which leaves a gap of 17 between neighbours 104 apart.
    /// </summary>
    static readonly float[] bogies = [-340, -236, 236, 340];

    /// <summary>Draws an old-fashioned carriage with buffers at both ends, and small windows in its raised roof.</summary>
    static void DrawCarriage(SKCanvas canvas, Tone tone, string sign)
    {
        canvas.Shadow(Shape.Oval(0, 4, 480, 20), 30, 0, 0.5f);
        // The sign mirrors each buffer to the other end. The body is painted later and reaches
        // 448, so it hides the inner end of the rod.
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
        {
            canvas.Line(Shape.Of($"M{side * 430} -116H{side * 486}"), Tone.Grey.Side, 20);
            canvas.Fill(Shape.Box(side * 492 - 9, -150, 18, 68, 8), Tone.Grey.Light, Tone.Grey.Side);
        }
        canvas.Fill(Shape.Box(-440, -110, 880, 62, 12), Tone.Navy.Main, Tone.Navy.Deep);
        // The raised part goes first, because the body and the curved roof then cover its lower
        // edge.
        DrawShell(canvas, Shape.Box(-350, -500, 700, 100, 24), Tone.Cream, () =>
        {
            for (var x = -320; x < 330; x += 80)
                canvas.Fill(Shape.Box(x, -480, 58, 34, 10), new SKColor(0xFF7FC8F5), new SKColor(0xFFC9EEFF));
        });
        DrawShell(canvas, Shape.Box(-448, -410, 896, 322, 18), tone, () =>
        {
            DrawStripe(canvas, -200, 14, Tone.Yellow);
            DrawStripe(canvas, -130, 14, Tone.Yellow);
        });
        var roof = Shape.Of("M-478 -388C-470 -432 -420 -444 -360 -444H360C420 -444 470 -432 478 -388Z").Expanded(5);
        DrawShell(canvas, roof, Tone.Navy);
        // Windows start every 118 from -426, so the last ends at 144, clear of the door at 174.
        // Every other one has a passenger, beginning with the first.
        for (var i = 0; i < 5; i++)
        {
            var x = -426 + i * 118;
            DrawWindow(canvas, Shape.Box(x, -368, 98, 132, 12), tone, i % 2 == 0 ? Rider(i + 2) : null, x + 49, -180);
        }
        DrawDoor(canvas, tone, 174, -376, 284);
        DrawWindow(canvas, Shape.Box(318, -368, 108, 132, 12), tone, (Look.Driver, Tone.Navy, 1), 372, -180);
        // The plate fills -186 to -142, between the two yellow stripes.
        DrawSign(canvas, sign, -300, -186, 300);
        DrawLights(canvas, 432, -166, 36);
    }

    /// <summary>Draws a metro train with two doors and one smooth line from the roof down to the nose.</summary>
    static void DrawMetro(SKCanvas canvas, Tone tone, string sign)
    {
        canvas.Shadow(Shape.Oval(0, 4, 490, 20), 30, 0, 0.5f);
        canvas.Fill(Shape.Box(-440, -92, 860, 46, 16), Tone.Navy.Main, Tone.Navy.Deep);
        var shell = Shape.Of("M-476 -76V-384Q-476 -424 -436 -424H210C360 -424 440 -300 500 -150C510 -110 496 -76 460 -76Z").Expanded(6);
        DrawShell(canvas, shell, tone, () =>
        {
            // The orange nose extends past the shell and is trimmed to its curve by the clip. The
            // band below the windows runs on to 350 to meet it.
            canvas.Fill(Shape.Of("M330 -440H540V-60H250C350 -90 420 -200 330 -440Z"), Tone.Orange.Light, Tone.Orange.Main);
            canvas.Fill(Shape.Box(-500, -188, 850, 18, 0), Tone.Orange.Light, Tone.Orange.Main);
        });
        // The gaps between these windows leave room for the doors at -340 and 18, with 10 to spare
        // on each side. The third window is empty.
        foreach (var (i, x) in new[] { -452, -208, -94, 150 }.Index())
            DrawWindow(canvas, Shape.Box(x, -370, 102, 140, 20), tone, i == 2 ? null : Rider(i * 2 + 2), x + 51);
        DrawDoor(canvas, tone, -340, -382, 300);
        DrawDoor(canvas, tone, 18, -382, 300);
        var glass = Shape.Of("M276 -374C350 -350 400 -280 434 -206H276Z").Expanded(8);
        DrawWindow(canvas, glass, Tone.Navy, (Look.Driver, Tone.Navy, 1), 330, -166);
        DrawSign(canvas, sign, -190, -423, 180);
        DrawLights(canvas, 470, -136, 38);
    }

    /// <summary>Draws a tram of two halves with a joint between them. It has lamps at both ends, because it can drive either way.</summary>
    static void DrawTram(SKCanvas canvas, Tone tone, string sign)
    {
        canvas.Shadow(Shape.Oval(0, 4, 490, 20), 30, 0, 0.5f);
        canvas.Line(Shape.Of("M-250 -420L-160 -486L-230 -560M-290 -562H-170"), Tone.Navy.Side, 10);
        // A case reaches 24 below the height given, here to -402. The shells start at -426 and are
        // painted later, so just the top 12 shows, and the foot of the current collector is hidden
        // too.
        DrawCase(canvas, -250, -426, 170, 36, Tone.Grey);
        DrawCase(canvas, 230, -426, 210, 36, Tone.Cream);
        canvas.Fill(Shape.Box(-440, -92, 880, 46, 16), Tone.Navy.Main, Tone.Navy.Deep);
        // The halves overlap the joint's edges and leave 64 of it visible, enough for the four
        // ribs from -24 to 24.
        canvas.Fill(Shape.Box(-50, -396, 100, 316, 10), Tone.Navy.Light, Tone.Navy.Side);
        for (var x = -24; x <= 24; x += 16)
            canvas.Line(Shape.Of($"M{x} -386V-92"), Tone.Navy.Deep, 6);
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
        {
            // Multiplying by the side mirrors one outline for both halves. Expanding it by 6 puts
            // the top at -426, which is also the RoofEdge in Coaches.Of, so change them together.
            var half = Shape.Of($"M{side * 38} -72V-420H{side * 340}C{side * 430} -414 {side * 462} -300 {side * 488} -170"
                + $"C{side * 494} -110 {side * 480} -72 {side * 450} -72Z").Expanded(6);
            DrawShell(canvas, half, tone, () =>
            {
                canvas.Fill(Shape.Box(-500, -440, 1000, 50, 0), Tone.Cream.Light, Tone.Cream.Main);
                DrawStripe(canvas, -176, 20, Tone.Cream);
            });
            DrawLights(canvas, side * 462, -140, 36);
        }
        // Windows and doors mirror those of the right half, but this cab stays empty because the
        // driver is at the other end. A door is placed by its left edge, so the partner of 190 is
        // -312.
        DrawWindow(canvas, Shape.Of("M-330 -366H-346C-390 -366 -408 -300 -424 -226H-330Z").Expanded(7), tone, null, -370);
        DrawDoor(canvas, tone, -312, -380, 296);
        DrawWindow(canvas, Shape.Box(-176, -372, 112, 144, 18), tone, Rider(5), -120);
        DrawWindow(canvas, Shape.Box(64, -372, 112, 144, 18), tone, Rider(2), 120);
        DrawDoor(canvas, tone, 190, -380, 296);
        DrawWindow(canvas, Shape.Of("M330 -366H346C390 -366 408 -300 424 -226H330Z").Expanded(7), tone, (Look.Driver, Tone.Navy, 1), 366);
        DrawSign(canvas, sign, 66, -421, 200);
    }
}
