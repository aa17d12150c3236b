using CoachHop.Art;
using CoachHop.Engine;
using CoachHop.Game.Board;
using CoachHop.Game.Events;
using CoachHop.Game.Flow;
using CoachHop.Game.Foundation;
using CoachHop.Game.Scenes;

namespace CoachHop.Desktop;

/// <summary>Measures how long whole frames of several scenes and pages take, until OpenGL has drawn the complete picture.</summary>
static class DrawingBenchmark
{
    const int Frames = 300;

    public static void Run()
    {
        MeasureCrowd(540, 960, 4);
        MeasureCrowd(1080, 1920, 12);
        MeasureFullest("fullest level", 1, 540, 960, 2.6);
        MeasureFullest("fullest level", 1, 1080, 1920, 6.3);
        MeasureFullest("three full vehicles", 3, 540, 960, 2.6);
        MeasureLevel(540, 960, 4);
        MeasureMenu(540, 960, 4);
        MeasureRoad(540, 960, 6);
        MeasureRanks(540, 960, 6, opening: 16.7);
        MeasureRanks(1080, 1920, 18, opening: 33);
        MeasureRaces(540, 960, 4);
        MeasureRaces(1080, 1920, 12);
    }

    /// <summary>Measures a test scene that shows about as much as a full level and is the same each time.</summary>
    static void MeasureCrowd(int width, int height, double target)
    {
        using var game = new HiddenGame(width, height);
        var test = game.Test;
        var world = game.World;
        test.Open(CrowdScene.Name);
        var size = $"{width} × {height}";
        BenchmarkTable.PrintRow($"frame at {size}", MeasureFrames(game).Milliseconds, "ms", target);

        test.Find(CrowdScene.Panel).IsActive = true;
        BenchmarkTable.PrintRow($"frame at {size} with a panel open", MeasureFrames(game).Milliseconds, "ms", target * 1.5);
        test.Find(CrowdScene.Panel).IsActive = false;

        test.Press(test.CentreOf("Seat"));
        var dragged = MeasureFrames(game, frame => world.Input.MovePointer(width * (0.5f + 0.3f * MathF.Sin(frame / 20f)), height / 2f));
        BenchmarkTable.PrintRow("allocated in a frame while a seat is dragged", dragged.Bytes, "bytes", 4096);
        test.Release();
        test.Run(1);

        world.Clock.Scale = 0;
        BenchmarkTable.PrintRow("allocated in a frame at rest", MeasureFrames(game).Bytes, "bytes", 0);
    }

    /// <summary>
    /// Measures a level made of one or more vehicles from the fullest levels. Passengers for later vehicles already wait in line at the
    /// first one.
    /// </summary>
    static void MeasureFullest(string name, int vehicles, int width, int height, double target)
    {
        using var game = new HiddenGame(width, height);
        game.World.Preferences.SetInt("LEVEL", 300);
        // Otherwise the question for a rating would cover the level.
        game.World.Preferences.SetFlag("RateOk", true);
        Lessons.SkipAll();
        game.Test.Open("Launch");
        game.Test.Run(5);
        var designs = Assets.LevelTable.timerDataList.Select(row => LevelManager.instance!.GetLevelData(row.orjinalLevelID)!);
        var fullest = designs.OrderByDescending(design => design.seatData.Count + design.customerSiralistesi.Count).Take(vehicles);
        StagedLevelControl.instance!.SetGameData([.. fullest.Select(design => design.ID)], 600);
        game.Test.Open("Game");
        game.Test.Run(5);
        BenchmarkTable.PrintRow($"{name}: frame at {width} × {height}", MeasureFrames(game).Milliseconds, "ms", target);
    }

    /// <summary>Measures the first level, as a new player sees it.</summary>
    static void MeasureLevel(int width, int height, double target)
    {
        using var game = new HiddenGame(width, height);
        game.Test.Open("Launch");
        game.Test.RunUntil(() => game.World.Scenes.Active.Name == "Game");
        game.Test.Run(5);
        var (time, bytes) = MeasureFrames(game);
        BenchmarkTable.PrintRow($"first level: frame at {width} × {height}", time, "ms", target);
        BenchmarkTable.PrintRow("first level: allocated in a frame at rest", bytes, "bytes", 0);
    }

    static void MeasureMenu(int width, int height, double target)
    {
        using var game = new HiddenGame(width, height);
        game.World.Preferences.SetInt("LEVEL", 2);
        game.Test.Open("Launch");
        game.Test.Run(5);
        var (time, bytes) = MeasureFrames(game);
        BenchmarkTable.PrintRow($"menu: frame at {width} × {height}", time, "ms", target);
        BenchmarkTable.PrintRow("menu: allocated in a frame at rest", bytes, "bytes", 0);
    }

    /// <summary>Measures the page of the battle pass while it scrolls, because a lot moves there.</summary>
    static void MeasureRoad(int width, int height, double target)
    {
        using var game = new HiddenGame(width, height);
        game.World.Preferences.SetInt("LEVEL", 60);
        Lessons.SkipAll();
        game.Test.Open("Launch");
        game.Test.Run(5);
        Ui.ClosePages();
        game.Test.Run(1);
        game.Test.Tap("battlepass");
        game.Test.Run(5);
        var road = Ui.TopPage!.Owner.GetAllBelow<ScrollView>()[0];
        var (time, bytes) = MeasureFrames(game, frame => road.Position = new(0, MathF.Abs(frame / (float)Frames)));
        BenchmarkTable.PrintRow($"battle pass: scrolled frame at {width} × {height}", time, "ms", target);
        BenchmarkTable.PrintRow("battle pass: allocated in a scrolled frame", bytes, "bytes", 0);
    }

    /// <summary>
    /// Measures the menu's leaderboard tab while it opens, and while its list scrolls fast past portraits that haven't been drawn before.
    /// </summary>
    static void MeasureRanks(int width, int height, double target, double opening)
    {
        const float step = 150;
        var folder = Directory.CreateTempSubdirectory("ranks");
        using (var services = new HomeServices(folder.FullName))
        using (var game = new HiddenGame(width, height))
        {
            services.Connect(game.World);
            game.World.Preferences.SetInt("LEVEL", 30);
            Lessons.SkipAll();
            game.Test.Open("Launch");
            game.Test.Run(5);
            Ui.ClosePages();
            game.Test.Run(1);
            game.Test.Tap("Leaderboard tab");
            BenchmarkTable.PrintRow($"longest frame while the ranks open at {width} × {height}",
                game.MeasureLongestFrame(Frames), "ms", opening);
            var list = game.Test.Find("List").Get<ScrollView>()!;
            var time = MeasureFrames(game, frame => list.ScrollOffset = new(0, (frame + Frames) * step)).Milliseconds;
            BenchmarkTable.PrintRow($"ranks: scrolled frame at {width} × {height}", time, "ms", target);
        }
        folder.Delete(recursive: true);
    }

    /// <summary>
    /// Measures the page of the turbulence event with all its carts, and the river of the canoe race with all its canoes.
    /// </summary>
    static void MeasureRaces(int width, int height, double target)
    {
        using var game = new HiddenGame(width, height);
        game.Test.StartTime = new(2026, 3, 7, 12, 0, 0, DateTimeKind.Utc);
        game.World.Preferences.SetInt("LEVEL", 60);
        Lessons.SkipAll();
        game.Test.Open("Launch");
        game.Test.Run(5);
        Turbulence.Join();
        game.Test.Open("Main");
        game.Test.Run(2);
        Ui.ClosePages();
        game.Test.Tap("turbulence");
        game.Test.Run(2);
        BenchmarkTable.PrintRow($"turbulence: frame at {width} × {height}", MeasureFrames(game).Milliseconds, "ms", target);

        CanoeClash.Join();
        CanoeClash.OnLevelWon();
        game.Test.Open(CanoePage.SceneName);
        game.Test.Run(3);
        game.Test.RunUntil(() => game.World.Scenes.Active.Name == CanoePage.SceneName, 1, "The river");
        var (time, bytes) = MeasureFrames(game);
        BenchmarkTable.PrintRow($"canoe race: frame at {width} × {height}", time, "ms", target);
        BenchmarkTable.PrintRow("canoe race: allocated in a frame at rest", bytes, "bytes", 0);
    }

    /// <summary>
    /// Runs many frames, of which the first half only warms up. Returns the median time of the others in milliseconds, and the median of
    /// the bytes that they allocate.
    /// </summary>
    public static (double Milliseconds, double Bytes) MeasureFrames(HiddenGame game, Action<int>? before = null)
    {
        var times = new double[Frames];
        var bytes = new double[Frames];
        for (var frame = -Frames; frame < Frames; frame++)
        {
            before?.Invoke(frame);
            var allocated = GC.GetAllocatedBytesForCurrentThread();
            var time = game.RunFrame();
            if (frame < 0)
                continue;
            times[frame] = time;
            bytes[frame] = GC.GetAllocatedBytesForCurrentThread() - allocated;
        }
        Array.Sort(times);
        Array.Sort(bytes);
        return (times[Frames / 2], bytes[Frames / 2]);
    }
}
