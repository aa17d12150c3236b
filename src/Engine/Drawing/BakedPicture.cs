using SkiaSharp;

namespace CoachHop.Engine;

/// <summary>A bitmap of a picture. The bitmap's corner is a whole number of pixels away from the picture's origin.</summary>
sealed class BakedPicture : IDisposable
{
    const int MaxSide = 4096;

    BakedPicture(SKImage image, int left, int top, float scale) => (Image, Left, Top, Scale) = (image, left, top, scale);

    public SKImage Image { get; private set; }
    public int Left { get; }
    public int Top { get; }
    public float Scale { get; }
    public long Bytes => Image.Width * 4L * Image.Height;

    public static BakedPicture Draw(Picture picture, float scale)
    {
        scale = Math.Min(scale, MaxSide / Math.Max(picture.Bounds.Width, picture.Bounds.Height));
        var left = (int)MathF.Floor(picture.Bounds.Left * scale);
        var top = (int)MathF.Floor(picture.Bounds.Top * scale);
        var width = Math.Max(1, (int)MathF.Ceiling(picture.Bounds.Right * scale) - left);
        var height = Math.Max(1, (int)MathF.Ceiling(picture.Bounds.Bottom * scale) - top);
        using var surface = SKSurface.Create(new SKImageInfo(width, height));
        surface.Canvas.Translate(-left, -top);
        surface.Canvas.Scale(scale);
        picture.Draw(surface.Canvas);
        using var pixels = surface.PeekPixels();
        var seen = picture.StretchArea == null ? FindInk(pixels) : new(0, 0, width, height);
        using var cut = pixels.ExtractSubset(seen);
        return new(SKImage.FromPixelCopy(cut), left + seen.Left, top + seen.Top, scale);
    }

    /// <summary>Moves the bitmap to the graphics card, and frees the copy in the computer's memory.</summary>
    public void MoveTo(GRContext gpu)
    {
        if (Image.ToTextureImage(gpu, mipmapped: false, budgeted: false) is not { } there)
            return;
        Image.Dispose();
        Image = there;
    }

    public void Dispose() => Image.Dispose();

    /// <summary>
    /// Finds the part of a bitmap in which something can be seen. The bounds of a picture leave room for the widest blur, and drawing empty
    /// pixels takes as long as drawing others.
    /// </summary>
    static SKRectI FindInk(SKPixmap pixels)
    {
        // The alpha is the highest byte. Nobody sees an alpha of less than 2 of 255.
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
            left = Math.Min(left, first);
            right = Math.Max(right, row.LastIndexOfAnyInRange(faint, uint.MaxValue) + 1);
            (top, bottom) = (Math.Min(top, y), y + 1);
        }
        return right > 0 ? new(left, top, right, bottom) : new(0, 0, 1, 1);
    }
}
