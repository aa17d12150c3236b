using CoachHop.Art;
using CoachHop.Engine;
using CoachHop.Game.Flow;
using CoachHop.Game.Foundation;

namespace CoachHop.Game.Social;

/// <summary>
/// The menu's page with the leaderboards of all players and of the weekly contest. If the player hasn't joined a friends' server, or if
/// that server doesn't answer any more, the page also has a tab for teams. There the player can paste an invitation to a server.
/// </summary>
public sealed class BoardsPage : Component
{
    const int WeekTab = 1;
    const string LessonKey = "mothly_lb_tutorial_showed", WeekLessonKey = "weekly_lb_main_tutorial";

    MenuWall? wall;
    Tabs? tabs;

    /// <summary>Index of the tab for teams, or -1 if there is none.</summary>
    int teamsTab = -1;

    /// <summary>
    /// Whether the page opens with the weekly contest, and not with the leaderboard of all players. That is so if the contest has a new
    /// week or a new result, or if the player hasn't had the lesson about it.
    /// </summary>
    bool opensWeek;

    /// <summary>Whether the page has opened by itself to show the player's result in the weekly contest.</summary>
    bool isForced;

    /// <summary>
    /// Whether the page has opened by itself and still shows the player's result in the weekly contest. The player isn't kept in another
    /// tab, because the result can't be claimed there.
    /// </summary>
    bool ShowsForcedResult => IsAlive && isForced && Contest.HasUnclaimedResult && tabs is null or { Chosen: WeekTab };

    /// <summary>
    /// Whether the player has to claim the result of the weekly contest before leaving the page. While the services can't be reached, the
    /// player may leave without that.
    /// </summary>
    bool MustClaimResult => ShowsForcedResult && World.Web.IsReachable;

    static Contest Contest => Contests.Week;

    /// <summary>
    /// Whether there is a tab for the weekly contest. If the contest is switched off, the tab stays until the player has claimed the last
    /// result.
    /// </summary>
    static bool HasWeekTab => WeeklyContest.Settings is { isActive: true, weekly_tournament_active: true } || Contest.HasUnclaimedResult;

    public static void OnMenuBuilt()
    {
        var sign = MenuTabs.Add(MenuTab.Leaderboard, Icon.Trophy, "Ranks", Fill);
        sign.WithRank(() => Contest.HasUnclaimedResult ? Contest.PendingResult!.place : 0)
            .WithNewMark(() => Contest is { HasUnseenRun: true, HasUnclaimedResult: false });
        if (Leaderboard.IsUnlocked && ProfileLessons.HasAskedForName)
            Introduce(PopupOrder.Lesson);
        var isIntroduced = false;
        ShowNews();
        // A weekly contest can also begin or end while the menu is open.
        sign.Listen<ContestChanged>(ShowNews);

        void ShowNews()
        {
            if (!isIntroduced && Contest.Run != null)
            {
                isIntroduced = true;
                sign.Introduce(WeekLessonKey, "A contest every week! Each level you win earns a point.");
            }
            ContestPage.QueueResult(Contest, ShowResult);
        }
    }

    /// <summary>
    /// Adds the lesson that leads the player to the leaderboards. By default, it comes in the same visit to the menu as the lesson that
    /// asks for a name, because it continues that lesson.
    /// </summary>
    public static void Introduce(PopupOrder order = PopupOrder.Result) =>
        MenuTabs.instance![MenuTab.Leaderboard].Introduce(LessonKey, "See how far everyone else has come!", order: order);

    static void ShowResult()
    {
        if (!Contest.HasUnclaimedResult)
            return;
        MenuTabs.instance!.GoTo(MenuTab.Leaderboard);
        World.Current.Find<BoardsPage>()?.LockUntilClaimed();
    }

    /// <summary>Keeps the player on this page, and holds back rewards, until the result of the weekly contest is claimed.</summary>
    void LockUntilClaimed()
    {
        isForced = true;
        MenuTabs.instance!.IsLocked = () => MustClaimResult;
        MenuTabs.instance.HoldsBackRewards = () => ShowsForcedResult;
    }

    static IEnumerator<Wait> Fill(SceneObject page)
    {
        var it = page.Parent!.Add<BoardsPage>();
        // This is checked before the next frame, because the lesson that has led the player here counts as read by then.
        it.opensWeek = Contest.HasUnclaimedResult || Contest.HasUnseenRun
            || (Contest.Run != null && !World.Current.Preferences.GetFlag(WeekLessonKey));
        yield return Wait.Frame;
        it.Begin();
        // The services usually answer within this time, so the page already shows all players when it slides in.
        yield return Wait.RealSeconds(0.1);
    }

    void Begin()
    {
        wall = Owner.GetBelow<MenuWall>();
        var first = HasWeekTab && opensWeek ? WeekTab : 0;
        List<(string Name, Icon? Sign)> names = [("Players", Icon.Trophy)];
        if (HasWeekTab)
            names.Add(("This week", Icon.Clock));
        if (!FriendServerClient.IsJoined || FriendServerClient.IsLost)
        {
            teamsTab = names.Count;
            names.Add(("Teams", Icon.Shield));
        }
        if (names.Count > 1)
        {
            // With three tabs, there is no room for icons.
            var hasIcons = names.Count < 3;
            tabs = Ui.DeepTabs(Owner, Open, 948, 100, Tone.Orange, [.. names.Select(tab => (tab.Name, hasIcons ? tab.Sign : null))]);
            tabs.Chosen = first;
            tabs.IsLocked = () => MustClaimResult;
        }
        Open(first);
        Arrange();
    }

    protected override void OnLateFrame() => Arrange();

    void Arrange()
    {
        tabs?.Owner.At(BoardView.SceneX, BoardView.IsWide ? -270 : -210, 0.5f, 1);
        // Once the page has slid in, its list covers most of the wall behind it. The covered part of the wall needn't be drawn.
        var covers = !BoardView.IsWide && Owner.LocalPosition.X == 0;
        wall?.CoveredHeight = covers ? (wall.Owner.Box!.Size.Y + World.View.Size.Y) / 2 - BoardLook.DefaultPlateTop - 90 : 0;
    }

    void Open(int tab)
    {
        var board = Ui.Element(Owner, "Boards", 0, 0).At(0, 0);
        tabs?.Owner.SiblingIndex = int.MaxValue;
        if (tab == teamsTab)
            board.Add<InvitationView>();
        else if (tab == WeekTab)
        {
            var week = WeekPage.Fill(board);
            week?.ResultClosed = () =>
            {
                if (!isForced)
                    return;
                MenuTabs.instance!.GoTo(MenuTab.Play);
                // Otherwise the leaderboard of the next week would appear while the page slides out, and would count as seen.
                week.Destroy();
            };
        }
        else
            board.Add<PlayersBoard>();
        WhenDrawn.Replace(board);
    }
}
