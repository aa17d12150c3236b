using System.Text;
using SkiaSharp;

namespace CoachHop.Engine;

/// <summary>
/// A text broken into lines and placed in a box. The outlines of its letters are made when it's first drawn, and then kept. So a label
/// keeps its layout until its text, style or box changes.
/// </summary>
public sealed partial class TextLayout : IDisposable
{
    /// <summary>
    /// A paragraph of up to this many lines counts as a title or a remark, which looks best if its lines are equally long. A longer one
    /// fills the width of the box, unless it's centred.
    /// </summary>
    const int Few = 3;

    readonly List<TextChar> chars = [];
    readonly List<RichChar> richChars;

    public string Text { get; }
    public TextStyle Style { get; }

    /// <summary>The size of the box for the text. If no width or height was given, the box is as wide or high as the text.</summary>
    public SKSize BoxSize { get; }

    /// <summary>The size of all lines together, without the outlines around the letters.</summary>
    public SKSize Size { get; }

    /// <summary>The text size in use, smaller than the style's if the text had to shrink.</summary>
    public float FontSize { get; }

    public int LineCount { get; }

    /// <summary>All visible characters in reading order.</summary>
    public IReadOnlyList<TextChar> Chars => chars;

    public TextLayout(string text, TextStyle style, float width = float.PositiveInfinity, float height = float.PositiveInfinity)
    {
        (Text, Style) = (text, style);
        richChars = OtherScripts.FindGlyphs(RichText.Read(text, style));
        FontSize = style.Size;
        var lines = Break(FontSize, width);
        if (style.MinSize is { } smallest && !Fits(lines))
        {
            FontSize = FindFittingSize(smallest, FontSize);
            lines = Break(FontSize, width);
            if (!style.Wrap && lines is [var only] && only.Width > width)
                lines = Cut(width);
        }
        lines = [.. Paragraphs(lines).SelectMany(part => ShouldBalance(part) ? Balance(part) : part)];

        LineCount = lines.Count;
        Size = new(lines.Max(line => line.Width), lines.Sum(line => line.Height));
        BoxSize = new(float.IsFinite(width) ? width : Size.Width, float.IsFinite(height) ? height : Size.Height);
        Place(richChars, lines);
        if (style.ArchRadius is { } radius)
            Bend(radius);

        bool Fits(List<Line> lines) => lines.Sum(line => line.Height) <= height && lines.All(line => line.Width <= width);

        // The largest size that fits can't be calculated, because the line breaks change as the text shrinks. So it's searched for.
        float FindFittingSize(float low, float high)
        {
            for (var i = 0; i < 9; i++)
            {
                var middle = (low + high) / 2;
                if (Fits(Break(middle, width)))
                    low = middle;
                else
                    high = middle;
            }
            return low;
        }

        bool ShouldBalance(List<Line> paragraph) => style.HorizontalAlign == TextAlign.Middle || paragraph.Count <= Few;
    }

    public static SKSize Measure(string text, TextStyle style, float width = float.PositiveInfinity)
    {
        using var layout = new TextLayout(text, style, width);
        return layout.Size;
    }

    /// <param name="IsCut">Whether the line ends within a word, because the word is longer than a line.</param>
    readonly record struct Line(int From, int To, float Width, float Height, bool IsCut);

    /// <summary>Groups the lines into paragraphs. A paragraph ends where the text itself contains a line break.</summary>
    IEnumerable<List<Line>> Paragraphs(List<Line> lines)
    {
        for (var from = 0; from < lines.Count;)
        {
            var last = lines.FindIndex(from, line => line.To == richChars.Count || richChars[line.To].Rune.Value == '\n');
            yield return lines[from..(last + 1)];
            from = last + 1;
        }
    }

    /// <summary>
    /// Breaks a paragraph at the narrowest width that needs no more lines. Otherwise a single word might be left for the last line.
    /// </summary>
    List<Line> Balance(List<Line> lines)
    {
        const float hair = 0.05f;
        var widest = Widest(lines);
        while (lines.Count > 1 && !lines.Exists(line => line.IsCut))
        {
            var narrower = Break(FontSize, widest - hair, lines[0].From, lines[^1].To);
            // A line with a single letter can't get any narrower, so this loop must also end when the width stays the same.
            if (narrower.Count > lines.Count || narrower.Exists(line => line.IsCut) || Widest(narrower) >= widest)
                break;
            lines = narrower;
            widest = Widest(narrower);
        }
        return lines;

        static float Widest(List<Line> lines) => lines.Max(line => line.Width);
    }

    /// <summary>Shortens a line that is too long, and ends it with three dots.</summary>
    List<Line> Cut(float width)
    {
        var dots = new RichChar(new('…'), richChars[^1].Color, richChars[^1].SizeFactor, richChars[^1].Bold)
        {
            DirectionLevel = (byte)(IsRightToLeft(Text) ? 1 : 0)
        };
        var count = 0;
        var left = width - Advance([dots], 0, FontSize, first: true);
        while (count < richChars.Count)
        {
            left -= Advance(richChars, count, FontSize, count == 0);
            if (left < 0)
                break;
            count++;
        }
        richChars.RemoveRange(count, richChars.Count - count);
        richChars.Add(dots);
        return Break(FontSize, width);
    }

    /// <param name="begin">The index of the first character in the part that is broken into lines.</param>
    /// <param name="finish">The index of the first character after that part; null means the end of the text.</param>
    List<Line> Break(float size, float width, int begin = 0, int? finish = null)
    {
        var text = richChars;
        var until = finish ?? richChars.Count;
        var lines = new List<Line>();
        var from = begin;
        var x = 0f;
        var tallest = 0f;
        // The last possible line break so far: where the line would end, where the next one would begin, and how wide the line would be.
        var end = -1;
        var next = -1;
        var endX = 0f;
        for (var i = begin; i < until; i++)
        {
            if (text[i].Rune.Value == '\n')
            {
                End(i, x);
                from = i + 1;
                continue;
            }

            var advance = Advance(text, i, size, i == from);
            if (Rune.IsWhiteSpace(text[i].Rune))
            {
                end = i;
                next = i + 1;
                endX = x;
            }
            else
            {
                if (i > from && OtherScripts.CanBreakBetween(text[i - 1], text[i]))
                {
                    end = i;
                    next = i;
                    endX = x;
                }
                if (Style.Wrap && x + advance > width && i > from)
                {
                    if (end > from)
                        End(end, endX);
                    else
                    {
                        End(i, x, isCut: true);
                        next = i;
                    }
                    from = i = next;
                    advance = Advance(text, i, size, true);
                }
            }
            x += advance;
            tallest = Math.Max(tallest, text[i].SizeFactor);
        }
        End(until, x);
        return lines;

        void End(int to, float lineWidth, bool isCut = false)
        {
            lines.Add(new(from, to, lineWidth, (tallest == 0 ? 1 : tallest) * size * Style.LineHeight, isCut));
            end = -1;
            x = 0;
            tallest = 0;
        }
    }

    float Advance(List<RichChar> text, int i, float size, bool first)
    {
        var face = text[i].Bold ? Typeface.Bold : Typeface.Regular;
        var kern = first ? 0 : face.Kern(text[i - 1].Rune, text[i].Rune);
        // Letters of other scripts may be joined, so no space is added between them.
        var spacing = first || text[i].SystemGlyph != null ? 0 : Spacing;
        return ((Width(text[i], face) + kern) / 1000 + spacing) * size * text[i].SizeFactor;
    }

    float Width(RichChar letter, Typeface face) =>
        Style.HasTabularDigits && letter.Rune.Value is >= '0' and <= '9' ? face.DigitWidth
            : (letter.SystemGlyph ?? face[letter.Rune]).Width;

    /// <summary>
    /// The space between letters, as a part of the text size. Outlined letters get more of it. Otherwise their outlines would run together.
    /// </summary>
    float Spacing => Style.Spacing + (Style.Outline == null ? 0 : Style.OutlineWidth * 0.3f);

    void Place(List<RichChar> text, List<Line> lines)
    {
        var y = (BoxSize.Height - Size.Height) * Share(Style.VerticalAlign);
        for (var n = 0; n < lines.Count; n++)
        {
            var line = lines[n];
            var isOnRight = lines.Count > 1 && Style.HorizontalAlign == TextAlign.Start && IsRightToLeft(line);
            var x = (BoxSize.Width - line.Width) * Share(isOnRight ? TextAlign.End : Style.HorizontalAlign);
            var places = OffsetsFromLeft(text, line.From, line.To);
            var capHeight = line.Height / Style.LineHeight * Typeface.CapHeight;
            var foot = y + (line.Height + capHeight) / 2;
            for (var i = line.From; i < line.To; i++)
            {
                var (rune, color, size, bold) = text[i];
                var left = x + (places?[i - line.From] ?? 0);
                var right = left + Advance(text, i, FontSize, i == line.From);
                if (places == null)
                    x = right;
                Mark(text, i, i == line.From, new(left, y, right, y + line.Height), foot);
                var face = bold ? Typeface.Bold : Typeface.Regular;
                var glyph = text[i].SystemGlyph ?? face[rune];
                var width = Width(text[i], face) / 1000 * FontSize * size;
                if (!Rune.IsWhiteSpace(rune))
                    chars.Add(new()
                    {
                        Rune = rune, Line = n, Glyph = glyph, Size = FontSize * size, Width = width, TaggedColor = color, Color = color,
                        BasePosition = new(right - width / 2, foot),
                    });
            }
            y += line.Height;
        }
    }

    void Bend(float radius)
    {
        foreach (var line in chars.GroupBy(letter => letter.Line))
        {
            var middle = (line.Min(letter => letter.BasePosition.X - letter.Width / 2)
                + line.Max(letter => letter.BasePosition.X + letter.Width / 2)) / 2;
            foreach (var letter in line)
            {
                var angle = (letter.BasePosition.X - middle) / radius;
                var (sin, cos) = MathF.SinCos(angle);
                letter.BasePosition = new(middle + sin * radius, letter.BasePosition.Y + (1 - cos) * radius);
                letter.Lean = angle * 180 / MathF.PI;
            }
        }
    }

    static float Share(TextAlign align) => align switch { TextAlign.Start => 0, TextAlign.End => 1, _ => 0.5f };
}
