using SkiaSharp;

namespace CoachHop.Art;

public static partial class Seats
{
    /// <summary>
    /// Draws the decoration of a backrest. Most decorations are small and pale, so that players notice the seat's colour first. Decorations
    /// made of several pieces have less contrast. Otherwise, a full vehicle would seem to flicker.
    /// </summary>
    static void DrawTrim(SKCanvas canvas, SKRect top, Tone paint, SeatTrim trim) => canvas.At(top.MidX, top.MidY, () =>
    {
        var isUpright = top.Height > top.Width;
        var shape = ShapeOf(trim, top.Size, isUpright);
        if (trim is SeatTrim.Slot or SeatTrim.Piping)
            canvas.Fill(Shape.Box(shape.Bounds, 11), paint.Side.Fade(0.6f));
        canvas.Fill(shape.Moved(0, 3), paint.Side.Fade(0.5f));
        var pale = trim is SeatTrim.Pad or SeatTrim.Star or SeatTrim.Cloth ? 0 : 0.28f;
        if (trim == SeatTrim.Piping)
            canvas.Fill(shape, Tone.Yellow.Light, Tone.Yellow.Main);
        else
            canvas.Fill(shape, Ink.Mix(SKColors.White, paint.Light, pale), Ink.Mix(SKColors.White, paint.Light, 0.45f + pale));
        if (trim == SeatTrim.Cloth && !isUpright)
            canvas.Inside(shape, () => canvas.Fill(Shape.Box(-40, top.Height / 2 - 1, 80, 20, 0), paint.Main.Fade(0.4f)));
    });

    /// <summary>
    /// The outline of a decoration, around the middle of the backrest's top. If the seat faces sideways, an oblong outline is turned along
    /// the backrest.
    /// </summary>
    static SKPath ShapeOf(SeatTrim trim, SKSize top, bool isUpright)
    {
        switch (trim)
        {
            case SeatTrim.Pad:
                var width = top.Width * 0.56f;
                var height = top.Height * (isUpright ? 0.52f : 0.56f);
                return Shape.Box(-width / 2, -height / 2, width, height, 9);
            case SeatTrim.Piping:
                return Shape.Box(-top.Width / 2 + 6, -top.Height / 2 + 5, top.Width - 12, top.Height - 10, 11).Stroked(4.5f);
            case SeatTrim.Star:
                return Shape.Star(0, 1, 12, 6).Expanded(1.5f);
            case SeatTrim.Cloth:
                // The cloth hangs down over the edge of the backrest.
                return isUpright ? Shape.Box(-13, -22, 29, 44, 6) : Shape.Box(-25, -top.Height / 2 + 4, 50, top.Height + 3, 6);
        }
        var shape = trim switch
        {
            SeatTrim.Studs => Shape.Disc(-24, 0, 7).Union(Shape.Disc(0, 0, 7)).Union(Shape.Disc(24, 0, 7)),
            SeatTrim.Hazard => Shape.Of("M-32 8H-20L-12 -8H-24ZM-10 8H2L10 -8H-2ZM12 8H24L32 -8H20Z").Expanded(1),
            SeatTrim.TwinStripes => Shape.Box(-38, -8, 76, 5.5f, 2.5f).Union(Shape.Box(-38, 2.5f, 76, 5.5f, 2.5f)),
            SeatTrim.Slot => Shape.Box(-27, -9, 54, 18, 9).Without(Shape.Box(-20, -3.5f, 40, 7, 3.5f)),
            _ => Shape.Of("M-33 0L-22 -10L-11 0L-22 10ZM-11 0L0 -10L11 0L0 10ZM11 0L22 -10L33 0L22 10Z"),
        };
        if (isUpright)
            shape.Transform(SKMatrix.CreateRotationDegrees(90));
        return shape;
    }
}
