using System.Globalization;
using System.Text;

namespace CoachHop.Engine;

/// <summary>Lets the fonts of the system write what the game's own face can't.</summary>
static class OtherScripts
{
    const string NeverFirst = "、。，．：；！？）」』】〉》ー々…", NeverLast = "（「『【〈《";

    /// <summary>Takes no room and can't be seen.</summary>
    public static Glyph Nothing { get; } = new(0, _ => new());

    public static List<RichChar> Write(List<RichChar> text)
    {
        if (text.TrueForAll(letter => Typeface.Regular.Has(letter.Rune)))
            return text;
        var written = new List<RichChar>(text.Count);
        for (var from = 0; from < text.Count; from++)
        {
            var end = text.FindIndex(from, letter => letter.Rune.Value == '\n') is >= 0 and var at ? at : text.Count;
            Write(text[from..end], written);
            if (end < text.Count)
                written.Add(text[end]);
            from = end;
        }
        return written;
    }

    /// <summary>Whether a line may end between two characters although there is no space: Chinese and Japanese have none.</summary>
    public static bool MayPart(RichChar before, RichChar after) => (IsIdeograph(before) || IsIdeograph(after))
        && !NeverFirst.Contains(after.Rune.ToString()) && !NeverLast.Contains(before.Rune.ToString());

    static bool IsIdeograph(RichChar letter) => letter.Written != null
        && letter.Rune.Value is >= 0x2E80 and < 0xA000 or >= 0xF900 and < 0xFB00 or >= 0xFF00 and < 0xFFF0 or >= 0x20000 and < 0x40000;

    /// <summary>Writes one paragraph: what has one font and one direction comes in one piece.</summary>
    static void Write(List<RichChar> text, List<RichChar> written)
    {
        var levels = ReadingOrder.Levels(text.ConvertAll(letter => letter.Rune));
        var (all, run) = (string.Concat(text.Select(letter => letter.Rune)), new StringBuilder());
        var (runFont, runFrom, at) = (default(SystemFont), 0, 0);
        for (var i = 0; i < text.Count;)
        {
            var element = Element(all, at);
            var count = element.EnumerateRunes().Count();
            var letter = text[i] with { Level = levels[i], Length = element.Length };
            var own = count == 1 && Typeface.Regular.Has(letter.Rune) ? letter.Rune : Composed(element);
            var font = own == null ? SystemFonts.Find(element) : null;
            if (font == null || font != runFont || levels[i] != levels[runFrom])
                EndRun();
            if (font != null)
            {
                if (run.Length == 0)
                    (runFont, runFrom) = (font, i);
                run.Append(element);
            }
            else if (own is { } rune)
                written.Add(letter with { Rune = letter.Level % 2 == 1 ? ReadingOrder.Mirrored(rune) : rune });
            else
                written.Add(letter with { Written = Rune.GetUnicodeCategory(letter.Rune) == UnicodeCategory.Format ? Nothing : null });
            (i, at) = (i + count, at + element.Length);
        }
        EndRun();

        void EndRun()
        {
            if (run.Length == 0)
                return;
            var (i, begin) = (runFrom, 0);
            foreach (var part in runFont!.Write(run.ToString(), fromRight: levels[runFrom] % 2 == 1))
            {
                for (; begin < part.From; i++)
                    begin += text[i].Rune.Utf16SequenceLength;
                written.Add(text[i] with { Written = part.Glyph, Length = part.Length, Level = levels[runFrom] });
            }
            run.Clear();
        }
    }

    /// <summary>What counts as one character on the screen from there on, such as a letter with its marks.</summary>
    static string Element(string text, int from)
    {
        // More than so much belongs together only in mischief.
        const int most = 24;
        var length = Math.Min(StringInfo.GetNextTextElementLength(text.AsSpan(from)), most);
        return text.Substring(from, char.IsHighSurrogate(text[from + length - 1]) ? length - 1 : length);
    }

    /// <summary>A letter whose accent was typed after it, if the game's own face has both as one.</summary>
    static Rune? Composed(string element)
    {
        var composed = element.Normalize();
        return Rune.DecodeFromUtf16(composed, out var rune, out var length) == default && length == composed.Length && Typeface.Regular.Has(rune)
            ? rune : null;
    }
}
