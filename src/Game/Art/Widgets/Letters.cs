using CoachHop.Engine;
using SkiaSharp;

namespace CoachHop.Game.Art;

/// <summary>The few ways in which the game writes.</summary>
public static class Letters
{
    /// <summary>The colour of letters on cream.</summary>
    public static readonly SKColor Brown = new(0xFF5B3A1E);

    /// <summary>The colour of what matters less.</summary>
    public static readonly SKColor Pale = new(0xFFA98C6B);

    /// <summary>White letters on a coloured ground, with an outline of the ground's deepest shade.</summary>
    public static TextStyle On(Tone tone, float size) => new(size, SKColors.White) { Outline = tone.Deep, SmallestSize = size * 0.5f };

    /// <summary>Letters on cream or white.</summary>
    public static TextStyle Plain(float size, SKColor? color = null) => new(size, color ?? Brown) { SmallestSize = size * 0.5f };
}
