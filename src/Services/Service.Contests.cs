using Newtonsoft.Json.Linq;

namespace CoachHop.Services;

// Contests, for which players are put into groups of thirty. "tournament_id" names the contest, and "schedule_id" is the number of its run.
// If a request is refused, the answer has the status 400 and one of the codes in `Reason`.
public sealed partial class Service
{
    /// <summary>
    /// The most points that a game may report for one win. The limit is high because the services may have lost their data: the game then
    /// reports all its points of a contest run as one win.
    /// </summary>
    const int MaxPoints = 1_000_000;

    Contest[] Contests => field ??= Read("Contests").ToObject<Contest[]>()!;

    /// <summary>
    /// Answers with "tournaments", the current run of each contest or else its next one, and with "server_time" in seconds since 1970.
    /// </summary>
    Answer AllContests(Call call) =>
        Json(new { server_time = UnixSeconds, tournaments = Contests.Select(contest => Described(contest.GetRunAt(now()))) });

    /// <summary>Answers with "tournaments": the current contest runs that the player has joined.</summary>
    Answer JoinedContests(Call call) => Json(new
    {
        tournaments = Entries(call.Player).Where(entry => StateOf(entry.Run) == State.Running)
            .Select(entry => new { tournament_id = entry.Run.Contest.Id, schedule_id = entry.Run.Number })
    });

    /// <summary>Answers with "tournaments": the finished contest runs whose prizes the player hasn't claimed yet.</summary>
    Answer ContestResults(Call call) => Json(new
    {
        tournaments = Entries(call.Player).Where(entry => !entry.IsClaimed && StateOf(entry.Run) == State.Completed)
            .Select(entry => Described(entry.Run))
    });

    /// <summary>Makes the player join a contest, unless they have joined it already, and answers as <see cref="ContestBoard"/>.</summary>
    Answer JoinContest(Call call)
    {
        if (RunOf(call) is not { } run || StateOf(run) != State.Running)
            return Refusal(Reason.HasEnded, "This contest isn't running.");
        // If the stored time of joining is in the future, the clock was ahead when the player joined. The current time replaces it, and the
        // points stay.
        storage.Run(
            """
            INSERT INTO contests (user_id, tournament_id, schedule_id, joined, country) VALUES (@user_id, @id, @run, @now, @country)
            ON CONFLICT (user_id, tournament_id, schedule_id) DO UPDATE SET joined = excluded.joined
            WHERE contests.joined > excluded.joined
            """, ValuesFor(call, run, ("now", UnixSeconds), ("country", (string?)Profile(call.Player)["country"])));
        return ContestBoard(call);
    }

    /// <summary>
    /// Answers with "board_players": the players in the player's group, the best first. After the end of the contest run, their points no
    /// longer change.
    /// </summary>
    Answer ContestBoard(Call call) => EntryOf(call) is { } entry
        ? Json(new { board_players = GroupOf(call.Player, entry) })
        : Refusal(Reason.NotJoined, "You aren't in this contest.");

    IEnumerable<Row> GroupOf(string player, Entry entry)
    {
        var run = entry.Run;
        var points = storage.Row(
            "SELECT COALESCE(SUM(score), 0) AS score FROM points WHERE user_id = @user_id AND tournament_id = @id AND schedule_id = @run",
            ("user_id", player), ("id", run.Contest.Id), ("run", run.Number))!;
        var playerRow = PlayerRow(player, (int)points["score"]!);
        var seed = $"{playerRow.social_id} {run.Contest.Id} {run.Number} ";
        var time = now();
        var rivals = run.Contest.Rivals(People, seed, entry.Country, entry.Since, time < run.End ? time : run.End);
        // If several have the same score, the player who asks comes first.
        return rivals.Prepend(playerRow).OrderByDescending(row => row.score);
    }

    /// <summary>
    /// Adds "score" to the player's points in a contest, and repeats it as "added_score" in the answer. Each win is identified by a time in
    /// seconds, here "request_id" / 1000, so that it counts only once even if the request is repeated.
    /// </summary>
    Answer AddPoints(Call call) => AddPoints(call, [(call.Get<int>("score"), call.Get<long>("request_id") / 1000)]);

    /// <summary>
    /// Adds the points of several wins, as <see cref="AddPoints(Call)"/> does for one. "player_scores" lists the wins, each with its
    /// "score" and, as "date", the time that identifies it.
    /// </summary>
    Answer AddOfflinePoints(Call call)
    {
        var wins = call.Get<JObject[]>("player_scores") ?? [];
        return AddPoints(call, [.. wins.Select(win => ((int?)win["score"] ?? 0, (long?)win["date"] ?? 0))]);
    }

    Answer AddPoints(Call call, (int Score, long Time)[] wins)
    {
        if (EntryOf(call) is not { } entry)
            return Refusal(Reason.NotJoined, "You aren't in this contest.");
        if (StateOf(entry.Run) != State.Running)
            return Refusal(Reason.HasEnded, "This contest has ended.");
        if (wins.Any(win => win.Score is < -MaxPoints or > MaxPoints))
            return Refusal(Reason.OutOfRange, "Nobody can win that much.");
        if (entry.IsClaimed)
            Reopen(call, entry.Run);
        var sum = storage.InTransaction(() =>
        {
            foreach (var win in wins)
                storage.Run(
                    """
                    INSERT INTO points (user_id, tournament_id, schedule_id, time, score) VALUES (@user_id, @id, @run, @time, @score)
                    ON CONFLICT (user_id, tournament_id, schedule_id, time) DO NOTHING
                    """, ValuesFor(call, entry.Run, ("time", win.Time), ("score", win.Score)));
            return wins.Sum(win => win.Score);
        });
        return Json(new { added_score = sum });
    }

    /// <summary>
    /// Stores that the player has claimed the prize of a finished contest run. A repeated request gets the same answer. So does a player of
    /// whom the services don't know that they took part: the services may have lost their data, but the game remembers it.
    /// </summary>
    Answer ClaimContest(Call call)
    {
        if (RunOf(call) is not { } run)
            return Refusal(Reason.NotOver, "There is no such contest.");
        if (StateOf(run) != State.Completed)
        {
            // The player may have claimed the prize while the clock was ahead. If the game asks again, it never got that answer, so the
            // player must be able to claim the prize when the run really ends.
            Reopen(call, run);
            return Refusal(Reason.NotOver, "This contest isn't over yet.");
        }
        storage.Run(
            """
            INSERT INTO contests (user_id, tournament_id, schedule_id, joined, country, claimed) VALUES (@user_id, @id, @run, @now, @country, 1)
            ON CONFLICT (user_id, tournament_id, schedule_id) DO UPDATE SET claimed = 1
            """, ValuesFor(call, run, ("now", UnixSeconds), ("country", (string?)Profile(call.Player)["country"])));
        return Json(new { });
    }

    /// <summary>
    /// Allows the player to claim the prize of a contest run again. This is needed if the player claimed it while the clock was ahead, but
    /// the run is in fact still going on.
    /// </summary>
    void Reopen(Call call, ContestRun run) =>
        storage.Run("UPDATE contests SET claimed = 0 WHERE user_id = @user_id AND tournament_id = @id AND schedule_id = @run",
            ValuesFor(call, run));

    /// <summary>Values for an SQL statement about the player in one contest run.</summary>
    static (string, object?)[] ValuesFor(Call call, ContestRun run, params ReadOnlySpan<(string, object?)> more) =>
        [("user_id", call.Player), ("id", run.Contest.Id), ("run", run.Number), .. more];

    object Described(ContestRun run) => new
    {
        id = run.Contest.Id, schedule_id = run.Number, start_date = ToSeconds(run.Start), end_date = ToSeconds(run.End),
        state = (int)StateOf(run)
    };

    State StateOf(ContestRun run)
    {
        var time = now();
        if (time < run.Start)
            return State.Pending;
        return time < run.End ? State.Running : State.Completed;
    }

    ContestRun? RunOf(Call call) =>
        Contests.FirstOrDefault(contest => contest.Id == call.Get<int>("tournament_id"))?.GetRun(call.Get<int>("schedule_id"));

    Entry? EntryOf(Call call) => RunOf(call) is { } run ? Entries(call.Player).FirstOrDefault(entry => entry.Run == run) : null;

    /// <summary>The contest runs that the player has joined. A run that was joined while the clock was ahead doesn't count yet.</summary>
    IEnumerable<Entry> Entries(string player) =>
        from row in storage.Rows("SELECT * FROM contests WHERE user_id = @user_id AND joined <= @now",
            ("user_id", player), ("now", UnixSeconds))
        join contest in Contests on (int)row["tournament_id"]! equals contest.Id
        select new Entry(contest.GetRun((int)row["schedule_id"]!), DateTime.UnixEpoch.AddSeconds((long)row["joined"]!),
            (string)row["country"]!, (int)row["claimed"]! != 0);

    /// <summary>What is stored about a player in one contest run.</summary>
    sealed record Entry(ContestRun Run, DateTime Since, string Country, bool IsClaimed);

    enum State
    {
        Pending,
        Running,
        Completed
    }
}
