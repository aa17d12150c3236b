using System.Collections.Concurrent;
using System.Globalization;
using System.Text;
using SkiaSharp;

namespace CoachHop.Engine;

/// <summary>
/// The game's own typeface. A table contains the centre lines of its letters (see content/lettering/face.txt), and a pen draws along them.
/// Characters that the typeface lacks come from the fonts of the system.
/// </summary>
public sealed class Typeface
{
    /// <summary>The height of a capital letter, as a fraction of the text size.</summary>
    public const float CapHeight = 0.722f;

    static readonly Lazy<string> table = new(ReadTable);
    static readonly Lazy<Typeface> regular = new(() => new Typeface(table.Value));
    static readonly Lazy<Typeface> bold = new(() => new Typeface(table.Value, 1.14f));

    readonly ConcurrentDictionary<Rune, Glyph> glyphs = [];
    readonly Dictionary<char, (float Left, float Right, string Lines)> drawn = [];
    readonly Dictionary<char, (char Base, string Mark, bool Below)> marked = [];
    readonly Dictionary<(char, char), float> kerning = [];
    readonly float weight, halfStem, halfBar, spaceWidth;

    /// <summary>
    /// The width of every digit in a text with <see cref="TextStyle.HasTabularDigits"/>, in thousandths of the text size.
    /// </summary>
    public float DigitWidth { get; }

    public static Typeface Regular => regular.Value;
    public static Typeface Bold => bold.Value;

    /// <summary>
    /// Opens the fonts of the system for other scripts. It takes a while, so let another thread do it before they are needed.
    /// </summary>
    public static void PreloadSystemFonts() => SystemFonts.Preload();

    public Typeface(string table, float weight = 1)
    {
        this.weight = weight;
        foreach (var line in table.Split(['\r', '\n'], StringSplitOptions.RemoveEmptyEntries))
        {
            var words = line.Split(' ', StringSplitOptions.RemoveEmptyEntries);
            switch (words[0])
            {
                case "pen":
                    (halfStem, halfBar) = (Number(words[1]) * weight, Number(words[2]) * weight);
                    break;
                case "figures":
                    DigitWidth = Number(words[1]);
                    break;
                case "space":
                    spaceWidth = Number(words[1]);
                    break;
                case "mark" or "under":
                    var pairs = words[^1];
                    var markLines = line[words[0].Length..line.LastIndexOf('=')];
                    for (var i = 0; i < pairs.Length; i += 2)
                        marked[pairs[i + 1]] = (pairs[i], markLines, words[0] == "under");
                    break;
                case "kern":
                    foreach (var first in words[2])
                        foreach (var second in words[3])
                            kerning[(first, second)] = Number(words[1]);
                    break;
                case { Length: 1 }:
                    drawn[line[0]] = (Number(words[1]), Number(words[2]), string.Join(' ', words[3..]));
                    break;
            }
        }
    }

    /// <summary>Whether the typeface draws this character itself.</summary>
    public bool Has(Rune rune) =>
        (rune.IsBmp && (drawn.ContainsKey((char)rune.Value) || marked.ContainsKey((char)rune.Value))) || Rune.IsWhiteSpace(rune);

    public Glyph this[Rune rune] => glyphs.GetOrAdd(rune, MakeGlyph);

    /// <summary>
    /// How much further apart than usual two characters are, in thousandths of the text size. Negative values bring them closer together.
    /// </summary>
    public float Kern(Rune first, Rune second)
        => first.IsBmp && second.IsBmp && kerning.TryGetValue((Plain((char)first.Value), Plain((char)second.Value)), out var by) ? by : 0;

    char Plain(char letter) => marked.TryGetValue(letter, out var mark) ? mark.Base : letter;

    Glyph MakeGlyph(Rune rune)
    {
        if (Rune.IsWhiteSpace(rune))
            return new(rune.Value is 0x2009 or 0x202F ? spaceWidth / 2 : spaceWidth, _ => new SKPath());
        // An emoji or another symbol that no font has leaves a gap. A question mark in its place would change the meaning of the text.
        if (!Has(rune))
            return Rune.GetUnicodeCategory(rune) == UnicodeCategory.OtherSymbol ? new(spaceWidth, _ => new SKPath()) : this[new Rune('?')];

        var letter = (char)rune.Value;
        var (left, right, lines) = drawn[Plain(letter)];
        using var measured = new SKPathBuilder();
        var box = DrawLines(measured, lines, default, 0);
        var stem = halfStem / weight;
        return new(left + box.Width + stem * 2 + right, by => Trace(letter, left + stem - box.Left, by));
    }

    /// <summary>Draws the outline of a character with its accent and places it on the base line.</summary>
    SKPath Trace(char letter, float start, float thicker)
    {
        using var outline = new SKPathBuilder { FillType = SKPathFillType.Winding };
        var box = DrawLines(outline, drawn[Plain(letter)].Lines, default, thicker);
        if (marked.TryGetValue(letter, out var mark))
        {
            var rise = mark.Below || box.Bottom < 500 ? 0 : 190;
            DrawLines(outline, mark.Mark, new(box.MidX, rise), thicker);
        }
        using var path = outline.Detach();
        var placed = new SKPath { FillType = SKPathFillType.Winding };
        path.Transform(new SKMatrix(1, 0, start, 0, -1, -halfBar, 0, 0, 1), placed);
        return placed;
    }

    /// <summary>
    /// Draws lines with the pen, which may be thicker than usual, and returns the area that the points of their centre lines cover.
    /// </summary>
    SKRect DrawLines(SKPathBuilder outline, string lines, SKPoint shift, float thicker)
    {
        var box = new SKRect(float.MaxValue, float.MaxValue, float.MinValue, float.MinValue);
        foreach (var line in lines.Split('|'))
        {
            var words = line.Split(' ', StringSplitOptions.RemoveEmptyEntries);
            var first = words[0].Contains(',') ? 0 : 1;
            var flags = first == 1 ? words[0] : "";
            var barAt = flags.IndexOf('b');
            var bar = barAt >= 0 ? Number(flags[(barAt + 1)..]) / 100 : 1;
            var pen = new Pen(outline, halfStem * (bar < 0.82f ? bar : 1), halfBar * bar, thicker)
            {
                ThinStart = flags.Contains('<'),
                ThinEnd = flags.Contains('>'),
            };

            var at = default(SKPoint);
            for (var i = first; i < words.Length; i++)
            {
                var way = char.IsAsciiLetter(words[i][0]) ? words[i][0] : ' ';
                var isFreeCurve = way == 'c';
                // The two points that bend a free curve are before its end.
                var end = isFreeCurve ? i + 2 : i;
                var to = Point(words[end]) + shift;
                box = SKRect.Union(box, new(to.X, to.Y, to.X, to.Y));
                if (way == 'o')
                    pen.Dot(to);
                else if (i == first)
                    pen.Start(to);
                else
                    DrawSegment(pen, way, at, to, isFreeCurve ? (Point(words[i]) + shift, Point(words[i + 1]) + shift) : default);
                at = to;
                i = end;
            }
            pen.End();
        }
        return box;
    }

    static void DrawSegment(Pen pen, char way, SKPoint from, SKPoint to, (SKPoint, SKPoint) bend)
    {
        const float fullness = 0.59f, swing = 0.78f;
        var (dx, dy) = (to.X - from.X, to.Y - from.Y);
        switch (way)
        {
            case 'h':
                pen.CurveTo(new(from.X + dx * fullness, from.Y), new(to.X, to.Y - dy * fullness), to);
                break;
            case 'v':
                pen.CurveTo(new(from.X, from.Y + dy * fullness), new(to.X - dx * fullness, to.Y), to);
                break;
            case 's':
                pen.CurveTo(new(from.X, from.Y + dy * swing), new(to.X, to.Y - dy * swing), to);
                break;
            case 'c':
                pen.CurveTo(bend.Item1, bend.Item2, to);
                break;
            default:
                pen.LineTo(to);
                break;
        }
    }

    static SKPoint Point(string word)
    {
        var comma = word.IndexOf(',');
        return new(Number(word[(char.IsAsciiLetter(word[0]) ? 1 : 0)..comma]), Number(word[(comma + 1)..]));
    }

    static float Number(string word) => float.Parse(word, CultureInfo.InvariantCulture);

    static string ReadTable()
    {
        using var reader = new StreamReader(typeof(Typeface).Assembly.GetManifestResourceStream("face.txt")!);
        return reader.ReadToEnd();
    }
}
