using CoachHop.Engine;
using CoachHop.Game.Economy;
using CoachHop.Game.Flow;
using CoachHop.Game.Play;
using CoachHop.Game.PublisherSdk;
using CoachHop.Game.Social;

namespace CoachHop.Game.Tests.Social;

/// <summary>The contest of the week.</summary>
partial class BoardsPageTests
{
    /// <summary>
    /// The next menu opens the page by itself and keeps the player there until the end is taken. Then the next week has begun, and the menu
    /// goes on.
    /// </summary>
    [Theory]
    [InlineData(300, "Open", "in the menu")]
    [InlineData(300, "Open", "in a level")]
    [InlineData(14, "Continue", "while the game is closed")]
    public void A_week_ends_with_a_chest_or_a_word_and_the_next_one_begins(int wins, string button, string where)
    {
        game = new(45, "2026-03-02 12:00");
        var before = Week.Run!;
        for (var win = 0; win < wins; win++)
        {
            game.Menu.MoveTo($"2026-03-0{2 + win * 6 / wins} 13:{win / 60:00}:{win % 60:00}");
            Test.Frame();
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
        Test.RunUntil(() => Week.Ended != null, atMost: 60, "The end");
        if (where == "in a level")
            Test.Open("Main");
        ClosePages();
        Test.RunUntil(() => Test.Shows(button), atMost: 5, "The page");

        Tap("Play tab");
        Tap("Players");
        // What flies in locks the menu, and waits for the street.
        game.Menu.Popups.AddElement(new() { area = 1 });
        foreach (var turn in (Turn[])[Turn.Offline, Turn.Usual])
        {
            game.Trouble.Always(Trouble.Network, turn);
            Test.Frame();
            Assert.True(Test.World.Touch.On);
        }
        var coins = IAPController.Instance!.Money;
        Tap(button);
        if (button == "Open")
        {
            Test.Run(3);
            // What is new meanwhile waits behind the prize.
            Test.Await(Contests.Update());
            Tap("Collect");
        }
        Test.RunUntil(() => MenuTabs.instance!.Current == MenuTab.Play, atMost: 3, "The street");
        Assert.Equal((button == "Open", true, true), (IAPController.Instance.Money > coins, Week.Run != before, Week.Ended == null));
        // The boards wear a mark and open on the new week, until the player has seen it.
        foreach (var isNew in (bool[])[true, false])
        {
            Tap("Play tab");
            ClosePages();
            Assert.Equal(isNew, Test.Reads("!"));
            Tap("Leaderboard tab");
            Assert.Equal((isNew, false), (Test.Reads("Weekly contest"), Test.Reads("!")));
        }
    }

    [Theory]
    [InlineData(1, false)]
    [InlineData(40, true)]
    public void Only_who_is_in_the_upper_half_of_a_week_is_praised_for_it(int wins, bool isPraised)
    {
        game = new(45, "2026-03-02 12:00");
        Week.Add(wins);
        Test.Run(1);
        game.Restart("2026-03-09 08:00");
        ClosePages();
        Test.RunUntil(() => Test.Shows("Continue"), atMost: 5, "The end of the week");
        Assert.Equal(isPraised, Test.World.FindAll<Label>().Any(label => label.IsOnInTree && label.Text.Contains("well driven")));
    }

    [Theory]
    [InlineData(Key.Enter)]
    [InlineData(Key.Space)]
    public void A_key_leads_on_from_the_end_of_a_week(Key key)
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
        Assert.Equal((MenuTab.Play, null), (MenuTabs.instance!.Current, Week.Ended));
    }

    /// <summary>The player has been there before, and the page would open with all players.</summary>
    [Fact]
    public void The_lesson_on_the_week_leads_to_the_week()
    {
        Open(45);
        Assert.True(Test.Reads("Weekly contest"));
        game!.Stored.SetInt("weekly_lb_main_tutorial", 0);
        foreach (var isLesson in (bool[])[true, false])
        {
            Test.Open("Main");
            if (isLesson)
                Test.RunUntil(() => TutorialPanel.IsPlaying, atMost: 20, "The lesson");
            else
                ClosePages();
            Tap("Leaderboard tab");
            Assert.Equal(isLesson, Test.Reads("Weekly contest"));
        }
    }

    [Fact]
    public void Who_has_gone_to_another_board_while_nobody_answered_isnt_kept_there_nor_led_back_each_hour()
    {
        game = new(45, "2026-03-08 12:00");
        Week.Add(1);
        Test.Run(1);
        game.Restart("2026-03-09 08:00");
        ClosePages();
        Test.RunUntil(() => Test.Shows("Continue"), atMost: 5, "The end of the week");
        game.Trouble.Always(Trouble.Network, Turn.Offline);
        Test.World.Run(Contests.Update());
        Test.Run(1);
        Tap("Players");
        game.Trouble.Always(Trouble.Network, Turn.Usual);
        Test.Await(Contests.Update());
        Tap("Play tab");
        Assert.Equal(MenuTab.Play, MenuTabs.instance!.Current);
        Test.World.Frame(3600);
        Test.MoveTo(default);
        ClosePages();
        Test.Run(1);
        Assert.Equal((true, MenuTab.Play), (SceneWipe.IsAgain, MenuTabs.instance.Current));
    }

    /// <summary>Nobody is kept on the page of a contest that isn't held any more, or not for them.</summary>
    [Theory]
    [InlineData("""{"weekly_tournament_active":false}""")]
    [InlineData("""{"weekly_tournament_active":true,"unlockLevel":100}""")]
    public void What_a_week_has_brought_can_be_taken_when_no_other_follows(string settings)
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
        Assert.Null(Week.Ended);
    }

    /// <summary>The page of a won level first shows the place from before, and then the rivals whom the win has passed.</summary>
    [Fact]
    public void A_win_climbs_in_the_week()
    {
        game = new(45, "2026-03-04 12:00");
        game.Menu.MoveTo("2026-03-06 12:00");
        Test.Await(Contests.Update());
        // The next point will pass the tenth.
        var points = Week.Rows[9].score;
        Week.Add(points - 1);
        Play();
        var before = Week.Place;
        GameManager.instance!.CheckEndGame();
        Test.RunUntil(() => Test.Shows("Week"), atMost: 8, "The week on the page");
        Assert.Equal(($"{before}", $"{points - 1}"), Own());
        Test.Run(3);
        Assert.Equal(($"{Week.Place}", $"{points}"), Own());
        Assert.True(Week.Place < before);

        (string, string) Own()
        {
            var row = Test.Find("Week").Children.Single(it => it.Name == "Row");
            return (BoardViewTests.Text(row, "Place"), BoardViewTests.Text(row, "Score"));
        }
    }

    /// <summary>The services may let the player join while the page of the win is still to come.</summary>
    [Fact]
    public void The_win_that_opens_the_week_shows_nothing_of_it()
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
