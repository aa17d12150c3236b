using CoachHop.Art;
using CoachHop.Engine;
using CoachHop.Game.Economy;
using CoachHop.Game.Flow;
using CoachHop.Game.Foundation;
using CoachHop.Game.Play;
using CoachHop.Game.PublisherSdk;
using CoachHop.Game.Social;

namespace CoachHop.Game.Tests.Social;

/// <summary>The menu's tab for the boards, and what the page of a won level shows of them.</summary>
public sealed class BoardsPageTests : IDisposable
{
    const string Board = "/proxy/api/v1/leaderboard/get_board_ext";

    SocialGame? game;

    public void Dispose() => game?.Dispose();

    TestWorld Test => game!.Test;
    static Contest Week => Contests.Week;

    void Open(int level, params Turn[] trouble)
    {
        game = new(level);
        game.Trouble.Then(Board, trouble);
        ClosePages();
        Tap("Leaderboard tab");
    }

    void Tap(string name)
    {
        Test.Tap(name);
        Test.Run(1);
    }

    /// <summary>What else opens by itself at this hour is no matter here.</summary>
    void ClosePages()
    {
        for (var calm = 0; calm < 6; calm++)
        {
            if (Ui.IsAnyPageOpen)
                calm = 0;
            Ui.ClosePages();
            Test.Run(0.5);
        }
    }

    void Play()
    {
        ClosePages();
        Tap("Play");
        Test.RunUntil(() => GameManager.instance != null, atMost: 5, "The level");
        Test.Run(1);
    }

    [Theory]
    [InlineData(20, "Leaderboard will be unlocked at level 21", "Weekly Contest will be unlocked at level 40")]
    [InlineData(21, "World", "Weekly Contest will be unlocked at level 40")]
    [InlineData(40, "World", "Weekly contest")]
    public void Boards_open_with_the_level(int level, string players, string week)
    {
        Open(level);
        if (!Test.Reads(players))
            Tap("Players");
        Assert.True(Test.Reads(players), players);
        Tap("This week");
        Assert.True(Test.Reads(week), week);
    }

    /// <summary>Whoever taps on while the services are slow never sees one board under the name of another.</summary>
    [Fact]
    public void Late_answers_come_to_the_board_that_asked()
    {
        Open(30, Turn.Late);
        foreach (var tab in (string[])["Hall of fame", "This week", "Players", "Hall of fame"])
            Test.Tap(tab);
        Test.Run(10);
        Assert.Equal((true, false, false), (Test.Shows("Month"), Test.Shows("Own row"), Test.Shows("Sleeping passenger")));
        Tap("World");
        Assert.Equal((false, true), (Test.Shows("Month"), Test.Shows("Own row")));
    }

    /// <summary>The player looks at his row in the list, or stands on the podium of a week in which nobody has won yet.</summary>
    [Theory]
    [InlineData("Players", "Own row")]
    [InlineData("This week", "Podium")]
    public void A_new_name_and_face_are_on_the_board_when_the_profile_closes(string tab, string place)
    {
        Open(45);
        Tap(tab);
        var before = Faces();
        Tap("Profile");
        Tap("Portrait 5");
        Tap("Edit name");
        Test.World.Input.TextTyped("Hannah");
        Tap("Done");
        Tap("Close");
        Assert.Contains("Hannah", Test.Find(place).AllBelow<Label>().Select(label => label.Text));
        Assert.Single(Faces().Except(before));

        List<Picture?> Faces() => [.. Test.Find(place).AllBelow<Image>().Select(it => it.Picture),
            .. Test.Find(place).AllBelow<Figure>().Select(it => it.Picture)];
    }

    [Fact]
    public void Who_leaves_the_board_of_a_month_open_overnight_finds_the_next_one_there()
    {
        game = new(30, "2026-03-20 12:00");
        RemoteConfig.GetInstance().Set("Leaderboard_Settings", """{"monthly_active":true}""");
        game.Menu.MoveTo("2026-03-31 23:59");
        ClosePages();
        Tap("Leaderboard tab");
        Assert.True(Test.Shows("Own row"));
        game.Menu.MoveTo("2026-04-01 00:00");
        Test.Run(1);
        Assert.True(Test.Reads("Finished"));
        // At its beginning, nobody is ahead of anybody.
        Tap(CountryCodeConverter.ConvertCodeToCountry(SocialPlayer.Known.country));
        Assert.Equal((false, true), (Test.Shows("Own row"), Test.Reads("29d 23h")));
    }

    [Fact]
    public void Who_finds_nobody_can_try_again()
    {
        Open(30, Turn.Offline);
        Assert.True(Test.Reads(SocialClient.NoAnswer));
        Tap("Try again");
        Assert.True(Test.Shows("Own row"));
    }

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
