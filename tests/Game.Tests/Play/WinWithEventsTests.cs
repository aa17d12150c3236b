/*
 * Plays levels while events are switched on through remote settings and stored values, and
 * compares the stored preferences before and after a win. StartEvents replaces the base class's
 * game, so it has to come before a level is paid for or opened. Play then adds the levels and
 * opens them, and Win fills one vehicle after another until the game is over. Snapshot copies the
 * preferences at a chosen moment, and Changes turns two such copies into text, in which an empty
 * result means that nothing differs.
 */
using System.Text.RegularExpressions;
using CoachHop.Board;
using CoachHop.Game.Board;
using CoachHop.Game.Economy;
using CoachHop.Game.Flow;
using CoachHop.Game.Foundation;
using CoachHop.Game.Pipes;
using CoachHop.Game.Play;
using CoachHop.Game.Tests.Flow;

namespace CoachHop.Game.Tests.Play;

/// <summary>
/// Checks what a win brings while events are running, even if the game is closed right after it, and that several vehicles lead to one win.
/// </summary>
public sealed partial class WinWithEventsTests : FingerTests
{
    const int Seconds = 120;

    /// <summary>
    /// Names and values of the remote settings, handed to each game that runs with events. The
    /// start level of 10 in two of them lies below the level 40 that StartEvents stores, so both
    /// events are open to the player.
    /// </summary>
    static readonly (string, string)[] running =
    [
        ("BattlePassOnNew", "true"),
        (MiniGameRemoteSettings.Setting, """{"isActive":true,"startLevel":10,"basePoint":2}"""),
        ("FlowControlSettings", """{"isActive":true}"""),
        ("LevelSegmentationSettings", """{"isActive":true,"segmentationInterval":2}"""),
        ("DriversCup_Settings", """{"isActive":true}"""),
        ("DriversCup_Rewards", "{}"),
        ("CanoeClashSettings", """{"isActive":true,"startLevel":10}"""),
        ("RaceStartData", """{"raceStartingElementList":[{},{},{},{},{},{},{}]}"""),
        ("WinStreak_Settings", """{"_isActive":true}"""),
        ("WinStreak_RewardData", """{"winStreakData":[{"checkpointList":[{"winStreakRewardList":[]}]}]}"""),
        // No offer opens by itself. One would open after each start of the game, and the page about the streak would wait for it.
        ("SessionOfferSettings", """{"maxOfferCount":0}"""),
    ];

    /// <summary>
    /// Opens a level with one or more vehicles. In each of them, two passengers board once a seat has been moved from cell 2 to cell 7.
    /// </summary>
    void Play(int vehicles = 1)
    {
        // ToList makes the designs once. The query is used twice, and a lazy one would call
        // OneMove again for the second use, so the levels played would be other objects than the
        // levels added.
        var designs = Enumerable.Range(0, vehicles).Select(_ => OneMove()).ToList();
        // The levels must be known to the manager first, because the call below passes on only
        // their IDs.
        designs.ForEach(LevelManager.instance!.Add);
        finger.Play([.. designs.Select(design => design.ID)], Seconds);
    }

    /// <summary>
    /// Plays the same move in vehicle after vehicle. The flag gameEnd belongs to one vehicle and
    /// falls back to false for the next, while fin ends the whole loop. It has to be set by the
    /// time the last vehicle is full, or the loop would wait for a vehicle that doesn't come.
    /// </summary>
    void Win()
    {
        while (!GameManager.instance!.fin)
        {
            // A move made while the vehicle is still driving in, or while the previous one is
            // ending, would come too early.
            Test.RunUntil(() => Level is { busMoving: false, gameEnd: false }, 10, "A vehicle to play");
            finger.Move(2, 7);
            Test.RunUntil(() => Level.gameEnd, 10, "A full vehicle");
        }
    }

    /// <summary>Begins a new game during several events that count wins.</summary>
    void StartEvents()
    {
        // The running game is closed before the next one begins, and the values below are stored
        // only once the new game exists.
        finger.Dispose();
        finger = new(remote: running);
        foreach (var key in (string[])["TrbStarting", "cup_event_firstReward", "CanoeClashActive", "CanoeClashJoined", "WinStreak_Active", "FlowControlActive"])
            Stored.SetInt(key, 1);
        // The tournament's id 11 and schedule 1 must match in both responses and in the "11-1" of
        // the cup. They return in the expected key OfflineScores_Tournament_11_1.
        Stored.SetString("TournamentResponseStoreKey", """{"tournaments":[{"id":11,"schedule_id":1,"start_date":1772400000,"end_date":1772700000,"state":1}]}""");
        Stored.SetString("MyTournamentsResponseKey", """{"tournaments":[{"tournament_id":11,"schedule_id":1}]}""");
        Stored.SetInt("FirstBattlePass", 1);
        Stored.SetString("BattleStartingDate", "2026-03-02 10:00:00");
        Stored.SetString("Contest_cup", """{"begun":"11-1"}""");
        Stored.SetString("FlowControlStartDate", "2026-03-01 11:00:00Z");
        Stored.SetString("CanoeClashEndDate", "2026-03-05 12:00:00Z");
        Stored.SetString("CanoeClashJoinDate", "2026-03-02 12:00:00Z");
        Stored.SetInt("CanoeClashPlayerFinished", 0);
        Stored.SetString("CanoeClashRacers", """[{"isPlayer":true},{},{},{},{}]""");
        // The player has already seen this step of the turbulence event. Otherwise, the menu would choose at random who drops out, and two
        // games with the same win could differ.
        Stored.SetInt("turbulanceLevelOld", 1);
        // Both level numbers start equal, and a win must raise both to 41.
        Stored.SetInt("LEVEL", 40);
        Stored.SetInt("NEW_LEVEL", 40);
        Stored.SetInt("WinStreak_FirstTime", 0);
        Stored.SetString("WinStreak_StartDateTime", "2026-03-02 10:00:00");
        // With 4 wins in a row, the next one makes 5, which is also expected to set the checkpoint
        // to 1 and ask for the streak's page.
        Stored.SetInt("WinStreak_Count", 4);
        Stored.SetInt("RaceActive", 1);
        Stored.SetString("RaceStarttime", "2026-03-02 10:00:00");
        Stored.SetString("raceTime", "2026-03-02 18:00:00");
        // These counters start above zero so that a reset by the win becomes visible. A counter
        // that was already 0 would not appear among the changes.
        Stored.SetInt("LEVEL_FailCounter", 2);
        Stored.SetInt("LevelAgain", 2);
        Stored.SetInt("NextSpecialVehicle", 5);
        Stored.SetInt("NextSpecialVehicleCount", 3);
        Stored.SetInt("ActiveSpecialActiveCount", 2);
    }

    /// <summary>
    /// Copies the dictionary, so that values stored later don't change an earlier snapshot.
    /// </summary>
    Dictionary<string, object> Snapshot() => new(Stored.All);

    /// <summary>
    /// Writes a line such as "Heart: 4 &gt; 5" for each key whose value differs, with "-" for a
    /// missing value. Keys that begin with "hadrix" are left out. The ordinal order puts capitals
    /// before small letters, so battleWaitingKey follows WinStreak_OpenPanel in the expected text.
    /// </summary>
    static string Changes(Dictionary<string, object> before, Dictionary<string, object> after) => Moment().Replace(string.Join('\n',
        before.Keys.Union(after.Keys).Order(StringComparer.Ordinal).Where(key => !key.StartsWith("hadrix", StringComparison.OrdinalIgnoreCase))
            .Where(key => !Equals(before.GetValueOrDefault(key), after.GetValueOrDefault(key)))
            .Select(key => $"{key}: {before.GetValueOrDefault(key) ?? "-"} > {after.GetValueOrDefault(key) ?? "-"}")), "now");

    /// <summary>
    /// Finds the time at which points of a contest were won. The tests ignore it, as it depends on how long the player took.
    /// </summary>
    [GeneratedRegex("(?<=\"Timestamp\":)\\d+")]
    private static partial Regex Moment();

    /// <summary>
    /// The numbers after the difficulty are vehicles, then coins, battle keys and cups won. With
    /// 112 coins, for example, the money must go from 1000 to 1112. The third case has three
    /// vehicles but still counts one win.
    /// </summary>
    [Theory]
    [InlineData(LevelDifficulty.Normal, 1, 45, 1, 1)]
    [InlineData(LevelDifficulty.Hard, 1, 112, 3, 3)]
    [InlineData(LevelDifficulty.StageLevel, 3, 90, 3, 5)]
    public void Every_running_event_counts_a_win_immediately(LevelDifficulty difficulty, int vehicles, int coins, int keys, int cups)
    {
        StartEvents();
        LevelManager.instance!.SetCurrentLevelDifficulty(difficulty);
        // Paying takes a heart, so the first snapshot holds Heart 4 and HeartPaid 1. The win must
        // give the heart back and clear the mark.
        NoADSControl.instance!.heartControl.PayForLevel();
        StoredPreferencesManager.SetWasLevelOnGoing(true);
        Play(vehicles);
        // Taken after the level has opened, so that the comparison covers only what happens from
        // the first move on.
        var before = Snapshot();
        Win();
        // No time passes between the win and this snapshot. An effect that was stored only by the
        // win panel or the menu would be missing here.
        var won = Snapshot();
        Assert.Equal($$"""
            ActiveSpecialActiveCount: 2 > 0
            CanoeClashRacers: [{"isPlayer":true},{},{},{},{}] > [{"playerLevel":1,"isPlayer":true},{},{},{},{}]
            ConnectPipesGameState: - > {"stage":0,"multiplierStage":1,"moveRights":9}
            Heart: 4 > 5
            HeartPaid: 1 > 0
            LEVEL: 40 > 41
            LEVEL_FailCounter: 2 > 0
            LevelAgain: 2 > 0
            LevelFailed: - > 0
            LevelStarted: - > 1
            LevelStartedControl: 0 > 1
            NEW_LEVEL: 40 > 41
            NextSpecialVehicle: 5 > -1
            OfflineScores_Tournament_11_1: - > [{"Score":{{cups}},"Timestamp":now}]
            Player_Money: 1000 > {{1000 + coins}}
            RacePlayerYou: - > 1
            RewardedBooster_Count: - > 0
            RewardedBooster_Frequency: - > 5
            SuperBooster_Count: - > 1
            TryToPassData: - > {"list":[{"level":40,"tryToPass":3},null]}
            WinStreak_CheckPoint: - > 1
            WinStreak_Count: 4 > 5
            WinStreak_LevelStarted: - > 0
            WinStreak_OpenPanel: - > 1
            battleWaitingKey: - > {{keys}}
            cup_event_cupCount: - > {{cups}}
            cup_event_levelCount: - > 1
            extraSecondCounter: - > 0
            turbulenceLevel: - > 1
            was_level_ongoing: 1 > 0
            """, Changes(before, won));
    }

    [Fact]
    public void A_win_has_the_same_effects_if_the_game_is_closed_right_after_it()
    {
        StartEvents();
        NoADSControl.instance!.heartControl.PayForLevel();
        StoredPreferencesManager.SetWasLevelOnGoing(true);
        Play();
        Win();
        // Keeps the preferences as they are at the moment of the win, in a separate store that the
        // first game can't change while it plays on.
        var kept = MenuWorld.Fill(new(), Snapshot());
        Test.RunUntil(() => Page == "Level complete!", 3, "The win panel");
        Test.Run(2);
        Test.Tap("Continue");
        var played = Menu();

        // The second game starts from the kept preferences, as if the first had been closed before
        // its win panel appeared. Once its menu is open, it must have stored the same values as
        // the game that went through the panel.
        finger.Dispose();
        finger = new(preferences: kept, remote: running);
        Assert.Equal("", Changes(played, Menu()));
    }

    /// <summary>
    /// Waits for the menu and gives it three more seconds to store what it changes. Both games go
    /// through the same wait, so their snapshots can be compared.
    /// </summary>
    Dictionary<string, object> Menu()
    {
        Test.RunUntil(() => MainControl.instance is { IsStarted: true }, 8, "The menu");
        Test.Run(3);
        return Snapshot();
    }

    [Fact]
    public void Three_vehicles_of_a_level_share_one_clock_and_lead_to_one_win()
    {
        // The subscriptions come before Play, because opening the first level already raises an
        // event that the list must contain.
        List<string> heard = [];
        EventBus.Instance.Subscribe<LevelLoaded>(loaded => heard.Add($"{loaded.LevelID} comes"));
        EventBus.Instance.Subscribe<LevelFinished>(finished => heard.Add(finished.IsWin ? "won" : "lost"));
        Play(vehicles: 3);
        // The vehicles are collected before the first move, as the waiting list gets shorter with
        // each vehicle that comes.
        SeatPanel[] vehicles = [finger.Panel, .. Level.WaitingVehicles];
        var left = Seconds;
        foreach (var (i, vehicle) in vehicles.Index())
        {
            Test.RunUntil(() => Level is { busMoving: false, gameEnd: false }, 10, "The next vehicle");
            // Vehicle i must be in play with 2 - i still waiting, so 2, 1 and 0. The clock must
            // show what it showed when the previous vehicle was full, so the change of vehicles
            // costs no time.
            Assert.Equal((vehicle, 2 - i, left), (finger.Panel, Level.WaitingVehicles.Count, Display.totalSeconds));
            finger.Move(16, 17);
            Test.Run(5);
            finger.Move(2, 7);
            Test.RunUntil(() => Level.gameEnd, 10, "A full vehicle");
            // Five seconds were spent on purpose, and boarding may take up to three more. From
            // 120, the clock may therefore stand between 115 and 112.
            Assert.InRange(left - Display.totalSeconds, 5, 8);
            left = Display.totalSeconds;
            // Filling a vehicle opens no page at that moment. Only after the last one does the win
            // panel follow, within two seconds.
            Assert.Null(Page);
        }
        Test.RunUntil(() => Page == "Level complete!", 2, "The win panel");
        Test.Run(3);
        Assert.All(vehicles, vehicle => Assert.False(vehicle.Owner.IsActive));
        Assert.Equal(["80001 comes", "80002 comes", "80003 comes", "won"], heard);
    }
}
