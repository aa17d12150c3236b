namespace CoachHop.Game.Tests.Events;

/// <summary>
/// Plays the shipped events as a player who loses the file with the progress again and again, and goes on with the copy that the services
/// have.
/// </summary>
public sealed class LostProgressTests
{
    /// <summary>
    /// Stored values that the services' copy of the progress leaves out, and why that does no harm. Only the beginnings of their keys are
    /// given.
    /// </summary>
    static readonly (string Why, string[] Keys)[] staysOut =
    [
        ("Two computers would pay the prizes that are still owed.", ["Contest_"]),
        ("The services know it.", ["TournamentBoardResponseKey-"]),
        ("It lasts for minutes, or until the next lost level.", ["ExtraSeconds_", "SuperBooster", "rocket_booster_"]),
        ("Nothing is won by it.", ["ActiveSpecial", "NextSpecial", "CanoeClashLastPlace", "TMB_PlayTime", "battlepass_lastMonthPremium"]),
        ("It is shown or explained once more.", ["BadgePointsChanged", "LastBadgePoints", "CanoeClashInfo", "CanoeClashLogoTut",
            "CanoeEventJoinPanelShowed", "SpinWheelTutorial", "Value_", "WinStreak_OpenPanel", "cm_introduced",
            "cruise_event_invited", "cruise_event_seenLevel"]),
    ];

    /// <param name="level">
    /// The player's level on the first day. At level 16, no event has begun yet. Level 1330 is just before the Champions League.
    /// </param>
    /// <param name="days">Number of days to play. The bonus bank of the battle pass pays on the 31st day.</param>
    [Theory]
    [InlineData(16, 33)]
    [InlineData(1330, 10)]
    [InlineData(60, 10, true)]
    public async Task A_player_who_keeps_losing_the_progress_file_ends_up_with_as_much_as_any_other(
        int level, int days, bool hasOldFile = false)
    {
        var forgetful = new SteadyPlayer { Level = level, LosesProgress = true, HasOldFile = hasOldFile };
        // Simulating a player takes long, so both players are simulated at the same time.
        var others = Task.Run(() => Live(new() { Level = level }));
        // The player who loses the progress starts the game again in the evening, and gets the first prizes then. The other player gets
        // them on the next day, so the first days aren't compared.
        var fortunes = Live(forgetful);
        Assert.Equal(await others, fortunes);
        Assert.DoesNotContain(forgetful.Missing, key => !staysOut.Any(it => it.Keys.Any(key.StartsWith)));

        List<string> Live(SteadyPlayer player) => FourWeeksTests.Live(days, player, it => it.Fortune)[3..];
    }
}
