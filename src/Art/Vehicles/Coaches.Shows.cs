/*
 * Paints three decorated road vehicles as stacks of layers, from back to front. Fittings on the
 * roof come first, so that the body, painted by DrawShell with a callback for its decoration,
 * hides their feet; windows, doors, lights and bumpers follow on top. The carnival bus differs in
 * that its interior is painted first, then covered by poles, a low wall and finally the tent.
 * Positions are fixed numbers, and repeated items are spaced by loops whose start, step and count
 * must suit the body around them.
 */
using SkiaSharp;

namespace CoachHop.Art;

// The fire engine, the party bus and the carnival bus.
public static partial class Coaches
{
    /// <summary>Draws a fire engine with blue lamps on its cab, a shutter in its side, and a ladder over its whole length.</summary>
    static void DrawFireEngine(SKCanvas canvas, Tone tone, string sign)
    {
        canvas.Shadow(Shape.Oval(0, 8, 490, 26), 34, 0, 0.5f);
        canvas.Fill(Shape.Box(-330, -472, 130, 70, 18), Tone.Grey.Light, Tone.Grey.Side);
        // This support ends at the lower rail, which passes x = 120 at about y = -496. Its foot is
        // hidden by the body, whose top is at -420.
        canvas.Line(Shape.Of("M120 -410V-500"), Tone.Grey.Light, Tone.Grey.Side, 20);
        canvas.Line(Shape.Of("M-440 -446L500 -530M-440 -492L500 -576"), SKColors.White, Tone.Grey.Main, 13);
        // The rungs must climb with the rails, which rise 84 over a length of 940, or about 5 for
        // every 56. The first rung starts at -448 for x = -420, and the last at -528 for x = 476,
        // both on the lower rail. Each is 46 long, the distance between the rails.
        for (var i = 0; i < 17; i++)
            canvas.Line(Shape.Of($"M{-420 + i * 56} {-448 - i * 5}v-46"), Tone.Grey.Light, 9);
        var box = Shape.Box(-470, -420, 640, 350, 26);
        DrawShell(canvas, box, tone, () =>
        {
            canvas.Fill(Shape.Box(-480, -216, 660, 34, 0), Tone.Yellow.Light, Tone.Yellow.Main);
            // Slanted stripes 22 wide are repeated every 44, so cream and yellow are equally wide.
            // The first starts 10 before the body's left edge and the last ends 10 beyond its
            // right edge, so that no plain piece is left at either end.
            for (var x = -480; x < 180; x += 44)
                canvas.Fill(Shape.Of($"M{x} -182L{x + 22} -216H{x + 44}L{x + 22} -182Z"), Tone.Cream.Light);
        });
        var cab = Shape.Of("M186 -72V-366C186 -388 198 -398 222 -398H420C446 -398 456 -386 462 -360L480 -220V-72Z").Expanded(6);
        DrawShell(canvas, cab, tone, () => DrawStripe(canvas, -190, 22, Tone.Cream));
        foreach (var x in (ReadOnlySpan<int>)[216, 340])
        {
            var beacon = Shape.Box(x, -442, 84, 44, 20);
            // A shadow in the lamp's own light colour, without an offset, works as a glow. It goes
            // below the lamp.
            canvas.Shadow(beacon, 30, 0, 0.8f, Tone.Blue.Light);
            canvas.Fill(beacon, Tone.Blue.Light, Tone.Blue.Main);
        }
        for (var i = 0; i < 3; i++)
        {
            // The windows start at -446, -300 and -154. The middle one is empty, and the outer
            // ones get riders 3 and 7.
            var x = -446 + i * 146;
            DrawWindow(canvas, Shape.Box(x, -388, 126, 142, 22), tone, i == 1 ? null : Rider(i * 2 + 3), x + 63);
        }
        canvas.Fill(Shape.Box(-130, -170, 146, 92, 10), SKColors.White, Tone.Grey.Main);
        // The four lines are 18 apart and stop 6 short of each side of the shutter, which has to
        // be filled first.
        canvas.Line(Shape.Of("M-124 -152h134M-124 -134h134M-124 -116h134M-124 -98h134"), Tone.Grey.Side, 4);
        DrawDoor(canvas, tone, 36, -390);
        DrawWindow(canvas, Shape.Of("M338 -364H418Q432 -364 436 -348L450 -232H338Z").Expanded(7), tone, (Look.Driver, Tone.Navy, 1), 390);
        DrawWindow(canvas, Shape.Box(212, -370, 100, 144, 18), tone, Rider(8), 262);
        DrawLights(canvas, 456, -166, 46);
        DrawTailLight(canvas, -476, -190, 60);
        DrawBumpers(canvas, -486, 492);
    }

    /// <summary>Draws a party bus with passengers inside, and loudspeakers, coloured lamps and somebody who cheers on the roof.</summary>
    static void DrawPartyBus(SKCanvas canvas, Tone tone, string sign)
    {
        canvas.Shadow(Shape.Oval(0, 8, 470, 26), 34, 0, 0.5f);
        // The speakers, the poles and the cheering person are painted before the shell. Their
        // lower ends reach below the roof line at about -450, and the shell covers them, so that
        // they seem to stand on or behind the roof.
        DrawSpeakers(canvas, -396);
        canvas.Line(Shape.Of("M-330 -452V-596M372 -452V-560"), Tone.Grey.Light, Tone.Grey.Side, 9);
        // The ends of the cord lie 4 below the tops of the two poles drawn above, so the two lines
        // must be changed together.
        DrawLamps(canvas, -330, -592, 372, -556);
        canvas.At(330, -400, () => People.Of(Look.Of(4), Tone.Yellow, 3, Pose.Cheer).Draw(canvas), scale: 1.3f);
        DrawCase(canvas, 262, -430, 110, 46, Tone.Navy);
        var shell = Shape.Of("M-446 -70V-400Q-446 -444 -410 -444H370Q410 -444 418 -400L446 -200V-70Z").Expanded(6);
        DrawShell(canvas, shell, tone, () =>
        {
            canvas.Fill(Shape.Box(-460, -452, 940, 66, 0), tone.Light, tone.Side);
            canvas.Fill(Shape.Of("M-460 -70C-340 -240 -240 -20 -100 -130S120 -210 460 -110V-60H-460Z"), Tone.Pink.Light, Tone.Pink.Main);
        });
        // Seventeen bulbs, 52 apart, run from -424 to 408. The colours start again after every
        // seventh bulb.
        for (var i = 0; i < 17; i++)
            canvas.Fill(Shape.Disc(-424 + i * 52, -394, 11), SKColors.White, Tone.Passengers[i % 7].Light);
        for (var i = 0; i < 4; i++)
        {
            // The four windows end at x = 124, which leaves room for the door at 158. The first
            // and third are occupied, by riders 1 and 3.
            var x = -418 + i * 140;
            DrawWindow(canvas, Shape.Box(x, -368, 122, 150, 58), tone, i % 2 == 0 ? Rider(i + 1) : null, x + 61, -172);
        }
        DrawDoor(canvas, tone, 158, -376);
        DrawWindow(canvas, Shape.Of("M304 -360H374Q386 -360 390 -344L410 -226H304Z").Expanded(7), tone, (Look.Driver, Tone.Blue, 1), 348, -176);
        DrawLights(canvas, 426, -150, 46);
        DrawTailLight(canvas, -452, -210, 60);
        DrawBumpers(canvas, -462, 458);
        DrawSign(canvas, sign, -150, -440, 300);
    }

    /// <summary>Draws a carnival bus that looks like a tent on wheels, open at its sides and with a star on its roof.</summary>
    static void DrawCarnivalBus(SKCanvas canvas, Tone tone, string sign)
    {
        canvas.Shadow(Shape.Oval(0, 8, 480, 26), 34, 0, 0.5f);
        canvas.Line(Shape.Of("M-60 -520V-600"), Tone.Yellow.Light, Tone.Yellow.Side, 10);
        canvas.Fill(Shape.Of("M-56 -604L40 -582L-56 -556Z").Expanded(2), Tone.Red.Light, Tone.Red.Main);
        // This dark box is the interior seen through the open sides. The passengers, the poles and
        // the low wall must follow in this order, so that the poles stand in front of the people
        // and the wall hides their legs.
        var inside = Shape.Box(-420, -400, 720, 230, 0);
        canvas.Fill(inside, Tone.Purple.Deep, Tone.Purple.Side);
        canvas.Inside(inside, () =>
        {
            // People are 146 apart, like the poles, and each stands 80 to the right of a pole. The
            // inner lambda captures i, which all rounds of the loop share, so it counts on At
            // drawing before the next round.
            for (var i = 0; i < 4; i++)
                canvas.At(-330 + i * 146, -146, () => People.Of(Look.Of(i * 2 + 1), Tone.Passengers[i * 2 % 7], i % 2 + 1).Draw(canvas),
                    scale: 1.35f);
        });
        // The upper ends at -386 go under the tent's edge and the lower ones at -180 behind the
        // wall, whose top is at -204. The last pole, at 320, is covered by the cab.
        for (var i = 0; i < 6; i++)
            canvas.Line(Shape.Of($"M{-410 + i * 146} -386V-180"), Tone.Yellow.Light, Tone.Yellow.Side, 15);
        var cab = Shape.Of("M300 -72V-370H380C420 -370 430 -340 438 -300L462 -190V-72Z").Expanded(6);
        DrawShell(canvas, cab, tone, () => DrawStripe(canvas, -190, 16, Tone.Yellow));
        DrawWindow(canvas, Shape.Of("M326 -340H386Q398 -340 402 -322L420 -226H326Z").Expanded(7), tone, (Look.Driver, Tone.Blue, 1), 366, -178);
        var low = Shape.Box(-446, -204, 752, 136, 24);
        DrawShell(canvas, low, tone, () =>
        {
            // Each garland ends where the next begins. The ninth runs from 262 to 346, past the
            // wall's right edge at 306, and is meant to be cut off there.
            for (var x = -410; x < 300; x += 84)
                canvas.Line(Shape.Of($"M{x} -160C{x} -110 {x + 84} -110 {x + 84} -160"), Tone.Yellow.Main, 8);
        });
        // Comes after the cab and the poles because the roof overhangs them, from -480 to 360. Its
        // point at -540 also hides the foot of the flagpole, which starts at -520.
        DrawTent(canvas, -60, -392, 420, -540);
        DrawLights(canvas, 444, -150, 46);
        DrawTailLight(canvas, -452, -160, 50);
        DrawBumpers(canvas, -462, 472);
    }

    /// <summary>A striped roof that runs up to a point, with scallops along its edge.</summary>
    static void DrawTent(SKCanvas canvas, float x, float y, float half, float top)
    {
        // The count is even, so the edge starts with purple and ends with cream. With a half width
        // of 420, each stripe is 84 wide.
        const int stripes = 10;
        var width = half * 2 / stripes;
        var roof = Shape.Of($"M{x - half} {y}C{x - half * 0.5f} {y - 40} {x - 60} {top + 50} {x} {top}"
            + $"C{x + 60} {top + 50} {x + half * 0.5f} {y - 40} {x + half} {y}Z").Expanded(5);
        // The scallops are painted before the roof, whose lower edge then covers their straight
        // tops. They hang about 40 below y.
        for (var i = 0; i < stripes; i++)
        {
            var (left, right) = (x - half + i * width, x - half + (i + 1) * width);
            var scallop = Shape.Of($"M{left} {y - 4}h{width}v14C{right} {y + 50} {left} {y + 50} {left} {y + 10}Z");
            var tone = i % 2 == 0 ? Tone.Purple : Tone.Cream;
            canvas.Shadow(scallop, 8, 6, 0.3f);
            canvas.Fill(scallop, tone.Main, tone.Side);
        }
        canvas.Fill(roof, Tone.Cream.Light, Tone.Cream.Main);
        canvas.Inside(roof, () =>
        {
            // Wedges from the point down to the edge, on even positions only. These are the
            // positions of the purple scallops, so each stripe runs on into the scallop below it.
            // Both loops must keep the same rule.
            for (var i = 0; i < stripes; i += 2)
                canvas.Fill(Shape.Of($"M{x} {top - 8}L{x - half + i * width} {y + 8}h{width}Z"), Tone.Purple.Light, Tone.Purple.Main);
            canvas.Line(roof, SKColors.White.Fade(0.8f), Tone.Purple.Side.Fade(0.2f), 9);
        });
        var star = Shape.Star(x, y - 22, 46, 24).Expanded(6);
        canvas.Shadow(star, 10, 5, 0.4f);
        canvas.Fill(star, Tone.Yellow.Light, Tone.Yellow.Main);
    }

    /// <summary>
    /// The cones are centred on x + 6 because the box reaches from x - 44 to x + 56.
    /// </summary>
    static void DrawSpeakers(SKCanvas canvas, float x)
    {
        canvas.Fill(Shape.Box(x - 44, -580, 100, 150, 16), Tone.Navy.Main, Tone.Navy.Deep);
        DrawCone(-544, 20);
        DrawCone(-486, 34);

        void DrawCone(float y, float size)
        {
            canvas.Fill(Shape.Disc(x + 6, y, size), Tone.Grey.Light, Tone.Grey.Side);
            canvas.Fill(Shape.Disc(x + 6, y, size * 0.62f), Tone.Navy.Deep);
        }
    }

    /// <summary>Coloured lamps on a cord between two points.</summary>
    static void DrawLamps(SKCanvas canvas, float x, float y, float toX, float toY)
    {
        canvas.Line(Shape.Of($"M{x} {y}Q{(x + toX) / 2} {y + 70} {toX} {toY}"), Tone.Navy.Side, 5);
        for (var i = 1; i < 12; i++)
        {
            // Starts at 1 and stops before 12, so no lamp hangs on a pole. The divisor is a float,
            // since a whole-number division would give 0 for every lamp.
            var part = i / 12f;
            // The height of the cord, which is a curve with its control point 70 units below the first end.
            var cordY = (1 - part) * (1 - part) * y + 2 * part * (1 - part) * (y + 70) + part * part * toY;
            // The control point lies halfway between the ends, so x grows evenly along the curve
            // and needs no formula of its own. For i = 6 on the party bus, the cord is at x = 21
            // and y = -548, and the lamp hangs 10 below it.
            var lamp = Shape.Disc(x + (toX - x) * part, cordY + 10, 12);
            // Steps of 3 through seven colours give 3, 6, 2, 5, 1, 4, 0 and then repeat, so all
            // seven are used and neighbours differ.
            var tone = Tone.Passengers[i * 3 % 7];
            canvas.Shadow(lamp, 22, 0, 0.7f, tone.Light);
            canvas.Fill(lamp, tone.Light, tone.Main);
        }
    }
}
