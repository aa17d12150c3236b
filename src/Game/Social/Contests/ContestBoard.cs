using CoachHop.Art;
using CoachHop.Engine;
using CoachHop.Game.Events;
using CoachHop.Game.Foundation;

namespace CoachHop.Game.Social;

/// <summary>What players read on the board of a contest.</summary>
/// <param name="Over">The title of an end that brings nothing.</param>
/// <param name="Next">What comes then.</param>
public sealed record ContestWords(string Over, string Next)
{
    static readonly string[] first = ["first", "second", "third"];

    /// <summary>Names a place that has won something, from 1.</summary>
    public Func<int, string> NameOf { get; init; } = place => $"You came {first.ElementAtOrDefault(place - 1) ?? Rivals.NameOf(place)}!";
}

/// <summary>
/// The board of a contest: while it runs, at its end with the chest or a consoling word, and then at once that of the next run. It follows
/// what the services say.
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

    /// <summary>The run whose end is shown. None while the present one is.</summary>
    ContestEnd? end;

    /// <summary>Called when the player has tapped what an end offers, whenever the services answer.</summary>
    public Action? Taken { get; set; }

    /// <summary>Called when the player is through with an end. Unless that closes the page, the board of the next run follows at once.</summary>
    public Action? Done { get; set; }

    /// <param name="look">While the contest runs.</param>
    /// <param name="head">Fills the room above the list meanwhile.</param>
    public static ContestBoard Build(SceneObject parent, Contest contest, BoardLook look, ContestWords words, Action<SceneObject>? head = null)
    {
        var it = Ui.Element(parent, contest.Title, 0, 0).At(0, 0);
        return it.Add<ContestBoard>(board =>
        {
            (board.contest, board.look, board.words, board.fillHead) = (contest, look, words, head);
            board.Follow();
        });
    }

    // Whoever comes back to a board wants to see how it stands now.
    protected override void OnCreate()
    {
        this.Listen<ContestChanged>(changed =>
        {
            if (changed.Contest == contest)
                Follow();
        });
        Ask();
    }

    /// <summary>Shows how the contest stands.</summary>
    void Follow()
    {
        // Behind a prize that isn't collected yet, the next run would count as seen.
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
