using Newtonsoft.Json.Linq;

namespace CoachHop.Services;

// Contests in groups of thirty. "tournament_id" names the contest, and "schedule_id" is the number of its run. Refusals have the status 400
// and one of the codes in `Reason`.
public sealed partial class Service
{
    /// <summary>
    /// The most points that may be reported for one win. If the services have lost their data, a game reports all its points of a run as
    /// one win, and in a long contest the leader has many.
    /// </summary>
    const int MostPoints = 1_000_000;

    Contest[] Contests => field ??= Read("Contests").ToObject<Contest[]>()!;

    /// <summary>
    /// Answers with "tournaments", the current or else the next run of each contest, and with "server_time" in seconds since 1970.
    /// </summary>
    Answer AllContests(Call call) =>
        Json(new { server_time = Seconds, tournaments = Contests.Select(contest => Described(contest.At(now()))) });

    /// <summary>Answers with "tournaments": the current runs that the player has joined.</summary>
    Answer JoinedContests(Call call) => Json(new
    {
        tournaments = Entries(call.Player).Where(entry => StateOf(entry.Run) == State.Running)
            .Select(entry => new { tournament_id = entry.Run.Contest.Id, schedule_id = entry.Run.Number })
    });

    /// <summary>Answers with "tournaments": the player's runs that are over and haven't been claimed yet.</summary>
    Answer ContestResults(Call call) => Json(new
    {
        tournaments = Entries(call.Player).Where(entry => !entry.IsClaimed && StateOf(entry.Run) == State.Completed)
            .Select(entry => Described(entry.Run))
    });

    /// <summary>Puts the player into a group, unless they are in one already, and answers as <see cref="ContestBoard"/>.</summary>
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
            """, In(call, run, ("now", Seconds), ("country", (string?)Profile(call.Player)["country"])));
        return ContestBoard(call);
    }

    /// <summary>Answers with "board_players": the player's group, the best first, as of now or of the end of the run.</summary>
    Answer ContestBoard(Call call) => EntryOf(call) is { } entry
        ? Json(new { board_players = GroupOf(call.Player, entry) })
        : Refusal(Reason.NotJoined, "You aren't in this contest.");

    IEnumerable<Row> GroupOf(string player, Entry entry)
    {
        var run = entry.Run;
        var own = Own(player, (int)storage.Row(
            "SELECT COALESCE(SUM(score), 0) AS score FROM points WHERE user_id = @user_id AND tournament_id = @id AND schedule_id = @run",
            ("user_id", player), ("id", run.Contest.Id), ("run", run.Number))!["score"]!);
        var rivals = run.Contest.Rivals(People, $"{own.social_id} {run.Contest.Id} {run.Number} ", entry.Country, entry.Since,
            now() < run.End ? now() : run.End);
        // Among equals the player comes first.
        return rivals.Prepend(own).OrderByDescending(row => row.score);
    }

    /// <summary>
    /// Adds "score" to the player's points, and answers with it as "added_score". A win is identified by a time in seconds, here
    /// "request_id" / 1000, so that it counts once however often it is sent.
    /// </summary>
    Answer AddPoints(Call call) => AddPoints(call, [(call.Get<int>("score"), call.Get<long>("request_id") / 1000)]);

    /// <summary>
    /// Does the same for several wins. "player_scores" lists them, each with its "score" and, as "date", the time that identifies it.
    /// </summary>
    Answer AddKeptPoints(Call call) => AddPoints(call, [.. (call.Get<JObject[]>("player_scores") ?? [])
        .Select(win => ((int?)win["score"] ?? 0, (long?)win["date"] ?? 0))]);

    Answer AddPoints(Call call, (int Score, long Time)[] wins)
    {
        if (EntryOf(call) is not { } entry)
            return Refusal(Reason.NotJoined, "You aren't in this contest.");
        if (StateOf(entry.Run) != State.Running)
            return Refusal(Reason.HasEnded, "This contest has ended.");
        if (wins.Any(win => win.Score is < -MostPoints or > MostPoints))
            return Refusal(Reason.OutOfRange, "Nobody can win that much.");
        if (entry.IsClaimed)
            Reopen(call, entry.Run);
        return Json(new
        {
            added_score = storage.InTransaction(() => wins.Sum(win =>
            {
                storage.Run(
                    """
                    INSERT INTO points (user_id, tournament_id, schedule_id, time, score) VALUES (@user_id, @id, @run, @time, @score)
                    ON CONFLICT (user_id, tournament_id, schedule_id, time) DO NOTHING
                    """, In(call, entry.Run, ("time", win.Time), ("score", win.Score)));
                return win.Score;
            }))
        });
    }

    /// <summary>
    /// Notes that the player takes the prize of a run that is over. A repeated request, after a lost answer, is answered in the same way.
    /// So is one from a player who isn't known to have taken part: the game remembers that, while the services may have lost their data.
    /// </summary>
    Answer ClaimContest(Call call)
    {
        if (RunOf(call) is not { } run)
            return Refusal(Reason.NotOver, "There is no such contest.");
        if (StateOf(run) != State.Completed)
        {
            // The run may have been claimed while the clock was ahead. A game that asks again hasn't received that answer, so the run must
            // be claimable once more when it ends.
            Reopen(call, run);
            return Refusal(Reason.NotOver, "This contest isn't over yet.");
        }
        storage.Run(
            """
            INSERT INTO contests (user_id, tournament_id, schedule_id, joined, country, claimed) VALUES (@user_id, @id, @run, @now, @country, 1)
            ON CONFLICT (user_id, tournament_id, schedule_id) DO UPDATE SET claimed = 1
            """, In(call, run, ("now", Seconds), ("country", (string?)Profile(call.Player)["country"])));
        return Json(new { });
    }

    /// <summary>Lets the player claim a run once more, if it was claimed while the clock was ahead and is in fact still going on.</summary>
    void Reopen(Call call, Run run) =>
        storage.Run("UPDATE contests SET claimed = 0 WHERE user_id = @user_id AND tournament_id = @id AND schedule_id = @run",
            In(call, run));

    /// <summary>Values for an SQL statement about the player in one run.</summary>
    static (string, object?)[] In(Call call, Run run, params ReadOnlySpan<(string, object?)> more) =>
        [("user_id", call.Player), ("id", run.Contest.Id), ("run", run.Number), .. more];

    object Described(Run run) => new
    {
        id = run.Contest.Id, schedule_id = run.Number, start_date = ToSeconds(run.Start), end_date = ToSeconds(run.End),
        state = (int)StateOf(run)
    };

    State StateOf(Run run) => now() < run.Start ? State.Pending : now() < run.End ? State.Running : State.Completed;

    Run? RunOf(Call call) =>
        Contests.FirstOrDefault(contest => contest.Id == call.Get<int>("tournament_id"))?.Run(call.Get<int>("schedule_id"));

    Entry? EntryOf(Call call) => RunOf(call) is { } run ? Entries(call.Player).FirstOrDefault(entry => entry.Run == run) : null;

    /// <summary>The runs that the player has joined. A run that was joined while the clock was ahead doesn't count yet.</summary>
    IEnumerable<Entry> Entries(string player) =>
        from row in storage.Rows("SELECT * FROM contests WHERE user_id = @user_id AND joined <= @now",
            ("user_id", player), ("now", Seconds))
        join contest in Contests on (int)row["tournament_id"]! equals contest.Id
        select new Entry(contest.Run((int)row["schedule_id"]!), DateTime.UnixEpoch.AddSeconds((long)row["joined"]!),
            (string)row["country"]!, (int)row["claimed"]! != 0);

    /// <summary>A player's part in a run.</summary>
    sealed record Entry(Run Run, DateTime Since, string Country, bool IsClaimed);

    enum State
    {
        Pending,
        Running,
        Completed
    }
}
