using CoachHop.Engine;
using CoachHop.Game.Economy;
using CoachHop.Game.Events;
using CoachHop.Game.Foundation;
using CoachHop.Game.Pipes;
using CoachHop.Game.PublisherSdk;
using CoachHop.Game.Tests.Flow;

namespace CoachHop.Game.Tests.Pipes;

/// <summary>
/// Checks the event of the pipe game. An event run begins every second Wednesday at 11:00 UTC and lasts five days; the first one began on
/// 12 March 2025. In these tests, one turn solves each stage.
/// </summary>
public sealed class PipeEventTests : IDisposable
{
    MenuWorld game = new();
    readonly List<string> reports = [];

    public PipeEventTests()
    {
        game.OpenMenu(level: 60);
        SwitchOn();
        EventSink.Current.Sent += it => reports.Add(it.Name);
    }

    public void Dispose() => game.Dispose();

    internal static void SwitchOn(string calendar = """{"isActive":true}""", string settings = """{"isActive":true,"startLevel":55}""")
    {
        RemoteConfig.GetInstance().Set("FlowControlSettings", calendar);
        RemoteConfig.GetInstance().Set(MiniGameRemoteSettings.Setting, settings);
        Assets.PipeLevels.levelData = [PipeSketch.Read(0, "B>│ b<")];
        Assets.PipeStages.flowControlFunnel = [.. Enumerable.Range(0, 15).Select(stage => new FlowControlFunnelData { stage = stage })];
    }

    string VisitMenu(string moment)
    {
        game.MoveTo(moment);
        PipeEvent.Settle();
        return PipeEvent.IsRunning ? $"{PipeEvent.TimeLeft.TotalHours:F0} h" : "closed";
    }

    static PipeVisit Solve()
    {
        var visit = PipeVisit.Begin()!;
        Assert.True(visit.Turn(1));
        visit.Advance(1);
        return visit;
    }

    int Reports(string name) => reports.Count(it => it == "flowcontrol_" + name);

    /// <summary>
    /// The player visits the menu before, during and after two event runs. At one visit during the second run, the clock is two years
    /// ahead.
    /// </summary>
    [Theory]
    [InlineData(-8)]
    [InlineData(0)]
    [InlineData(3)]
    public void Event_runs_begin_and_end_at_the_same_moment_in_every_time_zone(int zone)
    {
        game.Test.World.Clock.Zone = TimeZoneInfo.CreateCustomTimeZone("here", TimeSpan.FromHours(zone), null, null);

        Assert.Equal(
            ["closed", "120 h", "119 h", "1 h", "closed", "closed", "120 h", "72 h", "72 h", "closed"],
            new[]
            {
                "2025-03-12 10:59", "2025-03-12 11:00", "2025-03-12 12:00", "2025-03-17 10:00", "2025-03-17 11:00", "2025-03-26 10:59",
                "2025-03-26 11:00", "2027-03-12 11:00", "2025-03-28 11:00", "2025-04-01 12:00"
            }.Select(VisitMenu));
        Assert.Equal((4, 4), (Reports("started"), Reports("finished")));
    }

    /// <summary>
    /// An event run begins with 5 moves, plus those that the player got before it. Wins in a row pay 2, 3, 5 and 5 moves. After a loss, the
    /// next win pays 2 again.
    /// </summary>
    [Fact]
    public void Pipe_moves_add_up_during_an_event_run_and_are_reset_after_it()
    {
        RemoteConfig.GetInstance().Set("WaterConnectRewards", $$"""
            {"rewards":[{{string.Join(',', Enumerable.Repeat("""{"rewards":[{"itemID":8,"itemCount":10},{"itemID":4,"itemCount":50}]}""", 5))}}]}
            """);
        PipeEvent.OnLevelWon();
        PipeEvent.AddMoves(7);
        VisitMenu("2025-03-12 12:00");
        Assert.Equal(12, PipeEvent.MovesLeft);
        for (var wins = 0; wins < 4; wins++)
            PipeEvent.OnLevelWon();
        PipeEvent.OnLevelLost();
        PipeEvent.OnLevelWon();
        Assert.Equal(12 + 2 + 3 + 5 + 5 + 2, PipeEvent.MovesLeft);

        var visits = Enumerable.Range(0, 3).Select(_ => Solve()).ToList();
        Assert.Equal((29 - 3 + 10, 3, 1050), (PipeEvent.MovesLeft, PipeEvent.Stage, (int)IAPController.Instance!.Money));
        Assert.Equal([null, null, 0], visits.Select(visit => visit.Chest?.Number));

        game.MoveTo("2025-03-17 10:59");
        Assert.Equal((3, true), (PipeEvent.NextMoves, PipeEvent.IsAtStake));
        game.MoveTo("2025-03-17 11:00");
        Assert.Equal((0, false), (PipeEvent.NextMoves, PipeEvent.IsAtStake));

        // The first visit to the menu after the event run resets the moves and the stage, and later visits don't. Moves that the player
        // gets in between are kept for the next event run.
        VisitMenu("2025-03-20 12:00");
        PipeEvent.AddMoves(4);
        PipeEvent.OnLevelWon();
        VisitMenu("2025-03-21 12:00");
        VisitMenu("2025-03-26 12:00");
        Assert.Equal((9, 0), (PipeEvent.MovesLeft, PipeEvent.Stage));
    }

    [Fact]
    public void Solving_all_stages_finishes_the_event_run_once()
    {
        VisitMenu("2025-03-12 12:00");
        PipeEvent.AddMoves(20);
        for (var stage = 0; stage < 15; stage++)
            Assert.Equal(stage < 14, Solve().HasNext);

        Assert.Null(PipeVisit.Begin());
        Assert.Equal((0, 1, 5), (PipeEvent.NextMoves, Reports("finished"), Reports("chest_earned")));
        Assert.Equal("closed", VisitMenu("2025-03-13 12:00"));
        Assert.Equal("48 h", VisitMenu("2025-03-29 11:00"));
        Assert.Equal((2, 1), (Reports("started"), Reports("finished")));
    }

    /// <summary>
    /// Prizes of other events can bring moves at any time, even when the event run is over but no menu has been opened since.
    /// </summary>
    [Theory]
    [InlineData("2025-03-12 12:00", 3, false)]
    [InlineData("2025-03-12 12:00", 15, true)]
    [InlineData("2025-03-17 11:00", 0, true)]
    public void A_page_says_when_new_moves_are_kept_for_the_next_event_run(string moment, int stage, bool areKept)
    {
        VisitMenu("2025-03-12 12:00");
        PipeEvent.GoTo(stage);
        game.MoveTo(moment);
        var prize = new AnimationElement { flowControlTurn = 7 };
        Rewards.Grant(prize, "Test");
        RewardPage.Open(prize);
        Assert.Equal(areKept, game.Test.ShowsText("Your pipe moves are kept until the water runs again."));
        VisitMenu("2025-03-26 12:00");
        Assert.Equal(areKept ? 12 : 5, PipeEvent.MovesLeft);
    }

    /// <param name="again">The time at which the event is switched on again: in the same event run, or in the next.</param>
    [Theory]
    [InlineData("2025-03-13 12:00")]
    [InlineData("2025-03-26 12:00")]
    public void Moves_given_while_the_event_is_switched_off_can_be_used_when_it_is_on_again(string again)
    {
        VisitMenu("2025-03-12 12:00");
        SwitchOn("""{"isActive":false}""");
        var prize = new AnimationElement { flowControlTurn = 7 };
        Rewards.Grant(prize, "Test");
        RewardPage.Open(prize);
        Assert.True(game.Test.ShowsText("Your pipe moves are kept until the water runs again."));
        SwitchOn();
        VisitMenu(again);
        Assert.Equal(12, PipeEvent.MovesLeft);
    }

    /// <summary>The game is killed after a different number of frames each time. A frame lasts a tenth of a second.</summary>
    [Theory]
    [InlineData(3)]
    [InlineData(15)]
    public void A_solved_stage_and_its_chest_count_once_even_if_the_game_is_killed(int stage)
    {
        game.Dispose();
        foreach (var frames in (int[])[0, 1, 3, 4, 8])
        {
            using var before = game = new();
            game.OpenMenu(level: 60);
            SwitchOn();
            VisitMenu("2025-03-12 12:00");
            PipeEvent.GoTo(stage - 1);
            var chest = PipeEvent.Chests[stage / 3 - 1].Contents.money;
            var visit = PipeVisit.Begin()!;
            visit.Turn(1);
            for (var i = 0; i < frames; i++)
                visit.Advance(0.1);

            using var after = game.RestartAfterKill();
            SwitchOn();
            PipeEvent.Settle();
            if (PipeEvent.Stage < stage)
                PipeVisit.Begin()!.Advance(0.1);
            Assert.Equal((stage, 4, 1000 + chest), (PipeEvent.Stage, PipeEvent.MovesLeft, (int)IAPController.Instance!.Money));
            Assert.Equal(stage < 15, PipeVisit.Begin() != null);
        }
    }

    [Fact]
    public void An_unfinished_stage_stays_as_it_was_until_the_next_event_run_begins()
    {
        VisitMenu("2025-03-12 12:00");
        Assert.True(PipeVisit.Begin()!.Turn(0));
        Assert.Equal(2, PipeVisit.Begin()!.Board[0].Facing);

        // The settings now choose another level for each stage, but the player first finishes the one that was begun.
        Assets.PipeLevels.levelData.Add(PipeSketch.Read(1, "B>│ b<"));
        Assets.PipeStages.flowControlFunnel.ForEach(it => it.id = 1);
        Assert.Equal(2, PipeVisit.Begin()!.Board[0].Facing);
        VisitMenu("2025-03-26 12:00");
        Assert.Equal(1, PipeVisit.Begin()!.Board[0].Facing);
    }

    [Fact]
    public void An_event_run_continues_on_another_computer()
    {
        VisitMenu("2025-03-12 12:00");
        Solve();
        var copy = ObjectJson.Write(new PlayerSaveData());

        using var other = new MenuWorld();
        other.Stored.SetInt("STORAGE_VERSION", 8);
        other.Stored.SetString("HADRIX_STORAGE_LOCAL", copy);
        other.MoveTo("2025-03-13 12:00");
        other.Test.Open("Launch");
        other.Test.Run(5);
        SwitchOn();
        PipeEvent.Settle();
        Assert.Equal((true, 1, 4), (PipeEvent.IsRunning, PipeEvent.Stage, PipeEvent.MovesLeft));
    }

    [Fact]
    public void A_player_without_moves_can_open_a_stage_but_cannot_turn_its_pipes()
    {
        VisitMenu("2025-03-12 12:00");
        PipeEvent.AddMoves(-5);
        var visit = PipeVisit.Begin()!;
        Assert.False(visit.Turn(1));
        PipeEvent.AddMoves(1);
        Assert.True(visit.Turn(1));
        visit.Advance(0.5);
        Assert.Equal((true, 0), (visit.IsSolved, visit.MovesLeft));
    }

    /// <summary>
    /// The captain's second missions of each week begin on Thursday at 7:00 UTC. By then, the player has already solved a stage.
    /// </summary>
    [Fact]
    public void The_captains_missions_count_all_stages_of_the_event_run()
    {
        game.MoveTo("2026-03-11 12:00");
        PipeEvent.Settle();
        CaptainMission.Settle();
        Solve();
        game.MoveTo("2026-03-12 12:00");
        CaptainMission.Settle();
        Assert.Equal([1, 1, 1], Done());
        Solve();
        Solve();
        Assert.Equal([1, 3, 3], Done());

        static IEnumerable<int> Done() => CaptainMission.Missions.Tasks.Where(it => it.ID == MissionID.FlowControlStage).Select(it => it.Progress);
    }

    [Fact]
    public void Other_events_have_pipe_moves_among_their_prizes_during_an_event_run()
    {
        VisitMenu("2025-03-11 12:00");
        Assert.Equal((0, 0), Moves());
        VisitMenu("2025-03-12 12:00");
        var (streak, canoes) = Moves();
        Assert.True(streak >= 10 && canoes >= 5, $"{streak} and {canoes}");

        // If the settings for prizes with pipe moves can't be used, the shipped settings apply.
        foreach (var key in (string[])["WinStreak4BFlowControlOverride", "CanoeClashRewards_FlowControl"])
            RemoteConfig.GetInstance().Set(key, "{}");
        Assert.Equal((streak, canoes), Moves());

        static (int, int) Moves() => (WinStreak.AllChests.Sum(chest => chest.Prizes.flowControlTurn), CanoeClash.Chests.Sum(chest => chest.flowControlTurn));
    }

    [Fact]
    public void The_older_menu_sign_for_the_pipe_game_has_one_value_for_multiplier_and_currency()
    {
        var sign = new SceneObject("Sign").Add<ConnectPipesMain>();
        var heard = 0;
        sign.OnMultiplierUpdate += () => heard++;
        Assert.Equal((2, 2), (sign.Multiplier, sign.Currency));
        sign.Currency = 7;
        Assert.Equal((7, 2), (sign.Multiplier, heard));
    }

    [Theory]
    [InlineData("", "", false)]
    [InlineData("{}", "{}", false)]
    [InlineData("""{"isActive":true,"waitWeek":0}""", """{"isActive":true,"startLevel":1}""", true)] // The shipped settings apply.
    [InlineData("""{"isActive":true,"initialDateMonth":0}""", """{"isActive":true,"maxLevel":0}""", true)]
    [InlineData("""{"isActive":true}""", """{"isActive":true,"maxLevel":99,"startLevel":1}""", true)]
    [InlineData("""{"isActive":true}""", """{"isActive":true}""", false)] // Without a start level in the settings, level 100 applies.
    public void Unsuitable_settings_do_not_break_the_pipe_event(string calendar, string settings, bool isOpen)
    {
        SwitchOn(calendar, settings);
        Assert.Equal(isOpen ? "119 h" : "closed", VisitMenu("2025-03-12 12:00"));
        Assert.InRange(PipeEvent.StageCount, 1, 15);
    }
}
