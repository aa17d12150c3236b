using CoachHop.Engine;
using CoachHop.Game.Economy;
using CoachHop.Game.Foundation;

namespace CoachHop.Game.Social;

// Requests to the services, and what follows from their answers.
partial class Contest
{
    const string BaseTimeoutSetting = "tournament_base_timeout", ScoreTimeoutSetting = "tournament_add_scores_timeout";

    /// <summary>
    /// The services refuse a request with a code from `NotJoined` to `LastEnded` if the player isn't in the contest, or if it is over.
    /// </summary>
    const int NotJoined = 4001, LastEnded = 4005;

    readonly Outbox<ContestResult> claims;
    string? refusal;

    public Contest() => claims = new(() => Key + "_Claims", Claim);

    /// <summary>Fetches and stores the leaderboard of a contest run.</summary>
    /// <returns>
    /// False if there was no usable answer. If the services refuse the request, the result is true, although the stored leaderboard stays
    /// as it is.
    /// </returns>
    public async Task<bool> AskBoard(ContestRun run)
    {
        var answer = await SocialClient.Ask<TournamentBoardResponse>(
            "/tournament/get_board", new TournamentRequest(run), BaseTimeoutSetting, 30);
        if (answer.Data?.board_players is not { } rows)
            return answer.IsRefused;
        MergeRows(run, rows);
        return true;
    }

    /// <summary>
    /// Brings the contest up to date: stores the player's results in finished runs, repeats claims that the services haven't answered,
    /// joins the current run and reports the player's points.
    /// </summary>
    /// <param name="withBoard">Whether to fetch the leaderboard of the current run as well.</param>
    internal async Task Update(bool withBoard)
    {
        if (!State.ends.TrueForAll(IsClaimable))
            Change(state => state.ends.RemoveAll(result => !IsClaimable(result)));
        foreach (var run in Registry.EndedRuns.Where(Owns).Where(run => !HasResult(run)).ToList())
            await StoreResult(run);
        await claims.Send();
        if (Run == null && IsOn())
            await Join();
        if (Run is not { } present)
            return;
        Begin(present);
        await PointsOf(present).Send();
        if (withBoard)
            await AskBoard(present);
        Clean();
    }

    bool Owns(ContestRun run) => Ids().Contains(run.id);

    bool IsOpen(ContestRun run) =>
        Owns(run) && run.state != ContestStage.Completed && run.Start <= Contests.Now && Contests.Now < run.End;

    /// <summary>
    /// Whether the player can still claim a stored result. That isn't so if the run only seemed over because the clock was ahead, or if its
    /// prize has already been granted on another computer.
    /// </summary>
    static bool IsClaimable(ContestResult result) =>
        result.run.End <= Contests.Now && !(result.HasPrize && PaidRuns.Contains(result.run.Name));

    bool HasResult(ContestRun run) => State.ends.Exists(result => result.run.Name == run.Name);

    async Task Join()
    {
        var ids = Ids();
        var run = Registry.Runs.Where(IsOpen).MinBy(open => Array.IndexOf(ids, open.id));
        if (run == null)
            return;
        var answer = await SocialClient.Ask<TournamentBoardResponse>(
            "/tournament/join", new TournamentJoinRequest(run), BaseTimeoutSetting, 30);
        if (!answer.IsSuccess)
        {
            Registry.Invalidate();
            return;
        }
        Registry.Join(run);
        var rows = answer.Data?.board_players ?? [];
        var owed = PointsOf(run);
        var known = StoredRowsOf(run).OwnRow?.score ?? 0;
        var counted = rows.OwnRow?.score ?? 0;
        var waiting = owed.All.Sum(win => win.Score);
        // The services may have lost some of the player's points. These are reported again, as a single win.
        var lost = known - counted - waiting;
        if (lost > 0)
            owed.Add(new(lost, NextWinTime()));
        MergeRows(run, rows);
    }

    /// <summary>Notes that a new run of the contest has begun for the player, unless that is noted already.</summary>
    void Begin(ContestRun run)
    {
        if (State.begun == run.Name)
            return;
        Change(state =>
        {
            state.begun = run.Name;
            state.courseBefore = DescribeRun?.Invoke();
        });
        RunStarted?.Invoke(run);
        RaiseChanged();
    }

    /// <summary>
    /// Stores the player's result in a finished run. Before that, the services must have answered about the player's last points and the
    /// final leaderboard. Otherwise a later call tries again.
    /// </summary>
    async Task StoreResult(ContestRun run)
    {
        if (SocialPlayer.Me.socialId == "")
            return;
        var isUpToDate = await ReportPoints(run);
        if (!isUpToDate)
            return;
        var rows = RowsOf(run);
        var hasPaid = PaidRuns.Contains(run.Name);
        var result = new ContestResult
        {
            run = run, place = rows.Place, points = rows.OwnRow?.score ?? 0,
            course = State.begun == run.Name ? DescribeRun?.Invoke() : State.courseBefore
        };
        if (result.points > 0 && !hasPaid)
            result.prize = PrizeOf(result.place);
        // The player needn't see earlier results without a prize any more, so these are claimed now.
        var settled = State.ends.FindAll(earlier => !earlier.HasPrize);
        if (HidesEmptyResults && (result.points == 0 || hasPaid))
            settled.Add(result);
        Change(state => state.ends.Add(result));
        settled.ForEach(claims.Add);
        RaiseChanged();
    }

    /// <summary>Reports the player's points, and then fetches the leaderboard.</summary>
    /// <returns>False if one of the requests had no usable answer.</returns>
    async Task<bool> ReportPoints(ContestRun run)
    {
        var isReported = await PointsOf(run).Send();
        return isReported && await AskBoard(run);
    }

    /// <summary>
    /// Stores the leaderboard that the services have sent. If the player had a higher score before, that score is kept: the services may
    /// have lost data, or may not have received all points yet.
    /// </summary>
    void MergeRows(ContestRun run, List<BoardPlayer> rows)
    {
        if (rows.OwnRow is { } own && StoredRowsOf(run).OwnRow is { } known)
            rows.SetScore(own, Math.Max(own.score, known.score));
        StoreRows(run, rows);
        RaiseChanged();
    }

    async Task<Action?> SendPoints(ContestRun run, IReadOnlyList<OfflineScore> scores)
    {
        var answer = await SocialClient.Ask<object>(
            "/tournament/scores", new TournamentAddScoresRequest(run, scores), ScoreTimeoutSetting, 5);
        var isSettled = answer.IsSuccess || answer.ErrorCode is >= NotJoined and <= LastEnded;
        return isSettled ? () => { } : null;
    }

    async Task<Action?> Claim(IReadOnlyList<ContestResult> results)
    {
        var answers = await Task.WhenAll(results.Select(result =>
            SocialClient.Ask<object>("/tournament/result/claim", new TournamentRequest(result.run), BaseTimeoutSetting, 30)));
        if (!answers.All(answer => answer.IsSuccess || answer.IsRefused))
            return null;
        return () =>
        {
            foreach (var (result, answer) in results.Zip(answers))
                if (answer.IsSuccess)
                    Give(result);
                else
                    refusal = answer.Message;
        };
    }

    void Give(ContestResult result)
    {
        if (!HasResult(result.run))
            return;
        Change(state =>
        {
            state.ends.RemoveAll(it => it.run.Name == result.run.Name);
            // A result without a prize has nothing to show. It mustn't replace one whose prize the player hasn't seen yet.
            if (result.HasPrize)
                state.given = result;
        });
        if (result.HasPrize)
            PaidRuns = [.. PaidRuns, result.run.Name];
        Rewards.Grant(result.prize, Source);
        Registry.Forget(result.run);
        Claimed?.Invoke(result);
        RaiseChanged();
        // If a page waits for the prize, it takes the prize before the next frame. Otherwise the menu shows the prize in that frame, or
        // when the player next comes into the menu.
        World.Current.Post(ShowGrantedPrize);
    }

    void RaiseChanged() => EventBus.Instance.Fire(new ContestChanged(this));
}
