/*
 * Compares the reports that EventManager sends with expected lines of text. The constructor stores
 * a known player and adds the components that the reports draw on. Sent then runs a call while
 * listening to the event sink, and Text turns what it hears into lines. Table holds the calls with
 * their expected lines and is run as one sequence, outside and inside the league. The report of a
 * won level needs a level's components and has a test of its own.
 */
using System.Globalization;
using System.Linq.Expressions;
using System.Reflection;
using CoachHop.Engine;
using CoachHop.Game.Board;
using CoachHop.Game.Economy;
using CoachHop.Game.Foundation;
using CoachHop.Game.Play;
using CoachHop.Game.PublisherSdk;
using CoachHop.Game.Social;

namespace CoachHop.Game.Tests.Foundation;

/// <summary>
/// The reports that each method of <see cref="EventManager"/> sends, in their order. A line begins with the report's name, the player's
/// level and the level's design ("-" if there is none). Its parameters follow, with texts in quotes, and with a decimal point in values of
/// type double. `copy`: The report goes to the analytics service, and the line has only its name and parameters. `given`: The level that
/// the caller names, which is sent only outside the league. `+league`: The parameters about the league, which most reports have.
/// </summary>
public sealed class EventManagerTests : IDisposable
{
    /// <summary>
    /// The first report of a row that sends the inventory; the row appends the status and the
    /// stocks. Level 3, design 12 and extra_seconds come from the preferences that the constructor
    /// stores.
    /// </summary>
    const string Inventory = "user_inventory 3 12 +league infinity_life='NONE' extra_seconds='1'";
    /// <summary>
    /// Here the stocks come before the status. Coin is a double and therefore shows as 640.0, while
    /// the boosters are whole numbers. Life is 5 although the constructor stores a Heart of 4, so
    /// don't expect the stored number here.
    /// </summary>
    const string InventoryCopy = "copy user_inventory coin=640.0 life=5 infinity_life='NONE' jump=8 area=7 freeze=9 extra_seconds=1";

    /// <summary>
    /// The two large numbers are Unix times in seconds, 604800 or seven days apart. The table
    /// expects remaining_time=132.0, which is 5.5 days in hours, so the test world's clock stands a
    /// day and a half after the start. Changing that clock or these times changes the expected
    /// lines. The 9 returns as the tournament's number.
    /// </summary>
    static readonly ContestRun week = new(3, 9, 1772323200, 1772928000, ContestStage.Running);
    /// <summary>
    /// With a single player, DriversCupFinished has a first score of 40.0 and must report 0.0 for
    /// the second and third place.
    /// </summary>
    static readonly BoardPlayer[] board = [new() { score = 40 }];

    /// <summary>
    /// The rows run in this order on one EventManager, and their lines are compared in the order of
    /// sending, so a call that changed the stored state would affect the rows after it. Arguments
    /// differ from stored values where both could be reported: WinStreakLost(5) sends 5 in the
    /// report but the stored 6 in the copy, and BattlePassTier(5) sends 5 where the bank reports
    /// send the stored tier 4. Days are passed from 0 and reported from 1. A booster number without
    /// a name, such as -1, becomes 'Unknown'.
    /// </summary>
    static readonly Operation[] Table =
    [
        new(m => m.LevelStart(57, 12),
            $"{Inventory} level_status='LevelStart' life=5 jump=8 area=7 freeze=9 coin=640.0",
            $"{InventoryCopy} level_status='LevelStart' level=3",
            "level_started given 12 +league super_expander='Disabled' TryToPassAverage=0.5 dynamic_difficulty_segment=2.0",
            "copy LEVEL_STARTED original_level_id=12 LEVEL=57"),
        new(m => m.InventoryEvent("X2Claimed"),
            $"{Inventory} level_status='X2Claimed' life=5 jump=8 area=7 freeze=9 coin=640.0",
            $"{InventoryCopy} level_status='X2Claimed' level=3"),
        new(m => m.LevelFailed(57, 0, 2, 1),
            "level_failed given 12 +league extra_seconds='1' super_expander='Disabled' Time=0 empty_seat_count=0 stage_level=1 "
                + "fail_count=2 TryToPassAverage=0.5 dynamic_difficulty_segment=2.0",
            "copy LEVEL_FAIL original_level_id=12 Time=0 extra_seconds='1' super_expander='Disabled' empty_seat_count=0 fail_count=2"),
        new(m => m.LevelQuit(57, 4),
            "Level_Quit given 12 +league extra_seconds='1' original_level_id=12 Time=4 empty_seat_count=0",
            "copy Level_Quit original_level_id=12 Time=4 extra_seconds='1' empty_seat_count=0"),

        new(m => m.KeepPlaying_Clicked(57, 1), "keepplaying_clicked given 12 +league stage_level=1", "copy keepplaying_clicked LEVEL=57"),
        new(m => m.KeepPlaying_Purchased(57, 2, 1),
            "keepplaying_purchased given 12 +league fail_count=2 stage_level=1", "copy keepplaying_purchased LEVEL=57 fail_count=2"),
        new(m => m.Keepplaying_Cantafford(57, 1),
            "keepplaying_cantafford given 12 +league stage_level=1",
            "copy keepplaying_cantafford LEVEL=57"),
        new(m => m.AddHeart_Clicked(57), "AddHeart_clicked given 12 +league", "copy AddHeart_clicked LEVEL=57"),
        new(m => m.AddHeart_Purchased(57), "AddHeart_purchased 57 - Buffer_Level='NONE'", "copy AddHeart_purchased LEVEL=57"),
        new(m => m.Combo(4), "combo 3 - Buffer_Level='NONE' combo=4", "copy combo combo=4"),
        new(m => m.X2Claim_Clicked(57), "X2Claim_clicked given 12 +league", "copy X2Claim_clicked LEVEL=57"),
        new(m => m.X2Claim_Purchased(57), "X2Claim_purchased given 12 +league", "copy X2Claim_purchased LEVEL=57"),
        new(m => m.Giveup_Clicked(57), "giveup_clicked given 12 +league", "copy giveup_clicked LEVEL=57"),
        new(m => m.Level_Refresh(57), "level_refresh given 12 +league", "copy level_refresh LEVEL=57"),
        new(m => m.Booster_Cantafford(57, "Jump", 750, 640),
            "booster_cantafford given 12 +league Jump='750' Total_Money_Amount=640.0",
            "copy booster_cantafford Jump='750' Total_Money_Amount=640 LEVEL=57"),
        new(m => m.Booster_Used(57, "Jump", 750, 640),
            "booster_used given 12 +league Jump='750' Total_Money_Amount=640.0 TryToPassAverage=0.5 dynamic_difficulty_segment=2.0",
            "copy Booster_Used Jump='750' LEVEL=57"),
        new(m => m.LifeRefill(), "life_refill 3 12 +league", "copy life_refill LEVEL=3"),
        new(m => m.TransactionEvent("Money", 57, -900, 100, "Continue"),
            "transaction 57 - type='Money' amount=-900 final_amount=100 source='Continue'",
            "copy SpendGold ItemName='Money' ItemPrice=-900 MoneyLeft=100"),
        new(m => m.Booster_Transaction("Jump", 57, 1, 9, "Shop"), "transaction 57 - type='Jump' amount=1 final_amount=9 source='Shop'"),
        new(m => m.BoosterOfferAppeared(0), "booster_offer_appeared 3 12 booster='Area'"),
        new(m => m.BoosterOfferGone(1), "booster_offer_gone 3 12 booster='Jump'"),
        new(m => m.BoosterOfferClicked(2), "booster_offer_clicked 3 12 booster='Split'"),
        new(m => m.BoosterClaimPopupShown(3), "booster_earned_popup 3 12 booster='Freeze'"),
        new(m => m.ClaimClicked(4), "booster_offer_claimed 3 12 booster='Brush'"),
        new(m => m.FreeBoosterUsed(-1), "booster_offer_used 3 12 booster='Unknown'"),

        new(m => m.TubulenceStart(), "turbulence_start 3 12 +league", "copy turbulence_start LEVEL=3"),
        new(m => m.TubulenceStep(4), "turbulence_step 3 12 +league turbulence_step=4", "copy turbulence_step LEVEL=3 turbulence_step=4"),
        new(m => m.TubulenceFailed(4),
            "turbulence_failed 3 12 +league turbulence_step=4",
            "copy turbulence_failed LEVEL=3 turbulence_step=4"),
        new(m => m.TubulenceWin(500), "turbulence_win 3 12 +league coin=500", "copy turbulence_win LEVEL=3 coin=500"),
        new(m => m.WinStreakStart(), "winstreak_start 3 12 +league", "copy winstreak_start LEVEL=3"),
        new(m => m.WinStreakCheckPoint(),
            "winstreak_checkpoint_reached 3 12 +league winstreak_count=6", "copy winstreak_checkpoint_reached WinStreak=6"),
        new(m => m.WinStreakLost(5), "winstreak_lost 3 12 +league winstreak_count=5", "copy winstreak_lost WinStreak=6"),
        new(m => m.WinStreakEnded(), "winstreak_ended 3 12 +league winstreak_count=6", "copy winstreak_ended WinStreak=6"),
        new(m => m.WinStreakCliamChest(2), "winstreak_claim_chest 3 12 +league chestID=2", "copy winstreak_claim_chest LEVEL=3 chestID=2"),
        new(m => m.StartRace(), "race_started 3 12 +league", "copy race_started LEVEL=3"),
        new(m => m.EndRace(2), "race_finished 3 12 +league Result=2", "copy race_finished Result=2"),
        new(m => m.CanoeClashStart(), "race_started 3 12 +league", "copy race_started LEVEL=3"),
        new(m => m.CanoeClashEnd(2), "race_finished 3 12 +league Result=2", "copy race_finished Result=2"),
        new(m => m.CanoeClashStage(2, 4, 0),
            "race_stage_completed 3 12 +league Result=2 Stage=4 Day=1",
            "copy race_stage_completed Result=2"),
        new(m => m.CanoeClashStageFail(2, 4, 0),
            "race_stage_failed 3 12 +league Result=2 Stage=4 Day=1",
            "copy race_stage_failed Result=2"),
        new(m => m.CanoeClashChestClaimed(2, 4, 0),
            "race_chest_claimed 3 12 +league Result=2 Stage=4 Day=1",
            "copy race_chest_claimed Result=2"),
        new(m => m.CaptainsMission("Started", Params.New().Set("Part", 1)), "CaptainsMission_Started 3 12 Part=1", "copy CaptainsMission_Started"),
        new(m => m.EndGame("play_tapped", Params.New().Set("EndGame_Number", 10)), "EndGame_play_tapped 3 12 EndGame_Number=10", "copy EndGame_play_tapped"),
        new(m => m.CanoeStageJoin(4, 0), "race_stage_joined 3 12 +league Stage=4 Day=1", "copy race_stage_joined Stage=4"),
        new(m => m.FlowControlStarted(), "flowcontrol_started 3 12"),
        new(m => m.FlowControlOpened(9), "flowcontrol_opened 3 12 turn_rights=9"),
        new(m => m.FlowControlClosed(7), "flowcontrol_closed 3 12 turn_rights_used=7"),
        new(m => m.FlowControlStageCompleted(5, 7), "flowcontrol_stage_completed 3 12 stage_number=5 turn_rights_used=7"),
        new(m => m.FlowControlChestEarned(1), "flowcontrol_chest_earned 3 12 chest_id=1"),
        new(m => m.FlowControlChestClaimed(1), "flowcontrol_chest_claimed 3 12 chest_id=1"),
        new(m => m.FlowControlFinished(), "flowcontrol_finished 3 12"),

        new(m => m.BattlePassTier(5),
            "battle_pass_tier_unlocked 3 12 golden_ticket_activated=1 tier=5 battle_pass_no=24", "copy battle_pass_get_reward tier=5"),
        new(m => m.BattlePassBonusBankComplete(),
            "battle_pass_bank_completed 3 12 golden_ticket_activated=1 tier=4 battle_pass_no=24",
            "copy battle_pass_bank_completed golden_ticket_activated=1"),
        new(m => m.BattlePassBonusBankClaimed(250),
            "battlepass_bank_claimed 3 12 golden_ticket_activated=1 tier=4 battle_pass_no=24 amount=250.0",
            "copy battlepass_bank_claimed golden_ticket_activated=1"),
        new(m => m.BattlePassRewardClaim(5, EventManager.BattlepassRewardType.paid),
            "battle_pass_reward_claimed 3 12 reward_type='paid' tier=5 battle_pass_no=24", "copy battle_pass_reward_claimed tier=5"),
        new(m => m.BattlePassFinish(), "battle_pass_deactivated 3 12 tier=4 battle_pass_no=24"),
        new(m => m.BattlePassActivated(),
            "battle_pass_activated 3 12 battle_pass_start_date='2026-03-02 12:00:00' battle_pass_finish_date='2026-03-31 23:59:59' "
                + "total_steps=31 tier=4 battle_pass_no=24",
            "copy battle_pass_activated"),
        new(m => m.BattlePassPurchase("Shop"),
            "battle_pass_golden_ticket_activated 3 12 battle_pass_start_date='2026-03-02 12:00:00' "
                + "battle_pass_finish_date='2026-03-31 23:59:59' consecutive_battle_pass_purchase='True' source='Shop' total_steps=31 "
                + "tier=4 battle_pass_no=24",
            "copy battle_pass_golden_ticket_activated tier=4"),

        new(m => m.MainMenuLoaded(), "MainMenuLoaded 3 12"),
        new(m => m.LevelLoaded(), "LevelLoaded 3 12"),
        new(m => m.BadgeUnlocked("Captain"), "BadgeUnlocked 3 12 BadgeName='Captain'"),
        new(m => m.BadgeEquipped("Old", "New"), "BadgeEquipped 3 12 BadgeName='New'", "BadgeUnequipped 3 12 BadgeName='Old'"),
        new(m => m.BadgeUnequipped("Old"), "BadgeUnequipped 3 12 BadgeName='Old'"),
        new(m => m.FrameSelected(10), "Frame_Selected 3 12 +league fID=10", "copy Frame_Selected fID=10"),
        new(m => m.SocialReady("Leaderboard"), "copy Leaderboard_Initiliazed"),
        new(m => m.WeeklyContestStarted(week),
            "weekly_tournament_started 3 12 start_date='2026-03-01' finish_date='2026-03-08' tournemant_id=9 remaining_time=132.0"),
        new(m => m.WeeklyContestFinished(new() { run = week, place = 4 }),
            "weekly_tournament_finished 3 12 start_date='2026-03-01' finish_date='2026-03-08' tournemant_id=9 player_rank=4 "
                + "levels_played=0 remaining_time=132.0"),
        new(m => m.DriversCupStarted(week),
            "DriversCup_Start 3 12 start_date='2026-03-01' finish_date='2026-03-08' tournemant_scheduleID=9 remaining_time=132.0"),
        new(m => m.DriversCupFinished(new() { run = week, place = 2, points = 31, prize = new() { money = 5 } }, 12, board),
            "DriversCup_Reward_Claimed 3 12 start_date='2026-03-01' finish_date='2026-03-08' tournemant_scheduleID=9 Rank=2 CupCount=31 "
                + "LevelPassed=12 remaining_time=132.0",
            "copy DriversCup_Reward_Claimed",
            "DriversCup_Finished 3 12 start_date='2026-03-01' finish_date='2026-03-08' tournemant_scheduleID=9 Rank=2 CupCount=31 "
                + "LevelPassed=12 remaining_time=132.0 FirstCupCount=40.0 SecondCupCount=0.0 ThirdCupCount=0.0",
            "copy DriversCup_Finished"),
        new(m => m.ProgressiveImpression("Menu"), "progressive_impression 3 12 Source='Menu' Active='False'"),
        new(m => m.DynamicDifficultySegmentChanged(3), "DynamicDifficultySegmentChanged 3 12 segment=3"),
        new(m => m.TBBTest(), "Dynamic_Difficulty_Calculations_Will_Made 3 12"),
        new(m => m.AgeGateAgeSelected("13-15"), "age_selected 3 12 age_group='13-15'"),
        new(m => m.AgeGateContinueClicked(true), "age_gate_continue_clicked 3 12 is_underage='True'"),
        new(m => m.AgeGateUpdateClicked(), "age_gate_update_clicked 3 12")
    ];

    /// <summary>
    /// The test framework creates a new instance for each test case, so the world and its
    /// preferences start afresh while Table is shared.
    /// </summary>
    readonly TestWorld test = new();

    public EventManagerTests()
    {
        var stored = test.World.Preferences;
        // Different numbers make a mix-up visible: Booster_Free_0, 1 and 3 hold 7, 8 and 9, which
        // must come out as area, jump and freeze. The counter 11 becomes EndGame_Number.
        // GameLevelTime is the base of the times in the report of a won level. Whoever changes a
        // number here must also change the expected lines.
        foreach (var (key, value) in new Dictionary<string, int>
        {
            ["LEVEL"] = 3, ["GameLevelNumber"] = 12, ["GameLevelTime"] = 100, ["DynamicDifficultySegment"] = 2, ["ExtraSeconds_Active"] = 1,
            ["Heart"] = 4, ["firstHeartStart"] = 1, ["Booster_Free_0"] = 7, ["Booster_Free_1"] = 8, ["Booster_Free_3"] = 9, ["WinStreak_Count"] = 6,
            ["BattlePass_Level"] = 4, ["BatllePassPremium"] = 1, ["battlepass_lastMonthPremium"] = 1, ["endgame_league_counter"] = 11
        })
            stored.SetInt(key, value);
        stored.SetFloat("Player_Money", 640);
        stored.SetFloat("TryToPassAverage", 0.5f);

        // The components are added after the preferences are written, so one that reads them on
        // creation already finds this player.
        new SceneObject("Remote settings").Add<RemoteManager>();
        RemoteConfig.GetInstance().Set("BattlePassData", """{"battleItemListData":[{"keyCount":1},{"keyCount":1},{"keyCount":1},{"keyCount":1}]}""");
        var player = new SceneObject("Player");
        player.Add<NoADSControl>(it => it.heartControl = player.Add<HeartControl>());
        new SceneObject("Events").Add<EventManager>();
        // The lines that begin with "copy" are addressed to this service, so it is started before
        // a test sends its first report.
        EventSink.Current.StartAnalyticsService();
    }

    public void Dispose() => test.Dispose();

    static EventManager Events => EventManager.instance!;
    /// <summary>
    /// Reads the preference at each use, so it follows what a test sets after the constructor has
    /// run. Text depends on it to know which league parameters to expect.
    /// </summary>
    bool InLeague => test.World.Preferences.GetInt("endgame_active") == 1;

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Each_method_sends_the_reports_that_the_table_lists(bool inLeague)
    {
        test.World.Preferences.SetInt("endgame_active", inLeague ? 1 : 0);
        // Inside the league, the stored level 3 takes the place of the 57 that the caller passes.
        // "level_started given 12" thus becomes "level_started 57 12" or "level_started 3 12". The
        // spaces around the word keep the replacement to this column. Rows with a written level,
        // such as AddHeart_Purchased with 57, expect the same level in both cases.
        var expected = Table.SelectMany(operation => operation.Sent).Select(line => line.Replace(" given ", inLeague ? " 3 " : " 57 "));
        // The lines of all rows form one sequence, so a missing or additional report shifts
        // everything after it. When this check fails, look at the first difference. The calls run
        // only as the sequence is read.
        Assert.Equal(expected, Table.SelectMany(operation => Sent(() => operation.Call.Compile()(Events))));
    }

    [Fact]
    public void The_table_lists_every_reporting_method_except_the_one_for_a_won_level()
    {
        // Finds the public methods that EventManager itself declares; IsSpecialName leaves out
        // property accessors. A new public method therefore fails this test until it gets a row.
        // CompleteEvent is excluded because the next test covers it. Except also drops repeated
        // names, so overloads count as one name.
        var operations = typeof(EventManager).GetMethods(BindingFlags.Public | BindingFlags.Instance | BindingFlags.DeclaredOnly)
            .Where(method => !method.IsSpecialName).Select(method => method.Name)
            .Except([nameof(EventManager.AnalyticsServiceReady), nameof(EventManager.CompleteEvent)]);
        // Sorting makes the order of the rows irrelevant, but repeated names in the table remain.
        // A name must therefore have exactly one row.
        Assert.Equal(operations.Order(), Table.Select(operation => operation.Name).Order());
    }

    [Theory]
    [InlineData("", 57, "super_expander='Inactive'")]
    [InlineData("league", 3, "EndGame_Level=3 Captain_Number=11")]
    [InlineData("quest", 57, "super_expander='Inactive' comboCount=2.0 comboAverage=2.5")]
    public void The_report_of_a_won_level_includes_the_league_or_the_dynamic_quest(string mode, int level, string copied)
    {
        // With these settings and the components below, super_expander is 'Inactive', whereas the
        // rows of the table expect 'Disabled'.
        RemoteConfig.GetInstance().Set("BrushBooster", "true");
        RemoteConfig.GetInstance().Set("rocket_booster_config", """{"IsActive":true,"IsSuperPowerUpActive":true}""");
        test.World.Preferences.SetInt("endgame_active", mode == "league" ? 1 : 0);
        var scene = new SceneObject("Level");
        // Extra time of 30 and the stored GameLevelTime of 100 give totalTime=130. With 45 seconds
        // left on the UIManager, finalTime is 130-45=85.
        scene.Add<Manager>(manager => (manager.eklenenZaman, manager.endingMoveCount) = (30, 14));
        scene.Add<UIManager>(ui => ui.totalSeconds = 45);
        test.World.Preferences.SetInt("dq_started", mode == "quest" ? 1 : 0);
        scene.Add<GameManager>();
        // Two combos of 2 and 3 give comboCount=2.0 and an average of (2+3)/2=2.5. The copy
        // includes them only in the case with a started quest.
        scene.Add<CustomerControl>(queues => queues.comboCountList = [2, 3]);
        scene.Add<RocketBoosterManager>();

        // Skip(2) leaves the first two reports of the call out of the comparison; the report and
        // its copy follow. The argument 2 returns as flowcontrol_earned_turns. In the league the
        // report takes the stored level 3, while the copy keeps LEVEL=57 and has the league's
        // values in place of super_expander.
        Assert.Equal(
            [
                $"level_completed {level} 12 +league super_expander='Inactive' rocket_booster_used='0' "
                    + "rocket_booster_super_powerup_progress='0' finalTime=85 totalTime=130 currentTime=45 moveCount=14 TryToPassAverage=0.5 dynamic_difficulty_segment=2.0 "
                    + "flowcontrol_earned_turns=2.0",
                $"copy LEVEL_COMPLETED finalTime=85 currentTime=45 moveCount=14 LEVEL=57 extra_seconds='1' {copied}"
            ],
            Sent(() => Events.CompleteEvent(57, 2)).Skip(2));
    }

    [Fact]
    public void A_failing_report_does_not_stop_its_caller()
    {
        // The listener fails while the report is being delivered. MainMenuLoaded must log the
        // error and return; an exception that came through would end the test here.
        EventSink.Current.Sent += _ => throw new InvalidOperationException("no viewer");
        test.ExpectError("no viewer");
        Events.MainMenuLoaded();

        // Here the failure arises while the report is put together. The table calls the same
        // method without a Manager and gets empty_seat_count=0, but a Manager with a bare
        // SeatPanel leads to a null reference.
        new SceneObject("Level").Add<Manager>(manager => manager.seatPanel = new SceneObject("Board").Add<SeatPanel>());
        test.ExpectError("NullReference");
        Events.LevelQuit(57, 4);
    }

    /// <summary>
    /// Listens only while the action runs, so the lines belong to this one call. The list is
    /// returned right after it, which means that a report has to be sent before the method returns.
    /// Both mentions of Hear share the same target and method, so the removal finds the handler
    /// that was added.
    /// </summary>
    List<string> Sent(Action action)
    {
        List<string> lines = [];
        void Hear(SentEvent sent) => lines.Add(Text(sent));
        EventSink.Current.Sent += Hear;
        action();
        EventSink.Current.Sent -= Hear;
        return lines;
    }

    string Text(SentEvent sent)
    {
        var values = sent.Parameters.Select(p => $"{p.Name}={Text(p.Value)}").ToList();
        // These texts must look exactly as Text writes the values: 1.0 and 11.0 are doubles, and
        // 'NONE' is a string.
        string[] league = InLeague ? ["EndGame_Active=1.0", "EndGame_Number=11.0"] : ["Buffer_Level='NONE'", "EndGame_Active=0.0"];
        // Shortens the line only if both parameters are there, and puts "+league" first wherever
        // they stood. AddHeart_Purchased sends Buffer_Level without EndGame_Active, so its line
        // keeps the parameter written out.
        if (league.All(values.Contains))
            values = [.. values.Except(league).Prepend("+league")];
        // Level and design appear only in lines that aren't copies. An empty or missing design
        // becomes "-", which keeps the column filled.
        var head = sent.Receiver == EventReceiver.AnalyticsService ? $"copy {sent.Name}"
            : $"{sent.Name} {sent.Level} {(string.IsNullOrEmpty(sent.LevelId) ? "-" : sent.LevelId)}";
        return string.Join(" ", values.Prepend(head));
    }

    /// <summary>
    /// Makes the type of a value part of the comparison. Booster_Cantafford reports 640.0 as a
    /// double but copies 640 as a whole number, and swapping them would fail. Doubles get one to
    /// three decimals, so 0.5 stays 0.5. The invariant culture keeps the point on machines that
    /// write a comma.
    /// </summary>
    static string Text(object value) => value switch
    {
        string text => $"'{text}'",
        double real => real.ToString("0.0##", CultureInfo.InvariantCulture),
        _ => $"{value}"
    };

    /// <summary>
    /// Holds the call as an expression instead of a delegate, so that its method name can be read
    /// without running it. Compile makes it callable. Arguments such as Params.New() are evaluated
    /// when the call runs, so both league cases get their own.
    /// </summary>
    sealed record Operation(Expression<Action<EventManager>> Call, params string[] Sent)
    {
        /// <summary>
        /// The cast requires a lambda that consists of a single method call. Calls within its
        /// arguments do no harm, because only the outermost one is read.
        /// </summary>
        public string Name => ((MethodCallExpression)Call.Body).Method.Name;
    }
}
