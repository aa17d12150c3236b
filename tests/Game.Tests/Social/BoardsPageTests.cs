using CoachHop.Art;
using CoachHop.Engine;
using CoachHop.Game.Economy;
using CoachHop.Game.Flow;
using CoachHop.Game.Play;
using CoachHop.Game.Social;
using CoachHop.Game.Tests.Flow;
using CoachHop.Game.Tests.PublisherSdk;
using CoachHop.Services;

namespace CoachHop.Game.Tests.Social;

/// <summary>The menu's tab for the boards, with services that answer.</summary>
public sealed class BoardsPageTests : IDisposable
{
    readonly Storage storage = new();
    readonly MenuWorld game = new();

    public BoardsPageTests() => TestServices.Connect(game.Test, storage);

    public void Dispose()
    {
        game.Dispose();
        storage.Dispose();
    }

    TestWorld Test => game.Test;

    void Open(int level)
    {
        game.OpenMenu(level);
        game.WaitForTouch();
        ClosePages();
        Tap("Leaderboard tab");
    }

    void Tap(string name)
    {
        Test.Tap(name);
        Test.Run(1);
    }

    /// <summary>What opens by itself at this hour is no matter here.</summary>
    void ClosePages()
    {
        for (var calm = 0; calm < 4; calm++)
        {
            foreach (var page in Test.World.FindAll<Page>().Where(page => page.IsOpen))
            {
                page.Close();
                calm = 0;
            }
            Test.Run(0.5);
        }
    }

    bool Reads(string text) => Test.World.FindAll<Label>().Any(label => label.IsOnInTree && label.Text == text);

    [Theory]
    [InlineData(20, "Leaderboard will be unlocked at level 21", "Weekly Contest will be unlocked at level 40")]
    [InlineData(21, "World", "Weekly Contest will be unlocked at level 40")]
    [InlineData(40, "World", "Weekly contest")]
    public void Boards_open_with_the_level(int level, string players, string week)
    {
        Open(level);
        if (!Reads(players))
            Tap("Players");
        Assert.True(Reads(players), players);
        Tap("This week");
        Assert.True(Reads(week), week);
    }

    /// <summary>Whoever taps on while the services are slow never sees one board under the name of another.</summary>
    [Fact]
    public void Late_answers_come_to_the_board_that_asked()
    {
        Test.World.Web.Trouble.Then("/proxy/api/v1/leaderboard/get_board_ext", Turn.Late);
        Open(30);
        foreach (var tab in (string[])["Hall of fame", "This week", "Players", "Hall of fame"])
            Test.Tap(tab);
        Test.Run(10);
        Assert.Equal((true, false, false), (Test.Shows("Month"), Test.Shows("Own row"), Test.Shows("Sleeping passenger")));
        Tap("World");
        Assert.Equal((false, true), (Test.Shows("Month"), Test.Shows("Own row")));
    }

    [Fact]
    public void Who_finds_nobody_can_try_again()
    {
        var trouble = Test.World.Web.Trouble;
        trouble.Then("/proxy/api/v1/leaderboard/get_board_ext", Turn.Offline);
        Open(30);
        Assert.True(Reads(SocialClient.NoAnswer));
        Tap("Try again");
        Assert.True(Test.Shows("Own row"));
    }

    /// <summary>The page opens by itself, keeps the player until the end is taken, and is gone when the next week has begun.</summary>
    [Theory]
    [InlineData(300, "Open")]
    [InlineData(14, "Continue")]
    public void A_week_ends_with_a_chest_or_a_word_and_the_next_one_begins(int wins, string button)
    {
        game.OpenMenu(45);
        var week = Contests.Week;
        Test.RunUntil(() => week.Run != null, atMost: 5);
        var before = week.Run!;
        for (var win = 0; win < wins; win++)
        {
            game.MoveTo($"2026-03-0{2 + win * 6 / wins} 13:{win / 60:00}:{win % 60:00}");
            Test.Frame();
            week.Add(1);
        }
        game.MoveTo("2026-03-09 08:00");
        Test.RunUntil(() => week.Ended != null, atMost: 60);
        ClosePages();
        Test.RunUntil(() => Test.Shows(button), atMost: 5);

        Tap("Play tab");
        Tap("Players");
        var coins = IAPController.Instance!.Money;
        Tap(button);
        if (button == "Open")
        {
            Test.Run(3);
            Tap("Collect");
        }
        Test.RunUntil(() => MenuTabs.instance!.Current == MenuTab.Play, atMost: 3);
        Assert.Equal((button == "Open", true), (IAPController.Instance.Money > coins, week.Run != before && week.Ended == null));
    }

    /// <summary>The page of a won level first shows the place from before, and then the rivals whom the win has passed.</summary>
    [Fact]
    public void A_win_climbs_in_the_week()
    {
        game.OpenMenu(45);
        game.MoveTo("2026-03-04 12:00");
        var week = Contests.Week;
        Test.Await(Contests.Update());
        // The next point will pass the tenth.
        var points = week.Rows[9].score;
        week.Add(points - 1);
        game.WaitForTouch();
        ClosePages();
        Tap("Play");
        Test.RunUntil(() => game.Scene == "Game" && GameManager.instance != null, atMost: 5);
        Test.Run(1);
        var before = week.Place;
        GameManager.instance!.CheckEndGame();
        Test.RunUntil(() => Test.Shows("Week"), atMost: 8, "The week on the page");
        Assert.Equal(($"{before}", $"{points - 1}"), Own());
        Test.Run(3);
        Assert.Equal(($"{week.Place}", $"{points}"), Own());
        Assert.True(week.Place < before);

        (string, string) Own()
        {
            var row = Test.Find("Week").Children.Single(it => it.Name == "Row");
            return (BoardViewTests.Text(row, "Place"), BoardViewTests.Text(row, "Score"));
        }
    }
}
