using SkiaSharp;

namespace CoachHop.Desktop;

/// <summary>The surface of a window. In each frame, a picture is drawn on a canvas that has the window's size in pixels.</summary>
abstract class Surface : IDisposable
{
    SKSurface? picture;
    SKSizeI size;

    /// <summary>Returns the canvas for the next picture. It may still contain an earlier one.</summary>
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
