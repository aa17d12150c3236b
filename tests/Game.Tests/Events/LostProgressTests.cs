namespace CoachHop.Game.Tests.Events;

/// <summary>All events as they ship, for a player who loses the file with his progress and goes on with the copy at the services.</summary>
public sealed class LostProgressTests
{
    /// <summary>What the copy of the progress leaves out, by how its keys begin, and why nobody misses it.</summary>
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

    /// <param name="level">With which the player begins: before all events, or at the gate of the league.</param>
    /// <param name="days">The pass pays its bank on the 31st day.</param>
    [Theory]
    [InlineData(16, 33)]
    [InlineData(1330, 10)]
    [InlineData(60, 10, true)]
    public async Task Whoever_loses_the_file_after_each_sitting_has_as_much_as_everybody_else(int level, int days, bool hasOldFile = false)
    {
        var forgetful = new SteadyPlayer { Level = level, LosesProgress = true, HasOldFile = hasOldFile };
        // It takes so long that the two play at the same time.
        var others = Task.Run(() => Live(new() { Level = level }));
        // Whoever starts once more in the evening gets the first prizes then, and everybody else on the next day.
        var fortunes = Live(forgetful);
        Assert.Equal(await others, fortunes);
        Assert.DoesNotContain(forgetful.Missing, key => !staysOut.Any(it => it.Keys.Any(key.StartsWith)));

        List<string> Live(SteadyPlayer player) => FourWeeksTests.Live(days, player, it => it.Fortune)[3..];
    }
}
