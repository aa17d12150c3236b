using System.Numerics;

namespace CoachHop.Engine;

/// <summary>
/// Places the canvas of 1080 × 1920 units in the window: as large as fits, in the middle, never stretched. Canvas points have their origin
/// in the middle and y up; pixels begin at the top left corner. A strip at the lower edge of the window can be kept free, for example for
/// an advertisement. All scenes then end above the strip, without knowing of it.
/// </summary>
public sealed class View
{
    public const float Width = 1080, Height = 1920;

    /// <summary>The window's size in pixels.</summary>
    public Vector2 Pixels { get; private set; } = new(540, 960);

    /// <summary>Pixels for each canvas unit.</summary>
    public float Scale { get; private set; } = 0.5f;

    /// <summary>
    /// Width of the strip at each side of the window that the screen itself hides, for example with a notch, in canvas units.
    /// </summary>
    public (float Left, float Top, float Right, float Bottom) ScreenMargins { get; set; }

    /// <summary>
    /// The window's size in canvas units, without the strip that is kept free at its lower edge. It is never smaller than the canvas.
    /// </summary>
    public Vector2 Size => Room / Scale;

    /// <summary>Whether the window is wider than high, without the strip that is kept free at its lower edge.</summary>
    public bool IsWide => Room.X > Room.Y;

    /// <summary>The part of the window's height, from 0 to 1, that is kept free at its lower edge.</summary>
    public float FreeBottomShare
    {
        get;
        set
        {
            if (field == value)
                return;
            field = value;
            Fit();
        }
    }

    /// <summary>The window's size in pixels, without the strip that is kept free at its lower edge.</summary>
    Vector2 Room => Pixels * new Vector2(1, 1 - FreeBottomShare);

    /// <summary>
    /// Takes over the window's new size in pixels. A size without area is ignored, because some systems report one for a minimised window.
    /// </summary>
    public void Resize(int width, int height)
    {
        if (width <= 0 || height <= 0)
            return;
        Pixels = new(width, height);
        Fit();
    }

    public Vector2 ToCanvas(Vector2 pixel) => new((pixel.X - Room.X / 2) / Scale, (Room.Y / 2 - pixel.Y) / Scale);

    public Vector2 ToPixel(Vector2 canvas) => new(Room.X / 2 + canvas.X * Scale, Room.Y / 2 - canvas.Y * Scale);

    void Fit() => Scale = Math.Min(Room.X / Width, Room.Y / Height);
}
