using System.Globalization;
using System.Text;

namespace CoachHop.Engine;

/// <summary>
/// Where right-to-left scripts and others meet in one line. Each character has a level: even ones run to the right, odd ones to the left,
/// and a higher one stands as a whole within the lower one, such as a number in Arabic text.
/// </summary>
static class ReadingOrder
{
    enum Kind
    {
        ToRight,
        ToLeft,
        Figure,

        /// <summary>Keeps the figures beside it together: "12:30", "50 %".</summary>
        BesideFigures,

        /// <summary>Belongs to what stands before it.</summary>
        Mark,
        Neutral,
    }

    const string Left = "([{<«‹", Right = ")]}>»›";

    /// <summary>Whether the first letter of the text belongs to a script that runs to the left.</summary>
    public static bool IsToLeft(IEnumerable<Rune> text) => text.Select(KindOf).FirstOrDefault(IsLetter) == Kind.ToLeft;

    static bool IsLetter(Kind kind) => kind is Kind.ToRight or Kind.ToLeft;

    /// <summary>The levels of a text without line breaks.</summary>
    public static byte[] Levels(IReadOnlyList<Rune> text)
    {
        var kinds = text.Select(KindOf).ToArray();
        var whole = kinds.FirstOrDefault(IsLetter);
        var before = whole;
        for (var i = 0; i < kinds.Length; i++)
        {
            if (kinds[i] == Kind.Mark)
                kinds[i] = i == 0 ? Kind.Neutral : kinds[i - 1];
            if (kinds[i] == Kind.BesideFigures)
                kinds[i] = i > 0 && kinds[i - 1] is Kind.Figure or Kind.ToRight && i + 1 < kinds.Length && kinds[i + 1] == Kind.Figure
                    ? kinds[i - 1] : Kind.Neutral;
            // Figures after a letter that runs to the right simply go on with it.
            if (kinds[i] == Kind.Figure && before == Kind.ToRight)
                kinds[i] = Kind.ToRight;
            if (IsLetter(kinds[i]))
                before = kinds[i];
        }

        Bracket(text, kinds, whole);
        var levels = new byte[kinds.Length];
        for (var i = 0; i < kinds.Length;)
        {
            var end = i + 1;
            if (kinds[i] != Kind.Neutral)
                levels[i] = Level(kinds[i]);
            else
            {
                while (end < kinds.Length && kinds[end] == Kind.Neutral)
                    end++;
                // Between two parts of one direction it goes along with them, otherwise with the whole text.
                var (left, right) = (Way(i - 1), Way(end));
                levels.AsSpan(i..end).Fill(Level(left == right ? left : whole));
            }
            i = end;
        }
        return levels;

        Kind Way(int i) => i < 0 || i == kinds.Length ? whole : kinds[i] == Kind.Figure ? Kind.ToLeft : kinds[i];

        byte Level(Kind kind) => kind == Kind.ToLeft ? (byte)1 : kind == Kind.Figure || whole == Kind.ToLeft ? (byte)2 : (byte)0;
    }

    /// <summary>
    /// Both brackets of a pair go with the whole text, unless all around and between them runs the other way.
    /// </summary>
    static void Bracket(IReadOnlyList<Rune> text, Kind[] kinds, Kind whole)
    {
        var open = new Stack<int>();
        for (var i = 0; i < kinds.Length; i++)
            if (Find(Left, text[i]) >= 0)
                open.Push(i);
            else if (Find(Right, text[i]) is >= 0 and var right && open.TryPop(out var from) && Find(Left, text[from]) == right)
            {
                var inside = kinds[(from + 1)..i];
                if (Array.Exists(inside, IsLetter))
                    kinds[from] = kinds[i] = inside.Contains(whole) ? whole : kinds[..from].LastOrDefault(IsLetter, whole);
            }
    }

    static int Find(string brackets, Rune rune) => rune.IsBmp ? brackets.IndexOf((char)rune.Value) : -1;

    /// <summary>The numbers of all characters from left to right.</summary>
    public static int[] FromLeft(IReadOnlyList<byte> levels)
    {
        var order = Enumerable.Range(0, levels.Count).ToArray();
        for (var level = levels.DefaultIfEmpty().Max(); level > 0; level--)
            for (var i = 0; i < order.Length; i++)
            {
                var from = i;
                while (i < order.Length && levels[order[i]] >= level)
                    i++;
                Array.Reverse(order, from, i - from);
            }
        return order;
    }

    /// <summary>Brackets open towards what they hold.</summary>
    public static Rune Mirrored(Rune rune) =>
        Find(Left, rune) is >= 0 and var left ? new(Right[left]) : Find(Right, rune) is >= 0 and var right ? new(Left[right]) : rune;

    static Kind KindOf(Rune rune)
    {
        switch (rune.Value)
        {
            case 0x200E:
                return Kind.ToRight;
            case 0x200F:
                return Kind.ToLeft;
            case '%' or '°':
                return Kind.Mark;
        }
        return Rune.GetUnicodeCategory(rune) switch
        {
            UnicodeCategory.NonSpacingMark or UnicodeCategory.EnclosingMark or UnicodeCategory.Format => Kind.Mark,
            UnicodeCategory.DecimalDigitNumber when rune.Value < 0x700 => Kind.Figure,
            UnicodeCategory.UppercaseLetter or UnicodeCategory.LowercaseLetter or UnicodeCategory.TitlecaseLetter
                or UnicodeCategory.ModifierLetter or UnicodeCategory.OtherLetter or UnicodeCategory.SpacingCombiningMark
                or UnicodeCategory.LetterNumber or UnicodeCategory.DecimalDigitNumber => IsFromRight(rune.Value) ? Kind.ToLeft : Kind.ToRight,
            _ => rune.Value is '.' or ',' or ':' or '/' ? Kind.BesideFigures : Kind.Neutral,
        };
    }

    /// <summary>Hebrew, Arabic and their neighbours.</summary>
    static bool IsFromRight(int letter) => letter is >= 0x590 and < 0x900 or >= 0xFB1D and < 0xFE00 or >= 0xFE70 and < 0xFF00
        or >= 0x10800 and < 0x11000 or >= 0x1E800 and < 0x1F000;
}
