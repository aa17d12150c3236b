using CoachHop.Art;
using CoachHop.Game.Economy;
using CoachHop.Game.Events;
using CoachHop.Game.Flow;

namespace CoachHop.Game.Tests.Flow;

// Taps in the menu while popups are waiting to open.
partial class PopupTests
{
    [Fact]
    public void A_tap_on_Play_during_an_animation_opens_the_popup_that_waits_behind_it()
    {
        game.Popups.AddFunction(() => game.Popups.DelayPopups(0.8), PopupOrder.Result);
        game.Popups.AddFunction(A, PopupOrder.Result);
        game.WaitForTouch();
        game.Test.Tap("Play");
        game.Test.Run(1);
        Assert.Equal("Main", game.Scene);
        Assert.True(Ui.IsAnyPageOpen);
    }

    /// <summary>The taps skip the waiting lesson, because it comes again at a later visit to the menu.</summary>
    [Fact]
    public void Each_tap_on_Play_opens_the_next_popup_and_the_last_tap_starts_the_level()
    {
        game.Popups.AddAnimation(() => game.Popups.DelayPopups(9));
        game.Popups.AddFunction(() => seen.Add("nothing to show"), PopupOrder.Gift);
        game.Popups.AddFunction(A, PopupOrder.Gift);
        game.Popups.AddFunction(() => Show("last"), PopupOrder.Invitation);
        game.Popups.AddFunction(() => Show("lesson"), PopupOrder.Lesson);
        foreach (var next in (string[])["A", "last"])
        {
            game.Test.Run(1);
            Assert.DoesNotContain(next, seen);
            game.Test.Tap("Play");
            Assert.Equal(next, seen[^1]);
            CloseAll();
        }
        game.Test.Run(0.2);
        game.Test.Tap("Play");
        game.Test.RunFrame();
        Assert.Equal(("Game", "nothing to show, A, last"), (game.Scene, string.Join(", ", seen)));
    }

    /// <summary>
    /// The player opens the settings or the shop while a gauge still fills. The panel with the finished missions is next, but it has to
    /// wait until the player is back. In the shop it would cover a title, and the settings page would close it immediately.
    /// </summary>
    [Theory]
    [InlineData("Settings", "Close")]
    [InlineData("Shop tab", "Play tab")]
    public void Finished_missions_are_shown_when_the_player_is_back_on_the_Play_tab(string way, string back)
    {
        game.Popups.AddAnimation(() => game.Popups.DelayPopups(2));
        game.Popups.OnAnimationComplete += () => MissionToast.Show([(MissionID.RaceWin, 3)], Tone.Blue);
        game.Test.Run(1.5);
        game.Test.Tap(way);
        game.Test.Run(1);
        Assert.False(game.Test.Shows("Finished missions"));
        game.Test.Tap(back);
        game.Test.Run(0.6);
        Assert.True(game.Test.Shows("Finished missions"));
    }

    /// <summary>
    /// The Play button always looks as if it could be tapped, so a tap on it must not be ignored without a visible reason.
    /// </summary>
    [Theory]
    [InlineData(false, "Game")]
    [InlineData(true, "Main")]
    public void An_early_tap_on_Play_starts_the_level_unless_a_popup_opens_first(bool isInterrupted, string scene)
    {
        var keys = 0;
        game.Popups.Flights[RewardKind.Battle] = new(game.Test.Find("Play place")) { Landed = () => keys++ };
        game.Stored.SetInt("battleWaitingKey", 1);
        game.Popups.AddElement(new() { battle = 1 });
        game.Popups.AddAnimation(() => game.Popups.DelayPopups(0.8));
        game.Popups.OnAnimationComplete += () => game.Popups.DelayPopups(3);
        if (isInterrupted)
            game.Popups.AddFunction(A, PopupOrder.Result);
        game.Test.Run(0.3);
        Assert.False(CanTouch);
        game.Test.Tap("Play");
        game.Test.Run(1.3);
        Assert.Equal(scene, game.Scene);
        CloseAll();
        game.Test.Run(2);
        Assert.Equal((scene, 1, isInterrupted), (game.Scene, keys, seen.Contains("A")));
    }

    [Theory]
    [InlineData("race")]
    [InlineData("Shop tab")]
    [InlineData("Settings")]
    public void A_menu_sign_a_tab_or_Settings_tapped_while_the_menu_is_locked_opens_afterwards(string way)
    {
        MenuSigns.Add("race", Icon.Bus, Tone.Blue, A);
        game.Popups.AddElement(new() { money = 5 });
        game.Test.Run(0.3);
        Assert.False(CanTouch);
        game.Test.Tap(way);
        game.Test.Run(1.5);
        Assert.True(Ui.IsAnyPageOpen || MenuTabs.instance!.Current == MenuTab.Shop);
    }

    [Fact]
    public void The_player_can_leave_the_shop_while_coins_fly_in()
    {
        game.WaitForTouch();
        MenuTabs.instance!.GoTo(MenuTab.Shop);
        game.Test.Run(1);
        game.Popups.AddElement(new() { money = 5 });
        game.Test.Run(0.2);
        Assert.False(CanTouch);
        game.Test.Tap("Play tab");
        game.Test.Run(3);
        Assert.Equal(MenuTab.Play, MenuTabs.instance.Current);
    }

    /// <summary>
    /// Some pages open by themselves in a tab of the menu, such as the page about the end of the weekly contest. While the tab slides in,
    /// the second tap could still hit a button of the previous tab.
    /// </summary>
    [Theory]
    [InlineData("Play")]
    [InlineData("canoe")]
    public void A_double_tap_does_not_skip_the_tab_that_its_first_tap_opens(string way)
    {
        MenuSigns.Add("canoe", Icon.Canoe, Tone.Blue, () => game.Test.World.Scenes.Load(CanoePage.SceneName));
        game.Popups.AddAnimation(() => game.Popups.DelayPopups(9));
        game.Popups.AddFunction(() => MenuTabs.instance!.GoTo(MenuTab.Shop), PopupOrder.Ending);
        game.Test.Run(1);
        var place = game.Test.CentreOf(way);
        game.Test.Tap(place);
        game.Test.Tap(place);
        game.Test.Run(1);
        Assert.Equal(("Main", MenuTab.Shop), (game.Scene, MenuTabs.instance?.Current));
    }

    /// <summary>For example, points that fly in may be enough for a new badge, and then the profile page opens to show it.</summary>
    [Theory]
    [InlineData(0.3)]
    [InlineData(1)]
    public void A_popup_that_a_landing_reward_opens_is_not_missed_when_Play_is_tapped_early(double seconds)
    {
        game.Popups.Flights[RewardKind.Badge] = new(game.Test.Find("Play place")) { Landed = () => game.Popups.AddFunction(A, PopupOrder.Result) };
        game.Popups.AddElement(new() { badge = 1 });
        game.Test.Run(seconds);
        game.Test.Tap("Play");
        game.Test.Run(0.3);
        Assert.Equal(("Main", "A"), (game.Scene, seen.SingleOrDefault()));
        game.Test.Run(3);
        CloseAll();
        Assert.Equal("A", seen.SingleOrDefault());
    }
}
