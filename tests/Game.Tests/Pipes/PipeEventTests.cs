using CoachHop.Engine;
using CoachHop.Game.Economy;
using CoachHop.Game.Events;
using CoachHop.Game.Foundation;
using CoachHop.Game.Pipes;
using CoachHop.Game.PublisherSdk;
using CoachHop.Game.Tests.Flow;

namespace CoachHop.Game.Tests.Pipes;

/// <summary>
/// It runs every second Wednesday from 11:00 UTC for five days, first on 12 March 2025. Every stage here is one turn away from its end.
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
        RemoteConfig.GetInstance().Set(MiniGameRemoteSettings.Key, settings);
        Assets.PipeLevels.levelData = [PipeSketch.Read(0, "B>│ b<")];
        Assets.PipeStages.flowControlFunnel = [.. Enumerable.Range(0, 15).Select(stage => new FlowControlFunnelData { stage = stage })];
    }

    string VisitMenu(string moment)
    {
        game.MoveTo(moment);
        PipeEvent.Settle();
        return PipeEvent.IsRunning ? $"{PipeEvent.Left.TotalHours:F0} h" : "closed";
    }

    static PipeVisit Solve()
    {
        var visit = PipeVisit.Begin()!;
        Assert.True(visit.Turn(1));
        visit.Advance(1);
        return visit;
    }

    int Reports(string name) => reports.Count(it => it == "flowcontrol_" + name);

    /// <summary>One life through two runs and a clock that is wrong for a day.</summary>
    [Theory]
    [InlineData(-8)]
    [InlineData(0)]
    [InlineData(3)]
    public void Runs_open_and_close_at_the_same_moment_everywhere(int zone)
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

    /// <summary>Wins in a row pay 2, 3, 5, 5 moves, a loss begins anew, and a run begins with 5 moves and what came in between.</summary>
    [Fact]
    public void Moves_are_the_sum_of_all_that_came_and_went()
    {
        RemoteConfig.GetInstance().Set("WaterConnectRewards", $$"""
            {"rewards":[{{string.Join(',', Enumerable.Repeat("""{"rewards":[{"itemID":8,"itemCount":10},{"itemID":4,"itemCount":50}]}""", 5))}}]}
            """);
        PipeEvent.Won();
        PipeEvent.AddMoves(7);
        VisitMenu("2025-03-12 12:00");
        Assert.Equal(12, PipeEvent.Moves);
        for (var wins = 0; wins < 4; wins++)
            PipeEvent.Won();
        PipeEvent.Lost();
        PipeEvent.Won();
        Assert.Equal(12 + 2 + 3 + 5 + 5 + 2, PipeEvent.Moves);

        var visits = Enumerable.Range(0, 3).Select(_ => Solve()).ToList();
        Assert.Equal((29 - 3 + 10, 3, 1050), (PipeEvent.Moves, PipeEvent.Stage, (int)IAPController.Instance!.Money));
        Assert.Equal([null, null, 0], visits.Select(visit => visit.Chest?.Number));

        game.MoveTo("2025-03-17 10:59");
        Assert.Equal(3, PipeEvent.NextMoves);
        game.MoveTo("2025-03-17 11:00");
        Assert.Equal(0, PipeEvent.NextMoves);

        // All is reset once, and only then.
        VisitMenu("2025-03-20 12:00");
        PipeEvent.AddMoves(4);
        PipeEvent.Won();
        VisitMenu("2025-03-21 12:00");
        VisitMenu("2025-03-26 12:00");
        Assert.Equal((9, 0), (PipeEvent.Moves, PipeEvent.Stage));
    }

    [Fact]
    public void Whoever_solves_all_stages_has_finished_the_run_once()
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

    /// <summary>Prizes of other events can bring them at any time, also when the run is over and the menu has yet to find that.</summary>
    [Theory]
    [InlineData("2025-03-12 12:00", 3, false)]
    [InlineData("2025-03-12 12:00", 15, true)]
    [InlineData("2025-03-17 11:00", 0, true)]
    public void Moves_that_no_stage_is_left_for_are_kept_and_the_player_reads_it(string moment, int stage, bool areKept)
    {
        VisitMenu("2025-03-12 12:00");
        PipeEvent.GoTo(stage);
        game.MoveTo(moment);
        var prize = new AnimationElement { flowControlTurn = 7 };
        Rewards.Grant(prize, "Test");
        RewardPage.Open(prize);
        Assert.Equal(areKept, game.Test.Reads("Your pipe moves are kept until the water runs again."));
        VisitMenu("2025-03-26 12:00");
        Assert.Equal(areKept ? 12 : 5, PipeEvent.Moves);
    }

    /// <param name="again">When the event is switched on again: in the same run, or in the next.</param>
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
        Assert.True(game.Test.Reads("Your pipe moves are kept until the water runs again."));
        SwitchOn();
        VisitMenu(again);
        Assert.Equal(12, PipeEvent.Moves);
    }

    /// <summary>Frames of a tenth of a second, from the last turn until long after the water has arrived.</summary>
    [Theory]
    [InlineData(3)]
    [InlineData(15)]
    public void Killed_at_any_moment_after_the_last_turn_a_stage_and_its_chest_count_once(int stage)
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

            using var after = game.Revive();
            SwitchOn();
            PipeEvent.Settle();
            if (PipeEvent.Stage < stage)
                PipeVisit.Begin()!.Advance(0.1);
            Assert.Equal((stage, 4, 1000 + chest), (PipeEvent.Stage, PipeEvent.Moves, (int)IAPController.Instance!.Money));
            Assert.Equal(stage < 15, PipeVisit.Begin() != null);
        }
    }

    [Fact]
    public void A_stage_left_half_done_is_found_as_it_was_and_a_later_run_begins_it_anew()
    {
        VisitMenu("2025-03-12 12:00");
        Assert.True(PipeVisit.Begin()!.Turn(0));
        Assert.Equal(2, PipeVisit.Begin()!.Board[0].Facing);

        // Other levels are played by now, but what was begun is finished first.
        Assets.PipeLevels.levelData.Add(PipeSketch.Read(1, "B>│ b<"));
        Assets.PipeStages.flowControlFunnel.ForEach(it => it.id = 1);
        Assert.Equal(2, PipeVisit.Begin()!.Board[0].Facing);
        VisitMenu("2025-03-26 12:00");
        Assert.Equal(1, PipeVisit.Begin()!.Board[0].Facing);
    }

    [Fact]
    public void A_run_goes_on_at_another_computer()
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
        Assert.Equal((true, 1, 4), (PipeEvent.IsRunning, PipeEvent.Stage, PipeEvent.Moves));
    }

    [Fact]
    public void Who_has_no_moves_can_look_but_not_turn()
    {
        VisitMenu("2025-03-12 12:00");
        PipeEvent.AddMoves(-5);
        var visit = PipeVisit.Begin()!;
        Assert.False(visit.Turn(1));
        PipeEvent.AddMoves(1);
        Assert.True(visit.Turn(1));
        visit.Advance(0.5);
        Assert.Equal((true, 0), (visit.IsSolved, visit.Moves));
    }

    /// <summary>The captain's second window begins on Thursday at 7:00 UTC, when a stage is solved already.</summary>
    [Fact]
    public void The_captain_counts_the_stages_of_the_run()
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

        static IEnumerable<int> Done() => CaptainMission.Missions.Tasks.Where(it => it.ID == MissionID.FlowControlStage).Select(it => it.Done);
    }

    [Fact]
    public void Other_events_pay_with_moves_while_a_run_is_open()
    {
        VisitMenu("2025-03-11 12:00");
        Assert.Equal((0, 0), Moves());
        VisitMenu("2025-03-12 12:00");
        var (streak, canoes) = Moves();
        Assert.True(streak >= 10 && canoes >= 5, $"{streak} and {canoes}");

        // The shipped prizes hold instead of texts without sense.
        foreach (var key in (string[])["WinStreak4BFlowControlOverride", "CanoeClashRewards_FlowControl"])
            RemoteConfig.GetInstance().Set(key, "{}");
        Assert.Equal((streak, canoes), Moves());

        static (int, int) Moves() => (WinStreak.Road.Sum(chest => chest.Prizes.flowControlTurn), CanoeClash.Chests.Sum(chest => chest.flowControlTurn));
    }

    [Fact]
    public void The_older_sign_of_the_menu_keeps_factor_and_amount_in_one_place()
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
    [InlineData("""{"isActive":true,"waitWeek":0}""", """{"isActive":true,"startLevel":1}""", true)] // The shipped ones hold.
    [InlineData("""{"isActive":true,"initialDateMonth":0}""", """{"isActive":true,"maxLevel":0}""", true)]
    [InlineData("""{"isActive":true}""", """{"isActive":true,"maxLevel":99,"startLevel":1}""", true)]
    [InlineData("""{"isActive":true}""", """{"isActive":true}""", false)] // Without a word about it, it begins at level 100.
    public void Settings_without_sense_lock_nobody_up(string calendar, string settings, bool isOpen)
    {
        SwitchOn(calendar, settings);
        Assert.Equal(isOpen ? "119 h" : "closed", VisitMenu("2025-03-12 12:00"));
        Assert.InRange(PipeEvent.Stages, 1, 15);
    }
}
