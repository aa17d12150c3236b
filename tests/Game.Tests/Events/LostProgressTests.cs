namespace CoachHop.Game.Tests.Events;

/// <summary>
/// All events as they ship, for a player who loses the file with the progress and goes on with the copy that the services have.
/// </summary>
public sealed class LostProgressTests
{
    /// <summary>Beginnings of the keys that the copy of the progress leaves out, and why that does no harm.</summary>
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

    /// <param name="level">The player's level on the first day. At 16, no event has begun yet, and 1330 is just before the league.</param>
    /// <param name="days">Days to play. The battle pass pays its bank on the 31st day.</param>
    [Theory]
    [InlineData(16, 33)]
    [InlineData(1330, 10)]
    [InlineData(60, 10, true)]
    public async Task A_player_who_keeps_losing_the_progress_file_ends_up_with_just_as_much(int level, int days, bool hasOldFile = false)
    {
        var forgetful = new SteadyPlayer { Level = level, LosesProgress = true, HasOldFile = hasOldFile };
        // Simulating a player takes long, so both play at the same time.
        var others = Task.Run(() => Live(new() { Level = level }));
        // The forgetful player also starts the game in the evening, and gets the first prizes then. The other one gets them on the next
        // day, so the first days aren't compared.
        var fortunes = Live(forgetful);
        Assert.Equal(await others, fortunes);
        Assert.DoesNotContain(forgetful.Missing, key => !staysOut.Any(it => it.Keys.Any(key.StartsWith)));

        List<string> Live(SteadyPlayer player) => FourWeeksTests.Live(days, player, it => it.Fortune)[3..];
    }
}
