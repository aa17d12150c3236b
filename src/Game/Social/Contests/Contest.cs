using CoachHop.Engine;
using CoachHop.Game.Economy;
using CoachHop.Game.Events;
using CoachHop.Game.Flow;

namespace CoachHop.Game.Social;

/// <summary>
/// A contest with a leaderboard: the weekly contest, the Drivers Cup or the cruise. It joins new runs automatically, counts the player's
/// points, stores the leaderboard, and grants the prize when the services confirm the player's claim.
/// </summary>
/// <example>
/// <code>
/// Contests.Week.Add(1);                         // a level was won
/// Contests.Week.Rows, .Place, .TimeLeft         // stored, so they are there without a connection, too
/// Contests.Week.PendingResult                   // the result of a run that is over, until its claim is confirmed
/// var refusal = await Contests.Week.Claim();    // null: confirmed, and TakeGrantedResult() returns the prize, if there is one
/// this.Listen&lt;ContestChanged&gt;(Refresh);
/// </code>
/// </example>
public sealed partial class Contest
{
    /// <summary>The name under which the contest's state is stored.</summary>
    public required string Name { get; init; }

    /// <summary>The name that players read.</summary>
    public required string Title { get; init; }

    /// <summary>
    /// Returns the numbers by which the services know the contest. The Drivers Cup has two, and its runs alternate between them.
    /// </summary>
    public required Func<int[]> Ids { get; init; }

    /// <summary>Whether the contest is open to the player.</summary>
    public required Func<bool> IsOn { get; init; }

    /// <summary>Returns the prize of a place, counted from 1. Players without points don't get it.</summary>
    public required Func<int, AnimationElement> PrizeOf { get; init; }

    /// <summary>The name under which reports list this contest as a source of rewards.</summary>
    public required string Source { get; init; }

    /// <summary>Whether the result of a run is hidden from players who have no points in it, or who already have its prize.</summary>
    public bool HidesEmptyResults { get; init; }

    /// <summary>Called when a new run begins for the player.</summary>
    public Action<ContestRun>? RunStarted { get; init; }

    /// <summary>
    /// Returns details of the latest run, for the report about the player's result. They are stored when the next run begins, because the
    /// player may still have to claim the result then.
    /// </summary>
    public Func<ContestRunDetails>? DescribeRun { get; init; }

    /// <summary>
    /// Called when the services have confirmed the player's claim for a result, with or without a prize. The prize has been granted by
    /// then.
    /// </summary>
    public Action<ContestResult>? Claimed { get; init; }

    /// <summary>The current run, if the player is in it.</summary>
    public ContestRun? Run => Registry.Runs.FirstOrDefault(run => IsOpen(run) && Registry.HasJoined(run));

    /// <summary>Whether there is a current run whose leaderboard the player hasn't seen yet.</summary>
    public bool HasUnseenRun => IsOn() && Run is { } run && run.Name != State.seen;

    public TimeSpan TimeLeft => Run is { } run ? run.End - Contests.Now : TimeSpan.Zero;

    /// <summary>
    /// The latest result that the player hasn't claimed yet, or whose claim the services haven't confirmed. Null if there is none. The next
    /// run may have begun already.
    /// </summary>
    public ContestResult? PendingResult => State.ends.LastOrDefault(IsClaimable);

    /// <summary>Whether there is a result that the player hasn't claimed yet.</summary>
    public bool HasUnclaimedResult => PendingResult != null && !IsClaiming;

    /// <summary>Whether <see cref="PendingResult"/> has been claimed, but the services haven't confirmed that yet.</summary>
    public bool IsClaiming => PendingResult is { } result && claims.All.Any(claim => claim.run.Name == result.run.Name);

    /// <summary>The leaderboard of the current run, the best player first. Empty while there is no run.</summary>
    public IReadOnlyList<BoardPlayer> Rows => Run is { } run ? RowsOf(run) : [];

    /// <summary>The player's place in the current run, from 1; 0 if the player isn't on its leaderboard.</summary>
    public int Place => Rows.Place;

    static Contests Registry => Contests.Instance;

    /// <summary>Returns the leaderboard of a run. The player's score includes points that the services haven't counted yet.</summary>
    /// <param name="less">
    /// Number of points to leave out of the player's score, to show the leaderboard as it was before the player won them.
    /// </param>
    public IReadOnlyList<BoardPlayer> RowsOf(ContestRun run, int less = 0)
    {
        var rows = StoredRowsOf(run).ToList();
        if (rows.OwnRow is { } stored)
        {
            var own = stored.Copy();
            rows[rows.Place - 1] = own;
            UserProfileManager.Fill(own);
            rows.SetScore(own, own.score - less);
        }
        return rows;
    }

    /// <summary>
    /// Adds points that the player has won in the current run. The leaderboard shows them immediately. Reports about them are repeated
    /// until the services confirm the points, or answer that the run is over.
    /// </summary>
    /// <param name="points">Only testers use negative numbers.</param>
    public void Add(int points)
    {
        if (points == 0 || Run is not { } run)
            return;
        PointsOf(run).Add(new(points, NextWinTime()));
        var rows = StoredRowsOf(run);
        if (rows.OwnRow is { } own)
        {
            rows.SetScore(own, own.score + points);
            StoreRows(run, rows);
        }
        World.Current.FireAndForget(ReportPoints(run));
    }

    /// <summary>
    /// Claims the result in <see cref="PendingResult"/>. The caller needn't wait: if the services don't answer, the request is repeated
    /// regularly, even in a later run of the game.
    /// </summary>
    /// <returns>Null if nothing went wrong. Otherwise a message that tells the player the reason.</returns>
    public async Task<string?> Claim()
    {
        if (PendingResult is not { } result)
            return null;
        refusal = null;
        if (!IsClaiming)
            claims.Add(result);
        return await claims.Send() ? refusal : SocialClient.NoAnswerMessage;
    }

    /// <summary>
    /// Returns a result whose prize was granted but not shown yet, or null. The caller must show it, because it's returned only once.
    /// </summary>
    public ContestResult? TakeGrantedResult()
    {
        var given = State.given;
        if (given != null)
            Change(state => state.given = null);
        return given;
    }

    /// <summary>Shows a granted prize in the menu, unless a page has already shown it.</summary>
    internal void ShowGrantedPrize()
    {
        if (MainAnimation.instance != null && TakeGrantedResult() is { } given)
            RewardPage.Enqueue(given.prize, $"{Title}: you came {Rivals.OrdinalOf(given.place)}!", isResult: true);
    }
}
