using CoachHop.Engine;

namespace CoachHop.Game.Tests.Social;

/// <summary>Contests of which the services know less than the game.</summary>
partial class ContestTests
{
    [Fact]
    public void Services_that_have_lost_their_memory_take_no_prize_away()
    {
        Win(400);
        Restart("2026-03-10 12:00");
        game.Storage.Run("DELETE FROM contests");
        Assert.Null(game.Test.Await(Week.Claim()));
        Assert.Null(Week.Ended);
    }

    /// <param name="lost">Where only the points are, the services' file comes from an earlier day of the week.</param>
    [Theory]
    [InlineData("2026-03-04 12:00", "contests", "points")]
    [InlineData("2026-03-10 12:00", "contests", "points")]
    [InlineData("2026-03-04 12:00", "points")]
    [InlineData("2026-03-10 12:00", "points")]
    public void Services_that_have_lost_their_memory_during_a_week_or_after_it_take_no_prize_away(string restart, params string[] lost)
    {
        var before = Coins;
        // Together as many as the leader of the cruise has at most.
        foreach (var _ in Enumerable.Range(0, 20))
            Week.Add(10_000);
        game.Test.Run(2);
        Forget();
        Restart(restart);
        Restart("2026-03-10 12:00");
        Assert.Equal((1, 200_000), (Week.Ended!.place, Week.Ended.points));
        _ = Week.Claim();
        game.Test.Run(1);
        Assert.Equal((before + 1200, null), (Coins, Week.Ended));

        // The same file comes back after the prize was taken.
        game.Storage.Run("UPDATE contests SET claimed = 0");
        Forget();
        Restart("2026-03-10 13:00");
        Assert.Equal((before + 1200, null), (Coins, Week.Ended));

        void Forget()
        {
            foreach (var table in lost)
                game.Storage.Run($"DELETE FROM {table}");
        }
    }

    /// <summary>The services take no points any more then.</summary>
    [Fact]
    public void Wins_of_which_nobody_hears_before_the_end_of_the_week_count_in_it()
    {
        Win();
        Trouble.Always(Trouble.Network, Turn.Offline);
        Week.Add(400);
        Restart("2026-03-10 12:00");
        Assert.Equal((1, 401, true), (Week.Ended!.place, Week.Ended.points, Week.Ended.HasPrize));
    }
}
