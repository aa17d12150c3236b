using System.Globalization;
using System.Text;
using SkiaSharp;

namespace CoachHop.Engine;

/// <summary>One character with what the tags around it say.</summary>
readonly record struct RichChar(Rune Rune, SKColor? Color, float Size, bool Bold)
{
    public bool IsUnderlined { get; init; }

    /// <summary>Where a tap leads.</summary>
    public string? Link { get; init; }

    /// <summary>How a font of the system writes it; none if the game's own face does.</summary>
    public Glyph? Written { get; init; }

    /// <summary>How much of the text it stands for.</summary>
    public int Length { get => field == 0 ? Rune.Utf16SequenceLength : field; init; }

    /// <summary>See <see cref="ReadingOrder"/>.</summary>
    public byte Level { get; init; }

    public bool IsMarkedAs(RichChar other) =>
        (Color, Size, Bold, IsUnderlined, Link) == (other.Color, other.Size, other.Bold, other.IsUnderlined, other.Link);
}

/// <summary>
/// Takes a text with tags apart: <c>&lt;color=#FFDF03&gt;</c>, <c>&lt;size=80%&gt;</c> or <c>&lt;size=40&gt;</c>, <c>&lt;b&gt;</c>,
/// <c>&lt;u&gt;</c>, <c>&lt;link="address"&gt;</c> and their ends, and <c>&lt;br&gt;</c>. What isn't one of these stays as it stands.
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
            if (style.Rich && text[i] == '<' && text.IndexOf('>', i) is > 0 and var end && Tag(text[(i + 1)..end]))
            {
                i = end + 1;
                continue;
            }
            Rune.DecodeFromUtf16(text.AsSpan(i), out var rune, out var length);
            i += length;
            if (rune.Value != '\r')
                Add(rune);
        }
        return chars;

        void Add(Rune rune) => chars.Add(new(rune, colors.TryPeek(out var color) ? color : null, sizes.TryPeek(out var size) ? size : 1,
            style.Bold || bold > 0) { IsUnderlined = underlined > 0, Link = link });

        bool Tag(string tag)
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
                default: return TagWithValue(tag);
            }
            return true;
        }

        bool TagWithValue(string tag)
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
