using SkiaSharp;

namespace CoachHop.Engine;

public enum TextAlign
{
    Start,
    Middle,
    End,
}

/// <summary>How a text looks and how it is arranged. The widths of the outline and its lower edge are fractions of the text size.</summary>
public sealed record TextStyle(float Size, SKColor Color)
{
    /// <summary>
    /// The colour at the bottom of the letters, which have <see cref="Color"/> at the top. Null means that the colour doesn't change.
    /// </summary>
    public SKColor? ColorBelow { get; init; }

    /// <summary>
    /// The colour at the right end of a line, which has <see cref="Color"/> at its left end. Null means that the colour doesn't change.
    /// </summary>
    public SKColor? ColorRight { get; init; }

    /// <summary>
    /// Radius of a circle along which every line is bent, as on an arched ribbon. The middle of a line stays where it is.
    /// </summary>
    public float? ArchRadius { get; init; }

    public SKColor? Outline { get; init; }
    public float OutlineWidth { get; init; } = 0.074f;

    /// <summary>How much further the outline reaches at the bottom, so that the letters look like thick plates.</summary>
    public float BottomThickness { get; init; } = 0.055f;

    public bool Bold { get; init; }
    public TextAlign HorizontalAlign { get; init; } = TextAlign.Middle;
    public TextAlign VerticalAlign { get; init; } = TextAlign.Middle;
    public bool Wrap { get; init; } = true;

    /// <summary>
    /// The smallest size to which the text may shrink to fit its box; null means that it never shrinks. If a single line that can't be
    /// wrapped is still too long, it ends with three dots.
    /// </summary>
    public float? MinSize { get; init; }

    public float LineHeight { get; init; } = 1.16f;

    /// <summary>Extra space between characters, as a fraction of the text size.</summary>
    public float Spacing { get; init; }

    /// <summary>Whether all digits have the same width, so that a running clock or counter doesn't jitter.</summary>
    public bool HasTabularDigits { get; init; }

    /// <summary>Whether tags are applied. Switch this off for texts that players typed, whose angle brackets aren't tags.</summary>
    public bool IsRichText { get; init; } = true;
}
