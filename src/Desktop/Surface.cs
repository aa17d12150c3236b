using SkiaSharp;

namespace CoachHop.Desktop;

/// <summary>What a window shows: one picture a frame, drawn on a canvas of the window's size in pixels.</summary>
abstract class Surface : IDisposable
{
    SKSurface? picture;
    SKSizeI size;

    /// <summary>The canvas for the next picture. It keeps what an earlier frame left there.</summary>
    public SKCanvas Begin(int width, int height)
    {
        if (picture == null || size != new SKSizeI(width, height))
        {
            picture?.Dispose();
            picture = null;
            size = new SKSizeI(width, height);
            picture = Create(width, height);
        }
        return picture.Canvas;
    }

    /// <summary>Brings the picture to the screen, and waits for the screen's next refresh where the system does that.</summary>
    public void Show() => Show(picture!);

    public virtual void Dispose() => picture?.Dispose();

    protected abstract SKSurface Create(int width, int height);
    protected abstract void Show(SKSurface picture);
}
