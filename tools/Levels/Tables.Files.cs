using System.Globalization;
using CoachHop.Board;
using CoachHop.Engine;

namespace CoachHop.Levels;

// The files of the level tables.
partial class Tables
{
    public void Write()
    {
        var times = Plan.Select((id, row) => Seconds(id, row + 1)).ToList();
        WriteRows("tables/TimeData", "timerDataList",
            Plan.Take(RowCount).Select((id, row) => $$"""{ "level": {{row + 1}}, "orjinalLevelID": {{id}}, "_time": {{times[row]}} }"""));
        WriteRows("tables/TimeDataLoop", "timerDataList", LoopJson(300));
        WriteRows("tables/TimeDataEndGame", "timerDataList", LoopJson(600));
        WriteRows("tables/LevelData", "levelDesignList", Plan.Skip(20).Where(id => !followers.ContainsKey(id)).Take(10).Select(BackupJson));
        WriteRows("remote/Stages", "stagedLevelList", Plan.Select((id, row) => StageJson(id, row + 1, times[row])), "StageLevelsData");
        // The recipe for covered passengers doesn't name their introduction, so it's added here.
        WriteRows("remote/Introductions", "ObstacleSettings", recipes.Where(recipe => recipe.Introduces != "")
            .Select(recipe => (recipe.Level, Text: $$"""  "{{recipe.Introduces}}": { "startLevel": {{recipe.Level}}, "originalID": {{recipe.Ids[0]}} }"""))
            .Append((10, """  "coveredPassenger": { "startLevel": 10, "originalID": 4 }""")).OrderBy(row => row.Item1).Select(row => row.Item2));
        WriteRows("tables/HandTutorial", "handTutorialDataList", [TileLessonJson(recipes.First(recipe => recipe.Introduces == "coloredTile").Ids[0])]);
        WriteRows("tables/LeftOut", "designs", library.Levels.Keys.Except(Plan).Except(followers.Values.SelectMany(next => next)).Select(id => $"{id}"));
    }

    /// <summary>
    /// Writes how many tries each level is expected to take, so that the game can compare the player's own tries with them. The numbers
    /// come from three simulated people: "p30" thinks ahead, "p50" sees two moves ahead, and "p80" takes any move that lets somebody board.
    /// The level tables must have been written before.
    /// </summary>
    public void WriteAttempts()
    {
        var outcomes = new Outcomes(library.ContentFolder, ratings);
        WriteRows("remote/Attempts", "list", Enumerable.Range(1, RowCount).Select(level =>
        {
            var thinker = Needed(rating => rating.ThinkerGames);
            var twoAhead = Needed(rating => rating.TwoAheadGames);
            var greedy = Needed(rating => rating.GreedyGames);
            return $$"""  { "level": {{level}}, "p30": {{thinker}}, "p50": {{twoAhead}}, "p80": {{greedy}} }""";

            string Needed(Func<Rating, SimulatedPlayer.Game[]> games) => outcomes.Attempts(level, games).ToString("0.##", CultureInfo.InvariantCulture);
        }), "TryToPassGlobalData");
    }

    /// <summary>
    /// Returns the move that the hand shows when coloured tiles are introduced. The game accepts no other move at that moment, so it must
    /// be a good one: it gives a glass seat the colour of the tiles, and few moves are left after it.
    /// </summary>
    string TileLessonJson(int id)
    {
        var board = library.Build(library.Levels[id].Design);
        board.Settle();
        var solver = new Solver();
        var clear = Enumerable.Range(0, board.SeatCount).Where(seat => board.Seat(seat).Is(SeatMarks.Transparent)).ToList();
        var drops = clear.SelectMany(seat => Enumerable.Range(0, board.Vehicle.CellCount)
                .Select(cell => new Move(board.Seat(seat).AnchorCell, cell)))
            .Select(move => (Move: move, Next: board.Copy()))
            .Where(drop => drop.Move.Play(drop.Next) && clear.Exists(seat => drop.Next.Seat(seat) is { Color: >= 0 } there && there.AnchorCell == drop.Move.To))
            .ToList();
        if (drops.Count == 0)
            throw new ArgumentException($"In the lesson {id} no drop brings a clear seat onto its tiles.");
        var first = library.Levels[id].Solution[0];
        var (start, end) = drops.OrderByDescending(drop => drop.Move == first).MinBy(drop => solver.Solve(drop.Next)?.Count ?? 100).Move;
        return $$"""{ "startTile": {{start}}, "endTile": {{end}}, "seatID": {{start}}, "duration": 1.2 }""";
    }

    IEnumerable<string> LoopJson(int first) => Plan.Skip(first).Take(LoopRowCount).Select((id, row) => $$"""
        { "level": {{row + 1}}, "orjinalLevelID": [{{string.Join(", ", followers.GetValueOrDefault(id, []).Prepend(id))}}], "_time": [{{TotalSeconds(id, first + row + 1)}}] }
        """);

    string StageJson(int id, int level, int seconds) => followers.TryGetValue(id, out var next)
        ? $$"""  { "mainId": {{id}}, "gameTime": {{TotalSeconds(id, level)}}, "childId": [{{string.Join(", ", next)}}] }"""
        : $$"""  { "mainId": {{id}}, "gameTime": {{seconds}} }""";

    string BackupJson(int id)
    {
        var design = RecordJson.Read<LevelDesign>(RecordJson.Write(library.Levels[id].Design))!;
        design.ID = 0;
        design.moveCount = Seconds(id, 21);
        return RecordJson.WriteChanged(design);
    }

    /// <summary>Writes a table with each row on a line of its own, so that changes are easy to read.</summary>
    void WriteRows(string path, string name, IEnumerable<string> rows, string? record = null)
    {
        var text = string.Join(",\n", rows.Select(row => "    " + row));
        var (open, close) = name == "ObstacleSettings" ? ("{", "}") : ("[", "]");
        text = record is null
            ? $"{{\n  \"{name}\": {open}\n{text}\n  {close}\n}}\n"
            : $"{{\n  \"{record}\": {{\n    \"{name}\": {open}\n{text}\n    {close}\n  }}\n}}\n";
        File.WriteAllText(Path.Combine(library.ContentFolder, path + ".json"), text);
    }
}
