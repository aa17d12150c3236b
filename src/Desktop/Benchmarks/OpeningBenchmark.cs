using CoachHop.Art;
using CoachHop.Engine;
using CoachHop.Game.Board;
using CoachHop.Game.Events;
using CoachHop.Game.Flow;
using CoachHop.Game.Foundation;
using CoachHop.Game.Play;

namespace CoachHop.Desktop;

/// <summary>
/// Measures the longest frame while a level or page opens, also for the first time. Also measures how long the way back to the menu takes,
/// and how much memory the game uses after many levels.
/// </summary>
static class OpeningBenchmark
{
    const int Levels = 50, Frames = 90;

    /// <summary>
    /// How many times the game is started to open all levels, and then again to open all pages. The best result of each level or page
    /// counts: what is slow is slow each time, but delays by other programs rarely hit the same level or page again.
    /// </summary>
    const int Games = 3;

    public static void Run()
    {
        OpenLevels();
        var pages = new Dictionary<string, double>();
        for (var i = 0; i < Games; i++)
            using (var game = new HiddenGame(540, 960))
                foreach (var (page, longest) in OpenPages(game))
                    pages[page] = Math.Min(longest, pages.GetValueOrDefault(page, double.MaxValue));
        var latest = pages.MaxBy(page => page.Value);
        BenchmarkTable.PrintRow($"longest frame while one of {pages.Count} pages opens", latest.Value, "ms", 16.7);
        Console.WriteLine($"    {latest.Key}");
    }

    static void OpenMenu(HiddenGame game, int level)
    {
        game.World.Preferences.SetInt("LEVEL", level);
        game.Test.Open("Launch");
        game.Test.Run(4);
    }

    static void OpenLevels()
    {
        var best = Enumerable.Repeat(double.MaxValue, Levels).ToArray();
        for (var i = 0; i < Games; i++)
            using (var game = new HiddenGame(540, 960))
            {
                OpenMenu(game, level: 2);
                // In the real game, too, all code is compiled once the menu is open. Most players tap only after that, so the benchmark also
                // waits until it is done.
                Compiler.Run().Wait();
                for (var level = 0; level < Levels; level++)
                    best[level] = Math.Min(best[level], Open(game, level + 1));
                if (i == 0)
                {
                    // Later games have it easier, as this process has already opened levels.
                    BenchmarkTable.PrintRow("longest frame while the first level opens", best[0], "ms", 33);
                    BenchmarkTable.PrintRow($"memory after {Levels} levels", Environment.WorkingSet / 1e6, "MB", 400);
                    OpenStreets(game);
                }
            }
        BenchmarkTable.PrintRow("longest frame while a later level opens", best[1..].Max(), "ms", 33);
    }

    static double Open(HiddenGame game, int level)
    {
        StagedLevelControl.instance!.SetGameData([Assets.LevelTable.timerDataList[level - 1].orjinalLevelID], 600);
        game.World.Scenes.Load("Game");
        return game.MeasureLongestFrame(Frames);
    }

    /// <summary>
    /// Measures the time from the tap that leads to the menu until the player sees the menu. In the Champions League, the menu shows
    /// another city each season, which hasn't been drawn before.
    /// </summary>
    static void OpenStreets(HiddenGame game)
    {
        var usual = Enumerable.Range(0, Cities.Count).Max(_ => ReturnToMenu());
        BenchmarkTable.PrintRow("the ordinary menu is there after", usual, "ms", 250);
        game.World.Preferences.SetInt("endgame_active", 1);
        var inNewCity = Enumerable.Range(0, Cities.Count).Max(ReturnToCity);
        BenchmarkTable.PrintRow("that of the league, in a new city", inNewCity, "ms", 250);
        game.World.Preferences.SetInt("endgame_active", 0);

        double ReturnToCity(int city)
        {
            Assets.CruiseCities.cruiseEventSkinTypes = [(CruiseEventSkinType)city];
            return ReturnToMenu();
        }

        double ReturnToMenu()
        {
            game.World.Scenes.Load("Main");
            var time = game.RunFrame() + game.RunFrame();
            while (game.World.Find<SceneWipe>() is { HidesAllBehind: true })
                time += game.RunFrame();
            game.Test.Run(1);
            return time;
        }
    }

    /// <summary>
    /// Opens all pages that a single tap opens in the menu, in a level or in the scene that shows all widgets, and also the pages at the
    /// end of a level.
    /// </summary>
    /// <returns>The milliseconds of the longest frame while each page opened.</returns>
    static Dictionary<string, double> OpenPages(HiddenGame game)
    {
        var pages = new Dictionary<string, double>();
        Lessons.SkipAll();
        OpenMenu(game, level: 60);
        TapAll("Main");
        Open(game, 1);
        TapAll("Game");
        End(books => books.FailedGame());
        End(books => books.CheckEndGame());
        TapAll("Showcase");
        return pages;

        void TapAll(string scene)
        {
            var tapped = new HashSet<string>();
            while (true)
            {
                if (game.World.Scenes.Active.Name != scene)
                {
                    game.World.Scenes.Load(scene);
                    game.Test.Run(3);
                    ClosePages();
                }
                // "Play" is left out because it opens no page. Tabs are tapped last, because opening another tab hides the buttons of the
                // menu.
                var next = game.World.FindAll<Button>()
                    .Where(button => button.IsActiveInTree && button.CanBeUsed && button.Owner.Name != "Play")
                    .OrderBy(button => button.Owner.Name.EndsWith(" tab", StringComparison.Ordinal))
                    .FirstOrDefault(button => !tapped.Contains(button.Owner.Name));
                if (next == null)
                    return;
                tapped.Add(next.Owner.Name);
                next.Tap();
                MeasurePage();
            }
        }

        void End(Action<GameManager> how)
        {
            Open(game, 1);
            Manager.instance!.gameEnd = true;
            how(GameManager.instance!);
            MeasurePage();
        }

        void MeasurePage()
        {
            var longest = game.MeasureLongestFrame(Frames);
            if (game.World.FindAll<Page>().FirstOrDefault(page => page.IsOpen) is { } page)
                pages[page.Title?.Text ?? page.Owner.Name] = longest;
            ClosePages();
        }

        void ClosePages()
        {
            foreach (var page in game.World.FindAll<Page>())
                page.Close();
            game.Test.Run(0.5);
        }
    }
}
