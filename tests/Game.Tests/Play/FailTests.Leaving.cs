using System.Numerics;
using CoachHop.Art;
using CoachHop.Game.Board;
using CoachHop.Game.Economy;
using CoachHop.Game.Events;
using CoachHop.Game.Flow;
using CoachHop.Game.Foundation;
using CoachHop.Game.PublisherSdk;
using CoachHop.Game.Tests.Flow;

namespace CoachHop.Game.Tests.Play;

// What the player loses by leaving a level or trying it again.
partial class FailTests
{
    /// <summary>The test opens the menu directly, as if the game had been killed and started again.</summary>
    [Theory]
    [InlineData(true, 4)]
    [InlineData(false, 3)]
    public void A_new_try_costs_no_life_if_the_game_is_killed_before_the_first_move(bool hasLives, int left)
    {
        StoredPreferencesManager.SetWasLevelOnGoing(true);
        Play();
        Lose();
        TapOn("Close");
        if (!hasLives)
            Stored.SetInt("Heart", 0);
        TapOn("Try again");
        if (!hasLives)
            Stored.SetInt("Heart", 3);
        Test.Open("Main");
        Assert.Equal(left, Hearts.Count);
    }

    [Fact]
    public void A_loss_still_costs_a_life_if_the_game_is_killed_in_the_ad_before_the_next_try()
    {
        StoredPreferencesManager.SetWasLevelOnGoing(true);
        Play();
        Lose();
        Stored.SetFlag(AdManager.ForceAdsKey, true);
        Stored.SetInt("LEVEL", 20);
        TapOn("Close");
        Test.RunUntil(() => AdManager.instance!.InterstitialBlockReason == null, 60, "An ad");
        Test.Tap("Try again");
        Test.RunUntil(() => Test.World.Foreground != null, 5, "The ad in front");
        var stored = MenuWorld.Fill(new(), Stored.All);
        finger.Dispose();
        finger = new(preferences: stored);
        Assert.Equal(4, Hearts.Count);
    }

    /// <summary>
    /// The last passenger is an important one, who would normally thank the player with coins before the win. A level isn't won if the game
    /// is killed instead of closed, or if another vehicle has yet to come.
    /// </summary>
    [Theory]
    [InlineData("closed", 1, 2, 5, 1045)]
    [InlineData("closed", 2, 1, 4, 1000)]
    [InlineData("killed", 1, 1, 4, 1000)]
    [InlineData("killed behind another window", 1, 1, 4, 1000)]
    public void Closing_the_game_while_the_last_passenger_walks_wins_the_level(string end, int vehicles, int level, int lives, float coins)
    {
        StoredPreferencesManager.SetWasLevelOnGoing(true);
        LevelManager.instance!.Add(OneMove());
        RemoteConfig.GetInstance().Set("Vip", "true");
        RemoteConfig.GetInstance().Set("VipIdList", $"{lastId}");
        finger.Play([.. Enumerable.Repeat(lastId, vehicles)], Shortest);
        finger.Move(2, 7);
        Test.RunUntil(() => Level.readyEnding);
        Test.World.SetFocus(end != "killed behind another window");
        Test.RunFrame();
        Assert.False(Level.gameEnd);
        if (end == "closed")
            Test.World.Quit();
        var stored = MenuWorld.Fill(new(), Stored.All);
        finger.Dispose();
        finger = new(preferences: stored);
        Assert.Equal((level, lives, coins), (LevelManager.CurrentLevel, Hearts.Count, IAPController.Coins));
    }

    [Fact]
    public void Starting_a_level_over_costs_no_further_life_but_a_win_then_gives_none_back()
    {
        Play();
        finger.Move(16, 17);
        Display.RetryButton();
        Test.Run(1);
        Assert.Equal(("Game", 4, Shortest, 16), (Scene, Hearts.Count, Display.totalSeconds, finger.Board.Seat(1).AnchorCell));
        Win();
        Assert.Equal(4, Hearts.Count);
    }

    [Fact]
    public void Leaving_a_level_costs_a_life_only_after_the_first_move()
    {
        Play();
        TapOn("Pause");
        TapOn("Quit");
        Assert.Equal(("Main", 5), (Scene, Hearts.Count));

        Hearts.PayForLevel();
        Play();
        finger.Move(16, 17);
        TapOn("Pause");
        TapOn("Quit");
        TapOn("Stay");
        var seconds = Display.totalSeconds;
        Test.Run(3);
        Assert.Equal(("Paused", seconds), (Page, Display.totalSeconds));

        TapOn("Continue");
        Test.Run(3);
        Assert.True(Display.totalSeconds < seconds);
        TapOn("Pause");
        TapOn("Quit");
        TapOn("Leave", andWait: 1.5);
        Assert.Equal(("Main", 4, false), (Scene, Hearts.Count, StoredPreferencesManager.GetWasLevelOnGoing()));
    }

    /// <summary>The player either taps "Quit" or closes the game. After a move, both the life and the booster are lost.</summary>
    [Theory]
    [InlineData("Quit", false, 5, 2)]
    [InlineData("closed", false, 5, 2)]
    [InlineData("closed", true, 4, 1)]
    public void Leaving_before_the_first_move_gives_back_the_life_and_the_used_booster(string way, bool hasMoved, int lives, int boosters)
    {
        StoredPreferencesManager.SetWasLevelOnGoing(true);
        Stored.SetInt("LEVEL", 60);
        foreach (var slot in (int[])[Booster.Area, Booster.Jump, Booster.Freeze, Booster.Brush])
            Stored.SetInt($"Booster_{slot}", 1);
        Stored.SetInt("Booster_Free_0", 2);
        Play();
        TapOn("More room", andWait: 2);
        Assert.Equal((true, 1), (finger.Panel.extraArea, Stored.GetInt("Booster_Free_0")));
        if (hasMoved)
            finger.Move(16, 17);
        if (way == "Quit")
        {
            TapOn("Pause");
            TapOn("Quit");
        }
        else
            Test.Open("Main");
        // A second visit to the menu doesn't give back another booster.
        Test.Open("Main");
        Assert.Equal(("Main", lives, boosters), (Scene, Hearts.Count, Stored.GetInt("Booster_Free_0")));
    }

    /// <summary>
    /// After seven wins in a row, the player is two steps beyond the last chest of the win streak, and can lose only these two.
    /// </summary>
    [Fact]
    public void The_page_before_giving_up_names_exactly_what_the_player_loses()
    {
        Play();
        RemoteConfig.GetInstance().Set("TurbulenceChallange", "true");
        foreach (var (key, value) in ((string, int)[])
            [("TrbStarting", 1), ("turbulenceLevel", 2), ("WinStreak_LevelStarted", 1), ("WinStreak_Count", 6), ("WinStreak_CheckPoint", 1)])
            Stored.SetInt(key, value);
        Lose();
        TapOn("Close", andWait: 1.5);
        var said = Ui.TopPage!.Body.Child("Card")!.GetAllBelow<Engine.Label>().Select(label => label.Text);
        Assert.Equal(["Win streak steps", "2", "Your place in the turbulence", "2/7"], said);
        TapOn("Give up");
        Assert.Equal(5, WinStreak.Step);
    }

    /// <summary>
    /// The page "Time's up!" offers more seconds for coins or for a rewarded ad. The page after it usually offers the same.
    /// </summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void The_page_before_giving_up_offers_an_ad_unless_only_tickets_are_at_stake(bool isInTurbulence)
    {
        (Assets.TimeoutContinue.isActive, Assets.TimeoutContinue.maxCount) = (true, 3);
        Stored.SetInt("LEVEL", 30);
        Stored.SetFlag("TrbStarting", isInTurbulence);
        Lessons.SkipAll();
        Play();
        RemoteConfig.GetInstance().Set("TurbulenceChallange", "true");
        Display.Owner.Add<LevelTickets>().CollectAll();
        Lose();
        TapOn("Close", andWait: 1.5);
        Assert.Equal(("Don't give up!", isInTurbulence), (Page, Test.Shows("+30 sec")));
    }

    /// <summary>The button that opens a page can be at the same position as a button of that page.</summary>
    [Fact]
    public void A_double_tap_on_one_page_presses_no_button_of_the_next_page()
    {
        Play();
        finger.Move(16, 17);
        TapOn("Pause");
        var darkness = Ui.TopPage!.Backdrop.Alpha;
        TapOn("Quit", andWait: 0.2);
        // Between two pages, the level behind them stays dark.
        Assert.Equal(darkness, Ui.TopPage!.Backdrop.Alpha);
        TapOn("Leave");
        Assert.Equal(("Game", "Leave level?"), (Scene, Page));
        TapOn("Leave", andWait: 1.5);
        Assert.Equal("Main", Scene);
    }

    /// <summary>A player in a hurry may go on tapping where "Quit" was.</summary>
    [Fact]
    public void Repeated_taps_on_Quit_do_not_confirm_leaving()
    {
        Play();
        finger.Move(16, 17);
        TapOn("Pause");
        // The lower half of "Quit" is where "Leave" appears on the next page.
        var quit = Test.CentreOf("Quit") - new Vector2(0, 40);
        for (var taps = 0; taps < 6; taps++)
        {
            Test.Tap(quit);
            Test.Run(0.4);
        }
        Assert.Equal(("Leave level?", 4), (Page, Hearts.Count));
    }
}
