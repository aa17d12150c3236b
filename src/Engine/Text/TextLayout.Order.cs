namespace CoachHop.Engine;

/// <summary>Lines in which some characters run to the left.</summary>
public sealed partial class TextLayout
{
    /// <summary>
    /// Where the next letter comes when it is typed at this place of a text in one line, from the line's left end. It is taken to run like
    /// the letter before it.
    /// </summary>
    public float CaretAt(int index)
    {
        var (i, rest) = (0, index);
        while (i < read.Count && rest >= read[i].Length)
            rest -= read[i++].Length;
        if (!read.Exists(letter => letter.Level > 0))
            return Width(read, 0, i);

        // A mark that takes no room stands for the letter.
        var before = read.Take(i).Reverse().Concat(read.Skip(i)).Select(letter => letter.Rune);
        var mark = new RichChar(new(ReadingOrder.IsToLeft(before) ? '\u200F' : '\u200E'), null, 1, false) { Written = OtherScripts.Nothing };
        var typed = read.ToList();
        typed.Insert(i, mark);
        var levels = ReadingOrder.Levels(typed.ConvertAll(letter => letter.Rune));
        typed = [.. typed.Select((letter, n) => letter with { Level = levels[n] })];
        var places = FromLeft(typed, 0, typed.Count);
        // Before a first letter, the mark would add the gap that stands between two.
        if (rest == 0 || i == read.Count)
            return Math.Min(places?[i] ?? Width(typed, 0, i), Size.Width);

        // Within letters that are written as one.
        var part = rest / (float)read[i].Length;
        var (left, width) = (FromLeft(read, 0, read.Count)?[i] ?? Width(read, 0, i), Advance(read, i, FontSize, i == 0));
        return left + width * (read[i].Level % 2 == 1 ? 1 - part : part);
    }

    float Width(List<RichChar> text, int from, int to)
    {
        var width = 0f;
        for (var i = from; i < to; i++)
            width += Advance(text, i, FontSize, i == from);
        return width;
    }

    /// <summary>How far each character stands from the line's left end; none if they simply follow each other.</summary>
    float[]? FromLeft(List<RichChar> text, int from, int to)
    {
        var line = text[from..to];
        if (!line.Exists(letter => letter.Level > 0))
            return null;
        var (places, x) = (new float[line.Count], 0f);
        foreach (var i in ReadingOrder.FromLeft(line.ConvertAll(letter => letter.Level)))
        {
            places[i] = x;
            x += Advance(text, from + i, FontSize, i == 0);
        }
        return places;
    }

    /// <summary>Whether a text begins with letters that are read from right to left.</summary>
    public static bool BeginsRight(string text) => ReadingOrder.IsToLeft(text.EnumerateRunes());

    /// <summary>Whether the line belongs to a paragraph that begins on the right.</summary>
    bool BeginsRight(Line line)
    {
        var begin = read.FindLastIndex(Math.Max(line.From - 1, 0), letter => letter.Rune.Value == '\n') + 1;
        return ReadingOrder.IsToLeft(read.Skip(begin).TakeWhile(letter => letter.Rune.Value != '\n').Select(letter => letter.Rune));
    }
}
