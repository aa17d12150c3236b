using System.Collections.Concurrent;
using SkiaSharp;

namespace CoachHop.Engine;

/// <summary>One character's outline in thousandths of the text size, y down, standing on the base line at 0.</summary>
/// <param name="width">The room it takes in a line.</param>
/// <param name="grow">Makes the outline that lies this far around the character.</param>
public sealed class Glyph(float width, Func<float, SKPath> grow)
{
    readonly ConcurrentDictionary<float, SKPath> grown = [];

    public float Width => width;
    public SKPath Outline { get; } = grow(0);

    /// <summary>Draws a character that has its own colours instead of an outline, such as an emoji.</summary>
    internal Action<SKCanvas, SKPaint>? Picture { get; init; }

    /// <summary>What its drawing covers.</summary>
    internal SKRect Bounds => Picture == null ? Outline.Bounds : new(0, -1000, width, 300);

    /// <summary>The outline grown on all sides, for the dark line around light letters.</summary>
    public SKPath Grown(float by) => grown.GetOrAdd(by, grow);
}
