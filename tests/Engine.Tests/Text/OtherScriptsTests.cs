using System.Diagnostics;
using System.Runtime.CompilerServices;
using System.Text;
using SkiaSharp;

namespace CoachHop.Engine.Tests;

/// <summary>
/// Players write names and messages in many scripts. Their letters must appear in the right order, whatever fonts the computer has.
/// </summary>
public class OtherScriptsTests
{
    const string FirstFont = "COACHHOP_TEST_FIRST_FONT";

    static readonly TextStyle style = new(40, SKColors.White)
    {
        HorizontalAlign = TextAlign.Start, IsRichText = false, Outline = SKColors.Black
    };

    static string Seen(TextLayout layout, int line = 0) =>
        string.Concat(layout.Chars.Where(letter => letter.Line == line).OrderBy(letter => letter.BasePosition.X)
            .Select(letter => letter.Rune));

    [Theory]
    [InlineData("שירה 12", "12הריש")]
    [InlineData("José (שירה) x", "José(הריש)x")]
    [InlineData("שיר (José) 12:30 ok", "12:30ok(José)ריש")]
    [InlineData("שיר 50%", "50%ריש")]
    [InlineData("Ольга 7", "Ольга7")]
    [InlineData("Jose\u0301", "José")]
    [InlineData("‮evil‬ x", "evilx")]
    public void Letters_appear_in_the_reading_order_of_their_script(string text, string seen) =>
        Assert.Equal(seen, Seen(new(text, style)).Replace("\u202E", "").Replace("\u202C", ""));

    [Theory]
    [InlineData("José", 1)]
    [InlineData("שירה", 0)]
    [InlineData("שירה 12", 0)]
    // Hardly any computer has a font for Phoenician.
    [InlineData("𐤀𐤁", 0)]
    [InlineData("José 👩‍🚀", 1)]
    [InlineData("José שיר", 0.5)]
    public void The_caret_is_where_the_next_letter_will_appear(string text, double part)
    {
        var line = new TextLayout(text, style);
        var caret = line.CaretAt(text.Length);
        if (part is 0 or 1)
            Assert.Equal(part * line.Size.Width, caret, 0.01);
        else
            Assert.InRange(caret, TextLayout.Measure("José", style).Width, line.Size.Width * 0.8f);
        // For every index in the text, the caret must be inside the line.
        for (var i = 0; i <= text.Length; i++)
            Assert.InRange(line.CaretAt(i), -0.01f, line.Size.Width + 0.01f);
    }

    [Fact]
    public void Each_paragraph_wraps_in_its_own_direction()
    {
        var layout = new TextLayout("שלום לכולם מי רוצה\nHop on everybody", style, TextLayout.Measure("Hop on every", style).Width);
        Assert.Equal("Hopon", Seen(layout, layout.LineCount - 2));
        var first = layout.Chars[0];
        var hop = layout.Chars.First(letter => letter.Rune == new Rune('H'));
        Assert.Equal(layout.BoxSize.Width, first.BasePosition.X + first.Width / 2, 0.5f);
        Assert.Equal(0, hop.BasePosition.X - hop.Width / 2, 0.5f);
    }

    [Fact]
    public void Arabic_letters_are_joined()
    {
        var plain = style with { Outline = null };
        Assert.SkipWhen(TextLayout.Measure("ه", plain) == TextLayout.Measure("?", plain), "This computer has no Arabic font.");

        Assert.Equal(1, Pieces("ههه"));
        Assert.Equal(3, Pieces("ه ه ه"));

        int Pieces(string text)
        {
            using var bitmap = new SKBitmap(200, 60);
            using var canvas = new SKCanvas(bitmap);
            new TextLayout(text, plain, 200, 60).Draw(canvas);
            var ink = Enumerable.Range(0, 200).Select(x => Enumerable.Range(0, 60).Any(y => bitmap.GetPixel(x, y).Alpha > 0)).ToList();
            return ink.Skip(1).Zip(ink).Count(pair => pair is (true, false));
        }
    }

    /// <summary>
    /// The library that opens fonts is shut down when the process ends. A search for fonts on another thread could crash then, but wouldn't
    /// do so every time, so the test tries three times.
    /// </summary>
    [Fact]
    public void A_process_can_end_while_it_is_still_opening_fonts()
    {
        Assert.SkipUnless(OperatingSystem.IsLinux(), "Elsewhere the system names its fonts at once, and nobody would open the pipe.");
        var home = Directory.CreateTempSubdirectory("coachhop-");
        var fonts = home.CreateSubdirectory(".fonts").FullName;
        for (var i = 1; i < 3000; i++)
            File.WriteAllText(Path.Combine(fonts, $"Sans Bold {i}.ttf"), "To find out that this is no font, one has to open it.");
        var first = Path.Combine(fonts, "Sans Bold 0.ttf");
        using (var making = Process.Start("mkfifo", [first]))
            making.WaitForExit();

        for (var i = 0; i < 3; i++)
        {
            var start = Victim.Start(FirstFont, first);
            start.Environment["HOME"] = home.FullName;
            using var victim = Process.Start(start)!;
            victim.WaitForExit();
            Assert.Equal(0, victim.ExitCode);
        }
        home.Delete(recursive: true);
    }

    [ModuleInitializer]
    internal static void EndWhenVictim()
    {
        if (Environment.GetEnvironmentVariable(FirstFont) is not { } first)
            return;
        Task.Run(Typeface.PreloadSystemFonts);
        // Opening this pipe for writing waits until the search for fonts opens it for reading.
        using var pipe = File.OpenWrite(first);
        Environment.Exit(0);
    }
}
