/*
 * Jumps with Restart past the end of a contest and back again, and checks that points, prizes and
 * gifts stay with the contest in which they were earned. The weekly contest under test ends on 9
 * March 2026, so 3 April lies beyond it and 4 and 5 March lie within it. Win, Visit and Restart
 * are shared with the rest of ContestTests.
 */
using CoachHop.Board;
using CoachHop.Engine;
using CoachHop.Game.Events;
using CoachHop.Game.Social;

namespace CoachHop.Game.Tests.Social;

// Contests while the computer's clock is wrong.
partial class ContestTests
{
    [Fact]
    public void The_running_weekly_contest_comes_back_after_the_clock_was_set_ahead_and_back()
    {
        Win(3);
        Restart("2026-04-03 12:00");
        // These wins belong to the contest that runs in April, so the March contest must come back
        // with 3 points and not with 403.
        Win(400);
        Assert.NotNull(Week.PendingResult);
        Restart("2026-03-04 12:00");
        Assert.Equal((null, 3), (Week.PendingResult, Week.Rows.OwnRow!.score));
        Win();
        Visit();
        Assert.Equal(4, Week.Rows.OwnRow!.score);
        Assert.Equal("2026-03-09", $"{Week.Run!.End:yyyy-MM-dd}");
        Restart("2026-03-10 12:00");
        Assert.Equal(4, Week.PendingResult!.points);
    }

    [Theory]
    [InlineData(0, CallOutcome.Usual)]
    [InlineData(2, CallOutcome.Usual)]
    [InlineData(400, CallOutcome.Lost)]
    public void A_weekly_contest_that_seemed_over_because_of_a_wrong_clock_pays_once_at_its_real_end(int wins, CallOutcome outcome)
    {
        var before = Coins;
        Week.Add(wins);
        game.Test.Run(2);
        Restart("2026-04-03 12:00");
        Trouble.SetNext(Claim, outcome);
        _ = Week.Claim();
        game.Test.Run(1);
        Assert.Equal(before, Coins);

        Restart("2026-03-04 12:00");
        // Brings each case to 400 points (0 + 400, 2 + 398, 400 + 0), so the same 1,200 coins are
        // due at the real end.
        Week.Add(400 - wins);
        for (var time = 0; time < 2; time++)
        {
            game.Test.Run(2);
            Restart("2026-03-10 12:00");
            _ = Week.Claim();
            game.Test.Run(1);
            // The balance in "before" dates from the start, so the second pass fails if the prize
            // is paid again.
            Assert.Equal((before + 1200, null), (Coins, Week.PendingResult));
            Restart("2026-03-05 12:00");
            Win();
        }
    }

    [Fact]
    public void No_point_is_lost_when_the_clock_is_set_back_to_before_the_player_joined_the_contest()
    {
        Win(3);
        Restart("2026-03-03 11:00");
        Win();
        Visit();
        Assert.Equal((4, 4), (Week.Rows.OwnRow!.score, Counted));
    }

    [Fact]
    public void The_first_win_in_a_Drivers_Cup_gives_lives_only_once_even_if_the_cup_seemed_over()
    {
        DriversCup.OnLevelWon(LevelDifficulty.Normal);
        game.Test.Run(1);
        Assert.Equal(DriversCup.GiftMinutes, DriversCup.TakeGift().heartTime);
        // The gift has already been taken, so this detour must not make the next win count as a
        // first one.
        Restart("2026-04-03 12:00");
        Restart("2026-03-04 12:00");
        DriversCup.OnLevelWon(LevelDifficulty.Normal);
        Assert.Equal(0, DriversCup.TakeGift().heartTime);
    }
}
