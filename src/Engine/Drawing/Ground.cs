using SkiaSharp;

namespace CoachHop.Engine;

/// <summary>
/// What a frame draws first is large and rests for the most part: land, road, vehicle. Once it has stayed the same for a while, it is kept
/// as one picture, which is copied faster than many that cover each other are drawn.
/// </summary>
sealed class Ground : IDisposable
{
    /// <summary>Frames for which it has to be the same.</summary>
    const int Lasts = 30;

    /// <summary>
    /// Parts of the window. Small things save little and change often, so the ground ends with the last large one. It must cover the window
    /// more than once to be worth a picture.
    /// </summary>
    const float Large = 0.05f, Worth = 1.3f;

    readonly SKPaint paint = new() { IsAntialias = true };
    List<Stamp> stamps = [], before = [];
    SKCanvas canvas = null!;
    SKImage? kept;
    SKSizeI window;
    SKColor background;

    /// <summary>How many stamps the kept picture shows.</summary>
    int held;

    /// <summary>How many are as in the last frame, and were so in the last <see cref="frames"/> frames.</summary>
    int same, steady;

    int frames;
    bool isOpen;

    /// <param name="on">The window.</param>
    /// <param name="background">The colour that fills it.</param>
    /// <param name="isOpen">Whether anything is kept.</param>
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

    /// <summary>Notes what is drawn next.</summary>
    /// <returns>Whether that is done: the kept picture shows it.</returns>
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

    /// <summary>From now on this frame draws what can't be compared.</summary>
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

    /// <summary>Something has changed: everything so far is drawn one by one after all.</summary>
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

    /// <summary>How many of the steady stamps are worth keeping, and how often they cover the window.</summary>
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
