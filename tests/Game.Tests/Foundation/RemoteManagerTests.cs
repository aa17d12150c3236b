/*
 * Checks how remote texts change the settings of the game, and that missing, broken or senseless
 * texts leave usable settings behind. A test first puts its texts into the RemoteConfig and then
 * calls Boot, which starts RemoteManager and StorageManager in a scene and waits until the remote
 * settings are ready. Many settings are shared objects in Assets that a remote text overwrites in
 * place, so tests compare them as JSON snapshots from before and after. Other settings are read
 * from their text when they are asked for, and their tests look at single values.
 */
using System.Globalization;
using System.Reflection;
using CoachHop.Engine;
using CoachHop.Game.Economy;
using CoachHop.Game.Foundation;
using CoachHop.Game.Play;
using CoachHop.Game.PublisherSdk;
using CoachHop.Game.Social;

namespace CoachHop.Game.Tests.Foundation;

public sealed class RemoteManagerTests : IDisposable
{
    /// <summary>
    /// Fields are set in the order of the text, so the world exists before the RemoteConfig is
    /// asked for. Keep this order.
    /// </summary>
    readonly TestWorld test = new();
    readonly RemoteConfig config = RemoteConfig.GetInstance();

    public void Dispose() => test.Dispose();

    /// <summary>Starts the remote settings and the storage, and waits until the menu could open.</summary>
    RemoteManager Boot()
    {
        // The function runs when the scene is opened. Texts that a test sets before Boot are
        // therefore in place when the two components are created.
        test.World.Scenes.Register("Boot", () =>
        {
            new SceneObject("Remote settings").Add<RemoteManager>();
            new SceneObject("Storage").Add<StorageManager>();
        });
        test.Open("Boot");
        test.RunUntil(() => RemoteManager.remoteReady, atMost: 1);
        return RemoteManager.instance!;
    }

    [Fact]
    public void Every_value_has_its_default_without_a_remote_configuration()
    {
        var manager = Boot();

        // Only the public methods that RemoteManager itself declares and that return a value are
        // called; accessors of properties have special names and are left out. They are invoked
        // without arguments, so a method with a parameter would break this test, and a new method
        // without one needs a line in the list below.
        var values = typeof(RemoteManager).GetMethods(BindingFlags.Public | BindingFlags.Instance | BindingFlags.DeclaredOnly)
            .Where(method => !method.IsSpecialName && method.ReturnType != typeof(void))
            .Select(method => string.Create(CultureInfo.InvariantCulture, $"{method.Name} {method.Invoke(manager, null)}"));

        // The order is by character code, so "VIP" comes before "VeryHardLevelStart" and that
        // before "VipIdList". Trimming removes the space that is left after a name whose value is
        // empty.
        Assert.Equal(
            """
            AnimationOn True
            BattleBassUnlockLevel 39
            BattlePassOn False
            Booster_Area_Price 1000
            Booster_Color_Price 900
            Booster_Freeze_Time 10
            Booster_Jump_Price 750
            Booster_Split_Price 750
            Booster_Undo_Price 300
            BrushBooster False
            CanShowBundle False
            FreeBooster True
            HardLevelStart 25
            IsComboActive False
            LoopLevelDisabled True
            MoveTime 50
            OldPathFinding False
            RaceStartingLevel 25
            SpeedCalculate False
            StageLevels False
            SuperBoosterStartLevel False
            TimeFactorPercentage 1
            TurbulenceChallange True
            UserProfileToggle True
            VIP False
            VeryHardLevelStart 29
            VipIdList
            VipOdul 25
            Winx2StartLevel 15
            """.Split('\n'),
            values.Select(value => value.TrimEnd()).Order(StringComparer.Ordinal));
    }

    [Fact]
    public void Junk_in_the_remote_texts_leaves_the_shipped_settings_unchanged()
    {
        string[] keys = [.. OverwritingKeys, "CruiseEventSkinOrder", "BattlePassSkinCalendar", "LoadingSkinCalendar", "ObstacleSettings",
            "DriversCup_Rewards", "LevelSegmentationSettings", "RewardedBoosterSettings", "BadgeSettings", "rocket_booster_config"];
        // The snapshot consists of texts, so it keeps the shipped values even if the objects
        // themselves are changed later.
        var shipped = AllAssets();
        // The text begins with plausible values and then breaks off. A reader that applied fields
        // as it went along would turn features on or empty a table, and the comparison would show
        // it.
        foreach (var key in keys)
            config.Set(key, """{"_isActive":true,"isActive":true,"IsActive":true,"timerDataList":[],"junk":[""");

        var manager = Boot();

        Assert.Equal(shipped, AllAssets());
        // These settings aren't part of the snapshot, so a known default of each one is checked
        // instead.
        Assert.Equal((100, 20), (manager.obstacleSettings.lockedSeat.startLevel, manager.levelSegmentationSettings.segmentationInterval));
        Assert.Equal((100, 35), (RewardedBoosterSettings.Get().startLevel, BadgeSettings.Get().startLevel));
        // The value is read twice, because a failed first reading must not spoil the second one.
        Assert.Equal((20, 20), (RemoteValues.RocketBoosterConfigs.UnlockLevel, RemoteValues.RocketBoosterConfigs.UnlockLevel));
        Assert.All(OverwritingKeys, key => Assert.Contains(test.LogLines, line => line.Contains($"\"{key}\"")));
    }

    /// <summary>
    /// The columns are the remote key, its text, the property of Assets that it changes, and a
    /// piece of the JSON of that property before and after. In the last case names become numbers:
    /// "Rome" is 4 and "NY" is 0, and the new list replaces the whole old one.
    /// </summary>
    [Theory]
    [InlineData("WinStreak_Settings", """{"startLevel":77}""", "WinStreak", "\"startLevel\":23", "\"startLevel\":77")]
    [InlineData("LadderOffer_Settings", """{"UnlockLevel":77}""", "Ladder", "\"UnlockLevel\":32", "\"UnlockLevel\":77")]
    [InlineData("Timeout_Rewarded_Settings", """{"rewardedTime":77}""", "TimeoutContinue", "\"rewardedTime\":30", "\"rewardedTime\":77")]
    [InlineData("EGOSettings", """{"offers":[4]}""", "EndGameOffers", "[0,8,3,4,5,1,2,7,6]", "[4]")]
    [InlineData("TasksGiving_Settings", """{"secondStartDay":5}""", "Captain", "\"secondStartDay\":4", "\"secondStartDay\":5")]
    [InlineData("CruiseEventSkinOrder", """["Rome","NY"]""", "CruiseCities", "[0,1,2,3,4,5,6,7,8,9,10,11]", "[4,0]")]
    public void A_remote_text_changes_only_the_field_that_it_names_in_the_shared_settings(
        string key, string json, string asset, string before, string after)
    {
        // The object is remembered to check that it is overwritten and not replaced. Code that
        // already holds a reference to it would otherwise keep the old values.
        var shared = Asset(asset);
        var expected = AllAssets();
        // Without this check, a wrong "before" text would make Replace do nothing, and the cause
        // of the failure would be harder to see.
        Assert.Contains(before, expected[asset]);
        // Everything else in the snapshot stays as shipped, so a change to any other field or
        // asset fails the test.
        expected[asset] = expected[asset].Replace(before, after);
        config.Set(key, json);

        Boot();

        Assert.Same(shared, Asset(asset));
        Assert.Equal(expected, AllAssets());
    }

    /// <summary>
    /// These texts are valid JSON, so only a check of their content can refuse them. In the last
    /// case the single mission brings 20 points, but the target is 50.
    /// </summary>
    [Theory]
    [InlineData("TasksGiving_Settings", """{"startDay":9}""")]
    [InlineData("EndGame_MissionData", """{"stages":[]}""")]
    [InlineData("EndGame_BonusRewards", """{"eventRewards":[]}""")]
    [InlineData("TasksGiving_Rewards_PartTwo", """{"eventRewards":[{"rewards":[]}]}""")]
    [InlineData("TasksGiving_Missions_PartOne", // These missions don't bring enough points for the chest.
        """{"stages":[{"targetCount":50,"missions":{"_serializedList":[{"Key":0,"Value":{"count":4,"reward":20}}]}}]}""")]
    public void A_remote_text_that_makes_no_sense_is_logged_and_changes_nothing(string key, string json)
    {
        var shipped = AllAssets();
        config.Set(key, json);
        Boot();
        Assert.Equal(shipped, AllAssets());
        Assert.Contains(test.LogLines, line => line.Contains($"\"{key}\" makes no sense"));
    }

    [Fact]
    public void Features_that_need_remote_texts_are_off_without_them()
    {
        (Assets.Ladder.IsActive, Assets.TimeoutContinue.isActive, Assets.WinStreak._isActive, Assets.DriversCup.isActive) =
            (true, true, true, true);
        // The flags are true before the start, so false afterwards means that the start has turned
        // them off. For the drivers' cup this text alone isn't enough, even though it says true.
        config.Set("DriversCup_Settings", """{"isActive":true}""");

        Boot();

        Assert.Equal((false, false, false, false),
            (Assets.Ladder.IsActive, Assets.TimeoutContinue.isActive, Assets.WinStreak._isActive, Assets.DriversCup.isActive));
    }

    [Theory]
    [InlineData("true", 1350)]
    [InlineData("false", 1)]
    public void A_remote_level_table_shorter_than_the_shipped_one_is_ignored_unless_a_setting_allows_it(string check, int rows)
    {
        // With "true" the 1350 shipped rows stay; with "false" the single remote row replaces
        // them.
        config.Set("check_local_timedata", check);
        // The id is a plain number here and a list in the next test. Both forms must be readable.
        config.Set("TimeData", """{"timerDataList":[{"orjinalLevelID":9,"_time":60}]}""");
        Boot();
        Assert.Equal(rows, Assets.LevelTable.timerDataList.Count);
    }

    [Fact]
    public void Empty_remote_level_tables_are_ignored_and_rows_without_a_design_are_dropped()
    {
        // The comparison of lengths is turned off, so the empty table has to be refused for being
        // empty.
        config.Set("check_local_timedata", "false");
        config.Set("TimeData", """{"timerDataList":[]}""");
        // The first row has no design and is dropped. The second one has no time and is kept with
        // 0 seconds.
        config.Set("TimeDataLoop", """{"timerDataList":[{"level":1},{"orjinalLevelID":[12]}]}""");
        Boot();
        Assert.Equal(1350, Assets.LevelTable.timerDataList.Count);
        Assert.Equal([(12, 0)], Assets.LoopTable.timerDataList.Select(row => (row.orjinalLevelID[0], row.Seconds)));
    }

    /// <summary>
    /// Before 8:00 on 1 March it is still February, so the loading screen is "winter" (3) and the
    /// pass before is the one of January, "winter-pass" (3). From 8:00 on it is March: "summer" is
    /// 1, and February has no pass, which gives -1. In April there is no loading screen, but the
    /// pass before is the one of March (1).
    /// </summary>
    [Theory]
    [InlineData("2026-03-01 07:59", 3, 3)]
    [InlineData("2026-03-01 08:00", 1, -1)]
    [InlineData("2026-04-15 03:00", -1, 1)]
    public void The_looks_of_the_loading_screen_and_the_battle_pass_change_at_8_o_clock_on_the_first_of_a_month(
        string now, int loading, int previousPass)
    {
        // The parsed time has no kind. SpecifyKind marks it as UTC without moving the hour, so the
        // result doesn't depend on the time zone of the computer.
        test.StartTime = DateTime.SpecifyKind(DateTime.Parse(now, CultureInfo.InvariantCulture), DateTimeKind.Utc);
        config.Set("BattlePassSkinCalendar", """{"skinCalendar":[{"month":3,"id":"summer-pass"},{"month":1,"id":"winter-pass"}]}""");
        config.Set("LoadingSkinCalendar", """{"skinCalendar":[{"month":3,"id":"summer"},{"month":2,"id":"winter"}]}""");

        var manager = Boot();

        Assert.Equal((loading, previousPass), (manager.loadingSkinNumber, manager.battlePreviousSkinNumber));
        Assert.Equal(manager.loadingSkinNumber, test.World.Preferences.GetInt("LoadingSkinNumber"));
    }

    [Fact]
    public void The_shipped_configuration_can_be_read_and_turns_features_on()
    {
        config.InitShipped();
        test.World.Preferences.SetInt("LEVEL", 100);

        var manager = Boot();

        // "pars" is cut short to match both "parse" and "parsing".
        Assert.DoesNotContain(test.LogLines, line => line.Contains("can't be read") || line.Contains("pars"));
        Assert.True(manager.BrushBooster() && manager.FreeBooster() && manager.levelSegmentationSettings.isActive);
        // Inactive rockets count as 0 and fall out of the range, so this checks the switch and the
        // level together.
        Assert.InRange(RemoteValues.RocketBoosterConfigs is { IsActive: true } rocket ? rocket.UnlockLevel : 0, 1, 100);
        Assert.Equal(3, RemoteValues.RocketBoosterConfigs.RocketConfigs.Length);
        Assert.False(RemoteValues.IsDebugActive || RemoteValues.IsAgeGateActive || manager.OldPathFinding());
        Assert.InRange(manager.loadingSkinNumber, 0, 3);
        Assert.InRange(manager.battlePassSkinNumber, 0, 3);
    }

    [Fact]
    public void A_settings_record_takes_values_from_its_text_and_keeps_defaults_for_the_rest()
    {
        // The second round changes the text under the same key. The record is kept while its text
        // stays the same, but must be read again when the text changes.
        foreach (var level in (int[])[12, 13])
        {
            // With two dollar signs only double braces insert a value, so the single ones remain
            // part of the JSON.
            config.Set("rocket_booster_config", $$"""{"UnlockLevel":{{level}}}""");
            var read = RemoteValues.RocketBoosterConfigs;
            Assert.Same(read, RemoteValues.RocketBoosterConfigs);
            Assert.Equal((level, 3), (read.UnlockLevel, read.RocketConfigs.Length));
        }
    }

    [Fact]
    public void Changes_to_the_settings_of_the_fourth_booster_are_stored_immediately()
    {
        // The callback fails the test if it is called, so with nothing stored Get must return
        // without it.
        var settings = FourBoosterSettings.Get(_ => Assert.Fail("Nothing is stored yet."));
        settings.brushBooster = true;

        Assert.Equal("""{"brushBooster":true,"alternativePresented":false}""", test.World.Preferences.GetString("FourBoosterSettings"));
        // This reads the settings again from what was stored, without another call to save them.
        Assert.True(FourBoosterSettings.Get().brushBooster);
    }

    /// <summary>
    /// The test with junk expects a line in the log for each of these keys, which it doesn't ask of
    /// the other keys that it sets.
    /// </summary>
    static readonly string[] OverwritingKeys =
    [
        "TimeData", "TimeDataLoop", "TimeDataEndGame", "EndGame_MissionData", "EndGame_StageRewards", "EndGame_BonusRewards",
        "LadderOffer_Settings", "LadderOffer_RewardsV1", "LadderOffer_RewardsV2", "Timeout_Rewarded_Settings", "WinStreak_Settings",
        "DriversCup_Settings", "EGOSettings", "TasksGiving_Missions_PartOne", "TasksGiving_Missions_PartTwo",
        "VazevOvoviz_Missions_FlowOverride", "VazevOvoviz_Flow_3Booster_Rewards", "VazevOvoviz_Flow_4Booster_Rewards",
        "VazevOvoviz_4Booster_Rewards", "TasksGiving_Settings", "TasksGiving_Rewards_PartOne", "TasksGiving_Rewards_PartTwo",
        "Hall_of_Fame_Players", "FlowControlFunnel"
    ];

    /// <summary>
    /// A name that isn't a property of Assets ends in a NullReferenceException here, not in a
    /// failed assertion.
    /// </summary>
    static object Asset(string name) => typeof(Assets).GetProperty(name)!.GetValue(null)!;

    /// <summary>
    /// Comparing the JSON finds changes inside the objects, which a comparison of references would
    /// miss.
    /// </summary>
    static Dictionary<string, string> AllAssets() =>
        typeof(Assets).GetProperties().ToDictionary(asset => asset.Name, asset => RecordJson.Write(asset.GetValue(null)!));
}
