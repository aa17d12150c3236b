using CoachHop.Art;
using CoachHop.Game.Economy;
using CoachHop.Game.Events;
using CoachHop.Game.PublisherSdk;
using CoachHop.Game.Tests.Flow;
using Newtonsoft.Json.Linq;

namespace CoachHop.Game.Tests.Events;

/// <summary>The player joins the daily race on a Wednesday at noon. The rivals reach its end after 160, 240, 320 and 400 minutes.</summary>
public sealed class RaceTests : IDisposable
{
    readonly MenuWorld game = new();

    public RaceTests()
    {
        game.OpenMenu(level: 30);
        game.MoveTo("2026-03-04 12:00");
        Race.Join();
        foreach (var (rival, minutes) in ((int[])[150, 225, 300, 375]).Index())
            game.Stored.SetString($"Rival_{rival}", $"2026-03-04 {12 + minutes / 60}:{minutes % 60:D2}:00");
    }

    public void Dispose() => game.Dispose();

    void Win(int levels)
    {
        for (var i = 0; i < levels; i++)
            Race.OnLevelWon();
    }

    [Theory]
    [InlineData("12:29", "0 1 0 0 0")]
    [InlineData("14:39", "0 14 9 6 5")]
    [InlineData("14:40", "0 15 9 7 5")]
    [InlineData("16:00", "0 15 15 11 8")]
    public void The_wins_of_the_rivals_depend_only_on_the_time(string time, string wins)
    {
        game.MoveTo("2026-03-04 " + time);
        Assert.Equal(wins, string.Join(' ', Race.Racers.Select(racer => racer.Wins)));
    }

    [Fact]
    public void The_menu_can_be_touched_while_gauges_fill_even_if_a_race_is_offered()
    {
        game.MoveTo("2026-03-06 12:00");
        Race.Settle();
        Race.Claim();
        game.Test.Open("Main");
        Assert.Equal(RaceState.Offered, Race.State);
        game.Popups.AddAnimation(() => game.Popups.DelayPopups(2));
        game.Test.Run(1.2);
        Assert.True(game.Test.World.Touch.IsEnabled);
    }

    /// <summary>The chests for the first three places of the daily race hold 500, 300 and 150 coins.</summary>
    [Theory]
    [InlineData("14:30", 15, 1, 500)]
    [InlineData("14:40", 15, 1, 500)] // The player and a rival arrive at the same time.
    [InlineData("14:41", 15, 2, 300)]
    [InlineData("17:19", 15, 3, 150)]
    [InlineData("17:20", 15, 5, 0)] // The third rival has arrived, which ends the race.
    [InlineData("17:19", 14, 4, 0)]
    public void The_time_of_arrival_decides_the_place_and_its_chest_pays_once(string time, int wins, int place, int coins)
    {
        game.MoveTo("2026-03-04 " + time);
        Win(wins);
        game.MoveTo("2026-03-05 09:00");
        Race.Settle();
        Assert.Equal((RaceState.Finished, place), (Race.State, Race.Place));
        Race.Claim();
        Race.Claim();
        Assert.Equal((RaceState.Offered, 1000 + coins), (Race.State, IAPController.Instance!.Money));
    }

    [Theory]
    [InlineData("2026-03-04 23:59", RaceState.Waiting)]
    [InlineData("2026-03-05 00:00", RaceState.Offered)]
    [InlineData("2026-04-04 12:00", RaceState.Offered)]
    [InlineData("2026-02-04 12:00", RaceState.Offered)] // The clock was ahead.
    public void The_next_daily_race_is_offered_on_another_date(string moment, RaceState state)
    {
        Win(15);
        Race.Claim();
        game.MoveTo(moment);
        Assert.Equal(state, Race.State);
    }

    /// <summary>The menu sign of the daily race mustn't count down to a day without a race.</summary>
    [Fact]
    public void No_next_race_is_announced_if_there_is_none_on_the_next_day()
    {
        Win(15);
        Race.Claim();
        var days = JObject.Parse(RemoteConfig.GetInstance().Get("RaceStartData", ""));
        days["raceStartingElementList"]![(int)DayOfWeek.Thursday]!["dayOn"] = false;
        RemoteConfig.GetInstance().Set("RaceStartData", days.ToString());
        Assert.Equal(RaceState.None, Race.State);
    }

    [Fact]
    public void A_race_joined_under_a_wrong_clock_starts_over_but_keeps_its_wins()
    {
        Win(3);
        game.MoveTo("2026-02-04 12:00");
        Race.Settle();
        game.MoveTo("2026-02-04 14:40");
        Assert.Equal("3 15 9 7 5", string.Join(' ', Race.Racers.Select(racer => racer.Wins)));
    }

    /// <summary>The player hasn't won any level of the race yet and is in the last place, behind the slowest rival.</summary>
    [Fact]
    public void Places_in_a_race_that_win_no_chest_are_shown_too()
    {
        game.MoveTo("2026-03-04 13:40");
        game.Test.Open("Main");
        game.WaitForTouch();
        game.Test.Tap("race");
        game.Test.Run(4);
        Assert.True(game.Test.ShowsText("4th") && game.Test.ShowsText("5th"));
    }

    [Fact]
    public void The_menu_shows_the_result_of_a_race_and_gives_its_chest()
    {
        Win(15);
        game.Test.Open("Main");
        game.Test.RunUntil(() => Ui.IsAnyPageOpen, atMost: 3, what: "The result");
        game.Test.Run(3);
        game.Test.Tap("Open the chest");
        game.Test.Run(3);
        game.Test.Tap("Collect");
        game.Test.Run(3);
        Assert.Equal((1500, RaceState.Waiting), (IAPController.Instance!.Money, Race.State));
    }
}
