using CoachHop.Engine;
using SkiaSharp;

namespace CoachHop.Art;

/// <summary>The usual styles and colours of texts.</summary>
public static class TextStyles
{
    /// <summary>The usual text colour on cream.</summary>
    public static readonly SKColor Brown = new(0xFF5B3A1E);

    /// <summary>The text colour on cream for less important words.</summary>
    public static readonly SKColor Pale = new(0xFF8A6E4E);

    /// <summary>The text colour on navy for less important words.</summary>
    public static readonly SKColor PaleOnNavy = new(0xFFC3CEFF);

    /// <summary>The text colour on cream for numbers and words that should stand out.</summary>
    public static readonly SKColor Strong = new(0xFFC25A00);

    /// <summary>White letters for a coloured ground, with an outline in a darker shade of that colour.</summary>
    public static TextStyle On(Tone tone, float size) => new(size, SKColors.White) { Outline = tone.Deep, MinSize = size * 0.5f };

    /// <summary>Golden letters, above all for prizes.</summary>
    public static TextStyle Prize(float size) => new(size, Tone.Yellow.Light)
    {
        ColorBelow = Tone.Orange.Main, Outline = new SKColor(0xFF8A3A00), MinSize = size * 0.5f,
    };

    /// <summary>Letters without an outline. If no colour is given, they are brown, for a cream or white ground.</summary>
    public static TextStyle Plain(float size, SKColor? color = null) => new(size, color ?? Brown) { MinSize = size * 0.5f };
}
