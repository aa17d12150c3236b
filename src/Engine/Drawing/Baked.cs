using SkiaSharp;

namespace CoachHop.Engine;

/// <summary>A picture as a bitmap. Its corner lies at whole pixels from the picture's origin.</summary>
sealed class Baked : IDisposable
{
    const int LargestSide = 4096;

    Baked(SKImage image, int left, int top, float scale) => (Image, Left, Top, Scale) = (image, left, top, scale);

    public SKImage Image { get; private set; }
    public int Left { get; }
    public int Top { get; }
    public float Scale { get; }
    public long Bytes => Image.Width * 4L * Image.Height;

    public static Baked Draw(Picture picture, float scale)
    {
        scale = Math.Min(scale, LargestSide / Math.Max(picture.Bounds.Width, picture.Bounds.Height));
        var left = (int)MathF.Floor(picture.Bounds.Left * scale);
        var top = (int)MathF.Floor(picture.Bounds.Top * scale);
        var width = Math.Max(1, (int)MathF.Ceiling(picture.Bounds.Right * scale) - left);
        var height = Math.Max(1, (int)MathF.Ceiling(picture.Bounds.Bottom * scale) - top);
        using var surface = SKSurface.Create(new SKImageInfo(width, height));
        surface.Canvas.Translate(-left, -top);
        surface.Canvas.Scale(scale);
        picture.Draw(surface.Canvas);
        using var pixels = surface.PeekPixels();
        var seen = picture.Middle == null ? FindInk(pixels) : new(0, 0, width, height);
        using var cut = pixels.ExtractSubset(seen);
        return new(SKImage.FromPixelCopy(cut), left + seen.Left, top + seen.Top, scale);
    }

    /// <summary>Brings it to the graphics card, where it needs no second copy.</summary>
    public void MoveTo(GRContext card)
    {
        if (Image.ToTextureImage(card, mipmapped: false, budgeted: false) is not { } there)
            return;
        Image.Dispose();
        Image = there;
    }

    public void Dispose() => Image.Dispose();

    /// <summary>
    /// The part in which something can be seen. Bounds leave room for the widest blur, and empty pixels cost as much as others.
    /// </summary>
    static SKRectI FindInk(SKPixmap pixels)
    {
        // The alpha is the highest byte; less than 2 of 255 nobody sees.
        const uint faint = 0x02000000;
        var (width, height) = (pixels.Width, pixels.Height);
        var all = pixels.GetPixelSpan<uint>();
        var (left, top, right, bottom) = (width, height, 0, 0);
        for (var y = 0; y < height; y++)
        {
            var row = all.Slice(y * width, width);
            var first = row.IndexOfAnyInRange(faint, uint.MaxValue);
            if (first < 0)
                continue;
            (left, right) = (Math.Min(left, first), Math.Max(right, row.LastIndexOfAnyInRange(faint, uint.MaxValue) + 1));
            (top, bottom) = (Math.Min(top, y), y + 1);
        }
        return right > 0 ? new(left, top, right, bottom) : new(0, 0, 1, 1);
    }
}
