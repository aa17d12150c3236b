using CoachHop.Art;
using CoachHop.Engine;
using CoachHop.Game.Foundation;
using CoachHop.Game.Play;
using CoachHop.Game.PublisherSdk;
using CoachHop.Game.Social;

namespace CoachHop.Game.Tests.Social;

/// <summary>The leaderboard tab of the menu, and the weekly contest on the win page.</summary>
public sealed partial class BoardsPageTests : IDisposable
{
    const string Board = "/proxy/api/v1/leaderboard/get_board_ext";

    SocialGame? game;

    public void Dispose() => game?.Dispose();

    TestWorld Test => game!.Test;
    static Contest Week => Contests.Week;

    void Open(int level, params CallOutcome[] trouble)
    {
        game = new(level);
        game.Trouble.SetNext(Board, trouble);
        ClosePages();
        Tap("Leaderboard tab");
    }

    void Tap(string name)
    {
        Test.Tap(name);
        Test.Run(1);
    }

    /// <summary>Closes the pages that open by themselves, because they don't matter here.</summary>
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
    public void Each_leaderboard_is_unlocked_at_its_own_level(int level, string players, string week)
    {
        Open(level);
        if (!Test.ShowsText(players))
            Tap("Players");
        Assert.True(Test.ShowsText(players), players);
        Tap("This week");
        Assert.True(Test.ShowsText(week), week);
    }

    /// <summary>A player who changes tabs while the services are slow must not see one leaderboard under the name of another.</summary>
    [Fact]
    public void A_leaderboard_that_loads_slowly_does_not_appear_in_the_place_of_another()
    {
        Open(30, CallOutcome.Late);
        foreach (var tab in (string[])["Hall of fame", "This week", "Players", "Hall of fame"])
            Test.Tap(tab);
        Test.Run(10);
        Assert.Equal((true, false, false), (Test.Shows("Month"), Test.Shows("Own row"), Test.Shows("Sleeping passenger")));
        Tap("World");
        Assert.Equal((false, true), (Test.Shows("Month"), Test.Shows("Own row")));
    }

    /// <summary>
    /// The board shows the player in an extra row at the lower edge or, in a week in which nobody has won yet, on the podium.
    /// </summary>
    [Theory]
    [InlineData("Players", "Own row")]
    [InlineData("This week", "Podium")]
    public void A_new_name_and_portrait_are_on_the_leaderboard_when_the_profile_closes(string tab, string place)
    {
        Open(45);
        Tap(tab);
        var before = Faces();
        Tap("Profile");
        Tap("Portrait 5");
        Tap("Edit name");
        Test.World.Input.TypeText("Hannah");
        Tap("Done");
        Tap("Close");
        Assert.Contains("Hannah", Test.Find(place).GetAllBelow<Label>().Select(label => label.Text));
        Assert.Single(Faces().Except(before));

        List<Picture?> Faces() => [.. Test.Find(place).GetAllBelow<Image>().Select(it => it.Picture),
            .. Test.Find(place).GetAllBelow<UnscaledPicture>().Select(it => it.Picture)];
    }

    [Fact]
    public void A_monthly_leaderboard_that_ends_while_it_is_open_is_followed_by_the_next_one()
    {
        game = new(30, "2026-03-20 12:00");
        RemoteConfig.GetInstance().Set("Leaderboard_Settings", """{"monthly_active":true}""");
        game.Menu.MoveTo("2026-03-31 23:59");
        ClosePages();
        Tap("Leaderboard tab");
        Assert.True(Test.Shows("Own row"));
        game.Menu.MoveTo("2026-04-01 00:00");
        Test.Run(1);
        Assert.True(Test.ShowsText("Finished"));
        // In a new month nobody is ahead of the player yet, so the leaderboard doesn't need an extra row that shows the player at the lower
        // edge.
        Tap(CountryCodeConverter.ConvertCodeToCountry(SocialPlayer.Me.country));
        Assert.Equal((false, true), (Test.Shows("Own row"), Test.ShowsText("29d 23h")));
    }

    [Fact]
    public void A_leaderboard_that_could_not_be_loaded_can_be_loaded_again()
    {
        Open(30, CallOutcome.Offline);
        Assert.True(Test.ShowsText(SocialClient.NoAnswerMessage));
        Tap("Try again");
        // As shipped, this leaderboard never ends, so no time is shown above it.
        Assert.Equal((true, false), (Test.Shows("Own row"), Test.ShowsText("Finished")));
    }
}
