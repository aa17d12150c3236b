using CoachHop.Art;
using CoachHop.Engine;
using CoachHop.Game.Economy;
using CoachHop.Game.Events;
using CoachHop.Game.Flow;
using CoachHop.Game.Play;

namespace CoachHop.Game.Tests.Events;

// How the scene of the canoe race opens from the menu, and how the player gets back.
partial class CanoeClashTests
{
    [Fact]
    public void A_finished_canoe_race_is_shown_after_all_popups_and_its_chest_leads_back_to_the_menu()
    {
        Win(5);
        CanoeClash.MarkInvited();
        game.Test.Open("Main");
        MainAnimation.instance!.AddFunction(OpenPrize, PopupOrder.Result);
        game.Test.Run(2);
        Assert.Equal(("Main", "For you!"), (game.Scene, Ui.TopPage?.Title?.Text));
        game.Test.Tap("Collect");
        game.Test.RunUntil(() => game.Scene == CanoePage.SceneName, 5, "The river");

        game.Test.RunUntil(() => game.Test.Shows("Open the chest"), 8, "The end of the race");
        game.Test.Run(1);
        Assert.False(game.Test.Shows("Home"));
        game.Test.Hit(Key.Enter);
        game.Test.Run(3);
        game.Test.Tap("Collect");
        game.Test.RunUntil(() => game.Scene == "Main", 3, "The menu");
        Assert.Equal((CanoeState.Offered, 1), (CanoeClash.State, CanoeClash.Stage));
        // Wins don't count before the player has joined the next canoe race.
        Assert.Contains("Join", game.Test.Find("canoe").GetAllBelow<Label>().Select(label => label.Text));
        game.Test.RunUntil(() => game.Test.Find("Coins").Get<Counter>()!.Value == 1200, 8, "The coins of the chest");
        game.WaitForTouch();

        static void OpenPrize() => RewardPage.Open(new() { money = 50 });
    }

    [Theory]
    [InlineData(0, "Only the first can move on!")]
    [InlineData(2, "Only the fastest can claim victory!")]
    public void A_player_who_comes_second_reads_what_only_the_winner_gets(int stage, string words)
    {
        CanoeClash.RestartAt(stage);
        Join();
        Win(CanoeClash.Goal - 1);
        game.MoveTo("2026-03-07 12:10");
        Win(1);
        game.Test.Open(CanoePage.SceneName);
        game.Test.RunUntil(() => game.Test.Shows("Open the chest"), 12, "The end of the race");
        Assert.True(game.Test.ShowsText("You didn't paddle fast enough! " + words));
    }

    /// <summary>
    /// A tap on Play mustn't skip the scene that shows the end of the canoe race. Otherwise, players who always tap Play immediately would
    /// never see how their race has ended.
    /// </summary>
    [Theory]
    [InlineData("Play", CanoePage.SceneName)]
    [InlineData("Settings", "Main")]
    public void A_tap_on_Play_shows_a_finished_canoe_race_early_but_a_tap_on_Settings_does_not(string way, string scene)
    {
        Win(5);
        CanoeClash.MarkInvited();
        game.Test.Open("Main");
        MainAnimation.instance!.AddAnimation(() => game.Popups.DelayPopups(9));
        game.Test.Run(1);
        game.Test.Tap(way);
        game.Test.Run(0.5);
        Assert.Equal((scene, way == "Settings", false), (game.Scene, Ui.IsAnyPageOpen, game.Hearts.CanRefund));
    }

    [Fact]
    public void The_invitation_to_the_canoe_clash_comes_again_at_the_eleventh_visit_to_the_menu()
    {
        game.Stored.SetInt("CanoeClashJoined", 0);
        CanoeClash.MarkInvited();
        for (var visit = 1; visit <= 12; visit++)
        {
            game.Test.Open("Main");
            game.Test.Run(1.5);
            Assert.Equal(visit == 11, Ui.TopPage?.Title?.Text == "Canoe clash");
            Ui.ClosePages();
            game.Popups.RebuildLater();
            game.Test.Run(1.5);
            Assert.True(SceneWipe.IsSceneRebuilt && !Ui.IsAnyPageOpen);
        }
    }

    /// <summary>
    /// The settings button of the menu is at the same point of the screen as the button that leads from the canoe race back to the menu.
    /// </summary>
    [Fact]
    public void A_double_tap_on_the_button_that_leads_to_the_menu_opens_nothing_there()
    {
        game.Test.Open(CanoePage.SceneName);
        game.Test.RunUntil(() => game.Test.Shows("Home"), 2, "The way back");
        game.Test.Run(1);
        var home = game.Test.CentreOf("Home");
        game.Test.Tap(home);
        game.Test.Run(0.2);
        game.Test.Tap(home);
        game.Test.Run(0.5);
        Assert.Equal(("Main", null), (game.Scene, Ui.TopPage?.Owner.Name));
        game.Test.Tap(home);
        game.Test.Run(0.5);
        Assert.Equal("Settings", Ui.TopPage?.Owner.Name);
    }

    /// <summary>
    /// In canoe races, rivals wear badges as soon as the player's level is high enough to win some. The player hasn't won any yet, so all
    /// visible badges belong to rivals.
    /// </summary>
    [Theory]
    [InlineData(34, 0)]
    [InlineData(35, 4)]
    public void Rivals_in_canoe_races_wear_badges_from_level_35_on(int level, int badges)
    {
        game.Stored.SetInt("LEVEL", level);
        Assert.Equal((badges, badges), (Count(), Count()));

        int Count()
        {
            game.Test.Open(CanoePage.SceneName);
            game.Test.Run(1);
            return game.Test.World.FindAll<Image>()
                .Count(image => image.IsActiveInTree && image.Picture?.Name.StartsWith("badge-") == true);
        }
    }

    /// <summary>The player has closed the game in a level. At the next start, the end of the lost race opens by itself.</summary>
    [Fact]
    public void The_menu_says_what_a_closed_level_has_cost_after_the_end_of_the_race()
    {
        CanoeClash.MarkInvited();
        game.MoveTo("2026-03-07 12:20");
        game.Hearts.ClearUnlimitedHeart();
        game.Hearts.PayForLevel();
        MainControl.instance!.OpenLevel();
        Attempt.Begin();
        game.MoveTo("2026-03-07 12:30");
        game.Test.Open("Main");
        game.Test.RunUntil(() => game.Scene == CanoePage.SceneName, 5, "The river");
        game.Test.RunUntil(() => game.Test.Shows("Home"), 2, "The way back");
        game.Test.Run(1);
        game.Test.Tap("Home");
        game.Test.RunUntil(() => game.Test.ShowsText("The level you left cost you a life"), 5, "The message");
    }

    [Fact]
    public void A_lost_race_is_over_even_if_the_player_goes_home_before_its_end_is_shown()
    {
        game.MoveTo("2026-03-07 12:30");
        game.Test.Open("Main");
        game.Test.RunUntil(() => game.Scene == CanoePage.SceneName, 5, "The river");
        game.Test.RunUntil(() => game.Test.Shows("Home"), 2, "The way back");
        game.Test.Run(1);
        game.Test.Tap("Home");
        game.Test.RunUntil(() => game.Scene == "Main", 3, "The menu");
        game.Test.Run(5);
        Assert.Equal(("Main", CanoeState.Offered), (game.Scene, CanoeClash.State));
    }
}
