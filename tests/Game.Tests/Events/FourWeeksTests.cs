using CoachHop.Art;
using CoachHop.Game.Events;
using CoachHop.Game.Social;

namespace CoachHop.Game.Tests.Events;

/// <summary>
/// Plays all shipped events together for weeks, as a player who comes every day. At each visit, the player must be able to use the menu
/// once all pages that open by themselves are closed.
/// </summary>
public sealed class FourWeeksTests
{
    /// <summary>
    /// Compares the coins and boosters of a player whose game is often killed with those of a player whose game isn't. They would differ if
    /// a prize was paid twice, or not at all.
    /// </summary>
    [Fact]
    public void A_game_that_is_killed_on_every_page_pays_as_much_as_any_other()
    {
        const int days = 28;
        // At the second start of the game, the services give a seasonal gift. Without kills, the second start is on the second day, so the
        // first day isn't compared.
        Assert.Equal(Live(days, new(), player => player.Fortune)[1..], Live(days, new() { IsKilled = true }, player => player.Fortune)[1..]);
    }

    /// <summary>On one day, the computer's clock is a month ahead, a month behind, or many years behind.</summary>
    [Theory]
    [InlineData(30)]
    [InlineData(-30)]
    [InlineData(-4000)]
    public void A_wrong_clock_changes_no_event_dates_once_it_is_right_again(int off)
    {
        const int days = 14, wrong = 9;
        var calm = Live(days, new(), player => player.Calendar);
        var other = Live(days, new(), player => player.Calendar, day => day == wrong ? day + off : day);
        Assert.Equal(calm[(wrong + 1)..], other[(wrong + 1)..]);
    }

    [Fact]
    public void Unopened_chests_are_paid_once_after_a_week_away()
    {
        using var player = new SteadyPlayer();
        player.Begin(0);
        player.Play();
        player.Begin(1);
        player.Play(takesPrizes: false);
        var left = WinStreak.AllChests.Where(chest => WinStreak.StateOf(chest.Number) == RewardState.Ready)
            .Sum(chest => chest.Prizes.money);
        // The player has no rivals, so the weekly contest also pays the prize for the first place.
        var coins = SteadyPlayer.Coins + left + WeeklyContest.PrizeOf(1).money;
        Assert.True(left > 0);
        for (var visit = 0; visit < 2; visit++)
        {
            player.Begin(9);
            Assert.Equal(coins, SteadyPlayer.Coins);
        }
    }

    [Theory]
    [InlineData("junk")]
    [InlineData("{}")]
    [InlineData("-1")]
    public void The_game_can_be_played_even_if_every_remote_setting_is_junk(string junk) =>
        Assert.NotEmpty(Live(8, new() { Junk = junk }, player => player.Fortune));

    /// <param name="tell">Describes the player's state at the end of a day. The method returns these texts.</param>
    /// <param name="calendar">Returns the day that the computer's clock shows on a given day. Null if the clock is always right.</param>
    internal static List<string> Live(int days, SteadyPlayer player, Func<SteadyPlayer, string> tell, Func<int, int>? calendar = null)
    {
        using (player)
            return [.. Enumerable.Range(0, days).Select(day =>
            {
                player.Begin(calendar?.Invoke(day) ?? day);
                player.Play();
                return tell(player);
            })];
    }
}
