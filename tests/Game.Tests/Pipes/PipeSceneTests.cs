/*
 * Runs the pipe scene and the menu around it in simulated time, with taps on named objects and
 * waits for texts or scenes. The constructor calls Begin, so each test starts in the menu during
 * an event run, and Enter then opens the scene at a chosen stage. The tests share the field game,
 * which two of them replace with another world. The expected numbers build on 5 moves and 1000
 * coins at the start.
 */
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

/// <summary>Plays stages of the pipe game in their scene, a canal lock. In these tests, one tap solves each stage.</summary>
public sealed class PipeSceneTests : IDisposable
{
    const string Pipe = "Straight 1,0";

    MenuWorld game = new();

    public PipeSceneTests() => Begin();

    public void Dispose() => game.Dispose();

    TestWorld Test => game.Test;
    static int Coins => (int)IAPController.Instance!.Money;

    /// <summary>The coins that the menu's counter shows at the moment, or 0 if there is no counter.</summary>
    int CoinsShown => (int)(Test.World.FindAll<Counter>().FirstOrDefault(counter => counter.Owner.Name == "Coins")?.Value ?? 0);

    /// <summary>Opens the menu on the second day of an event run.</summary>
    void Begin(int level = 60)
    {
        game.OpenMenu(level);
        PipeEventTests.SwitchOn();
        game.MoveTo("2026-03-12 12:00");
        PipeEvent.Settle();
    }

    /// <summary>
    /// Stages count from 1 here, as on the screen, but from 0 in PipeEvent: stage 3 becomes
    /// GoTo(2).
    /// </summary>
    void Enter(int stage = 1)
    {
        if (stage > 1)
            PipeEvent.GoTo(stage - 1);
        Test.Open(PipePage.SceneName);
        Test.Run(0.5);
    }

    void WaitFor(string text, double atMost = 14) => Test.RunUntil(() => Test.ShowsText(text), atMost, $"\"{text}\"");

    /// <summary>Waits in the menu until the condition is true, and closes all pages that open meanwhile.</summary>
    void InMenu(Func<bool> condition, string what) => Test.RunUntil(() =>
    {
        // Runs again at each check, because a page may open at any time during the wait.
        Ui.ClosePages();
        return game.Scene == "Main" && condition();
    }, 12, what);

    [Theory]
    [InlineData(10)]
    [InlineData(60)]
    [InlineData(144)]
    public void Three_stages_and_their_chest_have_the_same_result_at_different_frame_rates(int frames)
    {
        Test.FrameTime = 1.0 / frames;
        Enter();
        foreach (var next in (string[])["2/15", "3/15"])
        {
            Test.Tap(Pipe);
            WaitFor(next);
            // The doors in front of the next stage are still opening, so this tap reaches no pipe.
            Test.Tap(Pipe);
            Test.Run(2.5);
        }
        Test.Tap(Pipe);
        WaitFor("Collect");
        Test.Run(2);
        Test.Tap("Collect");
        WaitFor("4/15");
        // Three solving taps leave 5 - 3 = 2 moves, so the taps on the closed doors have cost
        // nothing. The chest adds 150 coins to the 1000.
        Assert.Equal((3, 2, 1150), (PipeEvent.Stage, PipeEvent.MovesLeft, Coins));

        Test.Run(2.5);
        Test.Tap("Home");
        InMenu(() => CoinsShown == 1150, "The coins of the chest");
    }

    [Fact]
    public void A_touch_speeds_up_the_water_of_a_solved_stage_but_not_the_next_stage()
    {
        Enter(stage: 2);
        Test.Tap(Pipe);
        Test.Run(1);
        Test.Tap(new System.Numerics.Vector2(0, -400));
        // The limit is far below the usual 14 seconds, so that the wait fails if the touch doesn't
        // speed up the water.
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

    /// <summary>
    /// The game is killed at different moments after the last turn. The contents of the chest are stored by then, and fly to the counter
    /// when the player is back.
    /// </summary>
    [Theory]
    [InlineData(0.7)]
    [InlineData(2)]
    [InlineData(4.5)]
    [InlineData(6)]
    [InlineData(9)]
    [InlineData(12)]
    public void The_player_gets_a_chest_once_even_if_the_game_is_killed_while_it_arrives(double seconds)
    {
        Enter(stage: 3);
        Test.Tap(Pipe);
        Test.Run(seconds);
        // At the later moments the button may be there already. The kill then follows the tap at
        // once, before any more time passes.
        if (Test.Shows("Collect"))
            Test.Tap("Collect");
        // The field gets the restarted world in the next line, so Dispose no longer reaches the
        // old one. This variable disposes of it when the test ends.
        using var killed = game;
        game = game.RestartAfterKill();
        // Checked before the new world runs on: one tap has cost 1 of 5 moves, and the 150 coins
        // are already stored, though the counter may not show them yet.
        Assert.Equal((3, 4, 1150), (PipeEvent.Stage, PipeEvent.MovesLeft, Coins));
        InMenu(() => CoinsShown == 1150, "The coins of the chest");
    }

    [Fact]
    public void A_tap_on_a_pipe_without_moves_left_shows_a_hint_for_a_while()
    {
        PipeEvent.AddMoves(-5);
        Enter();
        Test.Tap(Pipe);
        Test.Run(1);
        Assert.True(Test.ShowsText("No moves left!"));
        // The same tap would solve the stage if there were moves left.
        Assert.Equal(0, PipeEvent.Stage);
        Test.Run(3);
        Assert.False(Test.ShowsText("No moves left!"));
    }

    [Fact]
    public void The_end_of_an_event_run_closes_an_open_stage_but_not_a_solved_one()
    {
        Enter();
        game.MoveTo("2026-03-16 11:00");
        WaitFor("Time's up!", atMost: 1);
        Test.Run(1);
        Test.Tap("OK");
        Test.RunUntil(() => game.Scene == "Main", 2, "The menu");

        // The clock goes back into the event run, and the event starts afresh, because the first
        // half of the test has ended the run.
        game.MoveTo("2026-03-12 12:00");
        PipeEvent.BeginAnew();
        Enter(stage: 3);
        Test.Tap(Pipe);
        Test.Run(1);
        // The water is already on its way to the fountain when the run ends, so the chest must
        // still arrive.
        game.MoveTo("2026-03-16 11:00");
        WaitFor("Collect");
        Test.Run(3);
        Test.Tap("Collect");
        Test.RunUntil(() => game.Scene == "Main", 3, "The menu");
    }

    [Theory]
    [InlineData(54, false)]
    [InlineData(55, true)]
    public void The_menu_has_a_sign_and_a_lesson_for_the_pipe_game_from_level_55_on(int level, bool isShown)
    {
        // The constructor has already opened a menu at level 60. A new world is needed to store
        // another level before the menu opens.
        game.Dispose();
        game = new();
        game.Stored.SetInt("LEVEL", level);
        Lessons.SkipAll();
        // Comes after SkipAll, so that this lesson alone is still to be played.
        game.Stored.SetFlag("FlowControlTutorial", false);
        Begin();
        // Begin opens the menu before it switches the event on, so the menu is opened once more to
        // show the sign.
        Test.Open("Main");
        Assert.Equal(isShown, Test.Shows("pipes"));
        if (!isShown)
            return;
        InMenu(() => TutorialPanel.IsPlaying, "The lesson");
        Test.Run(0.5);
        Test.Tap("pipes");
        Test.RunUntil(() => game.Scene == PipePage.SceneName, 1, "The lock");
        Assert.True(game.Stored.GetFlag("FlowControlTutorial"));
    }

    [Fact]
    public void The_win_page_shows_the_pipe_moves_that_the_level_has_earned()
    {
        StagedLevelControl.instance!.SetGameData([1], 600);
        Test.Open("Game");
        Test.Run(1);
        // Ends the level without playing it. The 2 moves it earns raise the 5 at the start to 7.
        Manager.instance!.gameEnd = true;
        GameManager.instance!.CheckEndGame();
        WaitFor("+2", atMost: 3);
        Assert.Equal((7, 3), (PipeEvent.MovesLeft, PipeEvent.Multiplier));
    }
}
