using System.Numerics;
using SkiaSharp;

namespace CoachHop.Engine;

// Blurs everything that is already drawn.
partial class Painter
{
    /// <summary>Height of the blurred picture in pixels. Most of the blur comes from drawing it so small.</summary>
    const int BlurredHeight = 192;

    const float BlurSigma = 1.6f;

    /// <summary>The window's size in pixels.</summary>
    internal SKSizeI WindowSize { get; private set; }

    /// <summary>
    /// Returns a blurred picture of all that this frame has drawn so far, tinted with <paramref name="light"/>, and with the colour
    /// <paramref name="rim"/> over its edges. It stays on the graphics card, if there is one. Null if the canvas can't be read.
    /// </summary>
    internal SKImage? Blur(SKColor light, SKColor rim)
    {
        using var sharp = DirectCanvas.Surface?.Snapshot();
        if (sharp == null)
            return null;
        var scale = (float)BlurredHeight / sharp.Height;
        var size = new SKImageInfo(Math.Max(1, (int)(sharp.Width * scale)), BlurredHeight);
        using var small = canvas.Context is { } card ? SKSurface.Create(card, true, size) : SKSurface.Create(size);
        using var filter = SKImageFilter.CreateBlur(BlurSigma, BlurSigma, SKShaderTileMode.Clamp);
        using var blur = new SKPaint { ImageFilter = filter, ColorFilter = Filter(light) };
        small.Canvas.DrawImage(sharp, size.Rect, new SKSamplingOptions(SKFilterMode.Linear, SKMipmapMode.Linear), blur);
        using var paint = new SKPaint();
        var middle = new SKPoint(size.Width / 2f, size.Height / 2f);
        var distanceToCorner = new Vector2(size.Width, size.Height).Length() / 2;
        paint.Shader = SKShader.CreateRadialGradient(middle, distanceToCorner, [rim.WithAlpha(0), rim], SKShaderTileMode.Clamp);
        small.Canvas.DrawRect(size.Rect, paint);
        return small.Snapshot();
    }

    /// <summary>Draws a picture over the whole window.</summary>
    internal void Cover(SKImage picture)
    {
        var canvas = DirectCanvas;
        canvas.ResetMatrix();
        paint.Color = SKColors.White.WithAlpha((byte)(255 * Alpha));
        paint.ColorFilter = null;
        canvas.DrawImage(picture, new SKRect(0, 0, WindowSize.Width, WindowSize.Height), new SKSamplingOptions(SKFilterMode.Linear), paint);
    }
}
