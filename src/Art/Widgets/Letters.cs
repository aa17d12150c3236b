using CoachHop.Engine;
using SkiaSharp;

namespace CoachHop.Art;

/// <summary>The few ways in which the game writes.</summary>
public static class Letters
{
    /// <summary>The colour of letters on cream.</summary>
    public static readonly SKColor Brown = new(0xFF5B3A1E);

    /// <summary>The colour of what matters less.</summary>
    public static readonly SKColor Pale = new(0xFF8A6E4E);

    /// <summary>The same on navy.</summary>
    public static readonly SKColor PaleOnNavy = new(0xFFC3CEFF);

    /// <summary>The colour of a number that counts, between brown letters.</summary>
    public static readonly SKColor Strong = new(0xFFC25A00);

    /// <summary>White letters on a coloured ground, with an outline of the ground's deepest shade.</summary>
    public static TextStyle On(Tone tone, float size) => new(size, SKColors.White) { Outline = tone.Deep, SmallestSize = size * 0.5f };

    /// <summary>Golden letters for everything that is won.</summary>
    public static TextStyle Prize(float size) => new(size, Tone.Yellow.Light)
    {
        ColorBelow = Tone.Orange.Main, Outline = new SKColor(0xFF8A3A00), SmallestSize = size * 0.5f,
    };

    /// <summary>Letters on cream or white.</summary>
    public static TextStyle Plain(float size, SKColor? color = null) => new(size, color ?? Brown) { SmallestSize = size * 0.5f };
}
