using CoachHop.Board;

namespace CoachHop.Levels;

/// <summary>
/// Changes the order of the levels in the end-game table. These are the levels of the Champions League, which start over after the last
/// one. Each position in the table keeps its difficulty: of every ten levels, one is very hard and one is hard. Levels with several
/// vehicles stay where they are.
/// </summary>
public sealed class EndGame(string content)
{
    /// <summary>Number of levels at the beginning of the table that get more time.</summary>
    const int EasedLevelCount = 15;

    const int MinSeconds = 30;

    enum Slot { Normal, Hard, VeryHard, Stage }

    /// <summary>Shuffles the levels so that each position keeps its difficulty, and gives more time to the first ones.</summary>
    public void Shuffle(Random random) => Write(Shuffled(Ordered(), random));

    /// <summary>Puts the very hard levels back onto every tenth row, after somebody has changed the order of the table by hand.</summary>
    public void Mend()
    {
        var veryHard = Ordered().Where((row, place) => SlotOf(row, place) == Slot.VeryHard).Select(row => row.level).ToHashSet();
        var rows = Read();
        Write(Arrange(rows, rows.Select((row, place) => (row, DifficultyOf(row, place)))));

        Slot DifficultyOf(LoopTime row, int place)
        {
            var slot = SlotOf(row, place);
            if (slot is Slot.Stage or Slot.Hard)
                return slot;
            return veryHard.Contains(row.level) ? Slot.VeryHard : Slot.Normal;
        }
    }

    /// <summary>Sorts the rows by their level numbers.</summary>
    public void Order()
    {
        var rows = Read();
        if (rows.GroupBy(row => row.level).FirstOrDefault(same => same.Count() > 1) is { } twice)
            throw new ArgumentException($"Level {twice.Key} is in the end-game table {twice.Count()} times.");
        var missing = Enumerable.Range(1, rows.Count).FirstOrDefault(level => !rows.Exists(row => row.level == level));
        if (missing > 0)
            throw new ArgumentException($"Level {missing} is missing in the end-game table.");
        Write([.. rows.OrderBy(row => row.level)]);
    }

    static List<LoopTime> Shuffled(List<LoopTime> rows, Random random)
    {
        var groups = rows.Select((row, place) => (Row: row, Slot: SlotOf(row, place))).ToLookup(row => row.Slot);
        var mixed = new List<(LoopTime, Slot)>();
        foreach (var group in groups)
        {
            var members = group.ToArray();
            if (group.Key != Slot.Stage)
                random.Shuffle(members);
            mixed.AddRange(members);
        }
        var result = Arrange(rows, mixed);
        foreach (var row in result.Take(EasedLevelCount))
            row._time[0] = (int)MathF.Round(row._time[0] * 120f / 100 / 5) * 5;
        return result;
    }

    static Slot SlotOf(LoopTime row, int place) => row.orjinalLevelID.Count > 1 ? Slot.Stage
        : (place % 10) switch { 8 => Slot.VeryHard, 4 => Slot.Hard, _ => Slot.Normal };

    /// <summary>Fills each position of the table with the next row of the difficulty that belongs there.</summary>
    static List<LoopTime> Arrange(List<LoopTime> places, IEnumerable<(LoopTime Row, Slot Slot)> rows)
    {
        var queues = rows.GroupBy(row => row.Slot, row => row.Row).ToDictionary(group => group.Key, group => new Queue<LoopTime>(group));
        var wanted = places.Select(SlotOf).ToList();
        foreach (var slot in wanted.GroupBy(slot => slot))
        {
            var rowCount = queues.GetValueOrDefault(slot.Key)?.Count ?? 0;
            if (rowCount != slot.Count())
                throw new ArgumentException($"The end-game table has {slot.Count()} places for {slot.Key} levels and {rowCount} rows.");
        }
        var result = wanted.ConvertAll(slot => queues[slot].Dequeue());
        foreach (var row in result)
            row._time[0] = Math.Max(row._time[0], MinSeconds);
        return result;
    }

    /// <summary>
    /// Returns the table in its original order, whatever has been done to it since. The order comes from "Stages.json", which contains the
    /// same levels.
    /// </summary>
    List<LoopTime> Ordered()
    {
        var staged = ReadStages(content).stagedLevelList;
        var known = DesignsIn(Read()).ToList();
        for (var first = staged.Count - known.Count; first >= 0; first--)
        {
            var rows = staged.Skip(first).Take(known.Count).Select((level, row) => new LoopTime
            {
                level = row + 1, orjinalLevelID = [level.mainId, .. level.childId], _time = [level.gameTime],
            }).ToList();
            if (DesignsIn(rows).SequenceEqual(known))
                return rows;
        }
        throw new ArgumentException("The end-game table holds other levels than the level tables. Run \"levels table\" first.");

        static IEnumerable<string> DesignsIn(List<LoopTime> rows) => rows.Select(row => string.Join(' ', row.orjinalLevelID)).Order();
    }

    List<LoopTime> Read()
    {
        var rows = Text<TimerDataLoop>(content, "tables", "TimeDataEndGame").timerDataList;
        var isComplete = rows is { Count: > 0 } && rows.TrueForAll(row => row is { _time.Count: > 0, orjinalLevelID.Count: > 0 });
        return isComplete ? rows : throw new ArgumentException("A row of the end-game table has no level or no time.");
    }

    /// <summary>Reads the vehicles and the time of every level.</summary>
    public static StagedLevelListData ReadStages(string content) => Text<Stages>(content, "remote", "Stages").StageLevelsData;

    static T Text<T>(string content, string folder, string name) where T : class =>
        LevelLibrary.Read<T>(Path.Combine(content, folder, name + ".json"));

    void Write(List<LoopTime> rows) => LoopTable.Write(Path.Combine(content, "tables", "TimeDataEndGame.json"), rows);

    sealed class Stages
    {
        public StagedLevelListData StageLevelsData = new();
    }
}

/// <summary>Writes a table that starts over after its last level, with each row on a line of its own.</summary>
static class LoopTable
{
    public static void Write(string file, IEnumerable<LoopTime> rows) =>
        File.WriteAllText(file, $"{{\n  \"timerDataList\": [\n{string.Join(",\n", rows.Select(Text))}\n  ]\n}}\n");

    static string Text(LoopTime row)
    {
        var designs = string.Join(", ", row.orjinalLevelID);
        var times = string.Join(", ", row._time);
        return $$"""    { "level": {{row.level}}, "orjinalLevelID": [{{designs}}], "_time": [{{times}}] }""";
    }
}
