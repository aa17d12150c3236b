using CoachHop.Art;
using CoachHop.Engine;
using CoachHop.Game.Economy;
using CoachHop.Game.Events;
using CoachHop.Game.Flow;

namespace CoachHop.Game.Tests.Events;

/// <summary>The way from the menu to the river and back.</summary>
partial class CanoeClashTests
{
    [Fact]
    public void The_river_follows_everything_else_in_the_menu_and_the_chest_leads_back_to_it()
    {
        Win(5);
        CanoeClash.Invited();
        game.Test.Open("Main");
        MainAnimation.instance!.AddFunction(OpenPrize, MenuTurn.Result);
        game.Test.Run(2);
        Assert.Equal(("Main", "For you!"), (game.Scene, Ui.OpenPage?.Title?.Text));
        game.Test.Tap("Collect");
        game.Test.RunUntil(() => game.Scene == CanoePage.Scene, 5, "The river");

        game.Test.RunUntil(() => game.Test.Shows("Open the chest"), 8, "The end of the race");
        game.Test.Run(1);
        Assert.False(game.Test.Shows("Home"));
        game.Test.Hit(Key.Enter);
        game.Test.Run(3);
        game.Test.Tap("Collect");
        game.Test.RunUntil(() => game.Scene == "Main", 3, "The menu");
        Assert.Equal((CanoeState.Offered, 1), (CanoeClash.State, CanoeClash.Stage));
        // Until then no win counts.
        Assert.Contains("Join", game.Test.Find("canoe").AllBelow<Label>().Select(label => label.Text));
        game.Test.RunUntil(() => game.Test.Find("Coins").Get<Counter>()!.Value == 1200, 8, "The coins of the chest");
        game.WaitForTouch();

        static void OpenPrize() => RewardPage.Open(new() { money = 50 });
    }

    [Theory]
    [InlineData(0, "Only the first can move on!")]
    [InlineData(2, "Only the fastest can claim victory!")]
    public void Who_comes_second_reads_what_the_first_has_got(int stage, string words)
    {
        CanoeClash.BeginAnew(stage);
        Join();
        Win(CanoeClash.Goal - 1);
        game.MoveTo("2026-03-07 12:10");
        Win(1);
        game.Test.Open(CanoePage.Scene);
        game.Test.RunUntil(() => game.Test.Shows("Open the chest"), 12, "The end of the race");
        Assert.True(game.Test.Reads("You didn't paddle fast enough! " + words));
    }

    /// <summary>Else whoever is always in a hurry would never see how his race has ended.</summary>
    [Theory]
    [InlineData("Play", CanoePage.Scene)]
    [InlineData("Settings", "Main")]
    public void Only_a_tap_on_Play_leads_to_the_river_before_its_turn(string way, string scene)
    {
        Win(5);
        CanoeClash.Invited();
        game.Test.Open("Main");
        MainAnimation.instance!.AddGauge(() => game.Popups.Hold(9));
        game.Test.Run(1);
        game.Test.Tap(way);
        game.Test.Run(0.5);
        Assert.Equal((scene, way == "Settings", false), (game.Scene, Ui.IsAnyPageOpen, game.Hearts.IsPaid));
    }

    [Fact]
    public void The_player_is_invited_again_at_every_eleventh_visit()
    {
        game.Stored.SetInt("CanoeClashJoined", 0);
        CanoeClash.Invited();
        for (var visit = 1; visit <= 12; visit++)
        {
            game.Test.Open("Main");
            game.Test.Run(1.5);
            Assert.Equal(visit == 11, Ui.OpenPage?.Title?.Text == "Canoe clash");
            Ui.ClosePages();
            game.Popups.OpenAnew();
            game.Test.Run(1.5);
            Assert.True(SceneWipe.IsAgain && !Ui.IsAnyPageOpen);
        }
    }

    /// <summary>In the menu the settings lie under the same finger.</summary>
    [Fact]
    public void A_double_tap_on_the_way_home_opens_nothing_there()
    {
        game.Test.Open(CanoePage.Scene);
        game.Test.RunUntil(() => game.Test.Shows("Home"), 2, "The way back");
        game.Test.Run(1);
        var home = game.Test.CentreOf("Home");
        game.Test.Tap(home);
        game.Test.Run(0.2);
        game.Test.Tap(home);
        game.Test.Run(0.5);
        Assert.Equal(("Main", null), (game.Scene, Ui.OpenPage?.Owner.Name));
        game.Test.Tap(home);
        game.Test.Run(0.5);
        Assert.Equal("Settings", Ui.OpenPage?.Owner.Name);
    }

    /// <summary>As the player can from that level on. The player's own is still to be won.</summary>
    [Theory]
    [InlineData(34, 0)]
    [InlineData(35, 4)]
    public void Rivals_wear_badges(int level, int badges)
    {
        game.Stored.SetInt("LEVEL", level);
        Assert.Equal((badges, badges), (Count(), Count()));

        int Count()
        {
            game.Test.Open(CanoePage.Scene);
            game.Test.Run(1);
            return game.Test.World.FindAll<Image>().Count(image => image.IsOnInTree && image.Picture?.Name.StartsWith("badge-") == true);
        }
    }

    [Fact]
    public void A_lost_race_is_over_for_whoever_goes_home_before_its_end()
    {
        game.MoveTo("2026-03-07 12:30");
        game.Test.Open("Main");
        game.Test.RunUntil(() => game.Scene == CanoePage.Scene, 5, "The river");
        game.Test.RunUntil(() => game.Test.Shows("Home"), 2, "The way back");
        game.Test.Run(1);
        game.Test.Tap("Home");
        game.Test.RunUntil(() => game.Scene == "Main", 3, "The menu");
        game.Test.Run(5);
        Assert.Equal(("Main", CanoeState.Offered), (game.Scene, CanoeClash.State));
    }
}
