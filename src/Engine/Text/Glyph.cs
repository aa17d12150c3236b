using System.Collections.Concurrent;
using SkiaSharp;

namespace CoachHop.Engine;

/// <summary>
/// The outline of one character or of several joined ones, in thousandths of the text size. The base line is at y = 0, and y goes down.
/// </summary>
/// <param name="width">The width that the character takes up in a line.</param>
/// <param name="grow">Returns the outline, enlarged by this distance on all sides. 0 gives the character itself.</param>
public sealed class Glyph(float width, Func<float, SKPath> grow)
{
    readonly ConcurrentDictionary<float, SKPath> grown = [];

    public float Width => width;
    public SKPath Outline { get; } = grow(0);

    /// <summary>Draws a character that has its own colours instead of an outline, such as an emoji.</summary>
    internal Action<SKCanvas, SKPaint>? DrawColored { get; init; }

    /// <summary>The area that the drawn character covers.</summary>
    internal SKRect Bounds => DrawColored == null ? Outline.Bounds : new(0, -1000, width, 300);

    /// <summary>
    /// The enlarged outline of the character. It's drawn in another colour behind the letters, and looks like a line around them.
    /// </summary>
    public SKPath Grown(float by) => grown.GetOrAdd(by, grow);
}
