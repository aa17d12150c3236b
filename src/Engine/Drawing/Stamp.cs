using System.Numerics;
using SkiaSharp;

namespace CoachHop.Engine;

/// <summary>A bitmap on its way to the window. Two that are equal look the same.</summary>
/// <param name="Image">What is drawn.</param>
/// <param name="Place">From its pixels to those of the window.</param>
/// <param name="Filter">How it is drawn between the pixels.</param>
/// <param name="Color">White, as strong as it is to be seen.</param>
/// <param name="Tint">Changes its colours.</param>
readonly record struct Stamp(SKImage Image, Matrix3x2 Place, SKFilterMode Filter, SKColor Color, SKColorFilter? Tint)
{
    /// <summary>The pixels of the window that it may reach.</summary>
    public SKRect Area => Painter.ToSkia(Place).MapRect(new(0, 0, Image.Width, Image.Height));

    public void Draw(SKCanvas canvas, SKPaint paint)
    {
        (paint.Color, paint.ColorFilter) = (Color, Tint);
        canvas.SetMatrix(Painter.ToSkia(Place));
        canvas.DrawImage(Image, 0, 0, new SKSamplingOptions(Filter), paint);
    }
}
