using System.Buffers;
using System.Globalization;
using System.Text;

namespace CoachHop.Engine;

/// <summary>Uses the fonts of the system for characters that the game's own typeface lacks.</summary>
static class OtherScripts
{
    const string NeverFirst = "、。，．：；！？）」』】〉》ー々…", NeverLast = "（「『【〈《";

    /// <summary>A glyph that takes up no space and can't be seen.</summary>
    public static Glyph Nothing { get; } = new(0, _ => new());

    public static List<RichChar> FindGlyphs(List<RichChar> text)
    {
        if (text.TrueForAll(letter => Typeface.Regular.Has(letter.Rune)))
            return text;
        var written = new List<RichChar>(text.Count);
        for (var from = 0; from < text.Count;)
        {
            var end = text.FindIndex(from, letter => letter.Rune.Value == '\n');
            if (end < 0)
                end = text.Count;
            FindGlyphs(text[from..end], written);
            if (end < text.Count)
                written.Add(text[end]);
            from = end + 1;
        }
        return written;
    }

    /// <summary>Whether a line may end between two characters without a space. Chinese and Japanese are written without spaces.</summary>
    public static bool CanBreakBetween(RichChar before, RichChar after) => (IsIdeograph(before) || IsIdeograph(after))
        && !NeverFirst.Contains(after.Rune.ToString()) && !NeverLast.Contains(before.Rune.ToString());

    static bool IsIdeograph(RichChar letter) => letter.SystemGlyph != null
        && letter.Rune.Value is >= 0x2E80 and < 0xA000 or >= 0xF900 and < 0xFB00 or >= 0xFF00 and < 0xFFF0 or >= 0x20000 and < 0x40000;

    /// <summary>
    /// Finds the glyphs for one paragraph. Neighbouring characters with the same font and direction are passed to the font together, so
    /// that it can join them.
    /// </summary>
    static void FindGlyphs(List<RichChar> text, List<RichChar> written)
    {
        var levels = ReadingOrder.GetDirectionLevels(text.ConvertAll(letter => letter.Rune));
        var all = string.Concat(text.Select(letter => letter.Rune));
        var run = new StringBuilder();
        var runFont = default(SystemFont);
        var runFrom = 0;
        var at = 0;
        for (var i = 0; i < text.Count;)
        {
            var element = Element(all, at);
            var count = element.EnumerateRunes().Count();
            var letter = text[i] with { DirectionLevel = levels[i], Length = element.Length };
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
                written.Add(letter with { Rune = letter.IsReadFromRight ? ReadingOrder.Mirrored(rune) : rune });
            else
            {
                var isInvisible = Rune.GetUnicodeCategory(letter.Rune) == UnicodeCategory.Format;
                written.Add(letter with { SystemGlyph = isInvisible ? Nothing : null });
            }
            i += count;
            at += element.Length;
        }
        EndRun();

        void EndRun()
        {
            if (run.Length == 0)
                return;
            var (i, begin) = (runFrom, 0);
            foreach (var part in runFont!.Shape(run.ToString(), fromRight: levels[runFrom] % 2 == 1))
            {
                while (begin < part.From)
                {
                    begin += text[i].Rune.Utf16SequenceLength;
                    i++;
                }
                written.Add(text[i] with { SystemGlyph = part.Glyph, Length = part.Length, DirectionLevel = levels[runFrom] });
            }
            run.Clear();
        }
    }

    /// <summary>
    /// The part of the text that the player sees as one character, such as a letter with its accents. It begins at the given index.
    /// </summary>
    static string Element(string text, int from)
    {
        // Longer characters are split. They are probably mischief, such as a letter with dozens of accents.
        const int most = 24;
        var length = Math.Min(StringInfo.GetNextTextElementLength(text.AsSpan(from)), most);
        var isCutInRune = char.IsHighSurrogate(text[from + length - 1]);
        return text.Substring(from, isCutInRune ? length - 1 : length);
    }

    /// <summary>
    /// Combines a letter and the accent that was typed after it into a single character. Null if the game's own typeface has no such
    /// character.
    /// </summary>
    static Rune? Composed(string element)
    {
        var composed = element.Normalize();
        var status = Rune.DecodeFromUtf16(composed, out var rune, out var length);
        var isSingle = status == OperationStatus.Done && length == composed.Length;
        return isSingle && Typeface.Regular.Has(rune) ? rune : null;
    }
}
