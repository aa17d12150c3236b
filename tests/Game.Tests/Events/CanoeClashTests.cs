/*
 * Tests the rules of the canoe clash by moving the clock, winning levels and reading the state
 * that CanoeClash reports. The constructor opens the menu, moves into the event, sets the remote
 * settings and joins a race, so each test starts in a running race at the first stage. Join then
 * gives the rivals fixed finishing times, which makes their progress predictable. From there, a
 * race usually goes through Win and Settle to Claim or LeaveLostRace, and Standing shows all
 * racers at the current time. The race lives in the stored preferences, with a second copy in
 * files.
 */
using CoachHop.Engine;
using CoachHop.Game.Economy;
using CoachHop.Game.Events;
using CoachHop.Game.Foundation;
using CoachHop.Game.PublisherSdk;
using CoachHop.Game.Tests.Flow;

namespace CoachHop.Game.Tests.Events;

/// <summary>
/// The canoe clash is an event with races against rivals. In these tests, it runs from Friday noon to Monday noon. On its last day, players
/// begin again at the first stage. The first race begins on Saturday at noon, and the rivals need 10, 20, 30 and 40 minutes to win its 5
/// levels.
/// </summary>
public sealed partial class CanoeClashTests : IDisposable
{
    /// <summary>
    /// A real folder on the disk, so that a test can make writing fail. It must outlive the world
    /// that uses it, so Dispose deletes it last.
    /// </summary>
    readonly DirectoryInfo folder = Directory.CreateTempSubdirectory("canoe");
    readonly MenuWorld game;

    public CanoeClashTests()
    {
        game = new(files: new(folder.FullName));
        game.OpenMenu(level: 60);
        game.MoveTo("2026-03-07 12:00");
        // Day 5 at 12:00 plus 72 hours gives Friday noon to Monday noon. The levels are the wins
        // needed in the three stages. Join depends on these settings and on the clock, so both are
        // set before it.
        RemoteConfig.GetInstance().Set("CanoeClashSettings", """
            {"isActive":true,"startLevel":48,"startDay":5,"startHour":12,"eventHourDuration":72,"levels":[5,8,12]}
            """);
        Join();
    }

    public void Dispose()
    {
        game.Dispose();
        folder.Delete(recursive: true);
    }

    /// <summary>
    /// Joins a race and then replaces the finishing times in the stored list: the racer at index i
    /// arrives i * 10 minutes from now. Index 0 is the player, whose progress comes from Win
    /// instead. The next call to CanoeClash has to work with this changed list.
    /// </summary>
    void Join()
    {
        CanoeClash.Join();
        var racers = JSON.FromJson<List<CanoeRacer>>(game.Stored.GetString("CanoeClashRacers"));
        foreach (var (i, racer) in racers.Index())
            racer.endDate = game.Test.World.Clock.UtcNow.AddMinutes(i * 10).ToString("o");
        game.Stored.SetString("CanoeClashRacers", RecordJson.WriteChanged(racers));
    }

    static void Win(int levels)
    {
        for (var i = 0; i < levels; i++)
            CanoeClash.OnLevelWon();
    }

    /// <summary>
    /// The levels of all racers with the player first, such as "0 2 1 0 0". Advance also moves the
    /// rivals on to the current time, so reading the standing changes the race.
    /// </summary>
    static string Standing() => string.Join(' ', CanoeClash.Advance().Select(it => it.playerLevel));

    [Theory]
    [InlineData("2026-03-06 11:59", CanoeState.None, 0)]
    [InlineData("2026-03-06 12:00", CanoeState.Offered, 48)]
    [InlineData("2026-03-08 11:59", CanoeState.Offered, 0)]
    [InlineData("2026-03-08 12:00", CanoeState.Offered, 24)] // The last day is a new round.
    [InlineData("2026-03-09 11:59", CanoeState.Offered, 0)] // The event began in the week before.
    [InlineData("2026-03-09 12:00", CanoeState.None, 0)]
    [InlineData("2025-03-07 12:00", CanoeState.Offered, 48)] // The clock was a year ahead.
    public void A_canoe_race_can_be_joined_only_while_the_event_runs(string moment, CanoeState state, int hoursLeft)
    {
        // The race from the constructor has to be won and claimed first, because the test is about
        // the offer of the next one.
        Win(5);
        CanoeClash.Claim();
        game.MoveTo(moment);
        CanoeClash.Settle();
        // Hours are cut off, not rounded, so one minute before the end gives 0. From Friday noon,
        // 48 hours remain until the last day begins. Without an event, the time left isn't read at
        // all.
        Assert.Equal((state, hoursLeft), (CanoeClash.State, state == CanoeState.None ? 0 : (int)CanoeClash.TimeLeft.TotalHours));
    }

    [Theory]
    [InlineData("12:01", "0 0 0 0 0")]
    [InlineData("12:05", "0 2 1 0 0")]
    [InlineData("12:29", "0 5 5 4 3")]
    [InlineData("13:30", "0 5 5 5 5")]
    public void Rivals_advance_with_the_clock_and_do_not_fall_back_if_it_is_set_back(string time, string levels)
    {
        // Rivals spread their 5 levels evenly over their time. At 12:05, the one with 10 minutes
        // needs 2 per level and has 2, the one with 20 needs 4 and has 1, and the others need 6
        // and 8 and have none.
        game.MoveTo("2026-03-07 " + time);
        Assert.Equal(levels, Standing());
        game.MoveTo("2026-03-07 12:00");
        Assert.Equal(levels, Standing());
    }

    /// <summary>In the first stage of the canoe clash, the chests for the first three places hold 200, 100 and 50 coins.</summary>
    [Theory]
    [InlineData("12:09", 200, 1)]
    [InlineData("12:10", 100, 0)]
    [InlineData("12:29", 50, 0)]
    [InlineData("12:30", 0, 0)] // Three rivals have already arrived, so the race is over.
    public void The_time_of_the_last_win_decides_the_place_and_only_the_winner_reaches_the_next_stage(string time, int coins, int stage)
    {
        Win(4);
        game.MoveTo("2026-03-07 " + time);
        // The first rivals arrive at 12:10, 12:20 and 12:30. A win at 12:09 is first, but at 12:10
        // the rival who arrives in the same minute goes ahead.
        Win(1);
        game.MoveTo("2026-03-11 09:00"); // The event is over, but the player hasn't seen the result yet.
        CanoeClash.Settle();
        Assert.Equal(coins > 0 ? CanoeState.Won : CanoeState.Lost, CanoeClash.State);
        // Both calls are made for won and lost races alike, and twice, so the chest must be paid
        // once and the stage must rise once at most.
        for (var twice = 0; twice < 2; twice++)
        {
            CanoeClash.Claim();
            CanoeClash.LeaveLostRace();
        }
        Assert.Equal((1000 + coins, stage), (IAPController.Instance!.Money, CanoeClash.Stage));
    }

    [Fact]
    public void A_race_is_lost_when_its_time_runs_out_even_if_the_player_leads()
    {
        Win(5);
        CanoeClash.Claim();
        game.MoveTo("2026-03-08 11:55");
        Join();
        // The second stage needs 8 wins. The eighth comes at noon, when the round is already over,
        // so it doesn't count and the player stays at 7.
        Win(7);
        game.MoveTo("2026-03-08 12:00");
        Win(1);
        CanoeClash.Settle();
        // After 5 of their 10, 20, 30 and 40 minutes, the rivals have 4, 2, 1 and 1 of 8 levels.
        Assert.Equal((CanoeState.Lost, "7 4 2 1 1"), (CanoeClash.State, Standing()));
        CanoeClash.LeaveLostRace();
        CanoeClash.Settle();
        Assert.Equal((CanoeState.Offered, 0, true), (CanoeClash.State, CanoeClash.Stage, CanoeClash.HasGift));
    }

    /// <summary>The menu stays open while the last day of the canoe clash begins.</summary>
    [Fact]
    public void A_canoe_race_joined_on_the_last_day_of_the_event_is_again_at_the_first_stage()
    {
        Win(5);
        CanoeClash.Claim();
        game.MoveTo("2026-03-08 12:30");
        // Join comes without a Settle before it, so it has to notice by itself that a new round
        // has begun. At 12:30, 23 full hours remain until Monday noon.
        Join();
        Win(1);
        Assert.Equal((CanoeState.Racing, 0, 23), (CanoeClash.State, CanoeClash.Stage, CanoeClash.TimeLeft.Hours));
    }

    [Fact]
    public void No_race_is_offered_after_the_last_stage_until_the_event_comes_again()
    {
        foreach (var levels in (int[])[5, 8, 12])
        {
            Win(levels);
            CanoeClash.Claim();
            // After the third stage, this call must not start another race.
            Join();
        }
        // The last day usually offers a new round, but not to a player who has finished all
        // stages. The offer returns on the next Friday.
        game.MoveTo("2026-03-08 15:00");
        CanoeClash.Settle();
        Assert.Equal(CanoeState.None, CanoeClash.State);
        game.MoveTo("2026-03-13 15:00");
        CanoeClash.Settle();
        Assert.Equal((CanoeState.Offered, 0), (CanoeClash.State, CanoeClash.Stage));
    }

    [Theory]
    [InlineData("2025-03-08 12:00", CanoeState.Racing)]
    [InlineData("2025-03-05 12:00", CanoeState.Lost)] // The event isn't running on that day.
    public void A_canoe_race_joined_under_a_wrong_clock_keeps_its_wins_when_the_clock_is_right(string moment, CanoeState state)
    {
        Win(3);
        game.MoveTo(moment);
        CanoeClash.Settle();
        Assert.Equal((state, "3 0 0 0 0"), (CanoeClash.State, Standing()));
    }

    [Theory]
    [InlineData(null)]
    [InlineData("{\"players\":[{")]
    public void A_canoe_race_is_read_from_its_files_only_if_the_preferences_have_lost_it(string? fault)
    {
        var files = game.Test.World.Files;
        Win(3);
        // Without this entry, the race has to come back from the files.
        game.Stored.Delete("CanoeClashRacers");
        CanoeClash.Settle();
        Assert.Equal("3 0 0 0 0", Standing());

        // The preferences are intact now, so the broken files don't matter, and the next win
        // writes them anew.
        Damage();
        Win(1);
        Assert.Equal("4 0 0 0 0", Standing());
        Assert.StartsWith("""{"players":[{"playerLevel":4,"lastLevel":0,"playerAvatarId":0,"playerName":"","rank":-1,"isPlayer":true,""",
            files.ReadText("CanoeData/playerData.json"));

        // Now both copies are gone, so the race is lost and a new one is offered. Missing files
        // are no error, but unreadable ones are logged.
        Damage();
        game.Stored.Delete("CanoeClashRacers");
        if (fault != null)
            game.Test.ExpectError("Failed to read");
        CanoeClash.Settle();
        Assert.Equal(CanoeState.Offered, CanoeClash.State);

        void Damage()
        {
            foreach (var name in (string[])["CanoeData/playerData.json", "CanoeData/gameState.json"])
                if (fault == null)
                    files.Delete(name);
                else
                    files.WriteText(name, fault);
        }
    }

    /// <summary>An earlier version of the game stored this race, and a later one may have to read what this version stores.</summary>
    [Fact]
    public void A_race_from_an_earlier_version_goes_on_and_is_stored_in_the_same_format()
    {
        game.Stored.SetInt("CanoeClashActive", 1);
        game.Stored.SetString("CanoeClashStartDate", "2026-03-13 12:00:00Z");
        game.Stored.SetString("CanoeClashEndDate", "2026-03-16T12:00:00.0000000Z"); // The oldest format in which the game stored dates.
        game.Stored.SetInt("CanoeClashDay", 1);
        game.Stored.SetInt("CanoeClashStageLevel", 1);
        game.Stored.SetInt("CanoeClashJoined", 1);
        game.Stored.SetString("CanoeClashJoinDate", "2026-03-15 13:00:00Z");
        game.Stored.SetInt("CanoeClashPlayerFinished", 0);
        game.Stored.SetString("CanoeClashRacers", """
            [{"playerLevel":7,"lastLevel":2,"isPlayer":true},{"playerLevel":8,"rank":0},{"endDate":"2026-03-16 13:00:00Z"}]
            """);
        game.MoveTo("2026-03-15 16:00");
        CanoeClash.Settle();
        // The last rival joined at 13:00 and arrives 24 hours later, which makes 3 hours for each
        // of the 8 levels. At 16:00, that is 1 level. One rival already has 8, so the player is
        // second with 7.
        Assert.Equal((CanoeState.Racing, 20, "7 8 1"), (CanoeClash.State, CanoeClash.TimeLeft.Hours, Standing()));
        Assert.Equal((1, 2), (CanoeClash.Stage, CanoeClash.Place));

        Win(1);
        Assert.Equal((CanoeState.Won, 1), (CanoeClash.State, game.Stored.GetInt("CanoeClashPlayerFinished")));
        // Fields with default values are left out here. A rank of 0 is written because the default
        // is -1.
        Assert.Equal("""
            [{"playerLevel":8,"lastLevel":2,"rank":1,"isPlayer":true},{"playerLevel":8,"rank":0},{"playerLevel":1,"endDate":"2026-03-16 13:00:00Z"}]
            """, game.Stored.GetString("CanoeClashRacers"));
    }

    [Fact]
    public void A_race_goes_on_even_if_its_files_cannot_be_written()
    {
        var path = Path.Combine(folder.FullName, "CanoeData");
        // A file takes the place of the folder, so nothing can be written below that path. The
        // race must go on from the preferences alone.
        Directory.Delete(path, recursive: true);
        File.WriteAllText(path, "");
        game.Test.ExpectError("Failed to save player data");
        game.Test.ExpectError("Failed to save game state");
        Win(1);
        Assert.Equal("1 0 0 0 0", Standing());
    }

    [Fact]
    public void Settings_that_make_no_sense_are_logged_once_and_the_shipped_ones_apply()
    {
        RemoteConfig.GetInstance().Set("CanoeClashRewards", """{"rewardsList":[{"eventRewards":[]}]}""");
        Assert.Equal(200, CanoeClash.Chests[0].money);
        RemoteConfig.GetInstance().Set("CanoeClashSettings", """{"isActive":true,"levels":[5,0,12]}""");
        Assert.Equal((5, CanoeState.Racing), (CanoeClash.Goal, CanoeClash.State));
        // One line for each of the two bad settings, although the goal and the state both depend
        // on the second.
        Assert.Equal(2, game.Test.LogLines.Count(line => line.Contains("makes no sense")));
    }
}
