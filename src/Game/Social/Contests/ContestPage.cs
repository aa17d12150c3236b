using CoachHop.Art;
using CoachHop.Engine;
using CoachHop.Game.Flow;

namespace CoachHop.Game.Social;

/// <summary>
/// A contest's board as a place of its own, with its time, what explains it, and the way back. Cup and cruise open it from the menu.
/// </summary>
public sealed class ContestPage : Component
{
    public Page Page { get; private set; } = null!;

    /// <summary>Stands above the scene, wherever that is in this window.</summary>
    public SceneObject Title { get; private set; } = null!;

    public ContestBoard Board { get; private set; } = null!;

    /// <param name="hour">That of the sky behind the board's scene.</param>
    /// <param name="explain">Says what the contest is about.</param>
    /// <param name="head">Fills the room above the list.</param>
    public static ContestPage Make(Contest contest, BoardLook look, ContestWords words, Hour hour, Action explain,
        Action<SceneObject>? head = null)
    {
        var page = Ui.FullPage(contest.Title);
        return page.Owner.Add<ContestPage>(contestPage =>
        {
            contestPage.Page = page;
            Ui.Element(page.Body, "Sky", 0, 0).At(0, 0).Add<StreetSky>(sky => sky.Hour = hour);
            contestPage.Board = ContestBoard.Build(page.Body, contest, look, words, head);
            // On its way out the page keeps what it shows.
            page.Closed += contestPage.Board.Destroy;
            contestPage.Title = Ui.Element(page.Body, "Title", 0, 0);
            contestPage.Place();
            Ui.Time(page.Body, () => contest.Left).At(180, -92, 0, 1).While(() => contest.Run != null && !contest.HasNews);
            Ui.Button(page.Body, Icon.Info, Tone.Blue, explain, 108).At(-236, -92, 1, 1).Owner.Name = "Info";
            page.Cross = Ui.Button(page.Body, Icon.Home, Tone.Blue, page.Close, 116).At(-92, -92, 1, 1);
            page.Cross.Owner.Name = "Home";
        });
    }

    /// <summary>Lets the end of a contest open by itself, once a visit. Whoever closes it finds it behind its sign.</summary>
    public static void ShowEnd(Contest contest, Action open)
    {
        if (contest.HasNews && MainAnimation.IsFirst(contest.Ended!.run.Name))
            MainAnimation.instance!.AddFunction(open, MenuTurn.Ending);
    }

    protected override void OnLateFrame() => Place();

    void Place() => Title.At(BoardView.SceneX, 0, 0.5f, 1);
}
