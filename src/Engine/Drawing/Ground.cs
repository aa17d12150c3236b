using SkiaSharp;

namespace CoachHop.Engine;

/// <summary>
/// Saves time when drawing the lowest things of a frame. These are large and mostly still: land, road, vehicle. Once they have stayed the
/// same for a while, they are kept as one picture, because copying that is faster than drawing many pictures that cover each other.
/// </summary>
sealed class Ground : IDisposable
{
    /// <summary>Frames for which the first <see cref="Stamp"/>s must stay the same before they are kept as one picture.</summary>
    const int Lasts = 30;

    /// <summary>
    /// Areas as parts of the window. The ground ends with the last stamp that is larger than <see cref="Large"/>, because smaller ones save
    /// little and change often. Keeping a picture is worth while if its stamps together are larger than <see cref="Worth"/>.
    /// </summary>
    const float Large = 0.05f, Worth = 1.3f;

    readonly SKPaint paint = new() { IsAntialias = true };
    List<Stamp> stamps = [], before = [];
    SKCanvas canvas = null!;
    SKImage? kept;
    SKSizeI window;
    SKColor background;

    /// <summary>Number of stamps that the kept picture shows.</summary>
    int held;

    /// <summary>
    /// <see cref="same"/> counts the first stamps of this frame that are equal to those of the last frame. <see cref="steady"/> is the
    /// lowest such number in the last <see cref="frames"/> frames.
    /// </summary>
    int same, steady;

    int frames;
    bool isOpen;

    /// <param name="on">The window's canvas.</param>
    /// <param name="background">The colour that fills the window before anything is drawn.</param>
    /// <param name="isOpen">Whether stamps may be kept as one picture. Otherwise, each stamp of this frame is drawn on its own.</param>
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

    /// <summary>Notes the next stamp of the frame.</summary>
    /// <returns>Whether the kept picture shows the stamp, so that the caller needn't draw it.</returns>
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
    /// Ends the ground for this frame. Call this before drawing anything without a stamp, because that can't be compared with the last
    /// frame.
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

    /// <summary>Draws all stamps so far one by one and drops the kept picture, because the frame differs from it.</summary>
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

    /// <summary>Returns how many of the steady stamps are worth keeping, and the sum of their areas as a part of the window.</summary>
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
