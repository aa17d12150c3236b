using System.Collections.Concurrent;

namespace CoachHop.Services;

// Leaderboards. The computer plays everybody on them except the player who sends the request.
public sealed partial class Service
{
    /// <summary>
    /// Numbers of leaderboards. `MonthlyBoard`: ranks players by the levels that they have won this month. `LevelBoard`: ranks players by
    /// the level that they have reached.
    /// </summary>
    const int MonthlyBoard = 5, LevelBoard = 4;

    const int RivalCount = 1200, CompatriotCount = 60;

    readonly ConcurrentDictionary<(string Country, int Count), Rival[]> rivals = [];

    /// <summary>Answers with the player's own row on the leaderboard "leaderboard_id".</summary>
    Answer OwnRow(Call call) => Json(PlayerRow(call.Player, ScoreOf(call.Player, call.Get<int>("leaderboard_id"))));

    /// <summary>
    /// Changes the player's score on the leaderboard in the request's address, and answers with the player's row. "operation" is "set" or
    /// "incr". "request_id" is the time of the first attempt, and the score counts for the month of that time. A repeated request counts
    /// once. A request that arrives after a newer one doesn't count, unless the newer one was sent while the clock was ahead.
    /// </summary>
    Answer ChangeScore(Call call)
    {
        var board = (int)call.SubjectNumber;
        SetScore(call.Player, board, call.Get<int>("score"), call.Get<long>("request_id"), isSum: call.Get<string>("operation") == "incr");
        return Json(PlayerRow(call.Player, ScoreOf(call.Player, board)));
    }

    void SetScore(string player, int board, int score, long time, bool isSum) => storage.Run(
        $"""
        INSERT INTO scores (user_id, leaderboard_id, month, score, time) VALUES (@user_id, @board, @month, @score, @time)
        ON CONFLICT (user_id, leaderboard_id, month) DO UPDATE
        SET score = excluded.score {(isSum ? "+ scores.score" : "")}, time = excluded.time
        WHERE scores.time <> excluded.time AND (scores.time < excluded.time OR scores.time > @now)
        """, ("user_id", player), ("board", board), ("month", MonthOf(board, DateTime.UnixEpoch.AddMilliseconds(time))),
        ("score", score), ("time", time), ("now", UnixMilliseconds));

    /// <summary>
    /// Answers with the leaderboard "leaderboard_id", the best rows first. "global" has all rows, and "local" only those of players from
    /// the player's country. The player's own row is in both. "next" is when the scores start again from zero, in seconds since 1970; 0 for
    /// never.
    /// </summary>
    Answer Board(Call call)
    {
        var board = call.Get<int>("leaderboard_id");
        var playerRow = PlayerRow(call.Player, ScoreOf(call.Player, board));
        Row[] rows = [playerRow, .. RivalRows(board, playerRow.country)];
        // If several players have the same score, the player who asks comes first, because sorting keeps the order of equal rows.
        rows = [.. rows.OrderByDescending(row => row.score)];
        var next = board == MonthlyBoard ? ToSeconds(BeginningOf(now()).AddMonths(1)) : 0;
        return Json(new
        {
            playerRow.country,
            global = new { next, records = rows },
            local = new { next, records = rows.Where(row => row.country == playerRow.country) }
        });
    }

    IEnumerable<Row> RivalRows(int board, string country)
    {
        var all = RivalsOf(country);
        var levels = LevelsOf(all, now());
        var before = board == MonthlyBoard ? LevelsOf(all, BeginningOf(now())) : new int[all.Length];
        for (var i = 0; i < all.Length; i++)
            if (levels[i] > 0)
                yield return Row.Of(all[i].Person, levels[i], levels[i] - Math.Max(0, before[i]));
    }

    /// <summary>The rivals on the leaderboards of players from this country, or only the first <paramref name="count"/> of them.</summary>
    Rival[] RivalsOf(string country, int count = RivalCount) =>
        rivals.GetOrAdd((country, count), _ =>
            [.. People.CreateCrowd("board", RivalCount, country, CompatriotCount).Take(count).Select(Rival.Of)]);

    /// <summary>The rivals' levels at the given time. Each rival began at `StartLevel` when the first player used these services.</summary>
    int[] LevelsOf(Rival[] all, DateTime time)
    {
        var first = DateTime.UnixEpoch.AddSeconds((long)storage.Row("SELECT MIN(since) AS since FROM players")!["since"]!);
        var day = DaysSinceFirst(time);
        double[] levels = [.. all.Select(rival => rival.StartLevel + rival.WinsADay * rival.Habit.Played(0, day))];
        for (var month = BeginningOf(first); month < time; month = month.AddMonths(1))
        {
            var begin = DaysSinceFirst(month);
            var end = Math.Min(day, DaysSinceFirst(month.AddMonths(1)));
            foreach (var (rival, extraWinsADay) in FastRivalsIn(month, all))
                levels[rival] += extraWinsADay * all[rival].Habit.Played(begin, end);
        }
        return [.. levels.Select(level => (int)Math.Floor(level))];

        double DaysSinceFirst(DateTime time) => Math.Max(0, (time - first).TotalDays);
    }

    static DateTime BeginningOf(DateTime month) => new(month.Year, month.Month, 1, 0, 0, 0, DateTimeKind.Utc);

    static int NumberOf(DateTime month) => month.Year * 100 + month.Month;

    static int MonthOf(int board, DateTime time) => board == MonthlyBoard ? NumberOf(time) : 0;

    int ScoreOf(string player, int board) => (int?)storage.Row(
        "SELECT score FROM scores WHERE user_id = @user_id AND leaderboard_id = @board AND month = @month",
        ("user_id", player), ("board", board), ("month", MonthOf(board, now())))?["score"] ?? 0;

    Row PlayerRow(string player, int score)
    {
        var profile = Profile(player);
        return new((string)profile["player_name"]!, (string)profile["country"]!, (string)profile["social_id"]!,
            (string)profile["profile_picture"]!, (int)profile["status"]!, (int)profile["badge"]!, score);
    }

    static long ToSeconds(DateTime time) => (long)(time - DateTime.UnixEpoch).TotalSeconds;
}
