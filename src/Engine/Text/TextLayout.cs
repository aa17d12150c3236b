using System.Text;
using SkiaSharp;

namespace CoachHop.Engine;

/// <summary>
/// A text broken into lines and placed in a box. Measuring draws nothing; the outlines are made at the first drawing and kept,
/// so a label holds on to its layout until its text, style or box changes.
/// </summary>
public sealed partial class TextLayout : IDisposable
{
    readonly List<TextChar> chars = [];
    readonly List<(SKPath Path, SKColor? Color)> whole = [];
    SKPath? around;

    public string Text { get; }
    public TextStyle Style { get; }

    /// <summary>The box it was placed in; a side that was left open is as long as the text.</summary>
    public SKSize Box { get; }

    /// <summary>What the lines take up, without outline and edge.</summary>
    public SKSize Size { get; }

    /// <summary>The text size in use, smaller than the style's if the text had to shrink.</summary>
    public float FontSize { get; }

    public int Lines { get; }

    /// <summary>All visible characters in reading order.</summary>
    public IReadOnlyList<TextChar> Chars => chars;

    public TextLayout(string text, TextStyle style, float width = float.PositiveInfinity, float height = float.PositiveInfinity)
    {
        (Text, Style) = (text, style);
        var read = RichText.Read(text, style);
        FontSize = style.Size;
        var lines = Break(read, FontSize, width);
        if (style.SmallestSize is { } smallest && !Fits(lines))
        {
            // Wrapped text shrinks in jumps, so the largest size that fits is searched for, not computed.
            var (low, high) = (smallest, FontSize);
            for (var i = 0; i < 9; i++)
            {
                var middle = (low + high) / 2;
                if (Fits(Break(read, middle, width)))
                    low = middle;
                else
                    high = middle;
            }
            FontSize = low;
            lines = Break(read, FontSize, width);
        }

        Lines = lines.Count;
        Size = new(lines.Max(line => line.Width), lines.Sum(line => line.Height));
        Box = new(float.IsFinite(width) ? width : Size.Width, float.IsFinite(height) ? height : Size.Height);
        Place(read, lines);
        if (style.Arch is { } radius)
            Bend(radius);

        bool Fits(List<Line> lines) => lines.Sum(line => line.Height) <= height && lines.All(line => line.Width <= width);
    }

    public static SKSize Measure(string text, TextStyle style, float width = float.PositiveInfinity)
    {
        using var layout = new TextLayout(text, style, width);
        return layout.Size;
    }

    readonly record struct Line(int From, int To, float Width, float Height);

    List<Line> Break(List<RichChar> text, float size, float width)
    {
        var lines = new List<Line>();
        var (from, space, x, spaceX, tallest) = (0, -1, 0f, 0f, 0f);
        for (var i = 0; i < text.Count; i++)
        {
            if (text[i].Rune.Value == '\n')
            {
                End(i, x);
                from = i + 1;
                continue;
            }

            var advance = Advance(text, i, size, i == from);
            if (Rune.IsWhiteSpace(text[i].Rune))
                (space, spaceX) = (i, x);
            else if (Style.Wrap && x + advance > width && i > from)
            {
                var next = space > from ? space + 1 : i;
                End(space > from ? space : i, space > from ? spaceX : x);
                from = i = next;
                advance = Advance(text, i, size, true);
            }
            x += advance;
            tallest = Math.Max(tallest, text[i].Size);
        }
        End(text.Count, x);
        return lines;

        void End(int to, float lineWidth)
        {
            lines.Add(new(from, to, lineWidth, (tallest == 0 ? 1 : tallest) * size * Style.LineHeight));
            (space, x, tallest) = (-1, 0, 0);
        }
    }

    float Advance(List<RichChar> text, int i, float size, bool first)
    {
        var face = text[i].Bold ? Typeface.Bold : Typeface.Regular;
        var kern = first ? 0 : face.Kern(text[i - 1].Rune, text[i].Rune);
        return ((Width(text[i], face) + kern) / 1000 + (first ? 0 : Spacing)) * size * text[i].Size;
    }

    float Width(RichChar letter, Typeface face) =>
        Style.EvenFigures && letter.Rune.Value is >= '0' and <= '9' ? face.FigureWidth : face[letter.Rune].Width;

    /// <summary>Outlined letters stand a little wider, or their outlines would run together.</summary>
    float Spacing => Style.Spacing + (Style.Outline == null ? 0 : Style.OutlineWidth * 0.3f);

    void Place(List<RichChar> text, List<Line> lines)
    {
        var y = (Box.Height - Size.Height) * Share(Style.Down);
        for (var n = 0; n < lines.Count; n++)
        {
            var line = lines[n];
            var x = (Box.Width - line.Width) * Share(Style.Across);
            var foot = y + (line.Height + line.Height / Style.LineHeight * Typeface.CapHeight) / 2;
            for (var i = line.From; i < line.To; i++)
            {
                var (rune, color, size, bold) = text[i];
                var left = x;
                x += Advance(text, i, FontSize, i == line.From);
                Mark(text, i, i == line.From, new(left, y, x, y + line.Height), foot);
                var face = bold ? Typeface.Bold : Typeface.Regular;
                var glyph = face[rune];
                var width = Width(text[i], face) / 1000 * FontSize * size;
                if (!Rune.IsWhiteSpace(rune))
                    chars.Add(new()
                    {
                        Rune = rune, Line = n, Glyph = glyph, Size = FontSize * size, Width = width, SetColor = color, Color = color,
                        Home = new(x - width / 2, foot),
                    });
            }
            y += line.Height;
        }
    }

    void Bend(float radius)
    {
        foreach (var line in chars.GroupBy(letter => letter.Line))
        {
            var middle = (line.First().Home.X - line.First().Width / 2 + line.Last().Home.X + line.Last().Width / 2) / 2;
            foreach (var letter in line)
            {
                var angle = (letter.Home.X - middle) / radius;
                var (sin, cos) = MathF.SinCos(angle);
                letter.Home = new(middle + sin * radius, letter.Home.Y + (1 - cos) * radius);
                letter.Lean = angle * 180 / MathF.PI;
            }
        }
    }

    static float Share(TextAlign align) => align switch { TextAlign.Start => 0, TextAlign.End => 1, _ => 0.5f };

    /// <summary>Everything that drawing may touch while no character is moved.</summary>
    public SKRect Bounds
    {
        get
        {
            var around = Style.Outline == null ? 2 : FontSize * (Style.OutlineWidth + Style.Edge) + 2;
            var bounds = SKRect.Empty;
            foreach (var letter in chars)
            {
                var box = letter.Place.MapRect(letter.Glyph.Outline.Bounds);
                bounds = bounds.IsEmpty ? box : SKRect.Union(bounds, box);
            }
            foreach (var part in marked)
                bounds = SKRect.Union(bounds, part.Underline);
            bounds.Inflate(around, around);
            return bounds;
        }
    }

    /// <summary>Whether every character stands as it was set, so that a picture of the text may be kept and reused.</summary>
    public bool IsStill
    {
        get
        {
            foreach (var letter in chars)
                if (letter.IsChanged)
                    return false;
            return true;
        }
    }

    /// <summary>Draws with the box's top left corner at the canvas' origin.</summary>
    public void Draw(SKCanvas canvas)
    {
        if (IsStill)
            DrawWhole(canvas);
        else
            DrawSingly(canvas);
    }

    void DrawWhole(SKCanvas canvas)
    {
        if (whole.Count == 0)
            Gather();
        using var paint = new SKPaint { IsAntialias = true };
        if (around != null)
            DrawOutline(canvas, paint, around, FontSize, 1);
        foreach (var (path, color) in whole)
            DrawFill(canvas, paint, path, color, 1);
        DrawUnderlines(canvas, paint);
    }

    void Gather()
    {
        foreach (var group in chars.GroupBy(letter => (letter.Color, letter.Line)))
            whole.Add((Join(group, letter => letter.Glyph.Outline), group.Key.Color));
        if (Style.Outline != null)
            around = Join(chars, letter => letter.Glyph.Grown(Style.OutlineWidth * 1000));
    }

    static SKPath Join(IEnumerable<TextChar> letters, Func<TextChar, SKPath> outline)
    {
        using var builder = new SKPathBuilder { FillType = SKPathFillType.Winding };
        foreach (var letter in letters)
            builder.AddPath(outline(letter), letter.Place, SKPathAddMode.Append);
        return builder.Detach();
    }

    void DrawSingly(SKCanvas canvas)
    {
        using var paint = new SKPaint { IsAntialias = true };
        using var path = new SKPath();
        foreach (var outlines in (ReadOnlySpan<bool>)[true, false])
            foreach (var letter in chars)
            {
                if (letter.Alpha <= 0 || letter.Scale <= 0 || outlines && Style.Outline == null)
                    continue;
                var shape = outlines ? letter.Glyph.Grown(Style.OutlineWidth * 1000) : letter.Glyph.Outline;
                shape.Transform(letter.Place, path);
                if (outlines)
                    DrawOutline(canvas, paint, path, letter.Size * letter.Scale, letter.Alpha);
                else
                    DrawFill(canvas, paint, path, letter.Color, letter.Alpha);
            }
        DrawUnderlines(canvas, paint);
    }

    void DrawOutline(SKCanvas canvas, SKPaint paint, SKPath path, float size, float alpha)
    {
        paint.Color = Faded(Style.Outline!.Value, alpha);
        canvas.DrawPath(path, paint);
        if (Style.Edge <= 0)
            return;
        canvas.Save();
        canvas.Translate(0, size * Style.Edge);
        canvas.DrawPath(path, paint);
        canvas.Restore();
    }

    void DrawFill(SKCanvas canvas, SKPaint paint, SKPath path, SKColor? own, float alpha)
    {
        paint.Color = Faded(own ?? Style.Color, alpha);
        var bounds = path.Bounds;
        if (own == null && Style.ColorRight is { } right)
            paint.Shader = SKShader.CreateLinearGradient(new(bounds.Left, 0), new(bounds.Right, 0), [Faded(Style.Color, alpha),
                Faded(right, alpha)], SKShaderTileMode.Clamp);
        else if (own == null && Style.ColorBelow is { } below)
            paint.Shader = SKShader.CreateLinearGradient(new(0, bounds.Top), new(0, bounds.Bottom), [Faded(Style.Color, alpha),
                Faded(below, alpha)], [0.15f, 0.9f], SKShaderTileMode.Clamp);
        canvas.DrawPath(path, paint);
        paint.Shader?.Dispose();
        paint.Shader = null;
    }

    static SKColor Faded(SKColor color, float alpha) => color.WithAlpha((byte)(color.Alpha * alpha));

    public void Dispose()
    {
        foreach (var (path, _) in whole)
            path.Dispose();
        whole.Clear();
        around?.Dispose();
        around = null;
    }
}
