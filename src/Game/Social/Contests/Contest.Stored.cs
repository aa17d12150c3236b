using CoachHop.Engine;

namespace CoachHop.Game.Social;

partial class Contest
{
    const string BoardKey = "TournamentBoardResponseKey-", PointsKey = "OfflineScores_Tournament_", PaidKey = "ContestsPaid";

    readonly Dictionary<string, Outbox<OfflineScore>> points = [];
    long lastWinTime;

    static Preferences Stored => World.Current.Preferences;

    StoredState State => StoredRecords.Read<StoredState>(Key) ?? new();
    string Key => "Contest_" + Name;

    /// <summary>
    /// Names of the runs in all contests that have paid the player a prize. Without this list, a run could pay twice: after the clock was
    /// set back, the run would end again, and on another computer the prize might still be waiting.
    /// </summary>
    static string[] PaidRuns
    {
        get => StoredRecords.Read<string[]>(PaidKey) ?? [];
        set => StoredRecords.Write(PaidKey, value);
    }

    void Change(Action<StoredState> change)
    {
        var state = State;
        change(state);
        StoredRecords.Write(Key, state);
    }

    /// <summary>The leaderboard of a run as the services last sent it, with the points that the player has won since.</summary>
    static List<BoardPlayer> StoredRowsOf(ContestRun run) =>
        StoredRecords.Read<TournamentBoardResponse>(BoardKey + run.Name)?.board_players ?? [];

    static void StoreRows(ContestRun run, List<BoardPlayer> rows) =>
        StoredRecords.Write(BoardKey + run.Name, new TournamentBoardResponse(rows));

    /// <summary>Notes that the player has seen the leaderboard of the current run.</summary>
    internal void MarkSeen()
    {
        if (HasUnseenRun)
            Change(state => state.seen = Run!.Name);
    }

    /// <summary>Points won in this run that the services haven't confirmed yet.</summary>
    Outbox<OfflineScore> PointsOf(ContestRun run)
    {
        if (points.TryGetValue(run.Name, out var known))
            return known;
        var owed = new Outbox<OfflineScore>(() => $"{PointsKey}{run.id}_{run.schedule_id}", scores => SendPoints(run, scores));
        points.Add(run.Name, owed);
        return owed;
    }

    /// <summary>
    /// Returns the time of a new win, in seconds since 1970. The services identify wins by this time, so two wins in the same second must
    /// get different times.
    /// </summary>
    long NextWinTime()
    {
        var now = (long)(Contests.Now - DateTime.UnixEpoch).TotalSeconds;
        // If the last time is far ahead, the clock has been set back since. Then the new win gets the current time.
        var isTaken = lastWinTime >= now && lastWinTime < now + 100;
        lastWinTime = isTaken ? lastWinTime + 1 : now;
        return lastWinTime;
    }

    /// <summary>Deletes the stored leaderboards and points of runs that aren't needed any more.</summary>
    void Clean()
    {
        var needed = Registry.Runs.Concat(Registry.EndedRuns).Concat(State.ends.Select(result => result.run)).Append(State.given?.run)
            .Select(run => run?.Name).ToHashSet();
        foreach (var id in Ids())
        {
            DeleteUnneeded(id, $"{BoardKey}{id}-");
            DeleteUnneeded(id, $"{PointsKey}{id}_");
        }

        void DeleteUnneeded(int id, string start)
        {
            foreach (var key in Stored.All.Keys)
                if (key.StartsWith(start, StringComparison.Ordinal) && !needed.Contains($"{id}-{key[start.Length..]}"))
                    Stored.Delete(key);
        }
    }

    sealed class StoredState
    {
        /// <summary>Name of the latest run that the player has joined.</summary>
        public string begun = "";

        /// <summary>Name of the run whose leaderboard the player saw last.</summary>
        public string seen = "";

        /// <summary>
        /// Details of the run before <see cref="begun"/>, for the report about the player's result. That result may become known only after
        /// the next run has begun.
        /// </summary>
        public ContestRunDetails? courseBefore;

        public List<ContestResult> ends = [];

        /// <summary>A result whose prize was granted but not shown yet, if there is one.</summary>
        public ContestResult? given;
    }
}
