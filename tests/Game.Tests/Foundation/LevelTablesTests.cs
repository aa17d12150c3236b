/*
 * Checks how the player's level leads to a row of the level table, in which order the designs of a
 * level are handed out, and which design files are accepted. NewLevelCalculator.Calculate takes no
 * arguments, so its test passes the input through the stored preferences and the shared level
 * table, and reads the result back from the preferences. The tests for designs use
 * StagedLevelControl and LevelManager as components of scene objects. Each test creates its own
 * TestWorld before it touches anything else of the game.
 */
using CoachHop.Board;
using CoachHop.Engine;
using CoachHop.Game.Board;
using CoachHop.Game.Flow;
using CoachHop.Game.Foundation;
using CoachHop.Game.PublisherSdk;

namespace CoachHop.Game.Tests.Foundation;

public class LevelTablesTests
{
    [Theory]
    // Columns: the player's level, the stored row of the level table, whether the player repeats old levels, whether the player is in the
    // league, number of rows in the table. Then the new row, whether the player waits for new levels, and whether the player still repeats
    // old levels.
    [InlineData(0, null, "", 0, 1350, 1, 0, "")]
    [InlineData(500, 480, "", 0, 1350, 500, 0, "")]
    [InlineData(1200, 1150, "", 0, 1350, 1150, 0, "")]
    [InlineData(1200, -1, "", 0, 1350, 1200, 0, "")]
    [InlineData(1300, 1201, "", 0, 1350, 1201, 0, "")]
    [InlineData(1300, -1, "ACTIVE", 0, 1300, 1201, 1, "NONE")]
    [InlineData(1300, -1, "", 0, 1300, -1, 0, "")]
    [InlineData(1300, -1, "", 0, 1350, 1201, 1, "")]
    [InlineData(1300, -1, "", 1, 1350, -1, 0, "")]
    [InlineData(1300, -1, "", 1, 1250, 1201, 1, "")]
    public void Below_level_1200_the_row_of_the_level_table_is_the_level_of_the_player(
        int level, int? row, string loop, int league, int rows, int newRow, int buffer, string newLoop)
    {
        using var test = new TestWorld();
        var stored = test.World.Preferences;
        // All rows are the same empty object, because only their number matters here.
        Assets.LevelTable.timerDataList = [.. Enumerable.Repeat(new TimerData(), rows)];
        // Level 0 leaves the key unset, so the first case starts with nothing stored and must
        // still end on row 1.
        if (level > 0)
            stored.SetInt("LEVEL", level);
        // Null leaves the key missing, which is a different start from a stored -1.
        if (row is not null)
            stored.SetInt("NEW_LEVEL", row.Value);
        stored.SetString("LOOP_ACTIVE", loop);
        stored.SetInt("endgame_active", league);

        NewLevelCalculator.Calculate();

        Assert.Equal((newRow, buffer, newLoop),
            (stored.GetInt("NEW_LEVEL", -1), stored.GetInt("buffer_level"), stored.GetString("LOOP_ACTIVE")));
        // The index counts from 0 and the row from 1, so row 1201 needs index 1200. A missing row
        // counts as -1 here. If the row stays as it was, the index isn't checked.
        if (newRow != (row ?? -1))
            Assert.Equal(newRow - 1, stored.GetInt("Normal_Level_Index"));

        // With this setting the second calculation must end with -1 in each case, whatever row the
        // first one has stored.
        RemoteConfig.GetInstance().Set("loop_level_disabled", "false");
        NewLevelCalculator.Calculate();
        Assert.Equal(-1, stored.GetInt("NEW_LEVEL"));
    }

    [Fact]
    public void A_level_has_a_design_for_each_vehicle_and_keeps_its_designs_for_another_try()
    {
        using var test = new TestWorld();
        // Both entries are for level 120, and only the second one has a game time. The ids 121 and
        // 122 expected below show that the second one is used; 7 must not turn up.
        RemoteConfig.GetInstance().Set("StageLevelsData",
            """{"stagedLevelList":[{"mainId":120,"childId":[7]},{"mainId":120,"gameTime":180,"childId":[121,122]}]}""");
        var control = new SceneObject("Play").Add<StagedLevelControl>();

        control.SetGameData([120, .. control.StagedLevels(120)], 180);

        // Each call moves on by one design, so the fourth call finds none left and returns -1.
        Assert.Equal([120, 121, 122, -1], Enumerable.Range(0, 4).Select(_ => control.GetLevelId()));
        control.ReplayGame();
        // After the replay the first design comes again and the time is still 180. A level without
        // an entry has an empty list, not null.
        Assert.Equal((120, 180, 0), (control.GetLevelId(), control.levelTime, control.StagedLevels(5).Count));
    }

    [Fact]
    public void A_broken_design_is_left_out_with_a_reason_and_the_others_can_be_played()
    {
        var folder = Directory.CreateTempSubdirectory("coachhop-");
        var levels = folder.CreateSubdirectory("Levels").FullName;
        // The world reads its content from this folder, so the vehicles must be there too.
        File.Copy(Path.Combine(AppContext.BaseDirectory, "content", "vehicles.json"), Path.Combine(folder.FullName, "vehicles.json"));
        File.WriteAllText(Path.Combine(levels, "5.json"), """{"ID":5,"moveCount":1}""");
        // This file repeats ID 5. The design with one move, from 5.json, must be the one that is
        // kept.
        File.WriteAllText(Path.Combine(levels, "5b.json"), """{"ID":5,"moveCount":2}""");
        File.WriteAllText(Path.Combine(levels, "6.json"), """{"ID":6,"seatData":[{"seatNumber":4000}]}""");
        // This text breaks off in the middle, while the one for level 6 is valid JSON with a seat
        // on a cell that doesn't exist.
        File.WriteAllText(Path.Combine(levels, "7.json"), """{"ID":7,"seatData":[{"seat""");
        File.WriteAllText(Path.Combine(levels, "8.json"), """{"ID":8}""");
        using var test = new TestWorld(content: new(folder.FullName));
        test.ExpectError("Levels/6 is left out: the seat is on the missing cell 4000");
        test.ExpectError("Levels/7 is left out");

        var manager = new SceneObject("Levels").Add<LevelManager>();
        // A second manager must not take the place of the first one in LevelManager.instance.
        new SceneObject("Later copy").Add<LevelManager>();
        test.RunFrame();

        Assert.Same(manager, LevelManager.instance);
        Assert.Equal(1, manager.GetLevelData(5)?.moveCount);
        // 6 and 7 are broken and 9 has no file, so all three give null. 8 shows that loading goes
        // on after a broken file.
        Assert.Equal([null, null, 8, null], new[] { 6, 7, 8, 9 }.Select(id => manager.GetLevelData(id)?.ID));
        folder.Delete(recursive: true);
    }

    [Fact]
    public void The_backup_designs_have_no_faults_and_a_time_limit()
    {
        using var test = new TestWorld();
        var vehicles = Vehicle.ReadAll(test.World.Content.ReadText("vehicles"));

        Assert.NotEmpty(Assets.BackupLevels.levelDesignList);
        Assert.All(Assets.BackupLevels.levelDesignList, design =>
        {
            // The check gets the vehicles as well as the design, so a change to vehicles.json can
            // make this test fail too.
            Assert.Empty(DesignCheck.FindFaults(design, vehicles));
            Assert.True(design.moveCount > 0);
        });
    }
}
