using System.Numerics;
using CoachHop.Art;
using CoachHop.Board;
using CoachHop.Engine;
using CoachHop.Game.Economy;
using CoachHop.Game.Events;
using CoachHop.Game.Flow;
using CoachHop.Game.Foundation;
using CoachHop.Game.Pipes;
using CoachHop.Game.Play;
using CoachHop.Game.PublisherSdk;
using CoachHop.Game.Scenes;
using CoachHop.Game.Social;
using CoachHop.Game.Tests.Flow;
using CoachHop.Game.Tests.PublisherSdk;
using CoachHop.Pipes;
using CoachHop.Services;
using Newtonsoft.Json.Linq;

namespace CoachHop.Game.Tests.Events;

/// <summary>
/// Simulates a player who wins sixteen levels every day, beginning at 9:00, and so meets one event after the other. The player takes all
/// prizes, and closes pages and lessons in the shortest way. Nothing depends on chance, so two players who do the same end up with the
/// same.
/// </summary>
sealed class SteadyPlayer : IDisposable
{
    const int Sittings = 2, Levels = 8, MinutesForLevel = 14;

    /// <summary>
    /// If nothing new opens in the menu for this many seconds, nothing more is expected. New tickets, for example, take a few seconds to
    /// fly in.
    /// </summary>
    const int Calm = 6;

    static readonly DateTime firstMorning = new(2026, 3, 2, 9, 0, 0, DateTimeKind.Utc);

    /// <summary>
    /// The folder with the settings of the services. In these settings, rivals win nothing in contests. Otherwise, a few seconds could
    /// decide the player's place, and two players who do the same would get different prizes.
    /// </summary>
    static readonly string Services = WithoutRivals();

    readonly HashSet<string> closed = [];
    readonly Files files = new();
    readonly Storage storage = new();
    TestWorld? test;
    Preferences stored = new();
    List<KeyValuePair<string, object>> morning = [], lastMorning = [];
    DateTime now;

    public SteadyPlayer()
    {
        stored.SetInt("LEVEL", 16);
        stored.SetFloat("Player_Money", 1000);
    }

    /// <summary>The player's level at the beginning of the first day. It's 16 unless a test sets it.</summary>
    public int Level
    {
        init
        {
            stored.SetInt("LEVEL", value);
            stored.SetInt("NEW_LEVEL", value);
        }
    }

    /// <summary>Whether the game is killed when a page opens by itself, once a day for each page.</summary>
    public bool IsKilled { get; init; }

    /// <summary>Whether the file with the progress is lost twice a day, after every eight levels.</summary>
    public bool LosesProgress { get; init; }

    /// <summary>
    /// Whether the lost file with the progress is replaced by that of the previous morning, as if it came from another computer.
    /// </summary>
    public bool HasOldFile { get; init; }

    /// <summary>Keys whose values were lost with the file and didn't come back.</summary>
    public SortedSet<string> Missing { get; } = new(StringComparer.Ordinal);

    /// <summary>A value that replaces every remote setting.</summary>
    public string? Junk
    {
        init
        {
            var keys = new Content().ReadFolder("remote").SelectMany(file => JObject.Parse(file.Text).Properties())
                .Select(setting => setting.Name).ToArray();
            var config = new { tag = "", data = new { keys, values = keys.Select(_ => value) } };
            files.WriteText(RemoteConfig.CacheFile, JObject.FromObject(config).ToString());
        }
    }

    /// <summary>The player's boosters and coins, as a text.</summary>
    public string Fortune => string.Join(' ', ((int[])[Booster.Area, Booster.Jump, Booster.Freeze, Booster.Brush])
        .Select(slot => stored.GetInt($"Booster_Free_{slot}")).Append((int)stored.GetFloat("Player_Money")));

    public static int Coins => (int)IAPController.Instance!.Money;

    /// <summary>The states of most events and the hours that they have left, as a text.</summary>
    public string Calendar => string.Join('\n', new (string What, TimeSpan Left)[]
        {
            ("streak", WinStreak.TimeLeft), ($"race {Race.State}", Race.WaitTimeLeft),
            ($"turbulence {Turbulence.State}", Turbulence.WaitTimeLeft),
            ($"canoe {CanoeClash.State}", CanoeClash.TimeLeft),
            ($"pipes {PipeEvent.IsRunning}", PipeEvent.TimeLeft), ($"captain {CaptainMission.IsOn}", CaptainMission.TimeLeft), ($"quest {DynamicQuest.IsRunning}", DynamicQuest.TimeLeft),
            ("week", Contests.Week.TimeLeft), ("cup", Contests.Cup.TimeLeft), ("pass", BattlePass.TimeLeft), ("ladder", Ladder.TimeLeft), ("wheel", SpinWheel.WaitTimeLeft(WheelType.Daily)),
            // The player's first turn decides when the treasure wheel is filled again, so the hours until then can differ. They are left
            // out here.
            ($"treasures {SpinWheel.WaitTimeLeft(WheelType.Bundle).TotalDays < 3}", default),
        }
        .Select(it => $"{it.What}: {Math.Max(0, it.Left.TotalHours):F0}"));

    /// <param name="day">The day that the computer's clock shows. 0 is the first day.</param>
    public void Begin(int day)
    {
        now = firstMorning.AddDays(day);
        lastMorning = morning;
        morning = [.. stored.All];
        closed.Clear();
        Start();
        Read();
    }

    public void Play(bool takesPrizes = true)
    {
        for (var sitting = 0; sitting < Sittings; sitting++)
        {
            if (takesPrizes)
                TakePrizes();
            for (var level = 0; level < Levels; level++)
                Win();
            test!.Open("Main");
            Read();
            if (LosesProgress)
                Lose();
        }
        if (takesPrizes)
            TakePrizes();
    }

    public void Dispose()
    {
        test?.Dispose();
        storage.Dispose();
    }

    /// <summary>Starts the game with the values that the last run has stored.</summary>
    void Start()
    {
        test?.Dispose();
        stored = MenuWorld.Fill(new(), stored.All);
        test = new(stored, files: files) { FrameTime = 0.05, StartTime = now };
        test.World.Random = new Mean();
        AllScenes.Register(test.World);
        TestServices.Connect(test, storage, content: Services);
        test.Open("Launch");
        test.RunUntil(() => test.World.Scenes.Active.Name == "Main" && !LoadingControl.instance!.IsActiveInTree, atMost: 5, "The menu");
    }

    /// <summary>Loses the file with the progress, and starts the game again. The game then loads the copy that the services have.</summary>
    void Lose()
    {
        test!.World.Quit();
        var before = stored.All.Where(it => $"{it.Value}".Trim('0') != "").Select(it => it.Key).ToList();
        stored = MenuWorld.Fill(new(), HasOldFile ? lastMorning : []);
        now = now.AddMinutes(1);
        Start();
        Read();
        Missing.UnionWith(before.Where(key => !stored.HasKey(key)));
    }

    /// <summary>Closes everything that opens by itself, until the menu can be touched and nothing more opens.</summary>
    void Read()
    {
        var quiet = 0;
        for (var seconds = 0; quiet < Calm; seconds++)
        {
            Assert.True(seconds < 120, $"The menu can't be touched. It shows {Ui.TopPage?.Owner.Name ?? "no page"}.");
            test!.Run(1);
            quiet = AllScenes.CanBeTouched && !Ui.IsAnyPageOpen && !TutorialPanel.IsPlaying ? quiet + 1 : 0;
            if (Ui.TopPage is { } page && IsKilled && closed.Add(page.Owner.Name))
                Start();
            else if (TutorialPanel.IsPlaying)
                test.Tap(new Vector2(0, -700));
            else if (Ui.IsAnyPageOpen)
            {
                test.Hit(Key.Escape);
                test.Hit(Key.Enter);
            }
            else if (MenuTabs.instance is { Current: MenuTab.Leaderboard } && Array.Find(["Open", "Continue"], test.Shows) is { } end)
            {
                // A contest has ended, and the player can't leave this tab before reading the result.
                test.Tap(end);
                quiet = 0;
            }
            else if (test.World.Scenes.Active.Name == CanoePage.SceneName
                && Array.Find(["Open the chest", "Continue"], test.Shows) is { } way)
                test.Tap(way);
        }
    }

    static string WithoutRivals()
    {
        var folder = Directory.CreateTempSubdirectory("services").FullName;
        AppDomain.CurrentDomain.ProcessExit += (_, _) => Directory.Delete(folder, recursive: true);
        foreach (var file in Directory.GetFiles(Path.Combine(Content.DefaultFolder, "services")))
            File.Copy(file, Path.Combine(folder, Path.GetFileName(file)));
        var contests = JArray.Parse(File.ReadAllText(Path.Combine(folder, "Contests.json")));
        foreach (var contest in contests)
            contest["winsADay"] = 0;
        File.WriteAllText(Path.Combine(folder, "Contests.json"), contests.ToString());
        return folder;
    }

    void Win()
    {
        now = now.AddMinutes(MinutesForLevel);
        test!.StartTime = now.AddSeconds(-test.World.Clock.RealTime);
        EventHooks.OnFirstMove();
        if (DynamicQuest.IsOn)
            stored.SetInt("dq_InGameTicket", 12);
        EventHooks.OnLevelWon(LevelDifficulty.Normal);
        LevelSchedule.MoveOn();
    }

    static void TakePrizes()
    {
        if (WinStreak.IsOn)
            WinStreak.OpenAllChests();
        foreach (var mission in CaptainMission.Missions.Tasks)
            CaptainMission.Claim(mission);
        if (BattlePass.HasStages && !BattlePass.IsPremium)
            BattlePass.Unlock("Test");
        for (var stage = 0; stage < BattlePass.StageCount; stage++)
        {
            BattlePass.Claim(stage, isPaid: false);
            BattlePass.Claim(stage, isPaid: true);
        }
        foreach (var contest in (Contest[])[Contests.Cup, Contests.Cruise])
            World.Current.FireAndForget(contest.Claim());
        ChampionsManager.StartMasterLeague();
        foreach (var mission in LeagueMissions.Missions.Tasks)
            LeagueMissions.Claim(mission);
        foreach (var wheel in Enum.GetValues<WheelType>())
            while (SpinWheel.Spin(wheel) != null) { }
        if (Race.State == RaceState.Offered)
            Race.Join();
        if (Turbulence.State == TurbulenceState.Offered)
            Turbulence.Join();
        if (CanoeClash.State == CanoeState.Offered)
            CanoeClash.Join();
        while (SolvePipes()) { }
    }

    /// <summary>Solves a stage of the pipe game, if the player has enough moves for it. Returns whether it's solved.</summary>
    static bool SolvePipes()
    {
        if (PipeVisit.Begin() is not { } visit)
            return false;
        var level = Assets.PipeLevels.levelData[Assets.PipeStages.LevelAt(visit.Stage)!.Value].Turned(visit.Board.Facings());
        var facings = new PipeSolver().Solve(level)!;
        if (PipeSolver.CountTurns(level, facings) > visit.MovesLeft)
            return false;
        foreach (var piece in level.pipes)
            for (var cell = level.Layout.CellAt(piece.position); visit.Board[cell].Openings != piece.type.OpeningsAt(facings[piece.position]); visit.Advance(1))
                Assert.True(visit.Turn(cell));
        visit.Advance(1);
        return visit.IsSolved;
    }

    /// <summary>Returns the middle of the range instead of a random number.</summary>
    sealed class Mean : Random
    {
        public override int Next() => int.MaxValue / 2;
        public override int Next(int maxValue) => maxValue / 2;
        public override int Next(int minValue, int maxValue) => minValue + (maxValue - minValue) / 2;
        public override double NextDouble() => 0.5;
        public override float NextSingle() => 0.5f;
        protected override double Sample() => 0.5;
    }
}
