using SkiaSharp;

namespace CoachHop.Engine;

/// <summary>A picture as a bitmap. Its corner lies at whole pixels from the picture's origin.</summary>
sealed record Baked(SKImage Image, int Left, int Top, float Scale)
{
    public long LastUse { get; set; }
    public long Bytes => Image.Width * 4L * Image.Height;
}

/// <summary>Keeps the bitmaps of all pictures that were drawn lately.</summary>
sealed class Baker
{
    const long Budget = 256L << 20;
    const int LargestSide = 4096;

    readonly Dictionary<(Picture, float), Baked> all = [];
    long frame, bytes;

    public void BeginFrame()
    {
        frame++;
        if (bytes > Budget)
            Clean();
    }

    public Baked? Bake(Picture picture, float scale)
    {
        if (!all.TryGetValue((picture, scale), out var baked))
        {
            if (picture.Bounds.Width <= 0 || picture.Bounds.Height <= 0)
                return null;
            all.Add((picture, scale), baked = Draw(picture, scale));
            bytes += baked.Bytes;
        }
        baked.LastUse = frame;
        return baked;
    }

    static Baked Draw(Picture picture, float scale)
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

    /// <summary>Lets go of what was not seen for the longest time, until a quarter of the room is free.</summary>
    void Clean()
    {
        foreach (var (key, baked) in all.OrderBy(one => one.Value.LastUse).ToList())
        {
            if (bytes <= Budget * 3 / 4 || baked.LastUse >= frame - 1)
                break;
            all.Remove(key);
            bytes -= baked.Bytes;
            baked.Image.Dispose();
        }
    }
}
