/*
 * Plays with keys alone, from the shop tab into a level and its pause page, and shows that Escape
 * acts on whatever is open: it leaves the shop, pauses the level, then closes the pause page.
 */
using CoachHop.Art;
using CoachHop.Engine;
using CoachHop.Game.Flow;

namespace CoachHop.Game.Tests.Flow;

public sealed class KeyboardTests : IDisposable
{
    readonly MenuWorld game = new();

    public void Dispose() => game.Dispose();

    [Fact]
    public void Escape_and_Enter_lead_from_the_shop_into_a_level_and_pause_it()
    {
        game.OpenMenu(level: 11);
        game.WaitForTouch();
        MenuTabs.instance!.GoTo(MenuTab.Shop);
        game.Test.Run(1);
        Press(Key.Escape);
        Assert.Equal(MenuTab.Play, MenuTabs.instance.Current);
        Press(Key.Enter);
        game.Test.RunUntil(() => game.Scene == "Game", atMost: 5, "The level");
        game.Test.Run(4);
        Press(Key.Escape);
        Assert.Equal("Paused", Ui.TopPage?.Title?.Text);
        Press(Key.Escape);
        Assert.False(Ui.IsAnyPageOpen);
    }

    /// <summary>
    /// The second after the key lets a tab or page finish changing before it is checked.
    /// </summary>
    void Press(Key key)
    {
        game.Test.Hit(key);
        game.Test.Run(1);
    }
}
