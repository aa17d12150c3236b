using SkiaSharp;

namespace CoachHop.Engine;

/// <summary>One character's outline in thousandths of the text size, y down, standing on the base line at 0.</summary>
public sealed record Glyph(SKPath Outline, float Width);
