using CoachHop.Engine;

namespace CoachHop.Game.Social;

partial class Contest
{
    const string BoardKey = "TournamentBoardResponseKey-", PointsKey = "OfflineScores_Tournament_", PaidKey = "ContestsPaid";

    readonly Dictionary<string, Outbox<OfflineScore>> points = [];
    long lastPoint;

    static Preferences Stored => World.Current.Preferences;

    StoredState State => KeptText.Read<StoredState>(Key) ?? new();
    string Key => "Contest_" + Name;

    /// <summary>
    /// Every run that has ever given a prize, of all contests. Where the calendar is set back, one goes on and ends once more, and on another
    /// computer its prize may still wait.
    /// </summary>
    static string[] Paid
    {
        get => KeptText.Read<string[]>(PaidKey) ?? [];
        set => KeptText.Write(PaidKey, value);
    }

    void Change(Action<StoredState> change)
    {
        var state = State;
        change(state);
        KeptText.Write(Key, state);
    }

    /// <summary>The rows as they were sent last, with the points that were won since.</summary>
    static List<BoardPlayer> Kept(ContestRun run) => KeptText.Read<TournamentBoardResponse>(BoardKey + run.Name)?.board_players ?? [];

    static void Keep(ContestRun run, List<BoardPlayer> rows) => KeptText.Write(BoardKey + run.Name, new TournamentBoardResponse(rows));

    /// <summary>The player sees the board of the present run.</summary>
    internal void See()
    {
        if (IsNew)
            Change(state => state.seen = Run!.Name);
    }

    /// <summary>Points that nobody has counted yet.</summary>
    Outbox<OfflineScore> PointsOf(ContestRun run)
    {
        if (!points.TryGetValue(run.Name, out var owed))
            points.Add(run.Name, owed = new(() => $"{PointsKey}{run.id}_{run.schedule_id}", scores => Count(run, scores)));
        return owed;
    }

    /// <summary>The services count one win a second, so none may share its second with another.</summary>
    long NextMoment()
    {
        var now = (long)(Contests.Now - DateTime.UnixEpoch).TotalSeconds;
        return lastPoint = lastPoint >= now && lastPoint < now + 100 ? lastPoint + 1 : now;
    }

    /// <summary>Leaves nothing of runs that are over and settled.</summary>
    void Clean()
    {
        var needed = Book.Runs.Concat(Book.Ended).Concat(State.ends.Select(end => end.run)).Append(State.given?.run)
            .Select(run => run?.Name).ToHashSet();
        foreach (var id in Ids())
            foreach (var (start, key) in from key in Stored.All.Keys
                     from start in (string[])[$"{BoardKey}{id}-", $"{PointsKey}{id}_"]
                     where key.StartsWith(start, StringComparison.Ordinal)
                     select (start, key))
                if (!needed.Contains($"{id}-{key[start.Length..]}"))
                    Stored.Delete(key);
    }

    sealed class StoredState
    {
        /// <summary>The run that has begun last.</summary>
        public string begun = "";

        /// <summary>The run whose board the player has seen last.</summary>
        public string seen = "";

        /// <summary>That of the run before, whose end may be known only later.</summary>
        public ContestCourse? courseBefore;

        public List<ContestEnd> ends = [];

        /// <summary>What was given and not shown yet.</summary>
        public ContestEnd? given;
    }
}
