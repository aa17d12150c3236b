using SkiaSharp;

namespace CoachHop.Engine;

/// <summary>
/// Saves time when drawing the things that are below all others, such as the land, the road and the vehicle. These are large and rarely
/// move. Once they have stayed the same for a while, their bitmaps are combined into one picture, because copying one picture is faster
/// than drawing many that cover each other.
/// </summary>
sealed class StaticLayer : IDisposable
{
    /// <summary>Number of frames for which the bitmaps drawn first must stay the same before they are combined into one picture.</summary>
    const int FramesUntilCombined = 30;

    /// <summary>
    /// Both are areas, as parts of the window's area. <see cref="MinLastArea"/>: The last bitmap in the combined picture must be larger
    /// than this, because smaller ones save little time and change often. <see cref="MinTotalArea"/>: Bitmaps are combined only if their
    /// areas add up to more than this.
    /// </summary>
    const float MinLastArea = 0.05f, MinTotalArea = 1.3f;

    readonly SKPaint paint = new() { IsAntialias = true };
    List<Stamp> stamps = [], lastStamps = [];
    SKCanvas canvas = null!;
    SKImage? combinedPicture;
    SKSizeI windowSize;
    SKColor background;

    /// <summary>Number of bitmaps that the combined picture contains.</summary>
    int combinedCount;

    /// <summary>
    /// <see cref="sameCount"/>: How many bitmaps at the beginning of this frame are drawn exactly as in the last frame.
    /// <see cref="steadyCount"/>: The lowest such number in the last <see cref="frames"/> frames.
    /// </summary>
    int sameCount, steadyCount;

    int frames;
    bool isOpen;

    /// <param name="on">The window's canvas.</param>
    /// <param name="background">The colour that fills the window before anything is drawn.</param>
    /// <param name="isOpen">Whether bitmaps may be combined into one picture. Otherwise, this frame draws each of them separately.</param>
    public void Begin(SKCanvas on, SKColor background, bool isOpen)
    {
        canvas = on;
        this.isOpen = isOpen;
        sameCount = 0;
        (stamps, lastStamps) = (lastStamps, stamps);
        stamps.Clear();
        var size = on.DeviceClipBounds.Size;
        if ((size, background) != (windowSize, this.background))
            Drop();
        windowSize = size;
        this.background = background;
    }

    /// <summary>Records the next bitmap that the frame draws.</summary>
    /// <returns>Whether the combined picture contains the bitmap, so that the caller needn't draw it.</returns>
    public bool TrySkip(in Stamp stamp)
    {
        if (!isOpen)
            return false;
        var isSame = sameCount == stamps.Count && sameCount < lastStamps.Count && stamp == lastStamps[sameCount];
        if (!isSame && stamps.Count < combinedCount)
            Unfold();
        stamps.Add(stamp);
        if (isSame)
            sameCount++;
        if (stamps.Count > combinedCount)
            return false;
        if (stamps.Count == combinedCount)
        {
            canvas.ResetMatrix();
            canvas.DrawImage(combinedPicture, 0, 0, SKSamplingOptions.Default);
        }
        return true;
    }

    /// <summary>
    /// Ends the part of this frame that can be combined into one picture. Call this before drawing anything that isn't recorded as a
    /// <see cref="Stamp"/>, because it can't be compared with the last frame.
    /// </summary>
    public void Close()
    {
        if (isOpen && stamps.Count < combinedCount)
            Unfold();
        isOpen = false;
    }

    public void End()
    {
        Close();
        steadyCount = frames == 0 ? sameCount : Math.Min(steadyCount, sameCount);
        frames++;
        if (frames < FramesUntilCombined)
            return;
        frames = 0;
        var (count, area) = Measure();
        if (count > combinedCount && area > MinTotalArea)
            Combine(count);
    }

    public void Dispose()
    {
        Drop();
        paint.Dispose();
    }

    /// <summary>Draws all bitmaps recorded so far one by one and frees the combined picture, because this frame differs from it.</summary>
    void Unfold()
    {
        foreach (var stamp in stamps)
            stamp.Draw(canvas, paint);
        Drop();
    }

    void Drop()
    {
        combinedPicture?.Dispose();
        combinedPicture = null;
        combinedCount = 0;
        frames = 0;
    }

    /// <summary>Returns how many of the unchanged bitmaps to combine, and the sum of their areas as a part of the window's area.</summary>
    (int Count, float Area) Measure()
    {
        var count = 0;
        var area = 0f;
        var sum = 0f;
        for (var i = 0; i < steadyCount; i++)
        {
            var seen = SKRect.Intersect(stamps[i].Area, new(0, 0, windowSize.Width, windowSize.Height));
            var part = seen.Width * seen.Height / windowSize.Width / windowSize.Height;
            sum += part;
            if (part > MinLastArea)
                (count, area) = (i + 1, sum);
        }
        return (count, area);
    }

    void Combine(int count)
    {
        Drop();
        var size = new SKImageInfo(windowSize.Width, windowSize.Height, SKImageInfo.PlatformColorType, SKAlphaType.Opaque);
        using var surface = canvas.Context is { } card ? SKSurface.Create(card, true, size) : SKSurface.Create(size);
        if (surface == null)
            return;
        surface.Canvas.Clear(background);
        for (var i = 0; i < count; i++)
            stamps[i].Draw(surface.Canvas, paint);
        combinedPicture = surface.Snapshot();
        combinedCount = count;
    }
}
