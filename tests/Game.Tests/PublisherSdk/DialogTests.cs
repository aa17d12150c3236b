/*
 * Opens the publisher's dialogs and checks which taps and keys answer them, close them or pause
 * the level. Each dialog gets a callback that counts its answers, so a test can tell a page that
 * merely closed from one that was answered. Links go to a list instead of a browser.
 */
using CoachHop.Art;
using CoachHop.Engine;
using CoachHop.Game.Play;
using CoachHop.Game.PublisherSdk;
using CoachHop.Game.Tests.Flow;

namespace CoachHop.Game.Tests.PublisherSdk;

public sealed class DialogTests : IDisposable
{
    readonly MenuWorld game = new();
    readonly List<string> opened = [];

    public DialogTests() => game.Test.World.OpenLink = link =>
    {
        opened.Add(link);
        return true;
    };

    public void Dispose() => game.Dispose();

    /// <summary>
    /// The pause after the tap gives the page time to close or to make room for the next one.
    /// </summary>
    void Tap(string name)
    {
        game.Test.Tap(name);
        game.Test.Run(0.6);
    }

    [Fact]
    public void Long_terms_scroll_to_their_links_while_the_button_stays_visible()
    {
        var accepted = 0;
        // The 400 lines make the text far taller than the screen. Each placeholder is replaced by
        // its title, and the second link has no address.
        var text = HyperlinkUtils.ProcessHyperlinks(string.Concat(Enumerable.Repeat("A rule.\n", 400)) + "{{terms}}, {{privacy}}",
            [new("{{terms}}", "Terms", "https://terms.example/"), new("{{privacy}}", "Privacy", "")]);
        Dialogs.ShowTerms("", text, "Agree", () => accepted++);
        game.Test.Run(1);
        // Positions are measured from the middle of the screen, so a visible button lies less than
        // half the height away from it.
        Assert.True(View.Height / 2 > Math.Abs(game.Test.CentreOf("Agree").Y));

        // Moves the list to where the links can be tapped, and runs a frame so that their
        // positions are up to date before they are measured.
        game.Test.World.Find<ScrollView>()!.Position = default;
        game.Test.RunFrame();
        var links = game.Test.World.Find<TextLinks>()!;
        Assert.EndsWith(", Privacy", links.Get<Label>()!.Text);
        // The two titles lie on either side of the middle, so a quarter of the width to the left
        // hits "Terms" and the same distance to the right hits "Privacy". Only the first has an
        // address, so one link is opened.
        var middle = game.Test.CentreOf(links.Owner);
        game.Test.Tap(middle - new System.Numerics.Vector2(links.Owner.Box!.Size.X / 4, 0));
        game.Test.Tap(middle + new System.Numerics.Vector2(links.Owner.Box.Size.X / 4, 0));
        Assert.Equal(["https://terms.example/"], opened);

        Tap("Agree");
        Assert.Equal((1, false), (accepted, Ui.IsAnyPageOpen));
    }

    /// <summary>The escape key closes a question only if the player may leave it unanswered.</summary>
    [Theory]
    [InlineData(false, true)]
    [InlineData(true, false)]
    public void The_escape_key_does_not_answer_questions(bool closes, bool isOpen)
    {
        var answers = 0;
        Dialogs.AskAboutPersonalAds("", "May ads follow what you like?", _ => answers++, closes);
        game.Test.Run(1);
        // Even where the key closes the page, the callback must not run, so the count stays 0 in
        // both cases.
        game.Test.Hit(Key.Escape);
        Assert.Equal((0, isOpen), (answers, Ui.IsAnyPageOpen));
    }

    [Fact]
    public void The_button_of_a_gift_says_Collect_if_the_publisher_sends_no_text()
    {
        var taken = 0;
        // A button name of only spaces counts as no text.
        GiftPage.Show(new() { message = "Something for the way!", button_name = " " }, () => taken++);
        game.Test.Run(1);
        Tap("Collect");
        Assert.Equal((1, false), (taken, Ui.IsAnyPageOpen));
    }

    [Fact]
    public void A_dialog_stays_open_when_the_scene_changes_and_pauses_the_level()
    {
        game.OpenMenu();
        Dialogs.ShowNetworkOffline("Nobody answers.", "Try Again",
            () => Dialogs.ShowNetworkOffline("Still nobody.", "Try Again", () => { }));
        game.Test.Run(1);
        // The dialog was opened in the menu, so the level must find itself paused from its start.
        game.Test.Open("Game");
        game.Test.Run(1);
        Assert.True(Manager.instance!.gamePaused);

        // The button opens another dialog, which must stay open when the first one closes.
        Tap("Try Again");
        Assert.True(Ui.IsAnyPageOpen && Manager.instance.gamePaused);
        Tap("Try Again");
        // Asks for the dialog's own reason, because the level may be paused for another one.
        Assert.Equal((false, false), (Ui.IsAnyPageOpen, Manager.instance.IsPausedFor(PauseReason.Dialog)));
    }
}
