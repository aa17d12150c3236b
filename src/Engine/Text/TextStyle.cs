using SkiaSharp;

namespace CoachHop.Engine;

public enum TextAlign
{
    Start,
    Middle,
    End,
}

/// <summary>How a text is set and painted. Widths of outline and edge are parts of the text size.</summary>
public sealed record TextStyle(float Size, SKColor Color)
{
    /// <summary>Colour at the foot of the letters when they are painted as a gradient from <see cref="Color"/>.</summary>
    public SKColor? ColorBelow { get; init; }

    /// <summary>Colour at the right end of a line when it is painted as a gradient from <see cref="Color"/> on the left.</summary>
    public SKColor? ColorRight { get; init; }

    /// <summary>
    /// Radius of a circle along which every line is bent, as on an arched ribbon. The middle of a line stays where it is.
    /// </summary>
    public float? Arch { get; init; }

    public SKColor? Outline { get; init; }
    public float OutlineWidth { get; init; } = 0.074f;

    /// <summary>How far the outline reaches further down, like the edge of a thick plate.</summary>
    public float Edge { get; init; } = 0.055f;

    public bool Bold { get; init; }
    public TextAlign Across { get; init; } = TextAlign.Middle;
    public TextAlign Down { get; init; } = TextAlign.Middle;
    public bool Wrap { get; init; } = true;

    /// <summary>
    /// The smallest size the text may shrink to so that it fits its box; none means that it never shrinks. A single line that is still too
    /// long ends with three dots.
    /// </summary>
    public float? SmallestSize { get; init; }

    public float LineHeight { get; init; } = 1.16f;

    /// <summary>Extra room between characters, in text sizes.</summary>
    public float Spacing { get; init; }

    /// <summary>Gives all figures the same room, so that a clock or a counter doesn't tremble.</summary>
    public bool EvenFigures { get; init; }

    /// <summary>Off for what players typed: their angle brackets are no tags.</summary>
    public bool Rich { get; init; } = true;
}
