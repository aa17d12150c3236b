using CoachHop.Engine;
using CoachHop.Game.Economy;
using CoachHop.Game.Foundation;

namespace CoachHop.Game.Social;

// Requests to the services, and what follows from their answers.
partial class Contest
{
    const string Usual = "tournament_base_timeout", Score = "tournament_add_scores_timeout";

    /// <summary>
    /// The services refuse a request with a code from `NotJoined` to `LastEnded` if the player isn't in the contest, or if it is over.
    /// </summary>
    const int NotJoined = 4001, LastEnded = 4005;

    readonly Outbox<ContestEnd> claims;
    string? refusal;

    public Contest() => claims = new(() => Key + "_Claims", Claim);

    /// <summary>Fetches and stores the leaderboard of a contest run.</summary>
    /// <returns>
    /// False if there was no usable answer. If the services refuse the request, the result is true, although the stored leaderboard stays
    /// as it is.
    /// </returns>
    public async Task<bool> AskBoard(ContestRun run)
    {
        var answer = await SocialClient.Ask<TournamentBoardResponse>("/tournament/get_board", new TournamentRequest(run), Usual, 30);
        if (answer.Data?.board_players is not { } rows)
            return answer.IsNo;
        Take(run, rows);
        return true;
    }

    /// <summary>
    /// Brings the contest up to date: stores the player's results in finished runs, repeats claims that the services haven't answered,
    /// joins the current run and reports the player's points.
    /// </summary>
    /// <param name="withBoard">Whether to fetch the leaderboard of the current run as well.</param>
    internal async Task Settle(bool withBoard)
    {
        if (!State.ends.TrueForAll(IsOwed))
            Change(state => state.ends.RemoveAll(end => !IsOwed(end)));
        foreach (var run in Book.Ended.Where(IsMine).Where(run => !IsKnown(run)).ToList())
            await End(run);
        await claims.Ask();
        if (Run == null && IsOn())
            await Join();
        if (Run is not { } present)
            return;
        Begin(present);
        await PointsOf(present).Ask();
        if (withBoard)
            await AskBoard(present);
        Clean();
    }

    bool IsMine(ContestRun run) => Ids().Contains(run.id);

    bool IsOpen(ContestRun run) =>
        IsMine(run) && run.state != ContestStage.Completed && run.Start <= Contests.Now && Contests.Now < run.End;

    /// <summary>
    /// Whether the player can still claim a stored result. That isn't so if the run only seemed over because the clock was ahead, or if its
    /// prize has already been granted on another computer.
    /// </summary>
    static bool IsOwed(ContestEnd end) => end.run.End <= Contests.Now && !(end.HasPrize && Paid.Contains(end.run.Name));

    bool IsKnown(ContestRun run) => State.ends.Exists(end => end.run.Name == run.Name);

    async Task Join()
    {
        var ids = Ids();
        if (Book.Runs.Where(IsOpen).MinBy(run => Array.IndexOf(ids, run.id)) is not { } run)
            return;
        var answer = await SocialClient.Ask<TournamentBoardResponse>("/tournament/join", new TournamentJoinRequest(run), Usual, 30);
        if (!answer.IsYes)
        {
            Book.Doubt();
            return;
        }
        Book.Join(run);
        // The services may have lost some of the player's points. These are reported again, as a single win.
        var (rows, owed) = (answer.Data?.board_players ?? [], PointsOf(run));
        if ((Kept(run).Own?.score ?? 0) - (rows.Own?.score ?? 0) - owed.All.Sum(win => win.Score) is > 0 and var forgotten)
            owed.Add(new(forgotten, NextMoment()));
        Take(run, rows);
    }

    /// <summary>Notes that a new run of the contest has begun for the player, unless that is noted already.</summary>
    void Begin(ContestRun run)
    {
        if (State.begun == run.Name)
            return;
        Change(state => (state.begun, state.courseBefore) = (run.Name, Course?.Invoke()));
        Begins?.Invoke(run);
        Tell();
    }

    /// <summary>
    /// Stores the player's result in a finished run. Before that, the services must have answered about the player's last points and the
    /// final leaderboard. Otherwise a later call tries again.
    /// </summary>
    async Task End(ContestRun run)
    {
        if (SocialPlayer.Known.socialId == "" || !await PointsOf(run).Ask() || !await AskBoard(run))
            return;
        var (rows, hasPaid) = (RowsOf(run), Paid.Contains(run.Name));
        var end = new ContestEnd
        {
            run = run, place = rows.Place, points = rows.Own?.score ?? 0,
            course = State.begun == run.Name ? Course?.Invoke() : State.courseBefore
        };
        if (end.points > 0 && !hasPaid)
            end.prize = PrizeOf(end.place);
        // The player needn't see earlier results without a prize any more, so these are claimed now.
        var settled = State.ends.FindAll(earlier => !earlier.HasPrize);
        if (IsDiscreet && (end.points == 0 || hasPaid))
            settled.Add(end);
        Change(state => state.ends.Add(end));
        settled.ForEach(claims.Add);
        Tell();
    }

    async Task Tell(ContestRun run)
    {
        if (await PointsOf(run).Ask())
            await AskBoard(run);
    }

    /// <summary>
    /// Stores the leaderboard that the services have sent. If the player had a higher score before, that score is kept: the services may
    /// have lost data, or may not have received all points yet.
    /// </summary>
    void Take(ContestRun run, List<BoardPlayer> rows)
    {
        if (rows.Own is { } own && Kept(run).Own is { } known)
            rows.SetScore(own, Math.Max(own.score, known.score));
        Keep(run, rows);
        Tell();
    }

    async Task<Action?> Count(ContestRun run, IReadOnlyList<OfflineScore> scores)
    {
        var answer = await SocialClient.Ask<object>("/tournament/scores", new TournamentAddScoresRequest(run, scores), Score, 5);
        return answer.IsYes || answer.Code is >= NotJoined and <= LastEnded ? () => { } : null;
    }

    async Task<Action?> Claim(IReadOnlyList<ContestEnd> ends)
    {
        var answers = await Task.WhenAll(ends.Select(end =>
            SocialClient.Ask<object>("/tournament/result/claim", new TournamentRequest(end.run), Usual, 30)));
        if (!answers.All(answer => answer.IsYes || answer.IsNo))
            return null;
        return () =>
        {
            foreach (var (end, answer) in ends.Zip(answers))
                if (answer.IsYes)
                    Give(end);
                else
                    refusal = answer.Message;
        };
    }

    void Give(ContestEnd end)
    {
        if (!IsKnown(end.run))
            return;
        Change(state =>
        {
            state.ends.RemoveAll(it => it.run.Name == end.run.Name);
            // A result without a prize has nothing to show. It mustn't replace one whose prize the player hasn't seen yet.
            if (end.HasPrize)
                state.given = end;
        });
        if (end.HasPrize)
            Paid = [.. Paid, end.run.Name];
        Rewards.Grant(end.prize, Source);
        Book.Forget(end.run);
        Claimed?.Invoke(end);
        Tell();
        // If a page waits for the prize, it takes the prize before the next frame. Otherwise the menu shows the prize in that frame, or
        // when the player next comes into the menu.
        World.Current.Post(ShowGiven);
    }

    void Tell() => EventBus.Instance.Fire(new ContestChanged(this));
}
