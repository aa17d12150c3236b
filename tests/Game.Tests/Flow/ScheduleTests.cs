using CoachHop.Board;
using CoachHop.Engine;
using CoachHop.Game.Board;
using CoachHop.Game.Flow;
using CoachHop.Game.Foundation;
using CoachHop.Game.PublisherSdk;
using CoachHop.Game.Tests.Tools;

namespace CoachHop.Game.Tests.Flow;

/// <summary>
/// Which level the menu chooses next, tested with small tables. Level 5, for example, usually has design 5 and lasts 105 seconds. Designs 1
/// to 40 and 101 to 120 exist, and every tenth of them has a special vehicle.
/// </summary>
public sealed class ScheduleTests : IDisposable
{
    const int Special = 7, Ordinary = 1;

    readonly DirectoryInfo folder = new(Designer.CopyContent(without: "Levels"));
    readonly MenuWorld game;

    /// <summary>Remote settings with which the test starts the game.</summary>
    readonly List<(string Key, string Value)> changes = [("check_local_timedata", "false"), ("ReturnLevelId", "35"), ("StageLevels", "false")];

    public ScheduleTests()
    {
        var levels = folder.CreateSubdirectory("Levels").FullName;
        foreach (var id in Enumerable.Range(1, 40).Concat(Enumerable.Range(101, 20)))
            File.WriteAllText(Path.Combine(levels, $"{id}.json"),
                $$"""{"ID":{{id}},"seatPanelNumber":{{(id % 10 == 0 ? Special : Ordinary)}}}""");

        game = new(new(folder.FullName));
        Assets.LevelTable.timerDataList =
            [.. Enumerable.Range(1, 40).Select(level => new TimerData { orjinalLevelID = level, _time = 100 + level })];
        Assets.LoopTable.timerDataList = Loop(id => [id]);
        Assets.EndGameTable.timerDataList = Loop(id => [id, id + 1]);
        // The design of level 13 is missing, and so is the time limit of level 14.
        Assets.LevelTable.timerDataList[12].orjinalLevelID = 999;
        Assets.LevelTable.timerDataList[13]._time = 0;
        var staged = Enumerable.Range(1, 41).Select(id => $$"""{"mainId":{{id}},"gameTime":{{200 + id}},"childId":[{{id + 100}},900]}""");
        changes.Add(("StageLevelsData", $$"""{"stagedLevelList":[{{string.Join(",", staged)}}]}"""));
        game.Test.World.Scenes.Loaded += Prepare;
    }

    public void Dispose()
    {
        game.Dispose();
        folder.Delete(recursive: true);
    }

    static List<LoopTime> Loop(Func<int, List<int>> ids) =>
        [.. Enumerable.Range(0, 20).Select(row => new LoopTime { orjinalLevelID = ids(101 + (row + 1) % 19), _time = [300 + row] })];

    /// <summary>Sets the remote configuration before the game reads it.</summary>
    void Prepare(Scene scene)
    {
        if (scene.Name == "Launch")
            foreach (var (key, value) in changes)
                RemoteConfig.GetInstance().Set(key, value);
    }

    [Theory]
    // Columns: stored values, remote setting, designs of the next level, its seconds, its difficulty.
    [InlineData("LEVEL=2", "", "2", 102, 0)]
    [InlineData("LEVEL=9", "", "9", 109, 0)]
    [InlineData("LEVEL=25", "", "25", 125, 1)]
    [InlineData("LEVEL=29", "", "29", 129, 2)]
    [InlineData("LEVEL=14", "", "14", 600, 0)]
    [InlineData("LEVEL=13 LevelDataBackCount=2", "", "backup 2", 0, 0)]
    [InlineData("LEVEL=13 LevelDataBackCount=99", "", "backup 0", 0, 0)]
    // After the last level, the player gets the levels of a second table, the loop table, again and again.
    [InlineData("LEVEL=41", "", "102", 300, 0)]
    [InlineData("LEVEL=65", "", "106", 304, 1)]
    // The Champions League has its own table of levels, and counts them separately.
    [InlineData("LEVEL=38 endgame_active=1 EndGame_LEVEL=23", "", "104 105", 302, 0)]
    [InlineData("LEVEL=38 endgame_active=1 EndGame_LEVEL=23", "StageLevels", "104 105", 302, 0)]
    // Levels with several vehicles have their own list. After its end, its last rows are repeated.
    [InlineData("LEVEL=5", "StageLevels", "5 105", 205, 0)]
    [InlineData("LEVEL=44", "StageLevels", "38", 238, 0)]
    // Players who wait for new levels play old ones. A setting chooses nine of every ten.
    [InlineData("LEVEL=33 NEW_LEVEL=33 buffer_level=1", "buffer", "8", 108, 0)]
    [InlineData("LEVEL=31 NEW_LEVEL=31 buffer_level=1", "buffer", "31", 131, 0)]
    [InlineData("LEVEL=33 NEW_LEVEL=33 buffer_level=1", "unreadable", "33", 133, 0)]
    public void The_next_level_depends_on_the_stored_progress_and_the_remote_settings(
        string stored, string remote, string designs, int seconds, int difficulty)
    {
        foreach (var pair in stored.Split(' ').Select(text => text.Split('=')))
            game.Stored.SetInt(pair[0], int.Parse(pair[1]));
        changes.Add(("StageLevels", remote == "StageLevels" ? "true" : "false"));
        if (remote == "buffer")
            changes.Add(("buffer_level_order", """{"bufferLevels":[0,0,7,0,0,0,0,0,0,0]}"""));
        if (remote == "unreadable")
            changes.Add(("buffer_level_order", "7, 8"));

        game.OpenMenu();

        var queue = StagedLevelControl.instance!;
        var isBackup = game.Stored.GetInt("BackDataActive") == 1;
        Assert.Equal(designs, (isBackup ? "backup " : "") + string.Join(" ", queue.gameIdList));
        if (isBackup)
            seconds = Assets.BackupLevels.levelDesignList[queue.gameIdList[0]].moveCount;
        Assert.Equal((seconds, (LevelDifficulty)difficulty), (queue.levelTime, LevelSchedule.Difficulty));
        Assert.Equal(queue.levelTime, game.Stored.GetInt("GameLevelTime"));
    }

    [Theory]
    // Columns: the player's level, special vehicle that was already announced (-1 for none), vehicle announced now, wins needed until it
    // comes, wins counted so far.
    [InlineData(6, -1, Special, 4, 0)]
    [InlineData(6, 3, 3, 0, 0)]
    // In the loop table, whose levels are repeated, only rows with numbers that end in 5 or 9 announce a special vehicle.
    [InlineData(46, -1, Special, 4, 1)]
    [InlineData(50, -1, -1, 0, 0)]
    public void The_menu_finds_the_next_special_vehicle_and_how_many_wins_lead_to_it(
        int level, int pending, int vehicle, int wins, int counted)
    {
        game.Stored.SetInt("LEVEL", level);
        game.Stored.SetInt("SpecialTest", 1);
        game.Stored.SetInt("NextSpecialVehicle", pending);
        game.OpenMenu();
        Assert.Equal((vehicle, wins, counted), (game.Stored.GetInt("NextSpecialVehicle"), game.Stored.GetInt("NextSpecialVehicleCount"),
            game.Stored.GetInt("ActiveSpecialActiveCount")));
    }
}
