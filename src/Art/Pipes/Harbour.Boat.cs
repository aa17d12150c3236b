/*
 * Paints the boat and the moving water of the canal lock as pictures, each a name, bounds and a
 * delegate that draws on the canvas. Every delegate paints from back to front, so the order of its
 * calls decides what covers what. The boat, its bow wave and the surge are drawn around an origin
 * of their own, while the waterfall and the flood use the lock's coordinates and line up with the
 * wall only when placed at the same origin. All of them share the colour foam.
 */
using CoachHop.Engine;
using SkiaSharp;

namespace CoachHop.Art;

public static partial class Harbour
{
    /// <summary>A boat that comes towards the viewer, drawn around the place for its cargo.</summary>
    public static Picture Boat { get; } = new("harbour/boat", new(-190, -110, 190, 170), canvas =>
    {
        // Where the two faded ovals overlap, their opacities add up to about 0.68 (0.35 + 0.65 *
        // 0.5), so the foam thins out towards its rim.
        canvas.Fill(Shape.Oval(0, 50, 168, 72), foam.Fade(0.35f));
        canvas.Fill(Shape.Oval(0, 50, 140, 58), foam.Fade(0.5f));
        var hull = Shape.Of("M-116 -26Q0 -56 116 -26C116 34 76 92 0 126C-76 92 -116 34 -116 -26Z");
        canvas.Shadow(hull, 18, 8, 0.35f);
        canvas.Fill(hull, Tone.Red.Main, Tone.Red.Deep, 0.3f, 1);
        canvas.Inside(hull, () =>
        {
            // The band starts at x = -122, beyond the hull's edge at -116, so that clipping to the
            // hull leaves no gap at its ends.
            canvas.Line(Shape.Of("M-122 -2C-108 48 -66 88 0 110C66 88 108 48 122 -2"), SKColors.White, 11);
            canvas.Line(Shape.Of("M0 60V130"), Tone.Red.Deep.Fade(0.5f), 4);
        });
        var inside = Shape.Of("M-112 -24Q0 -50 112 -24C104 20 62 56 0 80C-62 56 -104 20 -112 -24Z");
        // The enlarged shape goes under the wooden one, which leaves a pale rim 8 wide around the
        // opening.
        canvas.Fill(inside.Expanded(8), SKColors.White, new SKColor(0xFFF2C9C4));
        canvas.Fill(inside, Tone.Wood.Deep, Tone.Wood.Main);
        canvas.Inside(inside, () =>
        {
            // Halving x at the lower end makes the boards converge: the one at x = 100 runs to x =
            // 50.
            for (var x = -100; x <= 100; x += 20)
                canvas.Line(Shape.Of($"M{x} -60L{x * 0.5f} 90"), Tone.Wood.Deep.Fade(0.6f), 3.5f);
            // Only the inner half of this line, 7 wide, survives the clipping and shades the edge.
            canvas.Line(inside, Ink.Shade.Fade(0.45f), SKColors.Transparent, 14);
        });
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
            canvas.At(side * 110, -6, () =>
            {
                canvas.Fill(Shape.Disc(0, 4, 26).Without(Shape.Disc(0, 4, 9)), Ink.Shade.Fade(0.35f));
                var ring = Shape.Disc(0, 0, 26).Without(Shape.Disc(0, 0, 9));
                canvas.Fill(ring, SKColors.White, new SKColor(0xFFE0E7F7));
                // The diagonal cross is clipped to the ring, which leaves four orange bands and
                // keeps the hole free.
                canvas.Inside(ring, () => canvas.Line(Shape.Of("M-26 -26L26 26M26 -26L-26 26"), Tone.Orange.Main, 15));
            });
    });

    public static Picture BowWave { get; } = new("harbour/wash", new(-220, -60, 220, 170), canvas =>
    {
        // Points at x = 0 don't depend on the side, so the two mirrored halves meet in the middle.
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
            canvas.Fill(Shape.Of($"M0 128C{side * 70} 112 {side * 130} 60 {side * 148} -10C{side * 176} 60 {side * 130} 140 0 158Z"),
                foam.Fade(0.4f), foam);
    });

    /// <summary>The sea water that falls through the open gate into the canal lock.</summary>
    public static Picture Waterfall { get; } = new("harbour/fall", new(-GateHalfWidth, SeaEnd - 10, GateHalfWidth, WallEnd + 60), canvas =>
    {
        var water = Shape.Box(-GateHalfWidth, SeaEnd - 10, GateHalfWidth * 2, WallEnd + 50 - SeaEnd, 0);
        canvas.Fill(water, new SKColor(0xFF63C8F2), new SKColor(0xFFC4F1FF));
        canvas.Fill(Shape.Box(-GateHalfWidth, SeaEnd - 4, GateHalfWidth * 2, 16, 0), SKColors.White.Fade(0.8f), SKColors.White.Fade(0.1f));
        for (var i = 0; i < 12; i++)
        {
            var x = -200 + i * 36.5f;
            // The remainder scatters the upper ends without randomness: i = 0, 1, 2 start 14, 51
            // and 38 below SeaEnd. The factors 1.04 and 1.06 spread the streaks outwards as they
            // fall.
            canvas.Line(Shape.Of($"M{x} {SeaEnd + 14 + i * 37 % 50}Q{x * 1.04f} {SeaEnd + 130} {x * 1.06f} {WallEnd + 40}"),
                SKColors.White.Fade(0.35f + i % 3 * 0.2f), 5 + i % 3 * 4);
        }
        // Discs of radius 22 stand 30 apart, so they overlap and hide the water's straight lower
        // edge at WallEnd + 40.
        for (var i = 0; i < 15; i++)
            canvas.Fill(Shape.Disc(-210 + i * 30, WallEnd + 30 + i % 2 * 8, 22), foam);
    });

    /// <summary>The first wave that rushes into the canal lock when its gate opens.</summary>
    public static Picture Surge { get; } = new("harbour/surge", new(-340, -260, 340, 90), canvas =>
    {
        var wave = Shape.Of("M-200 -250H200C220 -120 260 -40 306 10Q0 90 -306 10C-260 -40 -220 -120 -200 -250Z");
        canvas.Fill(wave, new SKColor(0x00C4F1FF), new SKColor(0xF0D8F6FF), 0.1f, 0.9f);
        for (var i = 0; i < 17; i++)
        {
            var x = -304 + i * 38;
            // The cosine follows the wave's curved lower edge: y is 44 at x = 0 and, before the
            // shift of odd discs, about 13 at x = ±304.
            canvas.Fill(Shape.Disc(x, 10 + 34 * MathF.Cos(x / 306f * 1.5f) - i % 2 * 9, 25 + i % 3 * 4), foam);
        }
    });

    /// <summary>Clear water over the whole floor of the canal lock, with foam along its walls.</summary>
    public static Picture Flood(float height)
        => new($"harbour/flood/{height:0}", new(-HalfWidth, WallEnd - 10, HalfWidth, height), canvas =>
    {
        // Both colours are translucent, so the floor drawn beneath stays visible.
        canvas.Fill(Shape.Box(-HalfWidth, WallEnd + 4, HalfWidth * 2, height - WallEnd, 0),
            new SKColor(0x751FA4F2), new SKColor(0x9435C3F8));
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
        {
            canvas.Line(Along(side, 6, 16), foam.Fade(0.45f), 24);
            canvas.Line(Along(side, 3, 9), foam, 9);
        }
        // The step is 488 / 16 = 30.5, so 33 ovals reach exactly from one side wall to the other.
        for (var i = 0; i <= 32; i++)
            canvas.Fill(Shape.Oval(-HalfWidth + i * HalfWidth / 16, WallEnd + 6, 22, 10 + i % 3 * 3), foam.Fade(0.9f));

        // A curve along one of the side walls, with its distances from the wall at both ends and near the middle.
        SKPath Along(int side, float atEnds, float atMiddle)
        {
            var x = side * (HalfWidth - atEnds);
            // This is a control point, which the curve only approaches: with 6 and 16, the line is
            // 11 from the wall halfway down.
            var bentX = side * (HalfWidth - atMiddle);
            return Shape.Of($"M{x} {WallEnd}Q{bentX} {(WallEnd + height) / 2} {x} {height}");
        }
    });
}
