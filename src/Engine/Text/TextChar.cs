using System.Text;
using SkiaSharp;

namespace CoachHop.Engine;

/// <summary>One character of a laid out text. It can be moved, turned, sized and coloured on its own.</summary>
public sealed class TextChar
{
    internal Glyph Glyph = null!;
    internal float Size;
    internal SKColor? TaggedColor;

    /// <summary>The character's tilt on a curved line, in degrees.</summary>
    internal float Lean;

    public Rune Rune { get; internal init; }
    public int Line { get; internal init; }

    /// <summary>
    /// The character's position before <see cref="Offset"/> moves it: the middle of its width on the base line, relative to the box's top
    /// left corner.
    /// </summary>
    public SKPoint BasePosition { get; internal set; }

    public float Width { get; internal init; }

    public SKPoint Offset { get; set; }

    /// <summary>How far the character is turned clockwise around its middle, in degrees.</summary>
    public float Angle { get; set; }

    public float Scale { get; set; } = 1;
    public float Alpha { get; set; } = 1;

    /// <summary>The character's own colour, set by a tag or by code; null means the colour of the text.</summary>
    public SKColor? Color { get; set; }

    internal bool IsHidden => Alpha <= 0 || Scale <= 0;
    internal bool IsChanged => Offset != default || Angle != 0 || Scale != 1 || Alpha != 1 || Color != TaggedColor;

    internal SKMatrix Matrix
    {
        get
        {
            var scale = Size / 1000 * Scale;
            var rise = Size * Typeface.CapHeight / 2;
            var place = SKMatrix.CreateTranslation(-Glyph.Width / 2, rise * 1000 / Size).PostConcat(SKMatrix.CreateScale(scale, scale));
            if (Angle + Lean != 0)
                place = place.PostConcat(SKMatrix.CreateRotationDegrees(Angle + Lean));
            return place.PostConcat(SKMatrix.CreateTranslation(BasePosition.X + Offset.X, BasePosition.Y + Offset.Y - rise));
        }
    }
}
