/*
 * Checks which letters the game's typeface can draw, and how a text is broken into lines, shrunk,
 * shortened, coloured, linked, bent and drawn. Most tests build a TextLayout from the shared
 * style, changed with "with" where needed, and read the result from its Chars. That list leaves
 * out spaces and line breaks, and tells for each letter its line and its BasePosition, whose Y
 * grows downwards. Several widths come from TextLayout.Measure, so that those tests state how much
 * text fits and not a number that depends on the typeface.
 */
using System.Text;
using SkiaSharp;

namespace CoachHop.Engine.Tests;

public class TextTests
{
    static readonly TextStyle style = new(40, SKColors.White);

    [Theory]
    [InlineData("Günlük ödül: ÇĞİÖŞÜ çğıöşü, ₺5")]
    [InlineData("ÀÁÂÃÄÅÆ ÈÉÊË ÌÍÎÏ ÑÒÓÔÕØŒ ÙÚÛÝ àáâãäåæ èéêë ìíîï ñòóôõøœ ùúûýÿ ß ¡¿ €£ «»“”‘’…–")]
    [InlineData("ABCDEFGHIJKLMNOPQRSTUVWXYZ abcdefghijklmnopqrstuvwxyz 0123456789 .,:;!?'\"-+×/\\%()[]{}<>&#@=*_|~^`$")]
    public void The_games_own_typeface_has_the_letters_of_western_and_turkish_texts(string text)
    {
        foreach (var rune in text.EnumerateRunes())
        {
            Assert.True(Typeface.Regular.Has(rune), $"no {rune}");
            // A space has nothing to draw, so it only needs an entry in the typeface; any other
            // letter needs an outline too.
            Assert.True(Rune.IsWhiteSpace(rune) || !Typeface.Regular[rune].Outline.IsEmpty, $"nothing drawn for {rune}");
        }
    }

    /// <summary>
    /// The number must be read without the carriage return behind it, and the blank line, which
    /// then holds only a carriage return, must do no harm.
    /// </summary>
    [Fact]
    public void The_file_of_a_typeface_may_have_the_line_ends_of_Windows()
        => Assert.Equal(560, new Typeface("figures 560\r\n\r\nspace 250\r\n").DigitWidth);

    [Fact]
    public void Letters_that_the_typeface_lacks_still_have_a_width()
    {
        var layout = new TextLayout("Жук 日本 🚌", style);
        // Three Cyrillic letters, two Japanese ones and the bus make six. The bus takes two chars
        // in the string but counts as one letter, and the two spaces don't count.
        Assert.Equal(6, layout.Chars.Count);
        Assert.All(layout.Chars, letter => Assert.True(letter.Width > 0));
    }

    [Fact]
    public void Lines_wrap_at_spaces_and_only_words_that_are_too_long_are_split()
    {
        // Joins the letters of each line. Spaces are missing from Chars, so the line "Tap a" comes
        // out as "Tapa".
        string[] Lines(string text, float width) => [.. new TextLayout(text, style, width).Chars.GroupBy(letter => letter.Line)
            .Select(line => string.Concat(line.Select(letter => letter.Rune)))];

        // The width has room for "Tap a s" but not for "Tap a seat", so the whole word "seat" must
        // move to the next line.
        Assert.Equal(["Tapa", "seat", "now"], Lines("Tap a seat now", TextLayout.Measure("Tap a s", style).Width));
        Assert.Equal(["ab", "c"], Lines("ab\nc", 1000));
        // The extra unit of width keeps a rounding error from pushing the eighth letter to the
        // next line.
        var split = Lines("Donaudampfschiff", TextLayout.Measure("Donaudam", style).Width + 1);
        Assert.Equal("Donaudam", split[0]);
        Assert.Equal("Donaudampfschiff", string.Concat(split));
    }

    /// <summary>Making the lines similar in length must neither add a line nor split a word.</summary>
    [Theory]
    [InlineData("one two three four five six seven", 500, 2, 0.7)]
    [InlineData("Unbelievable x", 260, 2, 0)]
    [InlineData("a\nb", 300, 2, 0)]
    [InlineData("one two three four five\none two three four five six", 480, 3, 0.4)]
    public void A_short_text_is_broken_into_lines_of_similar_length(string text, float width, int lines, double least)
    {
        foreach (var horizontal in (TextAlign[])[TextAlign.Middle, TextAlign.Start])
        {
            using var layout = new TextLayout(text, new(40, SKColors.Black) { HorizontalAlign = horizontal }, width);
            // A line's width is taken here from the position of its first letter to that of its
            // last, so a line with a single letter has width 0. This is why the rows that end in
            // such a line expect a ratio of at least 0.
            var widths = layout.Chars.GroupBy(letter => letter.Line).Select(line => line.Max(it => it.BasePosition.X) - line.Min(it => it.BasePosition.X)).ToList();
            Assert.Equal(lines, layout.LineCount);
            Assert.True(widths.Min() >= least * widths.Max(), string.Join(' ', widths));
            // Looks at the last letter of a line and the first of the next. If the text has these
            // two side by side, a word was split, because at a proper break a space or a line end
            // stands between them. In a new row, no such pair may occur by chance elsewhere in the
            // text.
            Assert.DoesNotContain(layout.Chars.Zip(layout.Chars.Skip(1)),
                pair => pair.First.Line < pair.Second.Line && text.Contains($"{pair.First.Rune}{pair.Second.Rune}"));
        }
    }

    [Theory]
    [InlineData("Continue", 90, 60)]
    [InlineData("Tap a seat and drag it to a free place.", 200, 90)]
    public void A_text_shrinks_until_it_fits_and_no_further(string text, float width, float height)
    {
        var layout = new TextLayout(text, style with { MinSize = 8 }, width, height);
        Assert.True(layout.Size.Width <= width && layout.Size.Height <= height);
        // An upper limit below the style's size of 40 proves that the text really had to shrink.
        Assert.InRange(layout.FontSize, 8, 39);
        // This style has no MinSize, so the text keeps the size it is given. If 3% more is already
        // too large, the size found before was close to the largest one that fits.
        var larger = new TextLayout(text, style with { Size = layout.FontSize * 1.03f }, width, height);
        Assert.True(larger.Size.Width > width || larger.Size.Height > height);
    }

    [Theory]
    [InlineData("Wolfeschlegelsteinhausen", false)]
    [InlineData("שלום עולם הארוך מאוד", true)]
    public void A_name_that_cannot_shrink_enough_ends_with_dots(string text, bool runsLeft)
    {
        var layout = new TextLayout(text, style with { MinSize = 30, Wrap = false, IsRichText = false }, 200);
        // The lower limit makes sure that no more letters are cut off than the dots need.
        Assert.InRange(layout.Size.Width, 180, 200);
        Assert.Equal(new('…'), layout.Chars[^1].Rune);
        // Chars follows the order of the text, so the dots come last in it for both scripts. On
        // the screen they are to the right of the first letter in Latin, but to its left in
        // Hebrew.
        Assert.Equal(!runsLeft, layout.Chars[^1].BasePosition.X > layout.Chars[0].BasePosition.X);
    }

    [Fact]
    public void Tags_colour_a_part_of_a_rich_text_and_stay_visible_in_a_plain_one()
    {
        // The "<3" at the end opens no tag, so it must stay in the text even though tags are read
        // here.
        var layout = new TextLayout("a<color=#FFDF03>b</color>c <3", style);
        Assert.Equal("abc<3", string.Concat(layout.Chars.Select(letter => letter.Rune)));
        Assert.Equal([null, new SKColor(0xFFFFDF03), null], layout.Chars.Take(3).Select(letter => letter.Color));
        Assert.Equal("<b>x", string.Concat(new TextLayout("<b>x", style with { IsRichText = false }).Chars.Select(letter => letter.Rune)));
    }

    [Fact]
    public void A_link_that_runs_over_two_lines_is_found_on_both()
    {
        var layout = new TextLayout("See <link=\"https://a.example/\"><u>the long terms</u></link> here", style with { HorizontalAlign = TextAlign.Start },
            TextLayout.Measure("See the lon", style).Width);
        string?[] At(int line) => [.. layout.Chars.Where(letter => letter.Line == line)
            .Select(letter => layout.LinkAt(new(letter.BasePosition.X, letter.BasePosition.Y - 10)))];

        Assert.Null(At(0)[0]);
        Assert.All(At(0)[3..].Concat(At(1)[..4]), link => Assert.Equal("https://a.example/", link));
        Assert.Null(layout.LinkAt(new(layout.Chars[^1].BasePosition.X, layout.Chars[^1].BasePosition.Y - 10)));
    }

    [Fact]
    public void A_line_of_text_on_an_arch_keeps_its_middle_and_sinks_at_both_ends()
    {
        var straight = new TextLayout("abcba", style).Chars;
        var bent = new TextLayout("abcba", style with { ArchRadius = 100 }).Chars;
        Assert.Equal(straight[2].BasePosition.X, bent[2].BasePosition.X, 0.01f);
        Assert.Equal(straight[2].BasePosition.Y, bent[2].BasePosition.Y, 0.01f);
        // Y grows downwards, so a larger Y means that a letter has sunk. It must sink further the
        // further it is from the middle.
        Assert.True(bent[1].BasePosition.Y > bent[2].BasePosition.Y && bent[0].BasePosition.Y > bent[1].BasePosition.Y);
        Assert.Equal(bent[0].BasePosition.Y, bent[4].BasePosition.Y, 0.01f);
    }

    [Fact]
    public void A_single_character_can_be_moved()
    {
        SKColor[] Drawn(TextLayout layout)
        {
            using var bitmap = new SKBitmap(200, 120);
            using var canvas = new SKCanvas(bitmap);
            layout.Draw(canvas);
            return bitmap.Pixels;
        }

        var layout = new TextLayout("I I", style, 200, 60);
        var before = Drawn(layout);
        // Chars has no entry for the space, so index 1 is the second "I". The same layout is drawn
        // again, so Draw must take up an offset that was set after the layout was made.
        layout.Chars[1].Offset = new(0, 50);
        var after = Drawn(layout);

        Assert.True(layout.Chars[0].BasePosition.X < 100 && layout.Chars[1].BasePosition.X > 100);
        // Tells whether anything is drawn in the given rows, between the columns 105 and 194.
        // These lie in the right half of the 200 wide picture, so the first "I" can't be mistaken
        // for the second.
        bool Ink(SKColor[] pixels, int from, int to) => Enumerable.Range(from, to - from).Any(y => pixels.AsSpan(y * 200 + 105, 90)
            .ContainsAnyExcept(SKColor.Empty));
        Assert.True(Ink(before, 0, 60) && !Ink(before, 65, 120));
        Assert.True(!Ink(after, 0, 60) && Ink(after, 65, 120));
    }
}
