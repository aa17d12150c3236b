using System.Collections.Concurrent;

namespace CoachHop.Services;

/// <summary>The boards of all players. The computer plays everybody but the one who asks.</summary>
public sealed partial class Service
{
    /// <summary>A board with the levels won this month. On any other board stands the level that somebody has reached.</summary>
    const int MonthlyBoard = 5;

    const int Rivals = 1200, Compatriots = 60;

    readonly ConcurrentDictionary<string, Rival[]> rivals = [];

    /// <summary>The own row on the board "leaderboard_id".</summary>
    Answer OwnRow(Call call) => Json(Own(call.Player, ScoreOf(call.Player, call.Get<int>("leaderboard_id"))));

    /// <summary>
    /// Changes the own score on the board of the address, and answers with the own row. The "operation" is "set" or "incr". One that comes
    /// twice counts once, and one that was overtaken by a later one counts no more.
    /// </summary>
    Answer Score(Call call)
    {
        var (board, set) = ((int)call.Number, call.Get<string>("operation") != "incr");
        storage.Run(
            $"""
            INSERT INTO scores (user_id, leaderboard_id, month, score, time) VALUES (@user_id, @board, @month, @score, @time)
            ON CONFLICT (user_id, leaderboard_id, month) DO UPDATE
            SET score = excluded.score {(set ? "" : "+ scores.score")}, time = excluded.time WHERE scores.time < excluded.time OR scores.time > @now
            """, ("user_id", call.Player), ("board", board), ("month", MonthOf(board)), ("score", call.Get<int>("score")),
            ("time", call.Get<long>("request_id")), ("now", Milliseconds));
        return Json(Own(call.Player, ScoreOf(call.Player, board)));
    }

    /// <summary>
    /// All rows of the board "leaderboard_id" under "global", those of the player's country under "local", the best first, with the own row
    /// in both. "next" says when the board begins anew, in seconds; 0 for never.
    /// </summary>
    Answer Board(Call call)
    {
        var board = call.Get<int>("leaderboard_id");
        var own = Own(call.Player, ScoreOf(call.Player, board));
        Row[] rows = [own, .. RowsOf(board, own.country)];
        // Among equals the player comes first: the order is kept.
        rows = [.. rows.OrderByDescending(row => row.score)];
        var next = board == MonthlyBoard ? ToSeconds(BeginningOfMonth.AddMonths(1)) : 0;
        return Json(new
        {
            own.country,
            global = new { next, records = rows },
            local = new { next, records = rows.Where(row => row.country == own.country) }
        });
    }

    IEnumerable<Row> RowsOf(int board, string country)
    {
        var (today, month) = (DaysUntil(now()), DaysUntil(BeginningOfMonth));
        foreach (var rival in RivalsOf(country))
        {
            var level = (int)Math.Floor(rival.Start + rival.Won(0, Math.Max(0, today)));
            if (level > 0)
                yield return Row.Of(rival.Person, level, board == MonthlyBoard ? (int)rival.Won(month, today) : level);
        }
    }

    Rival[] RivalsOf(string country) =>
        rivals.GetOrAdd(country, country => [.. People.Crowd("board", Rivals, country, Compatriots).Select(Rival.Of)]);

    /// <summary>Days from the first one of this service.</summary>
    double DaysUntil(DateTime time) =>
        (ToSeconds(time) - (long)storage.Row("SELECT MIN(since) AS since FROM players")!["since"]!) / TimeSpan.FromDays(1).TotalSeconds;

    DateTime BeginningOfMonth => new(now().Year, now().Month, 1, 0, 0, 0, DateTimeKind.Utc);

    int MonthOf(int board) => board == MonthlyBoard ? now().Year * 100 + now().Month : 0;

    int ScoreOf(string player, int board) => (int?)storage.Row(
        "SELECT score FROM scores WHERE user_id = @user_id AND leaderboard_id = @board AND month = @month",
        ("user_id", player), ("board", board), ("month", MonthOf(board)))?["score"] ?? 0;

    Row Own(string player, int score)
    {
        var row = Profile(player);
        row["score"] = score;
        return row.ToObject<Row>()!;
    }

    static long ToSeconds(DateTime time) => (long)(time - DateTime.UnixEpoch).TotalSeconds;
}
