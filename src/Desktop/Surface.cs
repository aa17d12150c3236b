using SkiaSharp;

namespace CoachHop.Desktop;

/// <summary>Shows pictures in a window. Each frame is drawn on a canvas that has the window's size in pixels.</summary>
abstract class Surface : IDisposable
{
    SKSurface? picture;
    SKSizeI size;

    /// <summary>Returns the canvas for the next picture. An earlier picture may still be on it.</summary>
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

    /// <summary>Shows the picture in the window. Where the system supports that, this waits for the next refresh of the screen.</summary>
    public void Show() => Show(picture!);

    public virtual void Dispose() => picture?.Dispose();

    protected abstract SKSurface Create(int width, int height);
    protected abstract void Show(SKSurface picture);
}
