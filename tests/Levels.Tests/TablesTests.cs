/*
 * Checks the tables that decide which design is played on which level and how much time it gets.
 * The rows come from Assets or, for the staged list, from RemoteConfig, and their IDs are looked
 * up in a LevelLibrary. Some tests only compare rows, while others build the boards and let a
 * solver or simulated players play them. Levels are counted from 1, so level n is at index n - 1.
 */
using CoachHop.Board;
using CoachHop.Engine;
using CoachHop.Game.Flow;
using CoachHop.Game.Foundation;
using CoachHop.Game.PublisherSdk;

namespace CoachHop.Levels.Tests;

/// <summary>Checks the shipped level tables as the game reads them.</summary>
public sealed class TablesTests : IDisposable
{
    readonly TestWorld test = new();
    readonly LevelLibrary library = new();

    /// <summary>
    /// Runs before each test, because xUnit creates a new object for each. The tests that ask for
    /// StageLevelsData need the shipped values to be loaded.
    /// </summary>
    public TablesTests() => RemoteConfig.GetInstance().InitShipped();

    public void Dispose() => test.Dispose();

    [Fact]
    public void A_design_does_not_return_within_150_levels_or_in_the_first_300()
    {
        var plan = Assets.LevelTable.timerDataList;

        Assert.True(plan.Count >= 1350);
        Assert.All(plan, row => Assert.True(library.Levels.ContainsKey(row.orjinalLevelID) && row._time >= 30));
        // For each design, the index where it was last seen.
        var last = new Dictionary<int, int>();
        foreach (var (index, row) in plan.Index())
        {
            // Both conditions apply to a return. A design at index 100 may come back at index 300
            // at the earliest, and one at index 200 at index 350.
            if (last.TryGetValue(row.orjinalLevelID, out var before))
                Assert.True(index >= 300 && index - before >= 150, $"Design {row.orjinalLevelID} is on levels {before + 1} and {index + 1}.");
            last[row.orjinalLevelID] = index;
        }
        Assert.True(last.Count >= 500, $"Only {last.Count} designs are ever played.");
        // The second number is a count, so these are the IDs 10 to 49.
        Assert.All(Enumerable.Range(10, 40), id => Assert.Contains(id, library.Levels.Keys));
    }

    [Fact]
    public void The_staged_list_has_the_levels_of_the_table_and_adds_vehicles_to_some()
    {
        var plan = Assets.LevelTable.timerDataList;
        var staged = RecordJson.Read<StagedLevelListData>(RemoteConfig.GetInstance().Get("StageLevelsData", ""))!.stagedLevelList;

        Assert.True(staged.Count > plan.Count);
        // Zip ends with the shorter list, so the staged rows beyond the table aren't compared.
        Assert.All(plan.Zip(staged), row => Assert.Equal(row.First.orjinalLevelID, row.Second.mainId));
        // Rows with additional vehicles are left out, as their time may differ from the table.
        Assert.All(plan.Zip(staged).Where(row => row.Second.childId.Count == 0), row => Assert.Equal(row.First._time, row.Second.gameTime));
        Assert.All(staged.SelectMany(row => row.childId), id => Assert.Contains(id, library.Levels.Keys));
        // Wherever a main design appears, it must have the same children in the same order.
        Assert.All(staged.GroupBy(row => row.mainId), rows => Assert.Single(rows.DistinctBy(row => string.Join(' ', row.childId))));
        Assert.Contains(staged.Take(100), row => row.childId.Count == 2);
    }

    [Fact]
    public void Tables_that_are_played_again_and_again_have_a_multiple_of_ten_levels()
    {
        foreach (var table in new[] { Assets.LoopTable, Assets.EndGameTable })
        {
            // The count must be checked against 0 too, because an empty table would also pass as a
            // multiple of ten.
            Assert.True(table.timerDataList is { Count: > 0 } rows && rows.Count % 10 == 0);
            Assert.All(table.timerDataList, row => Assert.True(row._time[0] >= 30 && row.orjinalLevelID.All(library.Levels.ContainsKey)));
        }
        Assert.All(Assets.BackupLevels.levelDesignList, design =>
            Assert.True(design.moveCount >= 30 && !DesignCheck.FindFaults(design, library.Vehicles).Any()));
    }

    [Fact]
    public void New_features_soon_return_and_are_never_missing_for_long()
    {
        var staged = RecordJson.Read<StagedLevelListData>(RemoteConfig.GetInstance().Get("StageLevelsData", ""))!.stagedLevelList;

        // The features of the main design and its children are joined into one entry for each
        // level, since the player meets them all there.
        Assert.Empty(Rules.BrokenByPauses([.. staged.Take(300).Select(row => row.childId.Prepend(row.mainId)
            .SelectMany(id => Features.Of(library.Levels[id].Design, library.Vehicles)))]));
    }

    [Fact]
    public void The_difficulty_of_the_levels_rises_and_falls_in_waves()
    {
        // The ratings are computed in parallel, but AsOrdered keeps them in the order of the
        // levels. Without it, the waves would be checked on a random sequence.
        var levels = Assets.LevelTable.timerDataList.Take(300).Select(row => library.Levels[row.orjinalLevelID]).AsParallel().AsOrdered();
        var difficulties = levels.Select(level => Rating.Of(library.Build(level.Design), level.Solution, Rating.WandererCount).Difficulty);

        Assert.Empty(Rules.BrokenByWaves(difficulties));
    }

    /// <summary>
    /// A plan is the series of moves from one boarding to the next, which a player must think out together. A simulated player who plans
    /// ahead must win each of several games in time. If several plans are equally short, this player chooses one at random.
    /// </summary>
    [Fact]
    public void Later_levels_need_longer_plans_and_leave_enough_time_for_thinking()
    {
        // Levels that aren't simulated keep the value 0 here.
        var plans = new int[300];
        // Takes the levels 21 to 299 without those that end in 0, 5 or 6. Level 24 is played, for
        // example, and level 25 isn't.
        var rows = Assets.LevelTable.timerDataList.Where(row => row.level is > 20 and < 300 && row.level % 10 is not (0 or 5 or 6));
        Parallel.ForEach(rows, row =>
        {
            var games = SimulatedPlayer.Thinker.Play(library.Build(library.Levels[row.orjinalLevelID].Design), Rating.GameCount);
            // The indexes take the games as sorted by time. On a level of 100 s, the middle game
            // must end before 80 s and the last before 100 s.
            Assert.True(games[Rating.GameCount / 2].Seconds < 0.8 * row._time && games[^1].Seconds < row._time, $"Level {row.level} has no time for thinking.");
            // Each row writes only the element of its own level, so the threads need no lock.
            plans[row.level - 1] = Rating.PreparationOf(games);
        });

        Assert.Empty(Rules.BrokenByPlans(plans));
    }

    [Fact]
    public void A_beginner_who_plays_without_a_plan_wins_the_first_five_levels_in_time()
    {
        const double secondsForDrop = 5;
        foreach (var row in Assets.LevelTable.timerDataList.Take(5))
        {
            var level = library.Levels[row.orjinalLevelID];
            var start = library.Build(level.Design);
            // Takes the worst of 200 players, each with a seed of its own, so one unlucky beginner
            // is enough to fail the test.
            var drops = Enumerable.Range(1, 200).Max(seed => new CasualPlayer(seed).Wander(start, Rating.MaxMoves));
            // Twenty drops count as 100 s, and the time for boarding is added to that.
            var seconds = drops * secondsForDrop + Rating.Of(start, level.Solution, 1).BoardingSeconds;
            Assert.True(seconds < row._time, $"Somebody took {drops} drops and {seconds:0} s for level {row.level}.");
        }
    }

    [Fact]
    public void Each_booster_that_changes_the_board_saves_drops_in_the_level_that_unlocks_it()
    {
        var unlock = RemoteValues.BoosterUnlockLevels;
        var solver = new Solver();

        var room = Start(unlock.area);
        // Must be counted before the expander opens, because opening it changes this same board.
        var usual = solver.Solve(room)!.Count;
        room.OpenExpander();
        Assert.True(solver.Solve(room)!.Count < usual);

        var line = Start(unlock.jump);
        // Tries a jump to each cell on a copy, so the original line stays as it is for the
        // comparison. Jump changes the copy and returns whether it was possible, so the boards
        // that pass the filter have already jumped.
        var jumps = Enumerable.Range(0, line.Vehicle.CellCount).Select(cell => (Board: line.Copy(), Cell: cell)).Where(jump => jump.Board.Jump(0, jump.Cell));
        Assert.Contains(jumps, jump => solver.Solve(jump.Board)!.Count < solver.Solve(line)!.Count);

        var grey = Start(unlock.brush);
        usual = solver.Solve(grey)!.Count;
        // The board was built with grey seats, so the changed design has to be built again to take
        // effect.
        grey.Design.seatData.ForEach(seat => seat.staticSeat = false);
        Assert.True(solver.Solve(library.Build(grey.Design))!.Count < usual);

        // Settles the board before it's returned, so the drops are counted from the position in
        // which the player begins.
        BoardState Start(int level)
        {
            var board = library.Build(library.Levels[Assets.LevelTable.timerDataList[level - 1].orjinalLevelID].Design);
            board.Settle();
            return board;
        }
    }

    [Fact]
    public void Introductions_belong_to_the_first_level_that_has_their_feature()
    {
        // Pairs each setting with a test for its feature. Coloured tiles count only together with
        // a glass seat, so an earlier level with just one of the two doesn't break the rule.
        var settings = new SceneObject("Remote").Add<RemoteManager>().obstacleSettings;
        (ObstacleTypeData Setting, Predicate<LevelDesign> Shows)[] introductions =
        [
            (settings.greySeat, level => level.seatData.Exists(seat => seat.staticSeat)),
            (settings.tripleSeat, level => level.seatData.Exists(seat => seat.tripleSeat)),
            (settings.lockedSeat, level => level.seatData.Exists(seat => seat.isLocked)),
            (settings.iceSeat, level => level.seatData.Exists(seat => seat.iceCount > 0)),
            (settings.seatHatch, level => level.holeObstacles.Count > 0),
            (settings.zipperSeat, level => level.seatData.Exists(seat => seat.split)),
            (settings.rocketSeat, level => level.seatData.Exists(seat => seat.vanish)),
            (settings.vipSeat, level => level.seatData.Exists(seat => seat.firstClass)),
            (settings.coloredTile, level => level.coloredGridDatas.Count > 0 && level.seatData.Exists(seat => seat.transparentSeat)),
        ];

        Assert.All(introductions, introduction =>
        {
            var level = introduction.Setting.startLevel;
            var id = introduction.Setting.originalID;
            Assert.Equal(id, Assets.LevelTable.timerDataList[level - 1].orjinalLevelID);
            Assert.True(introduction.Shows(library.Levels[id].Design));
            Assert.NotEqual(20, level);
            // Looks only at the levels before the introduction. Together with the check of the
            // level itself, this proves that the feature appears there for the first time.
            Assert.DoesNotContain(Assets.LevelTable.timerDataList.Take(level - 1), row => introduction.Shows(library.Levels[row.orjinalLevelID].Design));
        });
    }
}
