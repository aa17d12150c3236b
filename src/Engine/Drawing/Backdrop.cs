using System.Numerics;
using SkiaSharp;

namespace CoachHop.Engine;

/// <summary>
/// Puts everything behind it out of focus and into the shade, so that the eye goes to what lies in front. It keeps the picture of the
/// moment in which it appeared. Its alpha is how far it has come.
/// </summary>
public sealed class Backdrop : Drawable, IVeil
{
    SKImage? behind;
    Vector2 window;

    /// <summary>Lies over the rim of the window and fades towards its middle. The tint is for all of it.</summary>
    public SKColor Rim { get; set; }

    /// <summary>A window of another size has to be seen once more.</summary>
    public bool HidesAllBehind => behind != null && window == World.View.Pixels;

    /// <summary>Goes on where another one ends, so that nobody sees the change.</summary>
    public void TakeOver(Backdrop other)
    {
        behind?.Dispose();
        (behind, window, Alpha) = (other.behind, other.window, other.Alpha);
        (other.behind, other.Alpha) = (null, 0);
    }

    public override void Draw(Painter painter)
    {
        if (painter.IsLooking || Alpha == 0)
            return;
        if (!HidesAllBehind)
        {
            behind?.Dispose();
            behind = painter.Blur(Tint, Rim);
            window = World.View.Pixels;
        }
        if (behind != null)
            painter.Cover(behind);
    }

    protected override void OnSwitchedOff()
    {
        behind?.Dispose();
        behind = null;
    }
}
