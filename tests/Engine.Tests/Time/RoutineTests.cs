/*
 * Checks when the routines and timers of an actor go on, in which order, and how they end.
 * Starting a routine runs it at once up to its first wait; after that the frames of the test world
 * drive it. The tests write what happens into one story, often with the game time at which it
 * happened, and compare the whole list, so that a missing, extra or misplaced step shows. A frame
 * lasts 0.1 seconds here, longer than many of the waits, so the times in the story are those at
 * which something was due and not those of the frames.
 */
namespace CoachHop.Engine.Tests;

public sealed class RoutineTests : IDisposable
{
    /// <summary>
    /// Initialisers run from top to bottom, so the world exists before the host is made, which
    /// isn't told which world it belongs to.
    /// </summary>
    readonly TestWorld test = new() { FrameTime = 0.1 };
    readonly List<string> story = [];
    readonly Actor host = new SceneObject("host").Add<Actor>();

    public void Dispose() => test.Dispose();

    /// <summary>Notes what has happened, and at which game time.</summary>
    void Tell(string what) => story.Add(FormattableString.Invariant($"{what} {test.World.Clock.Time:0.##}"));

    /// <summary>
    /// The smallest useful routine: a single wait, then an entry in the story that shows when it
    /// ended.
    /// </summary>
    IEnumerator<Wait> After(Wait wait, string what)
    {
        yield return wait;
        Tell(what);
    }

    [Fact]
    public void A_routine_runs_to_its_first_wait_or_to_its_end_when_it_is_started()
    {
        var waiting = host.StartRoutine(Steps(true));
        // Without a wait, the routine reaches its end inside StartRoutine and is no longer running
        // when that returns.
        var ended = host.StartRoutine(Steps(false));

        Assert.Equal(["begun", "begun"], story);
        Assert.True(waiting.IsRunning);
        Assert.False(ended.IsRunning);

        IEnumerator<Wait> Steps(bool waits)
        {
            story.Add("begun");
            if (waits)
                yield return Wait.Frame;
        }
    }

    [Fact]
    public void A_wait_for_a_point_in_the_frame_ends_at_that_point()
    {
        // With frames as long as a physics step, the second frame contains exactly one. The first
        // has none, so the wait for physics can only end in the second.
        test.FrameTime = World.PhysicsStep;
        host.EachPhysicsStep = _ => story.Add("physics");
        host.EachFrame = _ => story.Add("frame");
        host.EachLateFrame = _ => story.Add("late");
        test.World.DrawFrame = () => story.Add("drawing");
        host.StartRoutine(Steps());
        test.RunFrame();
        test.RunFrame();

        Assert.Equal(["frame", "-> next", "late", "drawing", "-> end", "physics", "-> step", "frame", "late", "drawing", "-> end"], story);

        IEnumerator<Wait> Steps()
        {
            yield return Wait.Frame;
            story.Add("-> next");
            yield return Wait.EndOfFrame;
            story.Add("-> end");
            yield return Wait.Physics;
            story.Add("-> step");
            yield return Wait.EndOfFrame;
            story.Add("-> end");
            // A wait for the end of the frame that begins at the end of a frame lasts until the
            // next one, and the test runs only two frames.
            yield return Wait.EndOfFrame;
            story.Add("never in this frame");
        }
    }

    [Fact]
    public void Only_game_seconds_follow_the_time_scale_and_conditions_are_tested_once_a_frame()
    {
        var tests = 0;
        // Each frame of 0.1 real seconds now adds 0.05 to game time, which is what the story
        // shows. Two frames pass for "real" (0.1), three for the condition (0.15) and four for
        // "game" (0.2). The condition is not tested when the routine starts, or its third test
        // would come a frame earlier.
        test.World.Clock.Scale = 0.5f;
        host.StartRoutine(After(Wait.Seconds(0.2), "game"));
        host.StartRoutine(After(Wait.RealSeconds(0.2), "real"));
        host.StartRoutine(After(Wait.Until(() => ++tests == 3), "third test"));
        test.Run(1);

        Assert.Equal(["real 0.1", "third test 0.15", "game 0.2"], story);
    }

    [Fact]
    public void Two_routines_can_share_a_wait_and_begin_it_at_different_times()
    {
        // The wait is only a description: each routine counts from when it reached it, so the
        // second ends at 0.3 + 0.5 = 0.8.
        var half = Wait.Seconds(0.5);
        host.StartRoutine(After(half, "first"));
        test.Run(0.3);
        host.StartRoutine(After(half, "second"));
        // Making the owner inactive must not hold up its routines.
        host.Owner.IsActive = false;
        test.Run(1);

        Assert.Equal(["first 0.5", "second 0.8"], story);
    }

    [Fact]
    public void A_chain_of_waits_keeps_its_rhythm_even_at_a_low_frame_rate()
    {
        host.StartRoutine(Beat());
        test.Run(0.2);

        // A wait begins when the one before it was due and not at the next frame, so three beats
        // fall into the first frame of 0.1. If each began with a frame, there would be at most two
        // beats in all.
        Assert.Equal(["beat 0.03", "beat 0.06", "beat 0.09", "beat 0.12", "beat 0.15", "beat 0.18"], story);

        IEnumerator<Wait> Beat()
        {
            while (true)
            {
                yield return Wait.Seconds(0.03);
                Tell("beat");
            }
        }
    }

    [Fact]
    public void Nested_steps_and_waits_for_another_routine_take_no_extra_frame()
    {
        var other = host.StartRoutine(After(Wait.Seconds(0.25), "other"));
        host.StartRoutine(Steps());
        test.Run(1);

        // The empty routine ends within StartRoutine, at time 0, and waiting for one that has
        // already ended takes no time either. The inner wait begins at 0.25, in the middle of a
        // frame, and so ends at 0.35.
        Assert.Equal(["nested 0", "other 0.25", "went on 0.25", "other had ended 0.25", "inner 0.35", "outer 0.35"], story);

        IEnumerator<Wait> Steps()
        {
            yield return Wait.For(Nothing());
            Tell("nested");
            yield return Wait.For(other);
            Tell("went on");
            yield return Wait.For(other);
            Tell("other had ended");
            yield return Wait.For(After(Wait.Seconds(0.1), "inner"));
            Tell("outer");
        }

        static IEnumerator<Wait> Nothing()
        {
            yield break;
        }
    }

    [Fact]
    public void A_routine_may_stop_itself_and_a_failing_one_does_not_stop_the_others()
    {
        // The routine uses this variable only after its first wait. By then StartRoutine has
        // returned and the variable is set.
        Routine stopped = null!;
        stopped = host.StartRoutine(StopsItself());
        var failing = host.StartRoutine(Fails());
        var badCondition = host.StartRoutine(After(Wait.Until(() => throw new InvalidOperationException("no answer")), "never"));
        host.StartRoutine(After(Wait.Seconds(0.2), "healthy"));
        // The errors are announced before the frames in which they occur.
        test.ExpectError("broken");
        test.ExpectError("no answer");
        test.Run(1);

        Assert.Equal(["stopping 0.1", "last words 0.1", "healthy 0.2"], story);
        Assert.False(stopped.IsRunning || failing.IsRunning || badCondition.IsRunning);

        IEnumerator<Wait> StopsItself()
        {
            yield return Wait.Seconds(0.1);
            Tell("stopping");
            // Stop can't interrupt code that is running, so the routine goes on to its next yield,
            // and nothing behind that is run.
            stopped.Stop();
            Tell("last words");
            yield return Wait.Frame;
            Tell("never");
        }

        static IEnumerator<Wait> Fails()
        {
            yield return Wait.Seconds(0.1);
            throw new InvalidOperationException("broken");
        }
    }

    [Theory]
    [InlineData("stopped")]
    [InlineData("stops itself")]
    [InlineData("host destroyed")]
    [InlineData("ends")]
    public void A_routine_runs_its_finally_blocks_however_it_ends(string how)
    {
        Routine routine = null!;
        routine = host.StartRoutine(Outer());
        // One frame ends the first wait, so Inner has written "taken" and is now in its wait of
        // 0.5 seconds, or has stopped itself on the way there. The remaining cases end it from
        // outside, or let it run to its end.
        test.Run(0.1);
        if (how == "stopped")
            routine.Stop();
        if (how == "host destroyed")
            host.Destroy();
        test.Run(1);
        // The inner block must run before the outer one, as it would if these were ordinary calls.
        Assert.Equal(["taken", "given back", "outer given back"], story);

        IEnumerator<Wait> Outer()
        {
            try
            {
                yield return Wait.For(Inner());
            }
            finally
            {
                story.Add("outer given back");
            }
        }

        IEnumerator<Wait> Inner()
        {
            try
            {
                yield return Wait.Frame;
                if (how == "stops itself")
                    routine.Stop();
                story.Add("taken");
                yield return Wait.Seconds(0.5);
            }
            finally
            {
                story.Add("given back");
            }
        }
    }

    [Fact]
    public void Timers_go_on_when_all_routines_are_stopped_and_can_be_cancelled_by_method()
    {
        host.StartRoutine(After(Wait.Seconds(0.1), "routine"));
        host.After(0.2, Ring);
        host.After(0.3, Ring);
        host.After(0.1, Knock);
        host.StopRoutines();
        // Cancel finds timers by the method they call. Each mention of Knock may make a new
        // delegate, so they must be compared by equality and not by reference.
        host.Cancel(Knock);
        Assert.True(host.IsPending(Ring));
        Assert.False(host.IsPending(Knock));
        test.Run(1);
        Assert.Equal(["ring 0.2", "ring 0.3"], story);
        Assert.False(host.IsPending(Ring));

        host.After(0.1, Ring);
        host.StartRoutine(After(Wait.Seconds(0.1), "routine"));
        host.Destroy();
        test.Run(1);
        // Destroying the host drops its timers as well as its routines, so the story keeps the two
        // rings from before.
        Assert.Equal(2, story.Count);

        void Ring() => Tell("ring");
        void Knock() => Tell("knock");
    }

    [Fact]
    public void Stopping_all_routines_also_ends_one_that_waits_for_another()
    {
        var other = host.StartRoutine(After(Wait.Seconds(1), "other"));
        host.StartRoutine(After(Wait.For(other), "follower"));
        // The follower waits for a routine that is being stopped here too. That must not count as
        // the end of its wait, or it would still write its entry.
        host.StopRoutines();
        test.Run(2);
        Assert.Empty(story);
    }

    [Fact]
    public void Timers_tweens_and_routines_that_are_due_happen_in_the_order_of_their_times()
    {
        Tween.Call(0.04, () => Tell("call"));
        host.After(0.05, () => Tell("timer"));
        Tween.Value(0, 1, 0.03, _ => { }).OnEnd(() => Tell("tween"));
        host.StartRoutine(After(Wait.Seconds(0.02), "routine"));
        Tween.Call(0.06, () => Tell("real time")).RealTime();
        new Sequence().Wait(0.01).Call(() => Tell("sequence")).Wait(0.06).Call(() => Tell("its end"));
        host.After(0.05, () => Tell("timer asked for later"));
        host.EachFrame = _ => Tell("frame");
        test.RunFrame();

        // EachFrame comes first and sees the time at the end of the frame. Then everything due
        // within the frame happens in the order of its time, whatever kind it is, and the clock
        // shows that time meanwhile. Two timers with the same time keep the order in which they
        // were asked for.
        Assert.Equal(
            ["frame 0.1", "sequence 0.01", "routine 0.02", "tween 0.03", "call 0.04", "timer 0.05", "timer asked for later 0.05",
             "real time 0.06", "its end 0.07"], story);
    }

    [Fact]
    public void A_timer_that_starts_itself_again_without_delay_runs_once_a_frame()
    {
        var rings = 0;
        host.After(0, Again);
        test.Run(1);
        // A second has ten frames here. A timer without delay that is asked for while another
        // rings must wait for the next frame, or this one would never end.
        Assert.Equal(10, rings);

        void Again()
        {
            rings++;
            host.After(0, Again);
        }
    }
}
