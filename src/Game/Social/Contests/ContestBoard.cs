using CoachHop.Art;
using CoachHop.Engine;
using CoachHop.Game.Events;
using CoachHop.Game.Foundation;

namespace CoachHop.Game.Social;

/// <summary>Texts on the leaderboard of a contest.</summary>
/// <param name="OverText">Says that the contest is over, for example as the title of a result without a prize.</param>
/// <param name="NextText">Says what comes next, such as "A new week begins now."</param>
public sealed record ContestWords(string OverText, string NextText)
{
    static readonly string[] ordinals = ["first", "second", "third"];

    /// <summary>Returns the title above the player's prize, such as "You came second!" for place 2.</summary>
    public Func<int, string> PrizeTitle { get; init; } = place =>
        $"You came {ordinals.ElementAtOrDefault(place - 1) ?? Rivals.OrdinalOf(place)}!";
}

/// <summary>
/// Shows the leaderboard of a contest, and keeps it up to date. When the contest has ended, it first shows the player's prize or some
/// comforting words, and then the leaderboard of the next run.
/// </summary>
/// <example>
/// <code>
/// ContestBoard.Build(page, Contests.Cup, look, new("The cup is over", "The next one begins soon."),
///     head => Ui.Countdown(head, () => Contests.Cup.TimeLeft));
/// </code>
/// </example>
public sealed partial class ContestBoard : Component
{
    Contest contest = null!;
    BoardLook look = null!;
    ContestWords words = null!;
    Action<SceneObject>? fillHeader;
    BoardView? board;

    /// <summary>The result that is shown, or null while the leaderboard of the current run is shown.</summary>
    ContestResult? shownResult;

    /// <summary>Called when the player taps the button that claims a result, before the services have answered.</summary>
    public Action? ClaimTapped { get; set; }

    /// <summary>
    /// Called when the player leaves the result of a contest. After that, the leaderboard of the next run appears, unless the callback
    /// closes the page.
    /// </summary>
    public Action? ResultClosed { get; set; }

    /// <param name="look">The look of the leaderboard while the contest is running.</param>
    /// <param name="head">Fills the area above the list while the contest is running.</param>
    public static ContestBoard Build(SceneObject parent, Contest contest, BoardLook look, ContestWords words, Action<SceneObject>? head = null)
    {
        var it = Ui.Element(parent, contest.Title, 0, 0).At(0, 0);
        return it.Add<ContestBoard>(board =>
        {
            board.contest = contest;
            board.look = look;
            board.words = words;
            board.fillHeader = head;
            board.Refresh();
        });
    }

    protected override void OnCreate()
    {
        this.Listen<ContestChanged>(changed =>
        {
            if (changed.Contest == contest)
                Refresh();
        });
        // A player who opens the leaderboard wants to see the latest scores.
        Ask();
    }

    /// <summary>Shows the result that the player hasn't claimed yet. If there is none, shows the leaderboard of the current run.</summary>
    void Refresh()
    {
        // While the player opens a prize, the leaderboard of the next run mustn't appear behind it, because it would count as seen.
        if (isClaiming || grantedResult != null)
        {
            grantedResult ??= contest.TakeGrantedResult();
            return;
        }
        if (contest is { HasUnclaimedResult: true, PendingResult: { } result })
        {
            if (shownResult?.run != result.run)
                ShowResult(result);
            return;
        }
        if (board == null || shownResult != null)
        {
            shownResult = null;
            MakeBoard(look);
            fillHeader?.Invoke(board!.Header);
        }
        if (contest.Rows is { Count: > 0 } rows)
        {
            board!.Show(rows);
            contest.MarkSeen();
        }
        else
            board!.ShowLoading();
    }

    void MakeBoard(BoardLook look)
    {
        board?.Owner.Destroy();
        board = BoardView.Build(Owner, look);
        board.Arrive();
    }

    void Ask() => World.FireAndForget(AskOnce());

    async Task AskOnce()
    {
        await Contests.Update();
        if (IsAlive && shownResult == null && contest.Rows.Count == 0)
            board?.ShowMessage(SocialClient.NoAnswerMessage, () =>
            {
                board.ShowLoading();
                Ask();
            });
    }
}
