using CoachHop.Engine;
using CoachHop.Game.Economy;
using CoachHop.Game.Events;
using CoachHop.Game.Flow;

namespace CoachHop.Game.Social;

/// <summary>
/// A contest of the services: the week, the drivers cup, the cruise. It joins the run of the day by itself, counts the player's points,
/// knows the board, and gives the prize when the services agree.
/// </summary>
/// <example>
/// <code>
/// Contests.Week.Add(1);                    // a level was won
/// Contests.Week.Rows, .Place, .Left        // the board, at once and also without a network
/// Contests.Week.Ended                      // a run that is over, until the player has taken what it brought
/// var no = await Contests.Week.Claim();    // none: the prize is given, and TakeGiven() says what it was
/// this.Listen&lt;ContestChanged&gt;(Refresh);
/// </code>
/// </example>
public sealed partial class Contest
{
    /// <summary>Under which its state is stored.</summary>
    public required string Name { get; init; }

    /// <summary>As players know it.</summary>
    public required string Title { get; init; }

    /// <summary>Its numbers at the services. Where there are several, they take turns.</summary>
    public required Func<int[]> Ids { get; init; }

    /// <summary>The player takes part.</summary>
    public required Func<bool> IsOn { get; init; }

    /// <summary>What a place brings, from 1, to whoever has won a point.</summary>
    public required Func<int, AnimationElement> PrizeOf { get; init; }

    /// <summary>Where the prize comes from, as analytics know it.</summary>
    public required string Source { get; init; }

    /// <summary>Whoever hasn't won a single point, or has had the prize already, isn't told how a run has ended.</summary>
    public bool IsDiscreet { get; init; }

    /// <summary>Called once for each run that the player is in, before its first point.</summary>
    public Action<ContestRun>? Begins { get; init; }

    /// <summary>Tells of the run that has begun last. The next one begins before the player takes what this has brought.</summary>
    public Func<ContestCourse>? Course { get; init; }

    /// <summary>Called in the frame in which the player gets what a run has brought, if anything.</summary>
    public Action<ContestEnd>? Claimed { get; init; }

    /// <summary>The run that the player is in, as long as it lasts.</summary>
    public ContestRun? Run => Book.Runs.FirstOrDefault(run => IsOpen(run) && Book.HasJoined(run));

    /// <summary>The player hasn't seen yet how the present run stands.</summary>
    public bool IsNew => IsOn() && Run is { } run && run.Name != State.seen;

    public TimeSpan Left => Run is { } run ? run.End - Contests.Now : TimeSpan.Zero;

    /// <summary>The newest run that is over and still waits for the player, also while the next one is running.</summary>
    public ContestEnd? Ended => State.ends.LastOrDefault(IsOwed);

    /// <summary>A run is over, and the player hasn't seen yet what it brings.</summary>
    public bool HasNews => Ended != null && !IsClaiming;

    /// <summary>The player has taken what <see cref="Ended"/> brings, and the services have yet to agree.</summary>
    public bool IsClaiming => Ended is { } end && claims.All.Any(claim => claim.run.Name == end.run.Name);

    /// <summary>The board of the present run, the best first. Empty until it is known.</summary>
    public IReadOnlyList<BoardPlayer> Rows => Run is { } run ? RowsOf(run) : [];

    /// <summary>From 1; 0 while it isn't known.</summary>
    public int Place => Rows.Place;

    static Contests Book => Contests.Instance;

    /// <summary>The board of a run, in which the player already has all points that were won.</summary>
    /// <param name="less">Shows it as it was so many points ago.</param>
    public IReadOnlyList<BoardPlayer> RowsOf(ContestRun run, int less = 0)
    {
        var rows = Kept(run).ToList();
        if (rows.Own is { } own)
        {
            own = rows[rows.Place - 1] = own.Copy();
            UserProfileManager.Fill(own);
            rows.SetScore(own, own.score - less);
        }
        return rows;
    }

    /// <summary>Adds what a win has brought. It counts at once, and the services hear of it as soon as somebody answers.</summary>
    /// <param name="points">Only testers take some away.</param>
    public void Add(int points)
    {
        if (points == 0 || Run is not { } run)
            return;
        PointsOf(run).Add(new(points, NextMoment()));
        var rows = Kept(run);
        if (rows.Own is { } own)
        {
            rows.SetScore(own, own.score + points);
            Keep(run, rows);
        }
        World.Current.Run(Tell(run));
    }

    /// <summary>
    /// Takes what <see cref="Ended"/> has brought. The player need not wait: the question is repeated in every menu until it is answered.
    /// </summary>
    /// <returns>Why not, in words for the player; nothing when it is given.</returns>
    public async Task<string?> Claim()
    {
        if (Ended is not { } end)
            return null;
        refusal = null;
        if (!IsClaiming)
            claims.Add(end);
        return await claims.Ask() ? refusal : SocialClient.NoAnswer;
    }

    /// <summary>What the player was given and hasn't seen yet. Whoever shows it takes it.</summary>
    public ContestEnd? TakeGiven()
    {
        var given = State.given;
        if (given != null)
            Change(state => state.given = null);
        return given;
    }

    /// <summary>Shows in the menu what nobody else has shown.</summary>
    internal void ShowGiven()
    {
        if (MainAnimation.instance != null && TakeGiven() is { } given)
            RewardPage.InTurn(given.prize, $"{Title}: you came {Rivals.NameOf(given.place)}!", isResult: true);
    }
}
