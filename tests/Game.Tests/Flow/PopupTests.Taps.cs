using CoachHop.Art;
using CoachHop.Game.Economy;
using CoachHop.Game.Events;
using CoachHop.Game.Flow;

namespace CoachHop.Game.Tests.Flow;

/// <summary>What becomes of taps while popups wait.</summary>
partial class PopupTests
{
    [Fact]
    public void A_quick_finger_does_not_miss_the_popup_behind_a_short_show()
    {
        game.Popups.AddFunction(() => game.Popups.Hold(0.8), MenuTurn.Result);
        game.Popups.AddFunction(A, MenuTurn.Result);
        game.WaitForTouch();
        game.Test.Tap("Play");
        game.Test.Run(1);
        Assert.Equal("Main", game.Scene);
        Assert.True(Ui.IsAnyPageOpen);
    }

    /// <summary>Of those who wait, lessons alone come again.</summary>
    [Fact]
    public void Taps_on_Play_bring_up_one_popup_after_the_other_and_then_the_level_whatever_still_plays()
    {
        game.Popups.AddGauge(() => game.Popups.Hold(9));
        game.Popups.AddFunction(() => seen.Add("nothing to show"), MenuTurn.Gift);
        game.Popups.AddFunction(A, MenuTurn.Gift);
        game.Popups.AddFunction(() => Show("last"), MenuTurn.Beginning);
        game.Popups.AddFunction(() => Show("lesson"), MenuTurn.Lesson);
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
        game.Test.Frame();
        Assert.Equal(("Game", "nothing to show, A, last"), (game.Scene, string.Join(", ", seen)));
    }

    /// <summary>The gauge still plays, and what comes after it would lie on a title there, or behind the page.</summary>
    [Theory]
    [InlineData("Settings", "Close")]
    [InlineData("Shop tab", "Play tab")]
    public void Whoever_goes_elsewhere_meanwhile_sees_afterwards_which_missions_are_done(string way, string back)
    {
        game.Popups.AddGauge(() => game.Popups.Hold(2));
        game.Popups.OnAnimationComplete += () => MissionToast.Show([(MissionID.RaceWin, 3)], Tone.Blue);
        game.Test.Run(1.5);
        game.Test.Tap(way);
        game.Test.Run(1);
        Assert.False(game.Test.Shows("Finished missions"));
        game.Test.Tap(back);
        game.Test.Run(0.6);
        Assert.True(game.Test.Shows("Finished missions"));
    }

    /// <summary>The button looks the same all the while, so a tap on it is never lost without a reason.</summary>
    [Theory]
    [InlineData(false, "Game")]
    [InlineData(true, "Main")]
    public void A_tap_on_Play_that_comes_too_soon_is_followed_unless_something_opens(bool isInterrupted, string scene)
    {
        var keys = 0;
        game.Popups.Flights[RewardKind.Battle] = new(game.Test.Find("Play place")) { Landed = () => keys++ };
        game.Stored.SetInt("battleWaitingKey", 1);
        game.Popups.AddElement(new() { battle = 1 });
        game.Popups.AddGauge(() => game.Popups.Hold(0.8));
        game.Popups.OnAnimationComplete += () => game.Popups.Hold(3);
        if (isInterrupted)
            game.Popups.AddFunction(A, MenuTurn.Result);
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
    public void Any_other_way_out_of_the_street_is_followed_too(string way)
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
    public void Whoever_wants_to_leave_the_shop_while_coins_fly_in_gets_out()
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

    /// <summary>The end of the week opens in its tab, which slides in while the street still lies under the finger.</summary>
    [Theory]
    [InlineData("Play")]
    [InlineData("canoe")]
    public void The_second_half_of_a_double_tap_leads_past_no_tab_that_the_first_has_opened(string way)
    {
        MenuSigns.Add("canoe", Icon.Canoe, Tone.Blue, () => game.Test.World.Scenes.Load(CanoePage.Scene));
        game.Popups.AddGauge(() => game.Popups.Hold(9));
        game.Popups.AddFunction(() => MenuTabs.instance!.GoTo(MenuTab.Shop), MenuTurn.Ending);
        game.Test.Run(1);
        var place = game.Test.CentreOf(way);
        game.Test.Tap(place);
        game.Test.Tap(place);
        game.Test.Run(1);
        Assert.Equal(("Main", MenuTab.Shop), (game.Scene, MenuTabs.instance?.Current));
    }

    /// <summary>New points may suffice for a badge, and the profile shows it.</summary>
    [Theory]
    [InlineData(0.3)]
    [InlineData(1)]
    public void What_a_reward_opens_is_seen_also_by_whoever_taps_Play_before_it_has_landed(double seconds)
    {
        game.Popups.Flights[RewardKind.Badge] = new(game.Test.Find("Play place")) { Landed = () => game.Popups.AddFunction(A, MenuTurn.Result) };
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
