/*
 * Paints the bus, canoe, cart, shop, wheels, ladder and sweets, each with a method that draws
 * straight onto the canvas it gets and keeps no state. Coordinates put 0,0 near the middle of an
 * icon, with y growing downwards, and shapes reach roughly 50 units to each side. Later shapes
 * cover earlier ones, so the order of calls is part of each picture. Patterns that run past their
 * shape are painted through Inside, which cuts them at its edge.
 */
using SkiaSharp;

namespace CoachHop.Art;

// Icons for vehicles, and for features such as events and the shop.
public static partial class Icons
{
    static void DrawBus(SKCanvas canvas)
    {
        // The body comes after the tyres to hide their tops: a tyre spans y 14 to 38, and the body
        // reaches down to y 24.
        DrawTyre(-22);
        DrawTyre(22);
        DrawSolid(canvas, Shape.Box(-44, -32, 88, 56, 15), Tone.Orange, 4);
        canvas.Fill(Shape.Box(-36, -23, 20, 22, 6).Union(Shape.Box(-11, -23, 20, 22, 6)).Union(Shape.Box(14, -23, 23, 22, 6)),
            new SKColor(0xFFE6FAFF), new SKColor(0xFF8FD6F7));
        canvas.Fill(Shape.Box(-44, 7, 88, 6, 0), SKColors.White.Fade(0.85f));
        canvas.Fill(Shape.Box(36, 12, 8, 8, 3), Tone.Yellow.Light);

        void DrawTyre(float x)
        {
            canvas.Fill(Shape.Disc(x, 26, 12), Tone.Navy.Deep);
            canvas.Fill(Shape.Disc(x, 26, 5), Tone.Grey.Light);
        }
    }

    static void DrawCanoe(SKCanvas canvas)
    {
        canvas.At(0, -2, () =>
        {
            var hull = Shape.Of("M-48 -24Q-38 -2 -20 -1H20Q38 -2 48 -24Q54 14 24 24H-24Q-54 14 -48 -24Z").Expanded(2);
            DrawSolid(canvas, hull, Tone.Red, 6);
            // The stripe runs from x -54 to 54, further than the hull, so that the hull's own edge
            // cuts off its ends.
            canvas.Inside(hull, () => canvas.Line(Shape.Of("M-54 4Q-30 14 0 14T54 4"), SKColors.White, 7));
        }, turn: -6);
        canvas.At(4, -8, () =>
        {
            canvas.Line(Shape.Of("M0 -20V44"), Tone.Wood.Deep, 12);
            canvas.Line(Shape.Of("M0 -20V44"), Tone.Wood.Light, Tone.Wood.Main, 7);
            DrawSolid(canvas, Shape.Box(-12, -46, 24, 36, 11), Tone.Yellow, 5);
        }, turn: 40);
        // Water comes last, to lap over the hull and the paddle's lower end. Each T mirrors the
        // control point before it, so crests and troughs alternate: 16 at x -38 is followed by 36
        // at x -12.
        canvas.Fill(Shape.Of("M-50 26Q-38 16 -25 26T0 26T25 26T50 26V36Q0 48 -50 36Z"), SKColors.White, new SKColor(0xFF8AD4F8));
    }

    static void DrawCart(SKCanvas canvas)
    {
        // The middle rider is drawn after the two at the sides to sit in front of them, and the
        // cart then hides the lower part of them all.
        DrawRider(-24, 20, Look.All[9], Tone.Purple);
        DrawRider(24, 20, Look.All[4], Tone.Blue);
        DrawRider(0, 25, Look.Driver, Tone.Green);
        DrawSolid(canvas, Shape.Of("M-44 -2H44L37 28H-37Z").Expanded(4), Tone.Red, 7);
        canvas.Line(Shape.Of("M-46 -1H46"), Tone.Yellow.Side, 12);
        canvas.Line(Shape.Of("M-46 -2H46"), Tone.Yellow.Light, Tone.Yellow.Main, 8);
        DrawCartWheel(-23);
        DrawCartWheel(23);

        // The turn grows with the distance from the middle, so the side riders lean outwards: x
        // -24 gives -9.6 degrees, x 24 gives 9.6, and x 0 stays upright.
        void DrawRider(float x, float y, Look look, Tone clothes) =>
            canvas.At(x, y, () => People.Of(look, clothes, 2, Pose.Cheer).Draw(canvas), turn: x * 0.4f, scale: 0.52f);

        void DrawCartWheel(float x)
        {
            // The dark line reaches a radius of 18 and the lighter one 16, which leaves a dark rim
            // of 2 units.
            canvas.Line(Shape.Disc(x, 33, 13), Tone.Navy.Deep, 10);
            canvas.Fill(Shape.Disc(x, 33, 13), Tone.Orange.Side);
            canvas.Line(Shape.Disc(x, 33, 13), Tone.Yellow.Light, Tone.Orange.Main, 6);
            canvas.Fill(Shape.Disc(x, 33, 4), Tone.Yellow.Light);
        }
    }

    static void DrawShop(SKCanvas canvas)
    {
        DrawSolid(canvas, Shape.Box(-33, -8, 66, 46, 7), Tone.Cream, 4);
        canvas.Fill(Shape.Box(-24, 8, 22, 31, 4), Tone.Orange.Main, Tone.Orange.Side);
        canvas.Fill(Shape.Box(5, 8, 21, 17, 4), new SKColor(0xFFD9F5FF), Tone.Blue.Light);
        // Four arcs, each 21 units wide, make the scalloped edge from x 42 back to -42. They hang
        // down to y 2.
        var awning = Shape.Of("M-34 -38H34L42 -8A10.5 10 0 0 1 21 -8A10.5 10 0 0 1 0 -8A10.5 10 0 0 1 -21 -8A10.5 10 0 0 1 -42 -8Z");
        canvas.Fill(awning.Moved(0, 4), Tone.Red.Deep.Fade(0.6f));
        canvas.Fill(awning, Tone.Red.Light, Tone.Red.Main);
        // These are the second and fourth of four stripes. They widen from 17 units at the top to
        // 21 at the scallops and go on to y 10, so the clip to the awning gives them their round
        // ends.
        var stripes = Shape.Of("M-17 -38H0V10H-21V-8ZM17 -38H34L42 -8V10H21V-8Z");
        canvas.Inside(awning, () => canvas.Fill(stripes, SKColors.White, new SKColor(0xFFE6ECFA)));
    }

    static void DrawWheel(SKCanvas canvas)
    {
        DrawSolid(canvas, Shape.Disc(0, 2, 42), Tone.Orange);
        // The number of colours must match the 6 that divides the circle below, or the slices
        // would leave a gap or overlap.
        Tone[] tones = [Tone.Red, Tone.Yellow, Tone.Blue, Tone.Green, Tone.Pink, Tone.Purple];
        foreach (var (i, tone) in tones.Index())
        {
            // Angles start at the top and go clockwise. Slice 0 runs from 0,-32 to about 29.4,-15,
            // and slice 5 ends at the top again.
            var (sin, cos) = MathF.SinCos(i * MathF.Tau / 6);
            var (endSin, endCos) = MathF.SinCos((i + 1) * MathF.Tau / 6);
            var slice = Shape.Of($"M0 2L{sin * 34} {2 - cos * 34}A34 34 0 0 1 {endSin * 34} {2 - endCos * 34}Z");
            canvas.Fill(slice, tone.Light, tone.Main);
        }
        canvas.Fill(Shape.Disc(0, 2, 10), SKColors.White, Tone.Yellow.Light);
        DrawSolid(canvas, Shape.Of("M-9 -46H9L0 -24Z").Expanded(3), Tone.Red, 2);
    }

    /// <summary>Draws a ship's wheel.</summary>
    static void DrawHelm(SKCanvas canvas)
    {
        var spokes = Shape.Of("M0 -42V42M-42 0H42M-30 -30L30 30M30 -30L-30 30").Stroked(10);
        // Cutting the hole also removes the spokes inside it, so they are added again afterwards.
        DrawSolid(canvas, spokes.Union(Shape.Disc(0, 0, 31)).Without(Shape.Disc(0, 0, 21)).Union(spokes), Tone.Wood);
        DrawSolid(canvas, Shape.Disc(0, 0, 11), Tone.Yellow, 4);
        DrawShine(canvas, "M-20 -14A25 25 0 0 1 -6 -25", 5);
    }

    static void DrawLadder(SKCanvas canvas) => canvas.At(0, 0, () =>
    {
        // Rungs come first, because the rails then cover their ends: a rung stops at x 22, and the
        // right rail spans 17 to 29.
        foreach (var y in (int[])[-27, -7, 13, 33])
            DrawSolid(canvas, Shape.Box(-22, y - 5, 44, 10, 5), Tone.Yellow, 4);
        DrawSolid(canvas, Shape.Box(-29, -43, 12, 86, 6), Tone.Orange, 4);
        DrawSolid(canvas, Shape.Box(17, -43, 12, 86, 6), Tone.Orange, 4);
    }, turn: 12);

    static void DrawSweet(SKCanvas canvas) => canvas.At(0, 0, () =>
    {
        DrawSolid(canvas, Shape.Of("M-20 0L-44 -20L-40 0L-44 20Z").Expanded(3), Tone.Purple, 5);
        DrawSolid(canvas, Shape.Of("M20 0L44 -20L40 0L44 20Z").Expanded(3), Tone.Purple, 5);
        var body = Shape.Disc(0, 0, 27);
        // All the stripes start and end outside the body's radius of 27, so none shows a loose end
        // within it.
        var stripes = Shape.Of("M-28 10Q-10 -4 -14 -30M-8 30Q14 8 8 -30M14 30Q32 12 30 -12");
        DrawSolid(canvas, body, Tone.Pink, 5);
        canvas.Inside(body, () => canvas.Line(stripes, SKColors.White.Fade(0.85f), 7));
        DrawShine(canvas, "M-16 -8A18 18 0 0 1 -6 -18", 5);
    }, turn: -25);

    static void DrawLollipop(SKCanvas canvas) => canvas.At(0, 0, () =>
    {
        DrawSolid(canvas, Shape.Box(-4.5f, 8, 9, 40, 4), Tone.Purple, 3);
        var body = Shape.Disc(0, -12, 31);
        DrawSolid(canvas, body, Tone.Orange, 6);
        // One arm of the swirl, drawn from 0,0 so that it can be turned about that point. The loop
        // places it at the body's centre, 0,-12, and five turns of 72 degrees fill the circle.
        var swirl = Shape.Of("M0 0Q4 -22 26 -34L36 -18Q14 -14 0 0Z");
        canvas.Inside(body, () =>
        {
            for (var i = 0; i < 5; i++)
                canvas.At(0, -12, () => canvas.Fill(swirl, SKColors.White.Fade(0.88f)), turn: i * 72);
        });
        DrawShine(canvas, "M-21 -20A23 23 0 0 1 -9 -32", 5);
    }, turn: 18);

    static void DrawGummyBear(SKCanvas canvas)
    {
        var ears = Shape.Disc(-17, -35, 9).Union(Shape.Disc(17, -35, 9));
        var limbs = Shape.Of("M-18 2L-30 -6M18 2L30 -6M-14 30L-20 36M14 30L20 36").Stroked(18);
        // Joining ears, head, belly and limbs into one shape before painting avoids seams where
        // they overlap.
        var body = ears.Union(Shape.Oval(0, -22, 24, 20)).Union(Shape.Oval(0, 16, 23, 26)).Union(limbs);
        DrawSolid(canvas, body, Tone.Blue, 6);
        canvas.Fill(Shape.Oval(0, 18, 14, 16), SKColors.White.Fade(0.3f));
        canvas.Fill(Shape.Oval(0, -15, 10, 7.5f), SKColors.White.Fade(0.55f));
        canvas.Fill(Shape.Disc(-9, -25, 3.6f).Union(Shape.Disc(9, -25, 3.6f)).Union(Shape.Oval(0, -18, 4, 3)), Tone.Blue.Deep);
        DrawShine(canvas, "M-16 6A18 20 0 0 1 -10 -2", 5);
    }
}
