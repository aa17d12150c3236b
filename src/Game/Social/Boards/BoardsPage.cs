using CoachHop.Art;
using CoachHop.Engine;
using CoachHop.Game.Flow;
using CoachHop.Game.Foundation;

namespace CoachHop.Game.Social;

/// <summary>The menu's tab for the boards: all players, and the contest of the week. Teams wait here until friends have invited the player.</summary>
public sealed class BoardsPage : Component
{
    const int Week = 1;
    const string Lesson = "mothly_lb_tutorial_showed", WeekLesson = "weekly_lb_main_tutorial";

    MenuWall? wall;
    Tabs? tabs;

    /// <summary>The place of their tab, as long as there is one.</summary>
    int teams = -1;

    /// <summary>Whoever is new in a week sees that first, and so does he who has yet to learn of it.</summary>
    bool opensWeek;

    /// <summary>The end of a week has opened the page by itself, and everything else waits for it.</summary>
    bool isForced;

    /// <summary>The player is on the end that has opened by itself. Whoever has gone to another board meanwhile couldn't take it there.</summary>
    bool IsAtEnd => IsAlive && isForced && Contest.HasNews && tabs is null or { Chosen: Week };

    /// <summary>While nobody answers, nobody has to stay.</summary>
    bool IsHeld => IsAtEnd && World.Web.IsReachable;

    static Contest Contest => Contests.Week;

    /// <summary>What a week has brought can be taken also when no other one follows.</summary>
    static bool HasWeek => WeeklyContest.Settings is { isActive: true, weekly_tournament_active: true } || Contest.HasNews;

    public static void InMenu()
    {
        var sign = MenuTabs.Add(MenuTab.Leaderboard, Icon.Trophy, "Ranks", Fill);
        sign.Ranks(() => Contest.HasNews ? Contest.Ended!.place : 0).Marks(() => Contest is { IsNew: true, HasNews: false });
        if (Leaderboard.IsUnlocked && ProfileLessons.HasAskedForName)
            Introduce(MenuTurn.Lesson);
        var isIntroduced = false;
        ShowNews();
        // A week also begins and ends while the player is here.
        sign.Listen<ContestChanged>(ShowNews);

        void ShowNews()
        {
            if (!isIntroduced && Contest.Run != null)
            {
                isIntroduced = true;
                sign.Introduce(WeekLesson, "A contest every week! Each level you win earns a point.");
            }
            ContestPage.ShowEnd(Contest, ShowEnd);
        }
    }

    /// <summary>Leads the player to the board of all players. Whoever has just been asked for a name goes on with this.</summary>
    public static void Introduce(MenuTurn turn = MenuTurn.Result) =>
        MenuTabs.instance![MenuTab.Leaderboard].Introduce(Lesson, "See how far all the others have come!", turn: turn);

    static void ShowEnd()
    {
        if (!Contest.HasNews)
            return;
        MenuTabs.instance!.GoTo(MenuTab.Leaderboard);
        World.Current.Find<BoardsPage>()?.Force();
    }

    /// <summary>Keeps the player here until the end is taken.</summary>
    void Force()
    {
        isForced = true;
        (MenuTabs.instance!.IsLocked, MenuTabs.instance.Delays) = (() => IsHeld, () => IsAtEnd);
    }

    static IEnumerator<Wait> Fill(SceneObject page)
    {
        var it = page.Parent!.Add<BoardsPage>();
        // A frame later, the lesson that has led here counts as read.
        it.opensWeek = Contest.HasNews || Contest.IsNew || Contest.Run != null && !World.Current.Preferences.GetFlag(WeekLesson);
        yield return Wait.Frame;
        it.Begin();
        // Mostly the answer is there at once, and the page comes in with everybody on it.
        yield return Wait.RealSeconds(0.1);
    }

    void Begin()
    {
        wall = Owner.GetBelow<MenuWall>();
        var first = HasWeek && opensWeek ? Week : 0;
        List<(string Name, Icon? Sign)> names = [("Players", Icon.Trophy)];
        if (HasWeek)
            names.Add(("This week", Icon.Clock));
        if (!FriendServer.IsJoined || FriendServer.IsLost)
        {
            teams = names.Count;
            names.Add(("Teams", Icon.Shield));
        }
        if (names.Count > 1)
        {
            // Three have no room for their signs.
            tabs = Ui.DeepTabs(Owner, Open, 948, 100, Tone.Orange, [.. names.Select(tab => (tab.Name, names.Count > 2 ? null : tab.Sign))]);
            (tabs.Chosen, tabs.IsLocked) = (first, () => IsHeld);
        }
        Open(first);
        Place();
    }

    protected override void OnLateFrame() => Place();

    void Place()
    {
        tabs?.Owner.At(BoardView.SceneX, BoardView.IsWide ? -270 : -210, 0.5f, 1);
        // Once the page is in, the list covers most of it.
        var covers = !BoardView.IsWide && Owner.LocalPosition.X == 0;
        wall?.Covered = covers ? (wall.Owner.Box!.Size.Y + World.View.Size.Y) / 2 - BoardLook.UsualPlate - 90 : 0;
    }

    void Open(int tab)
    {
        var board = Ui.Element(Owner, "Boards", 0, 0).At(0, 0);
        tabs?.Owner.SiblingIndex = int.MaxValue;
        if (tab == teams)
            board.Add<InvitationView>();
        else if (tab == Week)
        {
            var week = WeekPage.Fill(board);
            week?.Done = () =>
            {
                if (!isForced)
                    return;
                MenuTabs.instance!.GoTo(MenuTab.Play);
                // On its way out the page keeps what it shows, and the new week waits for the player.
                week.Destroy();
            };
        }
        else
            board.Add<PlayersBoard>();
        WhenDrawn.Replace(board);
    }
}
