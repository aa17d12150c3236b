using CoachHop.Board;
using SkiaSharp;

namespace CoachHop.Art;

public static partial class Seats
{
    /// <summary>
    /// Draws the first-class lounger, which takes two cells for one passenger. It has a winged backrest, a long cushion, a footrest and
    /// golden piping. The backrest is on the anchor cell.
    /// </summary>
    static void DrawLounger(SKCanvas canvas, int facing, Tone paint, Tone cushion, bool front)
    {
        // A lounger that faces left is the mirror image of one that faces right.
        var (back, height) = BackrestSize(SeatShape.FirstClass, facing == 3 ? 1 : facing);
        switch (facing)
        {
            case 0 when front:
                DrawArm(canvas, new(-62, -34, -42, 42), paint);
                DrawArm(canvas, new(42, -34, 62, 42), paint);
                DrawWingedBack(canvas, back, height, paint);
                break;
            case 0:
                DrawCushion(canvas, new(-48, -196, 48, -116), cushion);
                DrawCushion(canvas, new(-48, -108, 48, 14), cushion);
                break;
            case 2:
                DrawWingedBack(canvas, back, height, paint);
                DrawCushion(canvas, new(-46, -12, 46, 100), cushion);
                DrawArm(canvas, new(-62, -20, -42, 56), paint);
                DrawArm(canvas, new(42, -20, 62, 56), paint);
                DrawCushion(canvas, new(-48, 114, 48, 186), cushion);
                break;
            default:
                canvas.Save();
                canvas.Scale(facing == 1 ? 1 : -1, 1);
                DrawArm(canvas, new(-22, -62, 66, -46), paint);
                DrawCushion(canvas, new(-18, -42, 96, 28), cushion);
                DrawCushion(canvas, new(108, -50, 196, 38), cushion);
                DrawWingedBack(canvas, back, height, paint);
                DrawArm(canvas, new(-22, 30, 66, 46), paint);
                canvas.Restore();
                break;
        }
    }

    static void DrawArm(SKCanvas canvas, SKRect top, Tone paint)
    {
        var foot = top;
        foot.Offset(0, 12);
        new Block(foot, 10, 12, paint) { Gloss = 0, Shadow = 0, Rim = 3 }.Draw(canvas);
    }

    static void DrawWingedBack(SKCanvas canvas, SKRect top, float height, Tone paint)
    {
        DrawBackrest(canvas, top, height, paint, SeatTrim.Pad);
        top.Inflate(-3, -3);
        canvas.Line(Shape.Box(top, 14), Tone.Yellow.Light, Tone.Yellow.Side, 5);
    }
}
