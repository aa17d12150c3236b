/*
 * Builds the two icons from simple shapes around 0,0. The valve is first joined into one outline
 * and then painted, while the bend is a single path painted several times with ever thinner lines.
 * Neither method keeps any state.
 */
using SkiaSharp;

namespace CoachHop.Art;

// Icons for the pipe game.
public static partial class Icons
{
    /// <summary>Draws the wheel of a valve, which stands for a move in the pipe game.</summary>
    static void DrawValve(SKCanvas canvas)
    {
        var ring = Shape.Path(path =>
        {
            for (var i = 0; i < 6; i++)
            {
                // The half step puts the knobs at 30, 90, 150 degrees and so on, so the spokes
                // meet the rim between them. Each knob sticks out 6 units beyond the disc.
                var (sin, cos) = MathF.SinCos((i + 0.5f) * MathF.Tau / 6);
                path.AddPath(Shape.Disc(sin * 34, cos * 34, 10));
            }
        });
        var spokes = Line("M0 0V-32M0 0L28 16M0 0L-28 16", 10);
        // The hole is cut before the spokes are added, or it would remove most of them.
        DrawSolid(canvas, Shape.Disc(0, 0, 38).Union(ring).Without(Shape.Disc(0, 0, 25)).Union(spokes), Tone.Red, 7);
        DrawSolid(canvas, Shape.Disc(0, 0, 12), Tone.Yellow, 4);
        DrawShine(canvas, "M-28 -13A31 31 0 0 1 -13 -28", 6);
    }

    /// <summary>Draws a bent pipe full of water.</summary>
    static void DrawBend(SKCanvas canvas)
    {
        var way = Shape.Of("M-13 -30V-4Q-13 17 8 17H24");
        // This clip cuts the pipe straight at y -38 and x 34. Both cuts lie beneath the collars
        // drawn later.
        canvas.Inside(Shape.Box(-60, -38, 94, 100, 0), () =>
        {
            canvas.Line(way.Moved(0, 5), Tone.Navy.Deep.Fade(0.5f), 44);
            canvas.Line(way, Tone.Navy.Main, 43);
            // Widths of 43, 36 and 27 leave a navy border of 3.5 units and a white wall of 4.5 on
            // each side of the water.
            canvas.Line(way, SKColors.White, 36);
            canvas.Line(way, Tone.Blue.Main, 27);
        });
        canvas.Line(Shape.Of("M-21 -26V-4Q-21 4 -18 10"), SKColors.White.Fade(0.55f), 5);
        canvas.Line(Shape.Of("M-22 -16Q-13 -6 -4 -16M-21 2Q-10 8 -3 -3M2 24Q8 14 2 9"), new SKColor(0xFFD8F1FF), 4);
        // These boxes give left, top, right and bottom, unlike the calls with a width and a height
        // elsewhere.
        DrawCollar(new(-41, -46, 15, -28), new(0xFFC6D0E8));
        DrawCollar(new(22, -11, 40, 45), new(0xFF9EABCB));
        canvas.At(-31, 27, DrawDrop);
        canvas.At(-16, 37, DrawDrop, scale: 0.7f);

        void DrawCollar(SKRect box, SKColor shade)
        {
            var collar = Shape.Box(box, 7);
            canvas.Fill(collar.Expanded(3.5f), Tone.Navy.Main);
            canvas.Fill(collar, SKColors.White, shade);
        }

        void DrawDrop()
        {
            var drop = Shape.Of("M0 -15C4 -7 10 -3 10 4A10 10 0 0 1 -10 4C-10 -3 -4 -7 0 -15Z");
            canvas.Fill(drop.Expanded(2.5f), Tone.Navy.Main);
            canvas.Fill(drop, SKColors.White, Tone.Blue.Light, 0, 0.8f);
        }
    }
}
