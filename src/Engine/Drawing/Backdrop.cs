using SkiaSharp;

namespace CoachHop.Engine;

/// <summary>
/// Puts everything behind it out of focus and into the shade, so that the eye goes to what lies in front. It keeps the picture of the
/// moment in which it appeared. Its alpha is how far it has come.
/// </summary>
public sealed class Backdrop : Drawn
{
    SKImage? behind;
    SKSizeI window;

    /// <summary>How dark the shade is, from 0 to 1. Its colour is the tint.</summary>
    public float Shade { get; set; } = 0.62f;

    /// <summary>Goes on where another one ends, so that nobody sees the change.</summary>
    public void TakeOver(Backdrop other)
    {
        behind?.Dispose();
        (behind, window, Alpha) = (other.behind, other.window, other.Alpha);
        (other.behind, other.Alpha) = (null, 0);
    }

    public override void Draw(Painter painter)
    {
        if (behind == null || window != painter.Window)
        {
            behind?.Dispose();
            behind = painter.Blur();
            window = painter.Window;
        }
        if (behind != null)
            painter.Cover(behind);
        painter.Fill(Owner.Box!.Area, alpha: Shade);
    }

    protected override void OnSwitchedOff()
    {
        behind?.Dispose();
        behind = null;
    }
}
