/*
 * Draws the outstretched legs of a sitting person as one picture for each direction. FeetUp
 * chooses the bounds, and DrawMirrored hands the direction to draw to DrawRestingLeg, which paints
 * a leg and its shoe, once for each side.
 */
using CoachHop.Engine;
using SkiaSharp;

namespace CoachHop.Art;

public static partial class People
{
    /// <summary>
    /// The legs of somebody who sits with feet up and ankles crossed. They must be drawn before the body, around the same point.
    /// </summary>
    public static Picture FeetUp(int facing)
    {
        // The bounds for 3 are those for 1 with left and right swapped.
        var bounds = facing switch
        {
            0 => new(-46, -160, 46, 54),
            1 => new(-32, -6, 142, 66),
            2 => new(-46, 8, 46, 160),
            _ => new SKRect(-142, -6, 32, 66),
        };
        return new($"feet-up/{facing}", bounds, canvas => DrawMirrored(canvas, facing, seen =>
        {
            // The second leg is painted over the first, which shows which ankle lies on top.
            DrawRestingLeg(canvas, seen, -1);
            DrawRestingLeg(canvas, seen, 1);
        }));
    }

    static void DrawRestingLeg(SKCanvas canvas, int facing, int side)
    {
        // Seen from the front or behind, each leg starts at 14 on its own side and ends 8 beyond
        // the middle, so the two cross.
        var (path, shoe) = facing switch
        {
            0 => ($"M{side * 14} 22Q{side * 20} -58 {side * -8} -120", Shape.Oval(side * -11, -133, 14, 15)),
            2 => ($"M{side * 14} 34Q{side * 19} 86 {side * -8} 128", Shape.Oval(side * -11, 136, 14, 15)),
            _ => ($"M-6 {side * 9 + 26}Q50 {side * 12 + 16} 110 {side * 5 + 26}", Shape.Oval(118 - side * 3, side * 7 + 18, 12, 17)),
        };
        var leg = Shape.Of(path).Stroked(24);
        canvas.Shadow(leg, 8, 5, 0.4f);
        canvas.Fill(leg, Ink.Mix(trousers, SKColors.White, 0.16f), trousers);
        canvas.Inside(leg, () => canvas.Line(leg, SKColors.White.Fade(0.25f), SKColors.Transparent, 4));
        canvas.Fill(shoe, Ink.Mix(shoes, SKColors.White, 0.25f), shoes);
    }
}
