using System.Globalization;
using System.Text;

namespace CoachHop.Engine;

/// <summary>
/// Finds out in which order characters are displayed where a line mixes right-to-left scripts with others. Each character has a level. If
/// the level is even, the character is read from left to right, otherwise from right to left. A part with a higher level, such as a number
/// in Arabic text, stays together within the text around it.
/// </summary>
static class ReadingOrder
{
    enum Kind
    {
        ToRight,
        ToLeft,
        Digit,

        /// <summary>A character that keeps the digits on both sides of it together, such as the colon in "12:30".</summary>
        DigitSeparator,

        /// <summary>A character that is treated like the one before it, such as an accent or a percent sign.</summary>
        Mark,
        Neutral,
    }

    const string OpeningBrackets = "([{<«‹", ClosingBrackets = ")]}>»›";

    /// <summary>Whether the first letter of the text belongs to a right-to-left script.</summary>
    public static bool IsRightToLeft(IEnumerable<Rune> text) => text.Select(KindOf).FirstOrDefault(IsLetter) == Kind.ToLeft;

    static bool IsLetter(Kind kind) => kind is Kind.ToRight or Kind.ToLeft;

    /// <summary>
    /// Returns the level of each character, which decides in which direction the character is read. The text must have no line breaks.
    /// </summary>
    public static byte[] GetDirectionLevels(IReadOnlyList<Rune> text)
    {
        var kinds = text.Select(KindOf).ToArray();
        var whole = kinds.FirstOrDefault(IsLetter);
        var before = whole;
        for (var i = 0; i < kinds.Length; i++)
        {
            if (kinds[i] == Kind.Mark)
                kinds[i] = i == 0 ? Kind.Neutral : kinds[i - 1];
            if (kinds[i] == Kind.DigitSeparator)
            {
                var isAfterDigitOrLetter = i > 0 && kinds[i - 1] is Kind.Digit or Kind.ToRight;
                var isBeforeDigit = i + 1 < kinds.Length && kinds[i + 1] == Kind.Digit;
                kinds[i] = isAfterDigitOrLetter && isBeforeDigit ? kinds[i - 1] : Kind.Neutral;
            }
            // Digits after a left-to-right letter are treated like that letter.
            if (kinds[i] == Kind.Digit && before == Kind.ToRight)
                kinds[i] = Kind.ToRight;
            if (IsLetter(kinds[i]))
                before = kinds[i];
        }

        SetBracketKinds(text, kinds, whole);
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
                // Neutral characters, such as spaces, have the direction of the text around them. If the text has different directions
                // before and after them, they have the direction of the whole text.
                var (left, right) = (Way(i - 1), Way(end));
                levels.AsSpan(i..end).Fill(Level(left == right ? left : whole));
            }
            i = end;
        }
        return levels;

        Kind Way(int i)
        {
            if (i < 0 || i == kinds.Length)
                return whole;
            return kinds[i] == Kind.Digit ? Kind.ToLeft : kinds[i];
        }

        byte Level(Kind kind)
        {
            if (kind == Kind.ToLeft)
                return 1;
            return kind == Kind.Digit || whole == Kind.ToLeft ? (byte)2 : (byte)0;
        }
    }

    /// <summary>
    /// Gives both brackets of a pair the same direction if there are letters between them. This is the direction of the whole text, unless
    /// all letters between the brackets and the last letter before them have the other direction.
    /// </summary>
    static void SetBracketKinds(IReadOnlyList<Rune> text, Kind[] kinds, Kind whole)
    {
        var open = new Stack<int>();
        for (var i = 0; i < kinds.Length; i++)
        {
            if (Find(OpeningBrackets, text[i]) >= 0)
            {
                open.Push(i);
                continue;
            }
            var closing = Find(ClosingBrackets, text[i]);
            if (closing < 0 || !open.TryPop(out var from))
                continue;
            if (Find(OpeningBrackets, text[from]) != closing)
                continue;
            var inside = kinds[(from + 1)..i];
            if (Array.Exists(inside, IsLetter))
                kinds[from] = kinds[i] = inside.Contains(whole) ? whole : kinds[..from].LastOrDefault(IsLetter, whole);
        }
    }

    static int Find(string brackets, Rune rune) => rune.IsBmp ? brackets.IndexOf((char)rune.Value) : -1;

    /// <summary>The indices of all characters, in the order in which they are displayed from left to right.</summary>
    public static int[] GetVisualOrder(IReadOnlyList<byte> levels)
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

    /// <summary>
    /// Returns ")" for "(" and so on, because brackets in right-to-left text must be mirrored. Other characters stay as they are.
    /// </summary>
    public static Rune Mirrored(Rune rune)
    {
        var opening = Find(OpeningBrackets, rune);
        if (opening >= 0)
            return new(ClosingBrackets[opening]);
        var closing = Find(ClosingBrackets, rune);
        return closing >= 0 ? new(OpeningBrackets[closing]) : rune;
    }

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
            UnicodeCategory.DecimalDigitNumber when rune.Value < 0x700 => Kind.Digit,
            UnicodeCategory.UppercaseLetter or UnicodeCategory.LowercaseLetter or UnicodeCategory.TitlecaseLetter
                or UnicodeCategory.ModifierLetter or UnicodeCategory.OtherLetter or UnicodeCategory.SpacingCombiningMark
                or UnicodeCategory.LetterNumber or UnicodeCategory.DecimalDigitNumber
                => IsFromRight(rune.Value) ? Kind.ToLeft : Kind.ToRight,
            _ => rune.Value is '.' or ',' or ':' or '/' ? Kind.DigitSeparator : Kind.Neutral,
        };
    }

    /// <summary>Whether a letter belongs to Hebrew, Arabic or another right-to-left script.</summary>
    static bool IsFromRight(int letter) => letter is >= 0x590 and < 0x900 or >= 0xFB1D and < 0xFE00 or >= 0xFE70 and < 0xFF00
        or >= 0x10800 and < 0x11000 or >= 0x1E800 and < 0x1F000;
}
