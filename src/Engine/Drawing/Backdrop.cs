using System.Numerics;
using SkiaSharp;

namespace CoachHop.Engine;

/// <summary>
/// Blurs and darkens everything behind it, so that the player looks at the things in front. The blurred picture is taken when the backdrop
/// appears, and then kept. The backdrop fades in and out with its alpha.
/// </summary>
public sealed class Backdrop : Drawable, IWindowOccluder
{
    SKImage? behind;
    Vector2 windowSize;

    /// <summary>
    /// The colour at the edges of the window. It fades out towards the middle, while <see cref="Drawable.Tint"/> colours the whole window.
    /// </summary>
    public SKColor Rim { get; set; }

    /// <summary>
    /// Whether there is a blurred picture for the window's current size. After a resize, everything behind is drawn once more for a new
    /// picture.
    /// </summary>
    public bool HidesAllBehind => behind != null && windowSize == World.View.Pixels;

    /// <summary>
    /// Replaces another backdrop without a visible change: takes over its blurred picture and its alpha, and makes the other one invisible.
    /// </summary>
    public void TakeOver(Backdrop other)
    {
        behind?.Dispose();
        behind = other.behind;
        windowSize = other.windowSize;
        Alpha = other.Alpha;
        other.behind = null;
        other.Alpha = 0;
    }

    public override void Draw(Painter painter)
    {
        if (painter.IsPreparing || Alpha == 0)
            return;
        if (!HidesAllBehind)
        {
            behind?.Dispose();
            behind = painter.Blur(Tint, Rim);
            windowSize = World.View.Pixels;
        }
        if (behind != null)
            painter.Cover(behind);
    }

    protected override void OnDeactivated()
    {
        behind?.Dispose();
        behind = null;
    }
}
