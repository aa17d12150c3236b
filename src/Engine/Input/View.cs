using System.Numerics;

namespace CoachHop.Engine;

/// <summary>
/// How the canvas of 1080 × 1920 units lies in the window: as large as fits, in the middle, never stretched. Canvas points have their
/// origin in the middle and y up; pixels begin at the top left corner.
/// </summary>
public sealed class View
{
    public const float Width = 1080, Height = 1920;

    /// <summary>The window's size in pixels.</summary>
    public Vector2 Pixels { get; private set; } = new(540, 960);

    /// <summary>Pixels for a canvas unit.</summary>
    public float Scale { get; private set; } = 0.5f;

    /// <summary>What a screen hides of the canvas at each side, in canvas units.</summary>
    public (float Left, float Top, float Right, float Bottom) Hidden { get; set; }

    /// <summary>The whole window in canvas units; never smaller than the canvas.</summary>
    public Vector2 Size => Pixels / Scale;

    /// <summary>A window without area, as some systems report it for a minimised one, changes nothing.</summary>
    public void Resize(int width, int height)
    {
        if (width <= 0 || height <= 0)
            return;
        Pixels = new(width, height);
        Scale = Math.Min(width / Width, height / Height);
    }

    public Vector2 ToCanvas(Vector2 pixel) => new((pixel.X - Pixels.X / 2) / Scale, (Pixels.Y / 2 - pixel.Y) / Scale);

    public Vector2 ToPixel(Vector2 canvas) => new(Pixels.X / 2 + canvas.X * Scale, Pixels.Y / 2 - canvas.Y * Scale);
}
