/*
 * Supplies what the seasons add to the street. FallingPiece only chooses a finished picture, and
 * both the usual season and summer get the points of light. DrawPalm and DrawPumpkin have no
 * picture of their own: they paint onto the canvas of the tree in summer and of the bush in
 * autumn, so what they draw has to fit the bounds given there.
 */
using CoachHop.Engine;
using SkiaSharp;

namespace CoachHop.Art;

public static partial class Town
{
    /// <summary>Small things that drift through the air: snowflakes in winter, leaves in autumn, otherwise faint points of light.</summary>
    public static Picture FallingPiece(Season season) => season switch
    {
        Season.Autumn => Leaf,
        Season.Winter => Icons.Of(Icon.Snowflake, 46),
        _ => WidgetPictures.Halo(16, SKColors.White)
    };

    static Picture Leaf { get; } = new("leaf", new(-30, -30, 30, 30), canvas =>
    {
        var leaf = Shape.Of("M-22 16C-26 -10 -4 -26 24 -22C26 6 8 24 -22 16Z");
        canvas.Fill(leaf, Tone.Yellow.Main, Tone.Orange.Main);
        canvas.Line(Shape.Of("M-26 22L12 -12M-6 4L-4 -12M-6 4L10 4"), Tone.Orange.Side, 3);
    });

    /// <param name="lean">The side to which the palm bends: -1 for left, 1 for right.</param>
    public static void DrawPalm(SKCanvas canvas, int lean)
    {
        var (x, y) = (26f * lean, -286f);
        canvas.Line(Shape.Of($"M0 0Q{-14 * lean} -160 {x} {y}"), new SKColor(0xFFCB9256), new SKColor(0xFF96602F), 26);
        foreach (var height in (ReadOnlySpan<int>)[-50, -100, -150, -200])
            canvas.Line(Shape.Of($"M{-8 * lean - 11} {height}q11 8 22 0"), new SKColor(0xFF7E4C22).Fade(0.6f), 5);
        // Offsets are counted from the top of the trunk, and a positive drop hangs below it. With
        // a lean of 1 the top is (26, -286), so the first leaf ends at (-124, -216).
        foreach (var (reach, rise, drop) in ((float, float, float)[])
            [(-150, -10, 70), (150, -10, 70), (-120, -90, 0), (120, -90, 0), (-46, -130, -64), (52, -130, -60)])
        {
            var leaf = Shape.Of($"M{x} {y}Q{x + reach * 0.55f} {y + rise - 56} {x + reach} {y + drop}Q{x + reach * 0.5f} {y + rise + 10} {x} {y}Z")
                .Expanded(7);
            canvas.Fill(leaf, Tone.Green.Light, Tone.Green.Main, 0.05f, 0.8f);
            canvas.Inside(leaf, () => canvas.Line(leaf, SKColors.White.Fade(0.45f), Tone.Green.Side, 9));
        }
        // Painted last, the coconuts cover the point where the trunk and the leaves meet.
        DrawCoconut(x - 17, y + 8);
        DrawCoconut(x + 17, y + 12);

        void DrawCoconut(float x, float y) => canvas.Fill(Shape.Disc(x, y, 17), new SKColor(0xFFA9713C), new SKColor(0xFF6E4420));
    }

    public static void DrawPumpkin(SKCanvas canvas, float x, float y, float size) => canvas.At(x, y, () =>
    {
        var body = Shape.Oval(-24, 0, 26, 30).Union(Shape.Oval(24, 0, 26, 30)).Union(Shape.Oval(0, 0, 28, 33));
        canvas.Shadow(body, 14, 8, 0.4f);
        // The stalk starts at -28, below the body's top at -33, so the body must be painted after
        // it to hide its foot.
        canvas.Line(Shape.Of("M0 -28Q2 -42 12 -46"), Tone.Green.Main, Tone.Green.Side, 11);
        canvas.Fill(body, Tone.Orange.Light, Tone.Orange.Main, 0, 0.7f);
        canvas.Inside(body, () => canvas.Line(body, SKColors.White.Fade(0.5f), Tone.Orange.Side, 8));
        canvas.Line(Shape.Of("M-12 -27Q-22 0 -12 27M12 -27Q22 0 12 27"), Tone.Orange.Side.Fade(0.7f), 5);
    }, scale: size);
}
