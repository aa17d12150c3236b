using CoachHop.Art;
using CoachHop.Board;
using CoachHop.Engine;
using CoachHop.Game.Board;
using CoachHop.Game.Events;
using CoachHop.Game.Flow;
using CoachHop.Game.Foundation;
using CoachHop.Game.Play;

namespace CoachHop.Game.Tools;

/// <summary>The debug page that takes a tester to any level, and that can end the current one.</summary>
static class AdminPanelLevelSelectPanel
{
    public static void Fill(DebugPage page)
    {
        page.AddNumber("Level number", "1, 2, 3", number => SetNumber(page, number));
        page.AddId("Design", "its id", id => LevelManager.instance?.GetLevelData(id), design => Play(page, design));
        page.AddNumber("Seconds left", "60", seconds => UIManager.instance?.SetTime(Math.Max(1, seconds)));
        page.AddButton("Win", () => End(page, Win), Tone.Green);
        page.AddButton("Lose", () => End(page, books => books.FailedGame()), Tone.Red);
        page.AddNumber("League level", "1, 2, 3", number => SetLeague(page, number));
        page.AddButton("All is explained", Lessons.SkipAll);
    }

    static void Win(GameManager books)
    {
        World.Current.Find<LevelTickets>()?.CollectAll();
        books.CheckEndGame();
    }

    /// <summary>
    /// Acts as if the current vehicle were full or the time were up. Does nothing outside a level, or in a trial of the level editor, which
    /// has no <see cref="GameManager"/>.
    /// </summary>
    static void End(DebugPage page, Action<GameManager> how)
    {
        if (Manager.instance is not { gameEnd: false, busMoving: false, seatPanel: not null } level)
            return;
        if (GameManager.instance is not { } books)
            return;
        page.Panel.Close();
        level.gameEnd = true;
        how(books);
    }

    public static void SetNumber(DebugPage page, int number)
    {
        if (number < 1)
            return;
        ChampionsManager.SpecialSetLevel(number);
        OpenMenu(page);
    }

    static void SetLeague(DebugPage page, int number)
    {
        if (number < 1)
            return;
        StoredPreferencesManager.SetLevel(Math.Max(1, LevelSchedule.Row) + number - 1);
        ChampionsManager.CurrentLevel = number;
        OpenMenu(page);
    }

    /// <summary>Starts a level with this design once. After that, the player's usual levels follow again.</summary>
    static void Play(DebugPage page, LevelDesign design)
    {
        LevelManager.instance!.SetAdminPanelLevelID(design.ID);
        OpenMenu(page);
        page.Panel.StartRoutine(GoOn());
    }

    static void OpenMenu(DebugPage page)
    {
        page.Panel.Close();
        EventBus.Instance.Fire(new ReturnPoolObjects());
        World.Current.Scenes.Load("Main");
    }

    /// <summary>Waits until the menu has chosen its own level, and then starts the tester's design instead.</summary>
    static IEnumerator<Wait> GoOn()
    {
        var before = MainControl.instance;
        yield return Wait.Until(() => MainControl.instance is { IsStarted: true } menu && menu != before);
        for (var frames = 5; frames > 0; frames--)
            yield return Wait.EndOfFrame;
        MainControl.instance?.OpenLevel();
    }
}
