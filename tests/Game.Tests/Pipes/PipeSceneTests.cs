using CoachHop.Art;
using CoachHop.Engine;
using CoachHop.Game.Board;
using CoachHop.Game.Economy;
using CoachHop.Game.Flow;
using CoachHop.Game.Foundation;
using CoachHop.Game.Pipes;
using CoachHop.Game.Play;
using CoachHop.Game.Tests.Flow;

namespace CoachHop.Game.Tests.Pipes;

/// <summary>The lock as the player uses it. Every stage is one tap away from its end.</summary>
public sealed class PipeSceneTests : IDisposable
{
    const string Pipe = "Straight 1,0";

    MenuWorld game = new();

    public PipeSceneTests() => Begin();

    public void Dispose() => game.Dispose();

    TestWorld Test => game.Test;
    static int Coins => (int)IAPController.Instance!.Money;

    /// <summary>What the menu's counter has come to.</summary>
    int CoinsShown => (int)(Test.World.FindAll<Counter>().FirstOrDefault(counter => counter.Owner.Name == "Coins")?.Value ?? 0);

    /// <summary>A player in the menu, on the second day of a run.</summary>
    void Begin(int level = 60)
    {
        game.OpenMenu(level);
        PipeEventTests.SwitchOn();
        game.MoveTo("2026-03-12 12:00");
        PipeEvent.Settle();
    }

    void Enter(int stage = 1)
    {
        if (stage > 1)
            PipeEvent.GoTo(stage - 1);
        Test.Open(PipePage.Scene);
        Test.Run(0.5);
    }

    void WaitFor(string text, double atMost = 14) => Test.RunUntil(() => Test.Reads(text), atMost, $"\"{text}\"");

    /// <summary>Waits in the menu, and puts aside what other events have to say.</summary>
    void InMenu(Func<bool> condition, string what) => Test.RunUntil(() =>
    {
        Ui.ClosePages();
        return game.Scene == "Main" && condition();
    }, 12, what);

    [Theory]
    [InlineData(10)]
    [InlineData(60)]
    [InlineData(144)]
    public void Three_stages_and_a_chest_end_alike_at_every_frame_rate(int frames)
    {
        Test.FrameTime = 1.0 / frames;
        Enter();
        foreach (var next in (string[])["2/15", "3/15"])
        {
            Test.Tap(Pipe);
            WaitFor(next);
            // The doors open over the next stage, and nothing is touched through them.
            Test.Tap(Pipe);
            Test.Run(2.5);
        }
        Test.Tap(Pipe);
        WaitFor("Collect");
        Test.Run(2);
        Test.Tap("Collect");
        WaitFor("4/15");
        Assert.Equal((3, 2, 1150), (PipeEvent.Stage, PipeEvent.Moves, Coins));

        Test.Run(2.5);
        Test.Tap("Home");
        InMenu(() => CoinsShown == 1150, "The coins of the chest");
    }

    [Fact]
    public void A_touch_hurries_the_flood_and_nothing_after_it()
    {
        Enter(stage: 2);
        Test.Tap(Pipe);
        Test.Run(1);
        Test.Tap(new System.Numerics.Vector2(0, -400));
        WaitFor("3/15", atMost: 2.5);
        Assert.Equal(1, Test.World.Clock.Scale);
    }

    [Fact]
    public void The_last_chest_leads_back_to_the_menu()
    {
        Enter(stage: 15);
        Test.Tap(Pipe);
        WaitFor("Collect");
        Test.Run(3);
        Test.Tap("Collect");
        Test.RunUntil(() => game.Scene == "Main", 3, "The menu");
        Test.Run(1);
        Assert.False(Test.Shows("pipes"));
    }

    /// <summary>From the flood to the doors: what is shown has long been stored, and flies in when the player is back.</summary>
    [Theory]
    [InlineData(0.7)]
    [InlineData(2)]
    [InlineData(4.5)]
    [InlineData(6)]
    [InlineData(9)]
    [InlineData(12)]
    public void Killed_while_the_chest_comes_in_the_player_has_it_once(double seconds)
    {
        Enter(stage: 3);
        Test.Tap(Pipe);
        Test.Run(seconds);
        if (Test.Shows("Collect"))
            Test.Tap("Collect");
        using var killed = game;
        game = game.Revive();
        Assert.Equal((3, 4, 1150), (PipeEvent.Stage, PipeEvent.Moves, Coins));
        InMenu(() => CoinsShown == 1150, "The coins of the chest");
    }

    [Fact]
    public void Without_moves_a_tap_says_how_to_get_more()
    {
        PipeEvent.AddMoves(-5);
        Enter();
        Test.Tap(Pipe);
        Test.Run(1);
        Assert.True(Test.Reads("No moves left!"));
        Assert.Equal(0, PipeEvent.Stage);
        Test.Run(3);
        Assert.False(Test.Reads("No moves left!"));
    }

    [Fact]
    public void When_the_time_is_up_the_player_reads_it_and_leaves_but_sees_a_solved_stage_to_its_end()
    {
        Enter();
        game.MoveTo("2026-03-16 11:00");
        WaitFor("Time's up!", atMost: 1);
        Test.Run(1);
        Test.Tap("OK");
        Test.RunUntil(() => game.Scene == "Main", 2, "The menu");

        game.MoveTo("2026-03-12 12:00");
        PipeEvent.BeginAnew();
        Enter(stage: 3);
        Test.Tap(Pipe);
        Test.Run(1);
        game.MoveTo("2026-03-16 11:00");
        WaitFor("Collect");
        Test.Run(3);
        Test.Tap("Collect");
        Test.RunUntil(() => game.Scene == "Main", 3, "The menu");
    }

    [Theory]
    [InlineData(54, false)]
    [InlineData(55, true)]
    public void From_level_55_on_a_sign_in_the_menu_explains_the_way(int level, bool isShown)
    {
        game.Dispose();
        game = new();
        game.Stored.SetInt("LEVEL", level);
        Lessons.LearnAll();
        game.Stored.SetFlag("FlowControlTutorial", false);
        Begin();
        Test.Open("Main");
        Assert.Equal(isShown, Test.Shows("pipes"));
        if (!isShown)
            return;
        InMenu(() => TutorialPanel.IsPlaying, "The lesson");
        Test.Run(0.5);
        Test.Tap("pipes");
        Test.RunUntil(() => game.Scene == PipePage.Scene, 1, "The lock");
        Assert.True(game.Stored.GetFlag("FlowControlTutorial"));
    }

    [Fact]
    public void A_won_level_names_the_moves_that_it_has_earned()
    {
        StagedLevelControl.instance!.SetGameData([1], 600);
        Test.Open("Game");
        Test.Run(1);
        Manager.instance!.gameEnd = true;
        GameManager.instance!.CheckEndGame();
        WaitFor("+2", atMost: 3);
        Assert.Equal((7, 3), (PipeEvent.Moves, PipeEvent.Multiplier));
    }
}
