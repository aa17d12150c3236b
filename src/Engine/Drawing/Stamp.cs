using System.Numerics;
using SkiaSharp;

namespace CoachHop.Engine;

/// <summary>A bitmap, and how it is drawn onto the window. If two stamps are equal, they look the same.</summary>
/// <param name="Matrix">The matrix from the bitmap's pixels to the window's.</param>
/// <param name="Filter">How the bitmap is smoothed when its pixels don't match the window's.</param>
/// <param name="Color">White, with the opacity at which the bitmap is drawn.</param>
/// <param name="Tint">Tints the bitmap. Null leaves its colours.</param>
readonly record struct Stamp(SKImage Image, Matrix3x2 Matrix, SKFilterMode Filter, SKColor Color, SKColorFilter? Tint)
{
    /// <summary>The rectangle of the window that the bitmap may cover, in pixels.</summary>
    public SKRect Area => Painter.ToSkia(Matrix).MapRect(new(0, 0, Image.Width, Image.Height));

    public void Draw(SKCanvas canvas, SKPaint paint)
    {
        paint.Color = Color;
        paint.ColorFilter = Tint;
        canvas.SetMatrix(Painter.ToSkia(Matrix));
        canvas.DrawImage(Image, 0, 0, new SKSamplingOptions(Filter), paint);
    }
}
