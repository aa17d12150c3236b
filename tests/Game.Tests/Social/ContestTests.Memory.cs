using CoachHop.Engine;

namespace CoachHop.Game.Tests.Social;

// Contests about which the services lack data that the game has.
partial class ContestTests
{
    [Fact]
    public void A_prize_can_be_claimed_after_the_services_have_lost_all_contests()
    {
        Win(400);
        Restart("2026-03-10 12:00");
        game.Storage.Run("DELETE FROM contests");
        Assert.Null(game.Test.Await(Week.Claim()));
        Assert.Null(Week.PendingResult);
    }

    /// <param name="lost">
    /// The tables that the services have lost. If their database was replaced by a copy from earlier in the week, only the points are
    /// missing.
    /// </param>
    [Theory]
    [InlineData("2026-03-04 12:00", "contests", "points")]
    [InlineData("2026-03-10 12:00", "contests", "points")]
    [InlineData("2026-03-04 12:00", "points")]
    [InlineData("2026-03-10 12:00", "points")]
    public void A_prize_is_not_lost_if_the_services_lose_data_during_the_contest_or_after_it(string restart, params string[] lost)
    {
        var before = Coins;
        // The player wins these points in 20 steps. If the services lose them, the game may report the whole sum in one step.
        foreach (var _ in Enumerable.Range(0, 20))
            Week.Add(10_000);
        game.Test.Run(2);
        Forget();
        Restart(restart);
        Restart("2026-03-10 12:00");
        Assert.Equal((1, 200_000), (Week.PendingResult!.place, Week.PendingResult.points));
        _ = Week.Claim();
        game.Test.Run(1);
        Assert.Equal((before + 1200, null), (Coins, Week.PendingResult));

        // After the player has claimed the prize, the services lose the same data again. They also forget that the prize was claimed.
        game.Storage.Run("UPDATE contests SET claimed = 0");
        Forget();
        Restart("2026-03-10 13:00");
        Assert.Equal((before + 1200, null), (Coins, Week.PendingResult));

        void Forget()
        {
            foreach (var table in lost)
                game.Storage.Run($"DELETE FROM {table}");
        }
    }

    /// <summary>Once a weekly contest has ended, the services accept no more points for it.</summary>
    [Fact]
    public void Wins_that_could_not_be_reported_before_a_weekly_contest_ended_still_count_in_it()
    {
        Win();
        Trouble.SetAlways(Trouble.Network, CallOutcome.Offline);
        Week.Add(400);
        Restart("2026-03-10 12:00");
        Assert.Equal((1, 401, true), (Week.PendingResult!.place, Week.PendingResult.points, Week.PendingResult.HasPrize));
    }
}
