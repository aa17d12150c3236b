using CoachHop.Art;
using CoachHop.Engine;
using CoachHop.Game.Foundation;

namespace CoachHop.Game.Social;

/// <summary>
/// A board: a scene with the podium, and everybody else in a list on a plate. In a tall window the plate is pushed up over the scene, in a
/// wide one it stands beside it. The player's own row is always in sight.
/// </summary>
/// <example>
/// <code>
/// var board = BoardView.Build(page, new(Tone.Red) { IsChequered = true, Prize = Contests.Cup.PrizeOf });
/// Ui.Time(board.Head, () => Contests.Cup.Left);
/// board.Wait();                                // somebody sleeps until one of the next two
/// board.Show(Contests.Cup.Rows);
/// board.Say(SocialClient.NoAnswer, TryAgain);
/// </code>
/// </example>
public sealed partial class BoardView : Component
{
    const double Patience = 0.4;

    BoardLook look = null!;
    BoardRow row = null!;
    Podium? podium;
    Action<SceneObject, int> fill = (_, _) => { };
    IReadOnlyList<BoardPlayer> rows = [];

    /// <summary>The player's, from 1; 0 for nowhere.</summary>
    int place;

    /// <summary>Behind the list. As wide as a phone's window, its lower edge is the ground on which the podium stands.</summary>
    public SceneObject Scene { get; private set; } = null!;

    /// <summary>On the plate above the list, for tabs or a title.</summary>
    public SceneObject Head { get; private set; } = null!;

    /// <summary>Fills the plate before the first player, if the board's look asks for it. The players follow below.</summary>
    public SceneObject Lead { get; private set; } = null!;

    /// <summary>How many stand on the podium and not in the list.</summary>
    int Honoured => podium == null ? 0 : PodiumBus.Steps.Count;

    /// <param name="parent">It fills the window, or has at least its middle there.</param>
    public static BoardView Build(SceneObject parent, BoardLook look) =>
        Ui.Edges(parent, "Board", isWide: true).Add<BoardView>(board =>
        {
            board.look = look;
            board.Make();
        });

    // Rows follow the player's choices by themselves.
    protected override void OnCreate() => this.Listen<ProfileChanged>(() =>
    {
        if (place == 0)
            return;
        UserProfileManager.Fill(rows[place - 1]);
        ShowPodium();
    });

    /// <summary>Lets the podium roll in.</summary>
    public void Arrive() => podium?.Arrive();

    /// <summary>Shows these players, the best first.</summary>
    public void Show(IReadOnlyList<BoardPlayer> players)
    {
        (rows, place) = (players, players.Place);
        row = new(look.Sign, BoardRow.Measure(players), look.Prize);
        ShowPodium();
        Show(Math.Max(0, players.Count - Honoured), BoardRow.Height, BoardRow.Pitch - BoardRow.Height, FillRow);
        ShowOwn();
    }

    /// <summary>Shows something else in the list.</summary>
    /// <param name="fill">Puts everything onto the empty card with this index.</param>
    public void Show(int count, float height, float gap, Action<SceneObject, int> fill)
    {
        EndWord();
        this.fill = fill;
        (list.RowHeight, list.Spacing, list.Count) = (height, gap, count);
        list.Refresh();
        note.On = look.HasRivals;
    }

    /// <summary>Empties the list until its players are known.</summary>
    public void Wait()
    {
        Clear();
        SleepingPassenger.Build(word);
        word.PopUp(Patience);
    }

    /// <summary>Says in place of the list why there is none.</summary>
    /// <param name="act">With it, there is a button for what helps: mostly to try once more.</param>
    public void Say(string sentence, Action? act = null, string button = "Try again", Icon sign = Icon.Reload)
    {
        Clear();
        SleepingPassenger.Build(word);
        Ui.Label(word, sentence, style: Letters.On(Tone.Navy, 46), widest: 800);
        if (act != null)
            Ui.Button(word, button, Tone.Blue, act, 400, 120, sign);
        word.PopUp();
    }

    void ShowPodium() => podium?.Show(rows.Take(Honoured).Select((who, index) => new Honoured(who.playerName, Counter.Text(who.score),
        Faces.Of(who).Look, Faces.Of(who).Clothes, index + 1 == place, who.score > 0)));

    void Clear()
    {
        EndWord();
        (rows, place) = ([], 0);
        list.Count = 0;
        note.On = false;
        ShowOwn();
    }

    void EndWord()
    {
        World.Tweens.Kill(word);
        word.DestroyChildren();
    }

    void FillRow(SceneObject it, int index)
    {
        var at = index + Honoured + 1;
        row.Fill(it, at, rows[at - 1], at == place);
    }
}
