using System.Numerics;

namespace CoachHop.Engine;

/// <summary>
/// How the canvas of 1080 × 1920 units lies in the window: as large as fits, in the middle, never stretched. Canvas points have their
/// origin in the middle and y up; pixels begin at the top left corner. The window's lower edge can be kept free for something else: then
/// all scenes end above that, and none has to know.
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

    /// <summary>The window in canvas units, without what is kept free; never smaller than the canvas.</summary>
    public Vector2 Size => Room / Scale;

    /// <summary>The window is wider than high.</summary>
    public bool IsWide => Room.X > Room.Y;

    /// <summary>The part of the window's height, from 0 to 1, that is kept free at its lower edge.</summary>
    public float FreeBelow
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

    /// <summary>What lies above the part that is kept free.</summary>
    Vector2 Room => Pixels * new Vector2(1, 1 - FreeBelow);

    /// <summary>A window without area, as some systems report it for a minimised one, changes nothing.</summary>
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
