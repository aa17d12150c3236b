using CoachHop.Engine;
using CoachHop.Game.Board;
using CoachHop.Game.Events;
using CoachHop.Game.Social;

namespace CoachHop.Game.Tests.Social;

/// <summary>Contests while the clock of this computer is wrong.</summary>
partial class ContestTests
{
    [Fact]
    public void A_calendar_set_ahead_and_back_brings_the_running_week_back()
    {
        Win(3);
        Restart("2026-04-03 12:00");
        Win(400);
        Assert.NotNull(Week.Ended);
        Restart("2026-03-04 12:00");
        Assert.Equal((null, 3), (Week.Ended, Week.Rows.Own!.score));
        Win();
        Visit();
        Assert.Equal(4, Week.Rows.Own!.score);
        Assert.Equal("2026-03-09", $"{Week.Run!.End:yyyy-MM-dd}");
        Restart("2026-03-10 12:00");
        Assert.Equal(4, Week.Ended!.points);
    }

    [Theory]
    [InlineData(0, Turn.Usual)]
    [InlineData(2, Turn.Usual)]
    [InlineData(400, Turn.Lost)]
    public void A_week_that_seemed_over_pays_when_it_is_and_only_once(int wins, Turn turn)
    {
        var before = Coins;
        Week.Add(wins);
        game.Test.Run(2);
        Restart("2026-04-03 12:00");
        Trouble.Then(Claim, turn);
        _ = Week.Claim();
        game.Test.Run(1);
        Assert.Equal(before, Coins);

        Restart("2026-03-04 12:00");
        Week.Add(400 - wins);
        for (var time = 0; time < 2; time++)
        {
            game.Test.Run(2);
            Restart("2026-03-10 12:00");
            _ = Week.Claim();
            game.Test.Run(1);
            Assert.Equal((before + 1200, null), (Coins, Week.Ended));
            Restart("2026-03-05 12:00");
            Win();
        }
    }

    [Fact]
    public void A_clock_that_is_set_back_before_the_moment_of_joining_takes_no_point_away()
    {
        Win(3);
        Restart("2026-03-03 11:00");
        Win();
        Visit();
        Assert.Equal((4, 4), (Week.Rows.Own!.score, Counted));
    }

    [Fact]
    public void The_first_win_of_a_cup_brings_lives_once_though_the_cup_seemed_over()
    {
        DriversCup.Won(LevelDifficulty.Normal);
        game.Test.Run(1);
        Assert.Equal(DriversCup.Welcome, DriversCup.TakeGift().heartTime);
        Restart("2026-04-03 12:00");
        Restart("2026-03-04 12:00");
        DriversCup.Won(LevelDifficulty.Normal);
        Assert.Equal(0, DriversCup.TakeGift().heartTime);
    }
}
