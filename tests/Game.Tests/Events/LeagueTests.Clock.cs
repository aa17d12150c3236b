using CoachHop.Art;
using CoachHop.Game.Events;
using CoachHop.Game.Tests.PublisherSdk;

namespace CoachHop.Game.Tests.Events;

// Seasons of the Champions League while the computer's clock is wrong.
partial class LeagueTests
{
    /// <summary>The stages of the league's missions whose chests the player has opened.</summary>
    static IEnumerable<int> Opened =>
        LeagueMissions.Missions.Stages.Where(stage => stage.State == RewardState.Taken).Select(stage => stage.Number);

    [Theory]
    [InlineData("2027-03-10 12:00", "2026-03-11 12:00")]
    [InlineData("2026-03-23 13:59", "2026-03-23 14:00")]
    public void A_league_season_ends_on_its_date_or_when_a_clock_that_was_ahead_is_right_again(string begin, string now)
    {
        game.MoveTo(begin);
        EnterLeague();
        Assert.False(ChampionsManager.timesUp);
        game.MoveTo(now);
        Assert.True(ChampionsManager.timesUp);
    }

    /// <param name="end">
    /// The page that opens because the season seems to be over, and that leads out of the league. Null if the player doesn't leave the
    /// league.
    /// </param>
    [Theory]
    [InlineData("2026-04-20 12:00", "Cruise")]
    [InlineData("2020-01-01 00:00", "The season is over")]
    [InlineData("2026-04-20 12:00", null)]
    public void A_league_season_that_seemed_over_because_of_a_wrong_clock_goes_on_where_it_was(string wrong, string? end)
    {
        EnterLeague();
        Win(3);
        var points = Points;
        var step = Cruise.MultiplierIndex;
        Finish(task => task.Stage == 0);
        game.MoveTo(wrong);
        Visit(end);
        game.Test.Run(1);
        if (end != null)
        {
            game.Test.Tap("Continue");
            game.Test.Run(2);
            Assert.False(ChampionsManager.IsStarted);
        }

        game.MoveTo("2026-03-12 12:00");
        Visit("leagueMissions");
        game.Test.Run(1);
        Assert.Equal((4, points, step), (ChampionsManager.CurrentLevel, Points, Cruise.MultiplierIndex));
        Assert.Equal([0], Opened);
        Finish(_ => true);
        game.MoveTo("2026-03-24 12:00");
        Visit();
        Assert.Equal([0, 1, 2, 3, 4], Opened);
    }

    [Fact]
    public void A_league_season_ends_together_with_its_contest_even_if_the_clock_is_behind()
    {
        TestServices.Connect(game.Test, storage, ahead: TimeSpan.FromHours(5));
        EnterLeague();
        game.MoveTo("2026-03-23 08:30");
        Assert.False(ChampionsManager.timesUp);
        game.MoveTo("2026-03-23 09:01");
        Assert.True(ChampionsManager.timesUp);
    }
}
