using CoachHop.Art;
using CoachHop.Engine;
using CoachHop.Game.Flow;

namespace CoachHop.Game.Social;

/// <summary>
/// A full page with the leaderboard of a contest, the time left, and buttons that explain the contest and lead back to the menu. The
/// Drivers Cup and the cruise use it.
/// </summary>
public sealed class ContestPage : Component
{
    public Page Page { get; private set; } = null!;

    /// <summary>An empty element at the upper edge, above the middle of the scene, for a title.</summary>
    public SceneObject Title { get; private set; } = null!;

    public ContestBoard Board { get; private set; } = null!;

    /// <param name="hour">The time of day that the sky behind the scene shows.</param>
    /// <param name="explain">Called when the player taps the info button, to explain the contest.</param>
    /// <param name="head">Fills the area above the list while the contest is running.</param>
    public static ContestPage Make(Contest contest, BoardLook look, ContestWords words, Hour hour, Action explain,
        Action<SceneObject>? head = null)
    {
        var page = Ui.FullPage(contest.Title);
        return page.Owner.Add<ContestPage>(contestPage =>
        {
            contestPage.Page = page;
            Ui.Element(page.Body, "Sky", 0, 0).At(0, 0).Add<StreetSky>(sky => sky.Hour = hour);
            contestPage.Board = ContestBoard.Build(page.Body, contest, look, words, head);
            // Stops updating the leaderboard, so that it doesn't change while the page disappears.
            page.Closed += contestPage.Board.Destroy;
            contestPage.Title = Ui.Element(page.Body, "Title", 0, 0);
            contestPage.Arrange();
            Ui.Countdown(page.Body, () => contest.TimeLeft).At(180, -92, 0, 1)
                .ShowWhile(() => contest.Run != null && !contest.HasUnclaimedResult);
            Ui.Button(page.Body, Icon.Info, Tone.Blue, explain, 108).At(-236, -92, 1, 1).Owner.Name = "Info";
            page.CloseButton = Ui.Button(page.Body, Icon.Home, Tone.Blue, page.Close, 116).At(-92, -92, 1, 1);
            page.CloseButton.Owner.Name = "Home";
        });
    }

    /// <summary>
    /// Makes the result of a contest open by itself, once in each visit to the menu. Until the player has claimed the result, the contest's
    /// button in the menu leads to it, too.
    /// </summary>
    public static void QueueResult(Contest contest, Action open)
    {
        if (contest.HasUnclaimedResult && MainAnimation.TryMarkFirstTime(contest.PendingResult!.run.Name))
            MainAnimation.instance!.AddFunction(open, PopupOrder.Ending);
    }

    protected override void OnLateFrame() => Arrange();

    void Arrange() => Title.At(BoardView.SceneX, 0, 0.5f, 1);
}
