/*
 * Checks how EndGame shuffles, orders and mends a table of a hundred levels in a temporary folder.
 * The constructor builds this table from the shipped stages. Rows reads or writes the whole file
 * at each use, so the tests read it again after each step to see what EndGame has written.
 */
using CoachHop.Board;
using CoachHop.Engine;

namespace CoachHop.Levels.Tests;

public sealed class EndGameTests : IDisposable
{
    readonly string content = Directory.CreateTempSubdirectory("coach-hop-tables").FullName;

    /// <summary>Makes an end-game table in the original order of its levels. The shipped table may already have been shuffled.</summary>
    public EndGameTests()
    {
        foreach (var folder in (string[])["tables", "remote"])
            Directory.CreateDirectory(Path.Combine(content, folder));
        File.Copy(Path.Combine(LevelLibrary.FindContentFolder()!, "remote", "Stages.json"), Path.Combine(content, "remote", "Stages.json"));
        // Takes the stages 601 to 700 and numbers them from 1 to 100. A stage with children gets
        // several IDs in its row, which Kind relies on.
        Rows = [.. EndGame.ReadStages(content).stagedLevelList.Skip(600).Take(100).Select((row, i) => new LoopTime
        {
            level = i + 1, orjinalLevelID = [row.mainId, .. row.childId], _time = [row.gameTime],
        })];
    }

    public void Dispose() => Directory.Delete(content, recursive: true);

    string Table => Path.Combine(content, "tables", "TimeDataEndGame.json");

    /// <summary>
    /// The getter returns a new list each time. A change to that list reaches the file only when
    /// the list is assigned back.
    /// </summary>
    List<LoopTime> Rows
    {
        get => LevelLibrary.Read<TimerDataLoop>(Table).timerDataList;
        set => File.WriteAllText(Table, RecordJson.Write(new TimerDataLoop { timerDataList = value }));
    }

    [Fact]
    public void Shuffling_keeps_the_difficulty_of_each_row_and_adds_time_to_the_first_15_levels_only_once()
    {
        var before = Rows;
        new EndGame(content).Shuffle(new(1));
        // The second shuffle begins with the original order, not with the result of the first.
        new EndGame(content).Shuffle(new(2));

        var mixed = Rows;
        Assert.NotEqual(before.Select(row => row.level), mixed.Select(row => row.level));
        foreach (var (place, row) in mixed.Index())
        {
            // The level is the row's number in the original order, counted from 1, so it leads
            // back to the row before shuffling.
            var old = before[row.level - 1];
            Assert.Equal(old.orjinalLevelID, row.orjinalLevelID);
            Assert.Equal(Kind(row, place), Kind(old, row.level - 1));
            // The longer time is rounded to 5 seconds: 62 s becomes 74.4 and then 75. If time were
            // added twice, 100 s would become 145 instead of 120.
            Assert.Equal(place < 15 ? MathF.Round(old.Seconds * 1.2f / 5) * 5 : old.Seconds, row.Seconds);
        }
        new EndGame(content).Order();
        Assert.Equal(before.Select(row => row.level), Rows.Select(row => row.level));

        // Rows with several IDs form one kind. Of the others, the fifth and ninth in each ten are
        // kinds of their own, so place 14 gives 4, and the rest are 0.
        static int Kind(LoopTime row, int place) => row.orjinalLevelID.Count > 1 ? -1 : place % 10 is 4 or 8 ? place % 10 : 0;
    }

    [Fact]
    public void Very_hard_levels_return_to_every_tenth_row_and_an_error_names_a_level_that_is_listed_twice()
    {
        var rows = Rows;
        (rows[0], rows[8]) = (rows[8], rows[0]);
        Rows = rows;
        new EndGame(content).Mend();
        Assert.Equal(9, Rows[8].level);

        // This list is still the swapped one, with level 9 first and level 2 second. Now level 2
        // is listed twice and level 9 is missing. The space after the number below keeps level 20
        // from matching.
        rows[0] = rows[1];
        Rows = rows;
        Assert.Contains("Level 2 ", Assert.Throws<ArgumentException>(new EndGame(content).Order).Message);
    }
}
