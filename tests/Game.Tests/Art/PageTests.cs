/*
 * Plays through the game's pages as a player would and checks which buttons react to keys, taps
 * and drags, and how pages look while they open, close and resize. xUnit creates a new instance
 * for each test case, so the world and the list of taps start fresh. Open builds a page whose
 * buttons note their names in that list and close the page. Time passes only when a test runs the
 * world, so the pauses between actions are part of what is tested.
 */
using System.Numerics;
using CoachHop.Art;
using CoachHop.Engine;
using SkiaSharp;

namespace CoachHop.Game.Tests;

public sealed class PageTests : IDisposable
{
    readonly TestWorld test = new();
    readonly List<string> taps = [];

    public void Dispose() => test.Dispose();

    /// <summary>
    /// Opens a page with these buttons. A name with an exclamation mark makes a larger button, and one with ¢ a button that spends coins.
    /// </summary>
    Page Open(string title, params string[] buttons) => Open(title, canClose: true, buttons);

    /// <summary>
    /// Waits half a second after opening, so that callers start with a page that has settled. The
    /// marks stay in the label, and tests look buttons up with them. "Buy¢!" ends with the
    /// exclamation mark and contains ¢, so it is both 168 high and slow to react, while "Later" is
    /// 136 high.
    /// </summary>
    Page Open(string title, bool canClose, params string[] buttons)
    {
        var page = Ui.Page(title, Tone.Blue, canClose: canClose);
        foreach (var name in buttons)
            Ui.Button(page.Body, name, Tone.Green, () =>
            {
                taps.Add(name);
                page.Close();
            }, height: name.EndsWith('!') ? 168 : 136).NeedsDeliberateTap = name.Contains('¢');
        page.Open();
        test.Run(0.5);
        return page;
    }

    /// <summary>
    /// The pause after the key gives a page that it closes the time to go away before the next
    /// check.
    /// </summary>
    void Press(Key key)
    {
        test.Hit(key);
        test.Run(0.5);
    }

    [Theory]
    [InlineData(Key.Enter, "Collect", "Collect")]
    [InlineData(Key.Space, "Later Buy!", "Buy!")]
    // With two equal buttons, it isn't clear which one the player means.
    [InlineData(Key.Enter, "One Two", null)]
    // A key that only means "go on" mustn't spend coins.
    [InlineData(Key.Enter, "Later Buy¢!", null)]
    public void Enter_and_Space_press_the_largest_button_unless_it_spends_coins(Key key, string buttons, string? pressed)
    {
        var page = Open("Gift", buttons.Split(' '));
        Press(key);
        // When no press is expected, the list must be empty and the page still open.
        // SingleOrDefault also throws if one key has pressed two buttons.
        Assert.Equal((pressed, pressed == null), (taps.SingleOrDefault(), page.IsOpen));
    }

    [Theory]
    [InlineData("Collect", "Collect")]
    [InlineData("Stay Leave!", null)]
    [InlineData("Buy¢", null)]
    public void Escape_presses_the_only_button_of_a_page_unless_it_spends_coins(string buttons, string? pressed)
    {
        // The page can't be closed by itself, so Escape can do no more than press a button. "Stay
        // Leave!" shows that size doesn't settle it here, as it does for Enter.
        Open("Gift", canClose: false, buttons.Split(' '));
        Press(Key.Escape);
        Assert.Equal(pressed, taps.SingleOrDefault());
    }

    /// <summary>In a slow frame, the player can type a word and press Tab.</summary>
    [Fact]
    public void Tab_goes_round_the_text_fields_of_a_page()
    {
        var page = Ui.Page("New team");
        List<TextInput> fields = [.. new[] { "Name", "Words", "Town" }.Select(hint => Ui.Input(page.Body, hint, "old", _ => { }))];
        page.Open();
        test.Run(0.5);
        // Without a focused field, Tab must not pick one.
        Press(Key.Tab);
        Assert.DoesNotContain(fields, field => field.IsFocused);
        fields[0].Focus();
        fields[0].SelectAll();
        // Text and Tab arrive in the same frame, and the text must reach the field that was
        // focused before the Tab. So "a", "b" and "c" fill the three fields, and the last Tab
        // returns to the first.
        foreach (var text in (string[])["a", "b", "c"])
        {
            test.World.Input.TypeText(text);
            Press(Key.Tab);
        }
        // Shift stays down, so Tab goes backwards from the first field to the last. There "d"
        // replaces "c", which also shows that Tab selects the old text.
        test.World.Input.PressKey(Key.Shift);
        Press(Key.Tab);
        test.World.Input.TypeText("d");
        test.RunFrame();
        Assert.Equal(["a", "b", "d"], fields.Select(field => field.Text));
    }

    [Fact]
    public void Escape_closes_an_introduction_with_a_film()
    {
        var page = Ui.Page("Frozen seats", canClose: false);
        // The film shares the page's body with the button but mustn't count as a second one, or
        // Escape would have no single button to press.
        ShortScene.Build(page.Body, 400, 1, 3, (_, _) => { });
        Ui.Button(page.Body, "Got it!", Tone.Green, page.Close);
        page.Open();
        test.Run(0.5);
        Press(Key.Escape);
        Assert.False(page.IsOpen);
    }

    [Fact]
    public void Pages_close_one_by_one_beginning_with_the_newest_and_leave_nothing_behind()
    {
        // Kept while the page exists, because the canvas is searched for remains after both pages
        // have gone.
        var canvas = Open("First", "One").Owner.Parent!;
        Open("Second", "Two");
        Assert.Equal("Second", Ui.TopPage!.Title!.Text);
        Press(Key.Escape);
        Assert.Equal("First", Ui.TopPage!.Title!.Text);
        test.Tap(new Vector2(0, 900));
        // The page counts as closed right after the tap beside it, but its objects need a little
        // longer to disappear.
        Assert.False(Ui.IsAnyPageOpen);
        test.Run(0.5);
        Assert.Empty(canvas.Children);
        Assert.Empty(taps);
    }

    /// <summary>The player is still tapping something else when the page opens.</summary>
    [Fact]
    public void A_button_that_spends_coins_appears_only_when_the_player_has_stopped_tapping()
    {
        Open("Offer", "Buy¢");
        var place = test.CentreOf("Buy¢");
        // Every tap starts the waiting time again. At the fifth tap, 1.6 seconds after the first,
        // the button still has no size.
        for (var i = 0; i < 5; i++)
        {
            test.Tap(place);
            Assert.Equal(0, test.Find("Buy¢").LocalScale.X);
            test.Run(0.4);
        }
        // The loop has already waited 0.4 seconds since the last tap, so that much is taken off
        // the rest. Then the button needs time to grow, with 0.1 seconds to spare.
        test.Run(Page.RestSeconds - 0.4 + Page.GrowSeconds + 0.1);
        test.Tap(place);
        Assert.Equal(["Buy¢"], taps);
    }

    /// <summary>Quick taps that collect a gift mustn't buy what the page below offers.</summary>
    [Fact]
    public void A_button_that_spends_coins_also_waits_after_the_page_above_it_has_closed()
    {
        Open("Offer", "Buy¢");
        test.Run(1);
        Open("Gift", "Collect");
        var place = test.CentreOf("Buy¢");
        // Both pages have one button of the same height, so the first tap collects the gift. The
        // other three fall where the offer's button would be.
        for (var i = 0; i < 4; i++)
        {
            test.Tap(place);
            test.Run(0.3);
        }
        Assert.Equal(["Collect"], taps);
        test.Run(1);
        test.Tap("Buy¢");
        Assert.Equal(["Collect", "Buy¢"], taps);
    }

    [Fact]
    public void A_page_that_the_player_has_opened_shows_buttons_that_spend_coins_immediately()
    {
        // The page is opened from inside a tap, which the Open helper wouldn't do, so the button
        // has its full size after 0.05 seconds.
        Ui.Button(Ui.Canvas("Menu"), "Shop", Tone.Green, () =>
        {
            var page = Ui.Page("Shop");
            Ui.Button(page.Body, "Buy", Tone.Green, () => taps.Add("Buy")).NeedsDeliberateTap = true;
            page.Open();
        });
        test.Tap("Shop");
        test.Run(0.05);
        Assert.Equal(1, test.Find("Buy").LocalScale.X);
        test.Run(0.6);
        test.Tap("Buy");
        Assert.Equal(["Buy"], taps);
    }

    /// <summary>An unsteady hand can still press the button. A finger that moves further may be dragging a seat.</summary>
    [Theory]
    [InlineData(40, true)]
    [InlineData(60, false)]
    public void A_drag_does_not_press_a_button_that_spends_coins(float way, bool isMeant)
    {
        Open("Offer", "Buy¢");
        test.Run(1);
        var place = test.CentreOf("Buy¢");
        test.Drag(place, place + new Vector2(way, 0));
        Assert.Equal(isMeant, taps.Count == 1);
    }

    /// <summary>
    /// A page that fills the window has a bright background. The next page would be hard to read if it took over that background.
    /// </summary>
    [Fact]
    public void The_background_of_a_page_is_as_dark_as_usual_after_a_page_that_fills_the_window()
    {
        // The white ground makes the darkening behind a page measurable in the corner of the
        // window.
        Ui.Picture(Ui.Canvas("Menu"), new("ground", new(-2000, -2000, 2000, 2000), canvas => canvas.Clear(SKColors.White)));
        Open("First", "One");
        var usual = Corner();
        Ui.ClosePages();
        test.Run(0.5);
        var place = Ui.FullPage("Place");
        place.Open();
        test.Run(0.5);
        // Makes sure that the full page changes the corner at all. Otherwise the last comparison
        // would prove nothing.
        Assert.NotEqual(usual, Corner());
        place.Close();
        // Opened without a pause, while the full page is still closing and its background could be
        // taken over.
        Open("Second", "Two");
        test.Run(0.5);
        Assert.Equal(usual, Corner());

        SKColor Corner()
        {
            using var picture = SKBitmap.Decode(test.TakePicture());
            return picture.GetPixel(2, 2);
        }
    }

    /// <summary>A purchase removes the offer from a page and closes the page, which mustn't shrink while it closes.</summary>
    [Fact]
    public void A_page_keeps_its_shape_while_it_closes()
    {
        var isOffered = true;
        var page = Ui.Page("Lives", Tone.Pink);
        Ui.Button(page.Body, "Refill", Tone.Green, () =>
        {
            isOffered = false;
            page.Close();
        }).ShowWhile(() => isOffered);
        page.Open();
        test.Run(1);
        test.Tap("Refill");
        // The condition is already false, but the button must stay for as long as the page is
        // closing.
        test.Run(0.1);
        Assert.True(test.Shows("Refill"));
        test.Run(0.5);
        Assert.False(test.Shows("Refill"));
    }

    [Fact]
    public void A_page_grows_in_a_wide_window_and_still_fits()
    {
        var page = Open("Wide", "One");
        // The size alone doesn't change with the scale, so the height that the player sees is the
        // product of both.
        float Height() => page.Body.Box!.Size.Y * page.Body.LocalScale.Y;
        var usual = Height();
        test.World.View.Resize(1600, 900);
        test.Run(0.1);
        Assert.InRange(Height(), usual * 1.3f, 0.88f * View.Height);
        // The page is now much taller, so it has to be scaled down again to stay below 88% of the
        // view.
        Ui.Element(page.Body, "More", 100, 1100);
        test.World.View.Resize(1700, 900);
        test.Run(0.1);
        Assert.InRange(Height(), usual, 0.88f * View.Height);
    }
}
