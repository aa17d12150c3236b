using CoachHop.Art;
using CoachHop.Engine;
using CoachHop.Game.Foundation;

namespace CoachHop.Game.Social;

/// <summary>
/// A leaderboard: normally the best players on a podium, and everyone else in a list. In a tall window, the player can scroll the list up
/// over the podium. In a wide one, the list is beside the podium. While the player's own row is out of sight, a copy of it is pinned to the
/// lower edge.
/// </summary>
/// <example>
/// <code>
/// var board = BoardView.Build(page, new(Tone.Red) { IsChequered = true, Prize = Contests.Cup.PrizeOf });
/// Ui.Countdown(board.Header, () => Contests.Cup.TimeLeft);
/// board.ShowLoading();                         // shows a sleeping passenger until one of the next two calls
/// board.Show(Contests.Cup.Rows);
/// board.ShowMessage(SocialClient.NoAnswerMessage, TryAgain);
/// </code>
/// </example>
public sealed partial class BoardView : Component
{
    const double LoadingDelay = 0.4;

    BoardLook look = null!;
    BoardRow row = null!;
    Podium? podium;
    Action<SceneObject, int> fill = (_, _) => { };
    IReadOnlyList<BoardPlayer> rows = [];

    /// <summary>The player's own place, from 1; 0 if the player isn't on the leaderboard.</summary>
    int place;

    /// <summary>
    /// The scene behind the leaderboard. It's as wide as a phone's window, and its lower edge is the ground on which the podium stands.
    /// </summary>
    public SceneObject Scene { get; private set; } = null!;

    /// <summary>An area on the plate above the list, for tabs or a title.</summary>
    public SceneObject Header { get; private set; } = null!;

    /// <summary>
    /// An area above the first row of the list, for the player's result in a contest. Its height is 0 unless
    /// <see cref="BoardLook.HasResultArea"/> is set.
    /// </summary>
    public SceneObject ResultArea { get; private set; } = null!;

    /// <summary>Number of places on the podium. The players there aren't in the list.</summary>
    int PodiumPlaceCount => podium == null ? 0 : PodiumBus.Steps.Count;

    /// <param name="parent">An element that fills the window, or whose middle is that of the window.</param>
    public static BoardView Build(SceneObject parent, BoardLook look) =>
        Ui.Edges(parent, "Board", isWide: true).Add<BoardView>(board =>
        {
            board.look = look;
            board.Make();
        });

    // Only the podium is updated here, because the player's row in the list updates its name and portrait itself.
    protected override void OnCreate() => this.Listen<ProfileChanged>(() =>
    {
        if (place == 0)
            return;
        UserProfileManager.Fill(rows[place - 1]);
        ShowPodium();
    });

    /// <summary>Makes the podium roll in.</summary>
    public void Arrive() => podium?.Arrive();

    /// <summary>Shows these players, who must be in order, the best first.</summary>
    public void Show(IReadOnlyList<BoardPlayer> players)
    {
        rows = players;
        place = players.Place;
        row = new(look.Icon, BoardRow.MeasureScores(players), look.Prize);
        ShowPodium();
        Show(Math.Max(0, players.Count - PodiumPlaceCount), BoardRow.Height, BoardRow.Pitch - BoardRow.Height, FillRow);
        ShowPinnedRow();
    }

    /// <summary>Fills the list with something other than players, such as the months of the hall of fame.</summary>
    /// <param name="fill">Called to fill an empty row, given its index.</param>
    public void Show(int count, float height, float gap, Action<SceneObject, int> fill)
    {
        ClearMessage();
        this.fill = fill;
        list.RowHeight = height;
        list.Spacing = gap;
        list.Count = count;
        list.Refresh();
        note.IsActive = look.ShowsRivalsNote;
    }

    /// <summary>Empties the leaderboard, and shows a sleeping passenger until the players are known.</summary>
    public void ShowLoading()
    {
        Clear();
        SleepingPassenger.Build(message);
        message.PopUp(LoadingDelay);
    }

    /// <summary>Shows a message that says why there is no list.</summary>
    /// <param name="act">Called when the player taps the button below the message. Without it, there is no button.</param>
    public void ShowMessage(string sentence, Action? act = null, string button = "Try again", Icon sign = Icon.Reload)
    {
        Clear();
        SleepingPassenger.Build(message);
        Ui.Label(message, sentence, style: TextStyles.On(Tone.Navy, 46), maxWidth: 800);
        if (act != null)
            Ui.Button(message, button, Tone.Blue, act, 400, 120, sign);
        message.PopUp();
    }

    void ShowPodium()
    {
        podium?.Show(rows.Take(PodiumPlaceCount).Select(Describe));

        PodiumPlayer Describe(BoardPlayer who, int index)
        {
            var portrait = Faces.PortraitOf(who);
            var isYou = index + 1 == place;
            return new(who.playerName, Counter.FormatAmount(who.score), portrait.Look, portrait.Clothes, isYou, who.score > 0);
        }
    }

    void Clear()
    {
        ClearMessage();
        rows = [];
        place = 0;
        list.Count = 0;
        note.IsActive = false;
        ShowPinnedRow();
    }

    void ClearMessage()
    {
        World.Tweens.Kill(message);
        message.DestroyChildren();
    }

    void FillRow(SceneObject it, int index)
    {
        var at = index + PodiumPlaceCount + 1;
        row.Fill(it, at, rows[at - 1], at == place);
    }
}
