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
        var backups = Plan.Skip(20).Where(id => !followers.ContainsKey(id)).Take(10);
        WriteRows("tables/LevelData", "levelDesignList", backups.Select(BackupJson));
        WriteRows("remote/Stages", "stagedLevelList", Plan.Select((id, row) => StageJson(id, row + 1, times[row])), "StageLevelsData");
        var introductions = recipes.Where(recipe => recipe.Introduces != "")
            .Select(recipe => (Name: recipe.Introduces, recipe.Level, Id: recipe.Ids[0]))
            // The recipe for covered passengers doesn't name their introduction, so it's added here.
            .Append((Name: "coveredPassenger", Level: 10, Id: 4)).OrderBy(row => row.Level);
        WriteRows("remote/Introductions", "ObstacleSettings",
            introductions.Select(row => $$"""  "{{row.Name}}": { "startLevel": {{row.Level}}, "originalID": {{row.Id}} }"""));
        var tileLesson = recipes.First(recipe => recipe.Introduces == "coloredTile").Ids[0];
        WriteRows("tables/HandTutorial", "handTutorialDataList", [TileLessonJson(tileLesson)]);
        var leftOut = library.Levels.Keys.Except(Plan).Except(followers.Values.SelectMany(next => next));
        WriteRows("tables/LeftOut", "designs", leftOut.Select(id => $"{id}"));
    }

    /// <summary>
    /// Writes how many tries each level is expected to take, so that the game can compare the player's own tries with them. The numbers
    /// come from three simulated people: "p30" thinks ahead, "p50" sees two moves ahead, and "p80" takes any move that lets somebody board.
    /// The level tables must have been written before.
    /// </summary>
    public void WriteAttempts()
    {
        var outcomes = new Outcomes(library.ContentFolder, ratings);
        WriteRows("remote/Attempts", "list", Enumerable.Range(1, RowCount).Select(LevelJson), "TryToPassGlobalData");

        string LevelJson(int level)
        {
            var thinker = Attempts(level, rating => rating.ThinkerGames);
            var twoAhead = Attempts(level, rating => rating.TwoAheadGames);
            var greedy = Attempts(level, rating => rating.GreedyGames);
            return $$"""  { "level": {{level}}, "p30": {{thinker}}, "p50": {{twoAhead}}, "p80": {{greedy}} }""";
        }

        string Attempts(int level, Func<Rating, SimulatedPlayer.Game[]> games) =>
            outcomes.Attempts(level, games).ToString("0.##", CultureInfo.InvariantCulture);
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
        var drops = new List<(Move Move, BoardState Next)>();
        foreach (var seat in clear)
            for (var cell = 0; cell < board.Vehicle.CellCount; cell++)
            {
                var move = new Move(board.Seat(seat).AnchorCell, cell);
                var next = board.Copy();
                if (move.Play(next) && HasColoredSeat(next, cell))
                    drops.Add((move, next));
            }
        if (drops.Count == 0)
            throw new ArgumentException($"In the lesson {id} no drop brings a clear seat onto its tiles.");
        // Of equally good drops, the one with which the solution begins is taken.
        var first = library.Levels[id].Solution[0];
        var best = drops.OrderByDescending(drop => drop.Move == first).MinBy(drop => solver.Solve(drop.Next)?.Count ?? 100);
        var (start, end) = best.Move;
        return $$"""{ "startTile": {{start}}, "endTile": {{end}}, "seatID": {{start}}, "duration": 1.2 }""";

        bool HasColoredSeat(BoardState next, int cell) =>
            clear.Exists(seat => next.Seat(seat) is { Color: >= 0 } there && there.AnchorCell == cell);
    }

    IEnumerable<string> LoopJson(int first) => Plan.Skip(first).Take(LoopRowCount).Select((id, row) =>
    {
        var designs = string.Join(", ", followers.GetValueOrDefault(id, []).Prepend(id));
        var seconds = TotalSeconds(id, first + row + 1);
        return $$"""{ "level": {{row + 1}}, "orjinalLevelID": [{{designs}}], "_time": [{{seconds}}] }""";
    });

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
