using System.Numerics;
using CoachHop.Art;
using CoachHop.Board;
using CoachHop.Engine;
using CoachHop.Game.Board;
using CoachHop.Game.Flow;
using CoachHop.Game.Foundation;
using CoachHop.Game.Play;
using CoachHop.Game.PublisherSdk;
using CoachHop.Game.Scenes;

namespace CoachHop.Game.Tests.Play;

/// <summary>
/// Plays levels as a player does, by touching the screen. <see cref="Play(int, int)"/> and <see cref="Play(LevelDesign)"/> open a design in
/// the level scene.
/// </summary>
sealed class Finger : IDisposable
{
    /// <param name="remote">Remote settings that replace the shipped ones from the start of the program.</param>
    public Finger(int framesPerSecond = 60, Preferences? preferences = null, params (string Key, string Value)[] remote)
    {
        Test = new(preferences) { FrameTime = 1.0 / framesPerSecond };
        var config = RemoteConfig.GetInstance();
        config.InitShipped();
        foreach (var (key, value) in remote)
            config.Set(key, value);
        // The player has already been asked for a rating, and has got a freeze booster as a gift. Otherwise these pages would open in the
        // first levels from 12 and from 20 on.
        Test.World.Preferences.SetFlag("RateOk", true);
        Test.World.Preferences.SetFlag("Booster_Freeze_NewTime_Tuto", true);
        AllScenes.Register(Test.World);
        Test.Open("Boot");
        Test.RunUntil(() => Test.World.Scenes.Active.Name == "Main", 5, "The menu");
    }

    public TestWorld Test { get; }
    public Manager Manager => Manager.instance!;
    public SeatPanel Panel => Manager.seatPanel!;
    public BoardState Board => Panel.State;
    Camera Camera => Test.World.Find<Camera>()!;

    /// <summary>Opens the design with this ID as a level, and waits until it can be played.</summary>
    public Finger Play(int level, int seconds = 600) => Play([level], seconds);

    /// <summary>Opens a level with one vehicle for each of these design IDs.</summary>
    public Finger Play(List<int> vehicles, int seconds)
    {
        Test.World.Preferences.SetInt("BackDataActive", 0);
        StagedLevelControl.instance!.SetGameData(vehicles, seconds);
        Test.Open("Game");
        Test.Run(0.6);
        Test.RunUntil(() => !Manager.busMoving, 5, "The vehicle in play");
        return this;
    }

    public Finger Play(LevelDesign design)
    {
        LevelManager.instance!.Add(design);
        return Play(design.ID);
    }

    /// <summary>Returns the position of a cell on the screen, which is also that of a seat anchored there.</summary>
    public Vector2 PointOf(int cell) => Camera.ToCanvas(Panel.Owner.ToWorld(SeatPanel.OnFloor(Board.Vehicle.Centre(cell))));

    /// <summary>Drags the seat that is anchored on one cell to another cell, along free cells.</summary>
    public void Move(int from, int to)
    {
        Listen();
        var path = Board.FindDragPath(Board.SeatAt(from), to);
        Test.Press(PointOf(from));
        foreach (var cell in path)
            Test.MoveTo(PointOf(cell), 0.12);
        // The seat trails behind the finger and has to catch up.
        Test.Run(0.25);
        Test.Release();
    }

    /// <summary>Plays a solution such as "4>7 12>3" and waits after each drop until nobody walks any more.</summary>
    public void Solve(string moves)
    {
        Rest();
        foreach (var move in moves.Split((char[]?)null, StringSplitOptions.RemoveEmptyEntries))
        {
            var cells = move.Split('>');
            Move(int.Parse(cells[0]), int.Parse(cells[1]));
            Rest();
        }
    }

    /// <summary>Plays a level of the content folder with the solution that is stored beside its design.</summary>
    public void Solve(int level) => Solve(Test.World.Content.ReadText($"Levels/{level}", ".moves")!.Trim());

    /// <summary>
    /// Waits until nothing moves on the board, the vehicle is full or the time is up. Closes explanations that open meanwhile.
    /// </summary>
    public void Rest()
    {
        Test.RunUntil(() => Board.IsAtRest || Manager.gameEnd || IsTaught, 30, "Rest");
        if (!IsTaught)
            return;
        Listen();
        Rest();
    }

    /// <summary>Closes an open explanation, for example of a new booster, without trying the booster.</summary>
    public void Listen()
    {
        while (IsTaught)
        {
            Test.Run(0.6);
            Test.Tap("Got it!");
            Test.Run(0.6);
            if (TutorialPanel.IsPlaying)
                Test.Tap(new Vector2(0, 700));
            Test.Run(0.4);
        }
    }

    static bool IsTaught => Ui.TopPage?.Body.Child("Got it!") != null;

    public void Dispose() => Test.Dispose();
}
