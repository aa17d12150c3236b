/*
 * Solves every stage of the pipe event with taps that PipeSolver works out, and collects the
 * chests on the way. Solve turns the pieces and returns the number of taps, which the test
 * subtracts from its own tally of moves. At the end, this tally and the coins expected from the
 * chests must match what the game holds.
 */
using CoachHop.Engine;
using CoachHop.Game.Economy;
using CoachHop.Game.Foundation;
using CoachHop.Game.Pipes;
using CoachHop.Game.PublisherSdk;
using CoachHop.Game.Tests.Flow;
using CoachHop.Pipes;

namespace CoachHop.Game.Tests.Pipes;

/// <summary>Plays the shipped pipe levels in their scene, from the first tap to the last chest.</summary>
public sealed class PipeRunTests
{
    [Fact]
    public void All_five_chests_can_be_won_by_solving_the_stages_with_the_finger()
    {
        using var game = new MenuWorld();
        game.MoveTo("2026-03-12 12:00");
        game.OpenMenu(level: 60);
        RemoteConfig.GetInstance().Set("FlowControlSettings", """{"isActive":true}""");
        RemoteConfig.GetInstance().Set(MiniGameRemoteSettings.Setting, """{"isActive":true,"startLevel":55}""");
        PipeEvent.Settle();
        PipeEvent.AddMoves(200);
        var coins = 1000 + PipeEvent.Chests.Sum(chest => chest.Contents.money);

        game.Test.Open(PipePage.SceneName);
        var moves = PipeEvent.MovesLeft;
        for (var stage = 0; stage < PipeEvent.StageCount; stage++)
        {
            Assert.Equal(stage, PipeEvent.Stage);
            game.Test.Run(2.5); // Waits until the doors are open.
            moves -= Solve(game.Test, Assets.PipeLevels.levelData[Assets.PipeStages.LevelAt(stage)!.Value]);
            game.Test.RunUntil(() => !game.Test.Shows("Board") || game.Test.Shows("Collect") || game.Test.Shows("Stage"), 14, "The end of a stage");
            if (game.Test.Shows("Collect"))
            {
                game.Test.Run(2);
                game.Test.Tap("Collect");
                // The last chest leads to the menu and the others to a further stage, so either
                // one ends the wait.
                game.Test.RunUntil(() => game.Scene == "Main" || game.Test.Shows("Stage"), 6, "What follows a chest");
            }
            game.Test.Run(1);
        }
        Assert.Equal(("Main", moves, coins), (game.Scene, PipeEvent.MovesLeft, (int)IAPController.Instance!.Money));
    }

    /// <returns>The number of turns in the solution.</returns>
    static int Solve(TestWorld test, PipeLevelData level)
    {
        var facings = new PipeSolver().Solve(level)!;
        var turns = 0;
        // The difference is first wrapped to 0 to 3: from facing 3 to facing 0 it is -3 & 3 = 1
        // tap. The remainder then drops turns that a symmetrical piece doesn't need: with two
        // distinct facings, a difference of 3 also takes 1 tap.
        foreach (var piece in level.pipes)
            for (var left = (facings[piece.position] - piece.desiredDirection & 3) % piece.type.FacingCount(); left > 0; left--, turns++)
            {
                test.Tap($"{piece.type} {piece.position.x},{piece.position.y}");
                test.Run(0.55);
            }
        return turns;
    }
}
