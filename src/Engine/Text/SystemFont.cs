using System.Buffers.Binary;
using System.Collections.Concurrent;
using System.Text;
using HarfBuzzSharp;
using SkiaSharp;
using SkiaSharp.HarfBuzz;

namespace CoachHop.Engine;

/// <summary>A part of a text that has a single glyph: a letter with its accents, several joined letters, or an emoji.</summary>
/// <param name="From">The index in the text at which the part begins.</param>
/// <param name="Length">The length of the part in the text.</param>
readonly record struct ShapedPart(int From, int Length, Glyph Glyph);

/// <summary>One font of the system. It joins letters and places accents as their script requires.</summary>
sealed class SystemFont(SKTypeface face) : IDisposable
{
    const int MaxKept = 2000;

    readonly SKFont font = new(face, 1000) { Hinting = SKFontHinting.None, Subpixel = true };
    readonly Lazy<SKShaper> shaper = new(() => new(face));
    readonly ConcurrentDictionary<(string, bool), ShapedPart[]> shapedTexts = [];

    /// <summary>Whether the font draws its characters as coloured pictures, as an emoji font does.</summary>
    public bool IsColored { get; } = Array.Exists(["COLR", "CBDT", "sbix"], table => face.GetTableSize(Tag(table)) > 0);

    public bool Has(Rune rune) => font.ContainsGlyph(rune.Value);

    /// <summary>Returns the glyphs for a text that has a single direction, in the order in which they are read.</summary>
    public ShapedPart[] Shape(string text, bool fromRight)
    {
        if (shapedTexts.Count > MaxKept)
            shapedTexts.Clear();
        return shapedTexts.GetOrAdd((text, fromRight), _ => ShapeAnew(text, fromRight));
    }

    ShapedPart[] ShapeAnew(string text, bool fromRight)
    {
        using var buffer = new HarfBuzzSharp.Buffer();
        buffer.AddUtf16(text);
        buffer.GuessSegmentProperties();
        buffer.Direction = fromRight ? Direction.RightToLeft : Direction.LeftToRight;
        SKShaper.Result formed;
        lock (shaper)
            formed = shaper.Value.Shape(buffer, font);

        var advances = Array.ConvertAll(buffer.GlyphPositions, glyph => (float)glyph.XAdvance);
        var sum = advances.Sum();
        var unit = sum > 0 ? formed.Width / sum : 0;
        var starts = formed.Clusters.Distinct().Order().Append((uint)text.Length).ToArray();
        var parts = new ShapedPart[starts.Length - 1];
        var x = 0f;
        var next = 0;
        while (next < advances.Length)
        {
            var first = next;
            var left = x;
            var cluster = formed.Clusters[next];
            for (; next < advances.Length && formed.Clusters[next] == cluster; next++)
                x += advances[next] * unit;
            var glyphs = Array.ConvertAll(formed.Codepoints[first..next], glyph => (ushort)glyph);
            var places = Array.ConvertAll(formed.Points[first..next], place => new SKPoint(place.X - left, place.Y));
            var width = x - left;
            var wholeGlyph = IsColored ? MakeColoredGlyph(glyphs, places, width) : new(width, by => Outline(glyphs, places, by));
            var part = Array.IndexOf(starts, cluster);
            parts[part] = new((int)cluster, (int)(starts[part + 1] - cluster), wholeGlyph);
        }
        return parts;
    }

    SKPath Outline(ushort[] glyphs, SKPoint[] places, float by)
    {
        using var outlines = new SKPathBuilder { FillType = SKPathFillType.Winding };
        for (var i = 0; i < glyphs.Length; i++)
            if (font.GetGlyphPath(glyphs[i]) is { } outline)
                using (outline)
                    outlines.AddPath(outline, SKMatrix.CreateTranslation(places[i].X, places[i].Y), SKPathAddMode.Append);
        var whole = outlines.Detach();
        if (by == 0)
            return whole;
        using (whole)
        using (var pen = new SKPaint { Style = SKPaintStyle.StrokeAndFill, StrokeWidth = by * 2, StrokeJoin = SKStrokeJoin.Round })
            return pen.GetFillPath(whole)!;
    }

    Glyph MakeColoredGlyph(ushort[] glyphs, SKPoint[] places, float width)
    {
        // Emoji are taller than letters, so they are made smaller to fit in between them.
        const float size = 0.84f, lower = 20;
        return new(width * size, _ => new())
        {
            DrawColored = (canvas, paint) =>
            {
                using var builder = new SKTextBlobBuilder();
                builder.AddPositionedRun(glyphs, font, places);
                using var blob = builder.Build();
                canvas.Translate(0, lower);
                canvas.Scale(size);
                canvas.DrawText(blob, 0, 0, paint);
            },
        };
    }

    public void Dispose()
    {
        font.Dispose();
        face.Dispose();
    }

    static uint Tag(string name) => BinaryPrimitives.ReadUInt32BigEndian(Encoding.ASCII.GetBytes(name));
}
