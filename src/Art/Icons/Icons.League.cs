/*
 * Paints the compass and the task list as layers around 0,0, without any shared state. Smaller
 * parts are placed by numbers that depend on the larger ones, such as the centre of the dial or
 * the spacing of the rows.
 */
using SkiaSharp;

namespace CoachHop.Art;

public static partial class Icons
{
    static void DrawCompass(SKCanvas canvas)
    {
        DrawSolid(canvas, Shape.Disc(0, -42, 9).Without(Shape.Disc(0, -42, 4)).Union(Shape.Box(-7, -38, 14, 12, 4)), Tone.Yellow, 3);
        DrawSolid(canvas, Shape.Disc(0, 5, 38), Tone.Yellow);
        canvas.Fill(Shape.Disc(0, 5, 29), Tone.Orange.Side);
        // The dial lies 2 units lower than the darker disc, which leaves a dark crescent of 3
        // units at the top and makes the dial look sunken.
        canvas.Fill(Shape.Disc(0, 7, 28), SKColors.White, new SKColor(0xFFE3ECFF));
        canvas.Line(Shape.Of("M0 -15V-12M0 26V29M-22 7H-19M19 7H22"), Tone.Navy.Light, 5);
        // The needle is drawn about 0,0 and placed at 0,7, the centre of the dial, so that it
        // turns about its own middle.
        canvas.At(0, 7, () =>
        {
            canvas.Fill(Shape.Of("M0 -23L8 0H-8Z"), Tone.Red.Light, Tone.Red.Main);
            canvas.Fill(Shape.Of("M0 23L8 0H-8Z"), Tone.Blue.Light, Tone.Blue.Main);
            canvas.Fill(Shape.Disc(0, 0, 4), Tone.Navy.Side);
        }, turn: 35);
        DrawShine(canvas, "M-31 -2A32 32 0 0 1 -12 -24", 5);
    }

    /// <summary>Draws a clipboard with a list of three tasks. Two of them are ticked off.</summary>
    static void DrawTasks(SKCanvas canvas)
    {
        DrawSolid(canvas, Shape.Box(-32, -36, 64, 76, 12), Tone.Wood);
        canvas.Fill(Shape.Box(-25, -27, 50, 61, 6), SKColors.White, new SKColor(0xFFE9EFFF));
        DrawSolid(canvas, Shape.Box(-15, -43, 30, 16, 7), Tone.Blue, 3);
        DrawTask(-13, isDone: true);
        DrawTask(4, isDone: true);
        DrawTask(21, isDone: false);

        // Here y is the middle of a row, and rows are 17 apart. For y 4, the tick goes from -19,4
        // down to -15,8 and up to -9,-1.
        void DrawTask(int y, bool isDone)
        {
            canvas.Line(Shape.Of($"M-4 {y}H17"), Tone.Grey.Light, 6);
            if (isDone)
                canvas.Line(Shape.Of($"M-19 {y}L-15 {y + 4}L-9 {y - 5}"), Tone.Green.Main, 5);
            else
                canvas.Fill(Shape.Disc(-14, y, 4), Tone.Grey.Light);
        }
    }
}
