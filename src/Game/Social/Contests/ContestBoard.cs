using CoachHop.Art;
using CoachHop.Engine;
using CoachHop.Game.Events;
using CoachHop.Game.Foundation;

namespace CoachHop.Game.Social;

/// <summary>Texts on the board of a contest.</summary>
/// <param name="Over">Says that a run is over, for example as the title of a result without a prize.</param>
/// <param name="Next">Says what comes after that run.</param>
public sealed record ContestWords(string Over, string Next)
{
    static readonly string[] first = ["first", "second", "third"];

    /// <summary>Returns the title of a result with a prize. The place is counted from 1.</summary>
    public Func<int, string> NameOf { get; init; } = place => $"You came {first.ElementAtOrDefault(place - 1) ?? Rivals.NameOf(place)}!";
}

/// <summary>
/// Shows the board of a contest. When a run has ended, shows the player's prize or some comforting words first, and then the board of the
/// next run. While the board is open, it follows the changes of the contest.
/// </summary>
/// <example>
/// <code>
/// ContestBoard.Build(page, Contests.Cup, look, new("The cup is over", "The next one begins soon."), head => Ui.Time(head, () => Contests.Cup.Left));
/// </code>
/// </example>
public sealed partial class ContestBoard : Component
{
    Contest contest = null!;
    BoardLook look = null!;
    ContestWords words = null!;
    Action<SceneObject>? fillHead;
    BoardView? board;

    /// <summary>The result that is shown, or null while the board of the current run is shown.</summary>
    ContestEnd? end;

    /// <summary>Called when the player taps the button below the result of a run. The services haven't answered yet.</summary>
    public Action? Taken { get; set; }

    /// <summary>
    /// Called when the player has finished with the result of a run. Unless the callback closes the page, the board of the next run
    /// follows.
    /// </summary>
    public Action? Done { get; set; }

    /// <param name="look">The look of the board while a run is under way.</param>
    /// <param name="head">Fills the area above the list while a run is under way.</param>
    public static ContestBoard Build(SceneObject parent, Contest contest, BoardLook look, ContestWords words, Action<SceneObject>? head = null)
    {
        var it = Ui.Element(parent, contest.Title, 0, 0).At(0, 0);
        return it.Add<ContestBoard>(board =>
        {
            (board.contest, board.look, board.words, board.fillHead) = (contest, look, words, head);
            board.Follow();
        });
    }

    protected override void OnCreate()
    {
        this.Listen<ContestChanged>(changed =>
        {
            if (changed.Contest == contest)
                Follow();
        });
        // A player who opens the board wants to see the latest scores.
        Ask();
    }

    /// <summary>Shows the result of a run that the player hasn't claimed yet, or else the board of the current run.</summary>
    void Follow()
    {
        // While the player collects a prize, the next run mustn't appear behind it. Its board would count as seen.
        if (isClaiming || given != null)
        {
            given ??= contest.TakeGiven();
            return;
        }
        if (contest is { HasNews: true, Ended: { } over })
        {
            if (end?.run != over.run)
                ShowEnd(over);
            return;
        }
        if (board == null || end != null)
        {
            end = null;
            MakeBoard(look);
            fillHead?.Invoke(board!.Head);
        }
        if (contest.Rows is { Count: > 0 } rows)
        {
            board!.Show(rows);
            contest.See();
        }
        else
            board!.Wait();
    }

    void MakeBoard(BoardLook look)
    {
        board?.Owner.Destroy();
        board = BoardView.Build(Owner, look);
        board.Arrive();
    }

    void Ask() => World.Run(AskOnce());

    async Task AskOnce()
    {
        await Contests.Update();
        if (IsAlive && end == null && contest.Rows.Count == 0)
            board?.Say(SocialClient.NoAnswer, () =>
            {
                board.Wait();
                Ask();
            });
    }
}
