using SkiaSharp;

namespace CoachHop.Engine;

/// <summary>
/// Saves time when drawing the things that are below all others, such as the land, the road and the vehicle. These are large and rarely
/// move. Once they have stayed the same for a while, their bitmaps are combined into one picture, because copying one picture is faster
/// than drawing many that cover each other.
/// </summary>
sealed class Ground : IDisposable
{
    /// <summary>Number of frames for which the bitmaps drawn first must stay the same before they are combined into one picture.</summary>
    const int Lasts = 30;

    /// <summary>
    /// Both are areas, as parts of the window's area. <see cref="Large"/>: The last bitmap in the combined picture must be larger than
    /// this, because smaller ones save little time and change often. <see cref="Worth"/>: Bitmaps are combined only if their areas add up
    /// to more than this.
    /// </summary>
    const float Large = 0.05f, Worth = 1.3f;

    readonly SKPaint paint = new() { IsAntialias = true };
    List<Stamp> stamps = [], before = [];
    SKCanvas canvas = null!;
    SKImage? kept;
    SKSizeI window;
    SKColor background;

    /// <summary>Number of bitmaps that the combined picture contains.</summary>
    int held;

    /// <summary>
    /// <see cref="same"/>: How many bitmaps at the beginning of this frame are drawn exactly as in the last frame. <see cref="steady"/>:
    /// The lowest such number in the last <see cref="frames"/> frames.
    /// </summary>
    int same, steady;

    int frames;
    bool isOpen;

    /// <param name="on">The window's canvas.</param>
    /// <param name="background">The colour that fills the window before anything is drawn.</param>
    /// <param name="isOpen">Whether bitmaps may be combined into one picture. Otherwise, this frame draws each of them separately.</param>
    public void Begin(SKCanvas on, SKColor background, bool isOpen)
    {
        (canvas, this.isOpen, same) = (on, isOpen, 0);
        (stamps, before) = (before, stamps);
        stamps.Clear();
        var size = on.DeviceClipBounds.Size;
        if ((size, background) != (window, this.background))
            Drop();
        (window, this.background) = (size, background);
    }

    /// <summary>Records the next bitmap that the frame draws.</summary>
    /// <returns>Whether the combined picture contains the bitmap, so that the caller needn't draw it.</returns>
    public bool Shows(in Stamp stamp)
    {
        if (!isOpen)
            return false;
        var isSame = same == stamps.Count && same < before.Count && stamp == before[same];
        if (!isSame && stamps.Count < held)
            Unfold();
        stamps.Add(stamp);
        if (isSame)
            same++;
        if (stamps.Count > held)
            return false;
        if (stamps.Count == held)
        {
            canvas.ResetMatrix();
            canvas.DrawImage(kept, 0, 0, SKSamplingOptions.Default);
        }
        return true;
    }

    /// <summary>
    /// Ends the part of this frame that can be combined into one picture. Call this before drawing anything that isn't recorded as a
    /// <see cref="Stamp"/>, because it can't be compared with the last frame.
    /// </summary>
    public void Close()
    {
        if (isOpen && stamps.Count < held)
            Unfold();
        isOpen = false;
    }

    public void End()
    {
        Close();
        steady = frames == 0 ? same : Math.Min(steady, same);
        if (++frames < Lasts)
            return;
        frames = 0;
        var (count, area) = Measure();
        if (count > held && area > Worth)
            Keep(count);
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
        kept?.Dispose();
        (kept, held, frames) = (null, 0, 0);
    }

    /// <summary>Returns how many of the unchanged bitmaps to combine, and the sum of their areas as a part of the window's area.</summary>
    (int Count, float Area) Measure()
    {
        var (count, area, sum) = (0, 0f, 0f);
        for (var i = 0; i < steady; i++)
        {
            var seen = SKRect.Intersect(stamps[i].Area, new(0, 0, window.Width, window.Height));
            var part = seen.Width * seen.Height / window.Width / window.Height;
            sum += part;
            if (part > Large)
                (count, area) = (i + 1, sum);
        }
        return (count, area);
    }

    void Keep(int count)
    {
        Drop();
        var size = new SKImageInfo(window.Width, window.Height, SKImageInfo.PlatformColorType, SKAlphaType.Opaque);
        using var surface = canvas.Context is { } card ? SKSurface.Create(card, true, size) : SKSurface.Create(size);
        if (surface == null)
            return;
        surface.Canvas.Clear(background);
        for (var i = 0; i < count; i++)
            stamps[i].Draw(surface.Canvas, paint);
        (kept, held) = (surface.Snapshot(), count);
    }
}
