using CoachHop.Engine;
using CoachHop.Game.Economy;
using CoachHop.Game.Flow;
using CoachHop.Game.Play;
using CoachHop.Game.PublisherSdk;
using CoachHop.Game.Social;

namespace CoachHop.Game.Tests.Social;

// The weekly contest.
partial class BoardsPageTests
{
    /// <summary>
    /// When a weekly contest is over, the page with its result opens by itself in the menu. The player can't leave this page before tapping
    /// its button, unless the services can't be reached. The button leads back to the menu's Play tab. By then, the next contest has begun.
    /// </summary>
    [Theory]
    [InlineData(300, "Open", "in the menu")]
    [InlineData(300, "Open", "in a level")]
    [InlineData(14, "Continue", "while the game is closed")]
    public void The_end_of_a_weekly_contest_shows_a_chest_or_a_message_and_leads_to_the_next_contest(int wins, string button, string where)
    {
        game = new(45, "2026-03-02 12:00");
        var before = Week.Run!;
        for (var win = 0; win < wins; win++)
        {
            game.Menu.MoveTo($"2026-03-0{2 + win * 6 / wins} 13:{win / 60:00}:{win % 60:00}");
            Test.RunFrame();
            Week.Add(1);
        }
        Test.Run(1);
        const string monday = "2026-03-09 08:00";
        if (where == "in a level")
            Play();
        if (where == "while the game is closed")
            game.Restart(monday);
        else
            game.Menu.MoveTo(monday);
        Test.RunUntil(() => Week.PendingResult != null, atMost: 60, "The end");
        if (where == "in a level")
            Test.Open("Main");
        ClosePages();
        Test.RunUntil(() => Test.Shows(button), atMost: 5, "The page");

        Tap("Play tab");
        Tap("Players");
        // Rewards that fly in would lock the menu, so they wait until the player is back on the Play tab.
        game.Menu.Popups.AddElement(new() { area = 1 });
        foreach (var outcome in (CallOutcome[])[CallOutcome.Offline, CallOutcome.Usual])
        {
            game.Trouble.SetAlways(Trouble.Network, outcome);
            Test.RunFrame();
            Assert.True(Test.World.Touch.IsEnabled);
        }
        var coins = IAPController.Instance!.Money;
        Tap(button);
        if (button == "Open")
        {
            Test.Run(3);
            // The prize appears in front of the result.
            Assert.Equal(MenuTab.Leaderboard, MenuTabs.instance!.Current);
            // If the services send news about contests now, it is shown after the prize.
            Test.Await(Contests.Update());
            Tap("Collect");
        }
        Test.RunUntil(() => MenuTabs.instance!.Current == MenuTab.Play, atMost: 3, "The street");
        Assert.Equal((button == "Open", true, true),
            (IAPController.Instance.Money > coins, Week.Run != before, Week.PendingResult == null));
        // Until the player has seen the new weekly contest, the leaderboard tab has an exclamation mark and opens with that contest.
        foreach (var isNew in (bool[])[true, false])
        {
            Tap("Play tab");
            ClosePages();
            Assert.Equal(isNew, Test.ShowsText("!"));
            Tap("Leaderboard tab");
            Assert.Equal((isNew, false), (Test.ShowsText("Weekly contest"), Test.ShowsText("!")));
        }
    }

    [Theory]
    [InlineData(1, false)]
    [InlineData(40, true)]
    public void The_end_of_a_weekly_contest_praises_only_players_in_the_upper_half(int wins, bool isPraised)
    {
        game = new(45, "2026-03-02 12:00");
        Week.Add(wins);
        Test.Run(1);
        game.Restart("2026-03-09 08:00");
        ClosePages();
        Test.RunUntil(() => Test.Shows("Continue"), atMost: 5, "The end of the week");
        Assert.Equal(isPraised, Test.World.FindAll<Label>().Any(label => label.IsActiveInTree && label.Text.Contains("well driven")));
    }

    [Theory]
    [InlineData(Key.Enter)]
    [InlineData(Key.Space)]
    public void Enter_and_Space_close_the_page_of_a_finished_weekly_contest(Key key)
    {
        game = new(45, "2026-03-02 12:00");
        Week.Add(1);
        Test.Run(1);
        game.Restart("2026-03-09 08:00");
        ClosePages();
        Test.RunUntil(() => Test.Shows("Continue"), atMost: 5, "The end of the week");
        Test.Run(1);
        Test.Hit(key);
        Test.Run(1);
        Assert.Equal((MenuTab.Play, null), (MenuTabs.instance!.Current, Week.PendingResult));
    }

    /// <summary>
    /// Without the lesson, the leaderboard tab opens with the board of all players, because the player has already seen this week's
    /// contest.
    /// </summary>
    [Fact]
    public void The_lesson_about_the_weekly_contest_leads_to_its_board()
    {
        Open(45);
        Assert.True(Test.ShowsText("Weekly contest"));
        game!.Stored.SetInt("weekly_lb_main_tutorial", 0);
        foreach (var isLesson in (bool[])[true, false])
        {
            Test.Open("Main");
            if (isLesson)
                Test.RunUntil(() => TutorialPanel.IsPlaying, atMost: 20, "The lesson");
            else
                ClosePages();
            Tap("Leaderboard tab");
            Assert.Equal(isLesson, Test.ShowsText("Weekly contest"));
        }
    }

    [Fact]
    public void A_player_who_has_left_the_page_of_a_finished_weekly_contest_is_not_brought_back_to_it()
    {
        game = new(45, "2026-03-08 12:00");
        Week.Add(1);
        Test.Run(1);
        game.Restart("2026-03-09 08:00");
        ClosePages();
        Test.RunUntil(() => Test.Shows("Continue"), atMost: 5, "The end of the week");
        game.Trouble.SetAlways(Trouble.Network, CallOutcome.Offline);
        Test.World.FireAndForget(Contests.Update());
        Test.Run(1);
        Tap("Players");
        game.Trouble.SetAlways(Trouble.Network, CallOutcome.Usual);
        Test.Await(Contests.Update());
        Tap("Play tab");
        Assert.Equal(MenuTab.Play, MenuTabs.instance!.Current);
        Test.World.RunFrame(3600);
        Test.MoveTo(default);
        ClosePages();
        Test.Run(1);
        Assert.Equal((true, MenuTab.Play), (SceneWipe.IsSceneRebuilt, MenuTabs.instance.Current));
    }

    /// <summary>The player must be able to leave the page of a contest that was switched off, or that now needs a higher level.</summary>
    [Theory]
    [InlineData("""{"weekly_tournament_active":false}""")]
    [InlineData("""{"weekly_tournament_active":true,"unlockLevel":100}""")]
    public void The_prize_of_a_weekly_contest_can_be_collected_even_if_no_other_contest_follows(string settings)
    {
        game = new(45, "2026-03-04 12:00");
        Week.Add(300);
        Test.Run(1);
        game.Restart("2026-03-09 08:00");
        RemoteConfig.GetInstance().Set("tournament_settings", settings);
        Test.Open("Main");
        ClosePages();
        Tap("Open");
        Test.Run(3);
        Tap("Collect");
        Test.RunUntil(() => MenuTabs.instance!.Current == MenuTab.Play, atMost: 3, "The street");
        Assert.Null(Week.PendingResult);
    }

    /// <summary>The win page first shows the player's old place in the weekly contest, and then the new one.</summary>
    [Fact]
    public void The_win_page_shows_how_the_player_climbs_in_the_weekly_contest()
    {
        game = new(45, "2026-03-04 12:00");
        game.Menu.MoveTo("2026-03-06 12:00");
        Test.Await(Contests.Update());
        // With the next point, the player has as many points as the rival in tenth place, and moves ahead of that rival.
        var points = Week.Rows[9].score;
        Week.Add(points - 1);
        Play();
        var before = Week.Place;
        GameManager.instance!.CheckEndGame();
        Test.RunUntil(() => Test.Shows("Week"), atMost: 8, "The week on the page");
        Assert.Equal(($"{before}", $"{points - 1}"), Own());
        Assert.DoesNotContain($"{before}", RivalPlaces());
        Test.Run(3);
        Assert.Equal(($"{Week.Place}", $"{points}"), Own());
        Assert.DoesNotContain($"{Week.Place}", RivalPlaces());
        Assert.True(Week.Place < before);

        (string, string) Own()
        {
            var row = Test.Find("Week").Children.Single(it => it.Name == "Row");
            return (BoardViewTests.Text(row, "Place"), BoardViewTests.Text(row, "Score"));
        }

        IEnumerable<string> RivalPlaces() => Test.Find("Week").Child("Rivals")!.Children.Select(row => BoardViewTests.Text(row, "Place"));
    }

    /// <summary>The services may let the player join the weekly contest before the win page opens.</summary>
    [Fact]
    public void The_weekly_contest_is_not_on_the_page_about_the_win_that_unlocks_it()
    {
        game = new(39, "2026-03-04 12:00");
        Play();
        GameManager.instance!.CheckEndGame();
        Test.Await(Contests.Update());
        Assert.NotNull(Week.Run);
        Test.RunUntil(() => Test.Shows("Continue"), atMost: 8, "The page of the win");
        Assert.False(Test.Shows("Week"));
    }
}
