using System.Globalization;
using System.Text;
using SkiaSharp;

namespace CoachHop.Engine;

/// <summary>One character of a text, with the style that the tags around it give it.</summary>
readonly record struct RichChar(Rune Rune, SKColor? Color, float SizeFactor, bool Bold)
{
    public bool IsUnderlined { get; init; }

    /// <summary>The address that a tap on the character opens, if it belongs to a link.</summary>
    public string? Link { get; init; }

    /// <summary>
    /// The character's glyph if a font of the system draws it, or an empty glyph for an invisible character. Null if the game's own
    /// typeface draws the character.
    /// </summary>
    public Glyph? SystemGlyph { get; init; }

    /// <summary>
    /// How many UTF-16 units of the original text this character takes up. A letter and an accent that was typed after it take up 2.
    /// </summary>
    public int Length { get => field == 0 ? Rune.Utf16SequenceLength : field; init; }

    /// <summary>The level that decides in which direction the character is read; see <see cref="ReadingOrder"/>.</summary>
    public byte DirectionLevel { get; init; }

    public bool IsReadFromRight => DirectionLevel % 2 == 1;

    public bool HasSameMarks(RichChar other) =>
        (Color, SizeFactor, Bold, IsUnderlined, Link) == (other.Color, other.SizeFactor, other.Bold, other.IsUnderlined, other.Link);
}

/// <summary>
/// Splits a text into characters and applies its tags: <c>&lt;color=#FFDF03&gt;</c>, <c>&lt;size=80%&gt;</c> or <c>&lt;size=40&gt;</c>,
/// <c>&lt;b&gt;</c>, <c>&lt;u&gt;</c>, <c>&lt;link="address"&gt;</c> and their end tags, and <c>&lt;br&gt;</c>. Anything else in angle
/// brackets is shown as it is.
/// </summary>
static class RichText
{
    public static List<RichChar> Read(string text, TextStyle style)
    {
        var chars = new List<RichChar>(text.Length);
        var colors = new Stack<SKColor>();
        var sizes = new Stack<float>();
        var (bold, underlined) = (0, 0);
        string? link = null;
        for (var i = 0; i < text.Length;)
        {
            if (style.IsRichText && text[i] == '<')
            {
                var end = text.IndexOf('>', i);
                if (end > 0 && TryApplyTag(text[(i + 1)..end]))
                {
                    i = end + 1;
                    continue;
                }
            }
            Rune.DecodeFromUtf16(text.AsSpan(i), out var rune, out var length);
            i += length;
            if (rune.Value != '\r')
                Add(rune);
        }
        return chars;

        void Add(Rune rune)
        {
            SKColor? color = colors.TryPeek(out var taggedColor) ? taggedColor : null;
            var sizeFactor = sizes.TryPeek(out var taggedSize) ? taggedSize : 1;
            chars.Add(new(rune, color, sizeFactor, style.Bold || bold > 0) { IsUnderlined = underlined > 0, Link = link });
        }

        bool TryApplyTag(string tag)
        {
            switch (tag)
            {
                case "br": Add(new('\n')); break;
                case "b": bold++; break;
                case "/b": bold--; break;
                case "u": underlined++; break;
                case "/u": underlined--; break;
                case "/link": link = null; break;
                case "/color": colors.TryPop(out _); break;
                case "/size": sizes.TryPop(out _); break;
                default: return TryApplyTagWithValue(tag);
            }
            return true;
        }

        bool TryApplyTagWithValue(string tag)
        {
            if (tag.StartsWith("link="))
                link = tag[5..].Trim('"');
            else if (tag.StartsWith("color=") && SKColor.TryParse(tag[6..].Trim('"'), out var color))
                colors.Push(color);
            else if (tag.StartsWith("size=") && float.TryParse(tag[5..].TrimEnd('%'), CultureInfo.InvariantCulture, out var size))
                sizes.Push(tag.EndsWith('%') ? size / 100 : size / style.Size);
            else
                return false;
            return true;
        }
    }
}
