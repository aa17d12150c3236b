using SkiaSharp;

namespace CoachHop.Art;

/// <summary>Mixes colours, and draws shapes on a canvas: filled, outlined or as soft shadows.</summary>
public static class Ink
{
    /// <summary>The usual colour of shadows: a deep blue, which looks friendlier than black.</summary>
    public static readonly SKColor Shade = new(0xFF1B2350);

    public static SKColor Mix(SKColor a, SKColor b, float share)
    {
        return new(Between(a.Red, b.Red), Between(a.Green, b.Green), Between(a.Blue, b.Blue), Between(a.Alpha, b.Alpha));

        byte Between(byte from, byte to) => (byte)(from + (to - from) * share);
    }

    public static SKColor Fade(this SKColor color, float alpha) => color.WithAlpha((byte)Math.Clamp(color.Alpha * alpha, 0, 255));

    /// <summary>The colour as it looks in coloured light; white light changes nothing.</summary>
    public static SKColor LitBy(this SKColor color, SKColor light) => new((byte)(color.Red * light.Red / 255),
        (byte)(color.Green * light.Green / 255), (byte)(color.Blue * light.Blue / 255), color.Alpha);

    public static void Fill(this SKCanvas canvas, SKPath shape, SKColor color)
    {
        using var paint = new SKPaint { IsAntialias = true, Color = color };
        canvas.DrawPath(shape, paint);
    }

    /// <summary>
    /// Fills a shape with a vertical gradient. The colour changes between the heights <paramref name="from"/> and <paramref name="to"/>,
    /// where 0 is the top of the shape and 1 its bottom.
    /// </summary>
    public static void Fill(this SKCanvas canvas, SKPath shape, SKColor above, SKColor below, float from = 0, float to = 1)
    {
        var box = shape.TightBounds;
        using var shader = SKShader.CreateLinearGradient(new(0, box.Top), new(0, box.Bottom), [above, below], [from, to],
            SKShaderTileMode.Clamp);
        using var paint = new SKPaint { IsAntialias = true, Shader = shader };
        canvas.DrawPath(shape, paint);
    }

    /// <summary>
    /// Fills a shape with a round gradient, which begins at a point with the inner colour. Beyond the radius, the shape has the outer
    /// colour.
    /// </summary>
    public static void Glow(this SKCanvas canvas, SKPath shape, SKPoint middle, float radius, SKColor inner, SKColor outer)
    {
        using var shader = SKShader.CreateRadialGradient(middle, radius, [inner, outer], SKShaderTileMode.Clamp);
        using var paint = new SKPaint { IsAntialias = true, Shader = shader };
        canvas.DrawPath(shape, paint);
    }

    public static void Line(this SKCanvas canvas, SKPath shape, SKColor color, float width)
    {
        using var paint = Pen(width);
        paint.Color = color;
        canvas.DrawPath(shape, paint);
    }

    /// <summary>Draws the outline of a shape with a vertical gradient, like light that falls on a rim.</summary>
    public static void Line(this SKCanvas canvas, SKPath shape, SKColor above, SKColor below, float width)
    {
        var box = shape.TightBounds;
        using var shader = SKShader.CreateLinearGradient(new(0, box.Top), new(0, box.Bottom), [above, below], SKShaderTileMode.Clamp);
        using var paint = Pen(width);
        paint.Shader = shader;
        canvas.DrawPath(shape, paint);
    }

    public static void Shadow(this SKCanvas canvas, SKPath shape, float blur, float drop, float alpha = 0.35f, SKColor? color = null)
    {
        using var filter = SKMaskFilter.CreateBlur(SKBlurStyle.Normal, blur / 2);
        using var paint = new SKPaint { IsAntialias = true, Color = (color ?? Shade).Fade(alpha), MaskFilter = filter };
        canvas.Save();
        canvas.Translate(0, drop);
        canvas.DrawPath(shape, paint);
        canvas.Restore();
    }

    /// <summary>Clips a drawing to a shape.</summary>
    public static void Inside(this SKCanvas canvas, SKPath shape, Action draw)
    {
        canvas.Save();
        canvas.ClipPath(shape, SKClipOperation.Intersect, true);
        draw();
        canvas.Restore();
    }

    /// <summary>Draws with the canvas moved, turned by an angle in degrees, and scaled.</summary>
    public static void At(this SKCanvas canvas, float x, float y, Action draw, float turn = 0, float scale = 1)
    {
        canvas.Save();
        canvas.Translate(x, y);
        canvas.RotateDegrees(turn);
        canvas.Scale(scale);
        draw();
        canvas.Restore();
    }

    internal static SKPaint Pen(float width) => new()
    {
        IsAntialias = true, IsStroke = true, StrokeWidth = width, StrokeCap = SKStrokeCap.Round, StrokeJoin = SKStrokeJoin.Round,
    };
}
