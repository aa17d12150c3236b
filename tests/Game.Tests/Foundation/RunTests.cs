/*
 * Checks when delayed and repeated actions run, and how they finish or are aborted. Each test
 * passes Call to a Run, lets the time or the frames of the world pass, and compares the counter
 * with the state of the Run.
 */
using CoachHop.Engine;
using CoachHop.Game.Foundation;

namespace CoachHop.Game.Tests.Foundation;

public sealed class RunTests : IDisposable
{
    readonly TestWorld test = new();
    int calls;

    public void Dispose() => test.Dispose();

    void Call() => calls++;

    [Fact]
    public void A_delayed_action_still_runs_after_its_scene_was_replaced()
    {
        test.World.Scenes.Register("Menu", () => { });
        test.Open("Menu");
        var run = Run.After(0.5, Call);
        // Opening the scene again replaces it while the action is still waiting.
        test.Open("Menu");
        Assert.True(run.IsRunning());
        test.Run(0.6);
        Assert.Equal((1, true, false), (calls, run.Finished(), run.IsRunning()));
    }

    [Fact]
    public void A_delayed_action_that_was_aborted_does_not_run()
    {
        var run = Run.After(0.5, Call);
        test.Run(0.2);
        run.Abort();
        test.Run(1);
        Assert.Equal((0, true, false, false), (calls, run.Aborted(), run.Finished(), run.IsRunning()));
    }

    [Fact]
    public void An_action_that_waits_for_no_frames_runs_immediately()
    {
        Run.AfterFrame(Call, 0);
        Assert.Equal(1, calls);
        Run.AfterFrame(Call, 2);
        test.RunFrame();
        Assert.Equal(1, calls);
        test.RunFrame();
        Assert.Equal(2, calls);
    }

    [Fact]
    public void A_repeated_action_stops_when_its_condition_is_true_and_completes_once()
    {
        var completed = 0;
        var run = Run.EverySecondUntil(() => calls == 2, 1, Call, onComplete: () => completed++);
        // One call before the full interval has passed shows that the first call doesn't wait for
        // it.
        test.Run(0.9);
        Assert.Equal((1, 0), (calls, completed));
        test.Run(5);
        Assert.Equal((2, 1, true), (calls, completed, run.Finished()));

        // The condition is checked before the first call, so the action finishes without running.
        Assert.True(Run.EveryFrameUntil(() => true, Call).Finished());
        Assert.Equal(2, calls);
    }

    [Fact]
    public void A_repeated_action_can_abort_itself()
    {
        // The action refers to its own Run, so the variable must exist before the Run is created.
        Run run = null!;
        run = Run.EverySecond(0.1, 0.1, () =>
        {
            Call();
            if (calls == 3)
                run.Abort();
        });
        test.Run(2);
        Assert.Equal(3, calls);
    }
}
