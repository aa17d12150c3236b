/*
 * Checks a text field through the keys, typed text and touches that the world's input receives.
 * The constructor builds a field 400 wide with a mask and a label, and connects the clipboard to a
 * string of the test. `Type` and `Hit` run frames after each step, whereas the tests about a
 * single frame queue everything first, to check that order survives. The field reacts only while
 * it has the focus, from a tap or from `Focus`.
 */
using System.Numerics;

namespace CoachHop.Engine.Tests;

public sealed class TextInputTests : IDisposable
{
    readonly TestWorld test = new();
    readonly TextInput input;
    /// <summary>
    /// Stands in for the system's clipboard through the two delegates set below, so tests can set
    /// and read it.
    /// </summary>
    string clipboard = "";

    public TextInputTests()
    {
        var it = new SceneObject("Name", new SceneObject("Canvas").Add<Canvas>().Owner);
        it.Add<Box>().At(new(0.5f), default, new(400, 90));
        it.Add<Mask>();
        var label = new SceneObject("Text", it).Add<Label>();
        label.Owner.Add<Box>();
        input = it.Add<TextInput>(i => i.Label = label);
        test.World.Input.ReadClipboard = () => clipboard;
        test.World.Input.WriteClipboard = text => clipboard = text;
    }

    void Type(string text)
    {
        test.World.Input.TypeText(text);
        test.RunFrame();
    }

    /// <summary>
    /// Presses the keys in the given order within one frame, so a modifier must come first, as in
    /// `Hit(Key.Shift, Key.Right)`. The release needs a frame of its own before the same key can be
    /// pressed anew.
    /// </summary>
    void Hit(params Key[] keys)
    {
        foreach (var key in keys)
            test.World.Input.PressKey(key);
        test.RunFrame();
        foreach (var key in keys)
            test.World.Input.ReleaseKey(key);
        test.RunFrame();
    }

    [Fact]
    public void A_text_field_takes_typed_text_only_while_it_has_the_focus()
    {
        var finished = "";
        input.Finished += text => finished = text;
        Type("lost");
        test.Tap("Name");
        Type("Gül ");
        // This emoji is one character to a player but three code points in the string. The first
        // Backspace removes the exclamation mark, the second the whole emoji.
        Type("👩‍🚀");
        Type("!");
        Hit(Key.Backspace);
        Hit(Key.Backspace);
        Assert.Equal("Gül ", input.Text);
        // Two steps from the end of the four characters put the caret before the "l".
        Hit(Key.Left);
        Hit(Key.Left);
        Type("x");
        Assert.Equal("Güxl ", input.Text);
        // Enter gives up the focus and raises `Finished`, so the text typed after it is lost.
        Hit(Key.Enter);
        Type("lost");
        Assert.Equal("Güxl ", input.Text);
        Assert.Equal("Güxl ", finished);
    }

    /// <summary>During one slow frame, a player can type a word and tap the button that sends it.</summary>
    [Fact]
    public void Typing_deleting_and_tapping_in_one_frame_take_effect_in_their_order()
    {
        input.Focus();
        test.World.Input.TypeText("ab");
        test.World.Input.PressKey(Key.Backspace);
        test.World.Input.TypeText("cd");
        // Pixel 1, 1 is in the corner of the window, outside the field, so this press takes the
        // focus away. The text before it must still arrive: "ab" loses its "b" and gains "cd".
        test.World.Input.PressPointer(1, 1);
        test.Run(0.1);
        Assert.Equal(("acd", false), (input.Text, input.IsFocused));
    }

    /// <summary>Words with a capital are keys that go down or, with a minus, up. The others are typed.</summary>
    [Theory]
    [InlineData("Control A -A -Control x", "x", "")]
    [InlineData("x Control A -A C -C -Control y", "y", "Hopx")]
    [InlineData("Control C -C -Control a", "Hopa", "")]
    [InlineData("Shift Left -Left -Shift x", "Hox", "")]
    [InlineData("Backspace -Backspace Backspace -Backspace x", "Hx", "")]
    [InlineData("Left Backspace x", "Hxp", "")]
    public void Shortcuts_and_letters_typed_in_one_frame_take_effect_in_their_order(string keys, string text, string copied)
    {
        input.Text = "Hop";
        input.Focus();
        // `TryParse` is case-sensitive, so "A" is a key but "a" is typed. In "Shift Left -Left
        // -Shift x", the "p" of "Hop" is selected and then replaced, which gives "Hox".
        foreach (var key in keys.Split(' '))
            if (Enum.TryParse<Key>(key.TrimStart('-'), out var it))
                (key[0] == '-' ? (Action<Key>)test.World.Input.ReleaseKey : test.World.Input.PressKey)(it);
            else
                test.World.Input.TypeText(key);
        test.Run(0.1);
        Assert.Equal((text, copied), (input.Text, clipboard));
    }

    [Fact]
    public void A_text_field_selects_cuts_and_pastes_text()
    {
        input.Text = "Hop on";
        input.Focus();
        Hit(Key.Home);
        Hit(Key.Shift, Key.Right);
        Hit(Key.Shift, Key.Right);
        Hit(Key.Control, Key.X);
        // Now nothing is selected, so these keys leave the clipboard as it is.
        Hit(Key.Control, Key.C);
        Hit(Key.Control, Key.X);
        Assert.Equal(("p on", "Ho"), (input.Text, clipboard));
        // Pasting turns each run of line breaks and tabs into one space and drops those at the
        // ends, because the field has one line.
        clipboard = "\ntwo\r\n\r\nlines\t<b>\n";
        Hit(Key.Control, Key.A);
        Hit(Key.Control, Key.V);
        Assert.Equal("two lines <b>", input.Text);
        // The label shows "<b>" as plain letters instead of taking it for markup. Its laid-out
        // characters leave out spaces.
        Assert.Equal("twolines<b>", string.Concat(input.Label.Layout.Chars.Select(c => c.Rune)));
    }

    [Fact]
    public void The_length_limit_counts_characters_as_players_see_them()
    {
        input.MaxLength = 3;
        input.Focus();
        // The emoji counts as one, so the limit of three lets "a", the emoji and "b" in and cuts
        // off the rest.
        Type("a👩‍🚀bcd");
        Assert.Equal("a👩‍🚀b", input.Text);
        Type("x");
        Assert.Equal("a👩‍🚀b", input.Text);
    }

    [Fact]
    public void A_tap_sets_the_caret_and_a_drag_selects_text()
    {
        input.Text = "WWWWWWWW";
        var letters = input.Label.Layout.Chars;
        var left = input.Label.Owner.Position.X;
        // The tap lands on the third W, past its middle, so the caret goes behind it.
        test.Tap(new Vector2(left + letters[2].BasePosition.X + letters[2].Width * 0.4f, 0));
        Type("-");
        Assert.Equal("WWW-WWWWW", input.Text);

        // The drag starts near the field's left edge at -200 and ends on the second W, so it
        // selects two letters.
        test.Drag(new(-195, 0), new(left + letters[1].BasePosition.X + letters[1].Width * 0.4f, 0));
        Assert.Equal("WW", input.Selection);
    }

    [Fact]
    public void A_long_text_scrolls_with_the_caret()
    {
        input.Focus();
        Type(new string('W', 40));
        // The label moves left to keep the caret at the end in view. Home brings its start back to
        // the field's left edge, near -200.
        Assert.True(input.Label.Owner.Position.X < -500);
        Hit(Key.Home);
        Assert.InRange(input.Label.Owner.Position.X, -200, -180);
    }

    public void Dispose() => test.Dispose();
}
