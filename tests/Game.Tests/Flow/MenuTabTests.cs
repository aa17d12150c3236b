/*
 * Adds a Teams tab to the menu and checks what an open tab holds back and what is left when it is
 * closed or removed. Taps and popups both append to seen, so its text shows the order in which
 * they happened.
 */
using CoachHop.Art;
using CoachHop.Game.Economy;
using CoachHop.Game.Flow;

namespace CoachHop.Game.Tests.Flow;

public sealed class MenuTabTests : IDisposable
{
    readonly MenuWorld game = new();
    string seen = "";

    public void Dispose() => game.Dispose();

    /// <summary>
    /// The half second lets the tab finish changing before the next step.
    /// </summary>
    void Tap(string name)
    {
        game.Test.Tap(name);
        game.Test.Run(0.5);
    }

    [Fact]
    public void An_open_tab_keeps_popups_waiting_until_the_player_is_back_on_the_Play_tab()
    {
        game.OpenMenu();
        game.WaitForTouch();
        MenuTabs.Add(MenuTab.Teams, Icon.Shop, "Teams", page => Ui.Button(page, "In Teams", Tone.Green, () => seen += "Teams "));

        Tap("Teams tab");
        MainAnimation.instance!.AddFunction(() => seen += "popup ", PopupOrder.Gift);
        IAPController.Instance!.AddMoney(100);
        game.Test.Run(2);
        // The 1,000 coins of a new player plus 100 show at once, even though the popup is still
        // waiting.
        Assert.Equal("1,100", game.Test.Find("Coins").Get<Counter>()!.Label.Text);
        Tap("In Teams");
        Tap("Leaderboard tab");
        Assert.Throws<ArgumentException>(() => game.Test.Find("In Teams"));
        Tap("Play tab");
        // The popup was queued before the button was tapped, yet comes after it, once the Play tab
        // is back.
        Assert.Equal("Teams popup ", seen);

        Tap("Play");
        Assert.Equal("Game", game.Scene);
    }

    [Fact]
    public void Removing_the_open_tab_moves_the_marker_to_the_Play_tab()
    {
        game.OpenMenu();
        game.WaitForTouch();
        MenuTabs.Add(MenuTab.Teams, Icon.Shop, "Teams", _ => { });
        Tap("Teams tab");
        MenuTabs.instance!.Remove(MenuTab.Teams);
        game.Test.Run(1);
        Assert.Equal(game.Test.Find("Play tab").LocalPosition.X, game.Test.Find("Marker").LocalPosition.X);
    }
}
