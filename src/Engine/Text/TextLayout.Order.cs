using System.Text;

namespace CoachHop.Engine;

// Places the characters of lines that contain right-to-left scripts.
public sealed partial class TextLayout
{
    /// <summary>
    /// Returns where the caret is at this index of a text with a single line: the distance from the line's left end to where the next typed
    /// letter would appear. That letter is assumed to have the same direction as the one before it.
    /// </summary>
    public float CaretAt(int index)
    {
        var (i, rest) = (0, index);
        while (i < richChars.Count && rest >= richChars[i].Length)
        {
            rest -= richChars[i].Length;
            i++;
        }
        if (!richChars.Exists(letter => letter.DirectionLevel > 0))
            return Width(richChars, 0, i);

        // An invisible character without width is inserted where the next typed letter would appear. The caret is at its position.
        var nearestFirst = richChars.Take(i).Reverse().Concat(richChars.Skip(i)).Select(letter => letter.Rune);
        var directionMark = new Rune(ReadingOrder.IsRightToLeft(nearestFirst) ? '\u200F' : '\u200E');
        var mark = new RichChar(directionMark, null, 1, false) { SystemGlyph = OtherScripts.Nothing };
        var typed = richChars.ToList();
        typed.Insert(i, mark);
        var levels = ReadingOrder.GetDirectionLevels(typed.ConvertAll(letter => letter.Rune));
        typed = [.. typed.Select((letter, n) => letter with { DirectionLevel = levels[n] })];
        var places = OffsetsFromLeft(typed, 0, typed.Count);
        // Before the first letter, the invisible character would add the space that is normally between two letters, so the caret could end
        // up outside the line.
        if (rest == 0 || i == richChars.Count)
            return Math.Min(places?[i] ?? Width(typed, 0, i), Size.Width);

        // The index is inside a group of letters that are drawn as one.
        var part = rest / (float)richChars[i].Length;
        var left = OffsetsFromLeft(richChars, 0, richChars.Count)?[i] ?? Width(richChars, 0, i);
        var width = Advance(richChars, i, FontSize, i == 0);
        return left + width * (richChars[i].IsReadFromRight ? 1 - part : part);
    }

    float Width(List<RichChar> text, int from, int to)
    {
        var width = 0f;
        for (var i = from; i < to; i++)
            width += Advance(text, i, FontSize, i == from);
        return width;
    }

    /// <summary>The distance of each character from the line's left end; null if all characters are read from left to right.</summary>
    float[]? OffsetsFromLeft(List<RichChar> text, int from, int to)
    {
        var line = text[from..to];
        if (!line.Exists(letter => letter.DirectionLevel > 0))
            return null;
        var places = new float[line.Count];
        var x = 0f;
        foreach (var i in ReadingOrder.GetVisualOrder(line.ConvertAll(letter => letter.DirectionLevel)))
        {
            places[i] = x;
            x += Advance(text, from + i, FontSize, i == 0);
        }
        return places;
    }

    /// <summary>Whether the first letter of a text belongs to a right-to-left script.</summary>
    public static bool IsRightToLeft(string text) => ReadingOrder.IsRightToLeft(text.EnumerateRunes());

    /// <summary>Whether the first letter of the line's paragraph belongs to a right-to-left script.</summary>
    bool IsRightToLeft(Line line)
    {
        var begin = richChars.FindLastIndex(Math.Max(line.From - 1, 0), letter => letter.Rune.Value == '\n') + 1;
        return ReadingOrder.IsRightToLeft(richChars.Skip(begin).TakeWhile(letter => letter.Rune.Value != '\n')
            .Select(letter => letter.Rune));
    }
}
