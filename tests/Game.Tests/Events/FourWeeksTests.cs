using CoachHop.Art;
using CoachHop.Game.Events;
using CoachHop.Game.Social;

namespace CoachHop.Game.Tests.Events;

/// <summary>
/// All events as they ship, in one menu, for a player who comes every day and insists that the menu can be touched after every visit.
/// </summary>
public sealed class FourWeeksTests
{
    /// <summary>Whatever was paid twice or not at all would make the difference.</summary>
    [Fact]
    public void Whoever_is_killed_on_every_page_has_as_much_as_everybody_else()
    {
        const int days = 28;
        // The services' gift of the season comes with the second start, which is the next day for everybody else.
        Assert.Equal(Live(days, new(), player => player.Fortune)[1..], Live(days, new() { IsKilled = true }, player => player.Fortune)[1..]);
    }

    /// <summary>On one day the clock is ahead, behind, or where it was when the computer was made.</summary>
    [Theory]
    [InlineData(30)]
    [InlineData(-30)]
    [InlineData(-4000)]
    public void A_wrong_clock_keeps_nobody_waiting_once_it_is_right_again(int off)
    {
        const int days = 14, wrong = 9;
        var calm = Live(days, new(), player => player.Calendar);
        var other = Live(days, new(), player => player.Calendar, day => day == wrong ? day + off : day);
        Assert.Equal(calm[(wrong + 1)..], other[(wrong + 1)..]);
    }

    [Fact]
    public void Whoever_is_away_for_a_week_finds_what_was_left_in_the_chests_once()
    {
        using var player = new SteadyPlayer();
        player.Begin(0);
        player.Play();
        player.Begin(1);
        player.Play(takesPrizes: false);
        var left = WinStreak.Road.Where(chest => WinStreak.StateOf(chest.Number) == RewardState.Ready).Sum(chest => chest.Prizes.money);
        // Nobody rivals him, so the contest of that week pays for the first place, too.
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
    public void Junk_in_every_setting_leaves_a_menu_to_play_in(string junk) =>
        Assert.NotEmpty(Live(8, new() { Junk = junk }, player => player.Fortune));

    /// <param name="tell">What the player says every evening.</param>
    /// <param name="calendar">The day that the computer shows.</param>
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
