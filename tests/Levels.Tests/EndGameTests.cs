using CoachHop.Engine;
using CoachHop.Game.Board;

namespace CoachHop.Levels.Tests;

public sealed class EndGameTests : IDisposable
{
    readonly string content = Directory.CreateTempSubdirectory("coach-hop-tables").FullName;

    public EndGameTests()
    {
        var shipped = new Shelf().Content;
        foreach (var file in (string[])["tables/TimeDataEndGame.json", "remote/Stages.json"])
        {
            Directory.CreateDirectory(Path.GetDirectoryName(Path.Combine(content, file))!);
            File.Copy(Path.Combine(shipped, file), Path.Combine(content, file));
        }
    }

    public void Dispose() => Directory.Delete(content, recursive: true);

    string Table => Path.Combine(content, "tables", "TimeDataEndGame.json");

    List<LoopTime> Rows => RecordJson.Read<TimerDataLoop>(File.ReadAllText(Table))!.timerDataList;

    [Fact]
    public void A_mixed_table_keeps_the_difficulty_of_each_place_and_eases_the_first_ones_once()
    {
        var before = Rows;
        new EndGame(content).Shuffle(new(1));
        // The second time begins with the same order, not with what the first has made.
        new EndGame(content).Shuffle(new(2));

        var mixed = Rows;
        Assert.NotEqual(before.Select(row => row.level), mixed.Select(row => row.level));
        foreach (var (place, row) in mixed.Index())
        {
            var old = before[row.level - 1];
            Assert.Equal(old.orjinalLevelID, row.orjinalLevelID);
            Assert.Equal(Kind(row, place), Kind(old, row.level - 1));
            Assert.Equal(place < 15 ? MathF.Round(old.Seconds * 1.2f / 5) * 5 : old.Seconds, row.Seconds);
        }
        new EndGame(content).Order();
        Assert.Equal(before.Select(row => row.level), Rows.Select(row => row.level));

        static int Kind(LoopTime row, int place) => row.orjinalLevelID.Count > 1 ? -1 : place % 10 is 4 or 8 ? place % 10 : 0;
    }

    [Fact]
    public void Very_hard_levels_go_back_into_their_places_and_one_that_is_there_twice_is_named()
    {
        var text = File.ReadAllLines(Table);
        // Rows begin in the third line.
        (text[2], text[10]) = (text[10], text[2]);
        File.WriteAllLines(Table, text);
        Assert.Equal(9, Rows[0].level);
        new EndGame(content).Mend();
        Assert.Equal(9, Rows[8].level);

        text[2] = text[3];
        File.WriteAllLines(Table, text);
        Assert.Contains("Level 2 ", Assert.Throws<ArgumentException>(new EndGame(content).Order).Message);
    }
}
