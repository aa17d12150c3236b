/*
 * Checks what tweens do to objects and values over time, how their settings, loops, pauses and
 * callbacks work, and how they are ended. Creating a tween is enough to start it; the frames of
 * the test world, 0.05 seconds each, then move it on, and settings chained in the same statement
 * apply from its beginning. World.Tweens holds the running ones and can kill them by target, by
 * tag or all together. Most tests use a linear ease, so that the expected values are simple
 * fractions.
 */
using System.Numerics;
using System.Runtime.CompilerServices;

namespace CoachHop.Engine.Tests;

public sealed class TweenTests : IDisposable
{
    readonly TestWorld test = new() { FrameTime = 0.05 };
    readonly SceneObject it = new("it");
    readonly List<string> story = [];

    public void Dispose() => test.Dispose();

    /// <summary>Changes that tweens can make. Each comes with the expected value halfway through a linear tween, and at its end.</summary>
    public static TheoryData<string, Func<SceneObject, Tween>, Func<SceneObject, object>, object, object> Changes()
    {
        // The values halfway also depend on where an object starts. A new box is 100 by 100 and a
        // new camera has a half height of 10, hence 150 by 200 and 15. Angles are not brought back
        // below 360, so two turns end at 720. A punch ends where it began.
        var row = new TheoryData<string, Func<SceneObject, Tween>, Func<SceneObject, object>, object, object>
        {
            { "world place", o => o.MoveTo(new(8, 4, 2), 1), o => o.Position, new Vector3(4, 2, 1), new Vector3(8, 4, 2) },
            { "local place", o => o.MoveLocalTo(new(8, 4, 2), 1), o => o.LocalPosition, new Vector3(4, 2, 1), new Vector3(8, 4, 2) },
            { "one axis", o => o.MoveYTo(6, 1), o => o.Position, new Vector3(0, 3, 0), new Vector3(0, 6, 0) },
            { "two turns", o => o.TurnTo(new(0, 720, 0), 1), o => o.LocalAngles, new Vector3(0, 360, 0), new Vector3(0, 720, 0) },
            { "scale", o => o.ScaleTo(3, 1), o => o.LocalScale, new Vector3(2), new Vector3(3) },
            { "one side of the scale", o => o.ScaleYTo(3, 1), o => o.LocalScale, new Vector3(1, 2, 1), new Vector3(1, 3, 1) },
            { "leaps", o => o.JumpTo(new(4, 0, 0), 5, 1, 1), o => o.Position, new Vector3(2, 5, 0), new Vector3(4, 0, 0) },
            { "path", o => o.MoveAlong([new(2, 2, 0), new(4, 0, 0)], 1), o => o.Position, new Vector3(2, 2, 0), new Vector3(4, 0, 0) },
            { "punch", o => o.PunchScale(0.5f, 1, 1), o => o.LocalScale, new Vector3(1.25f), Vector3.One },
            { "anchored place", o => Box(o).MoveTo(new(10, 20), 1), o => Box(o).Offset, new Vector2(5, 10), new Vector2(10, 20) },
            { "size", o => Box(o).SizeTo(new(200, 300), 1), o => Box(o).Size, new Vector2(150, 200), new Vector2(200, 300) },
            { "camera", o => Camera(o).ZoomTo(20, 1), o => Camera(o).HalfHeight, 15f, 20f },
        };
        return row;

        // Both functions of a row call this. The first call adds the component, and later ones
        // find the same one.
        static Box Box(SceneObject o) => o.Get<Box>() ?? o.Add<Box>();
        static Camera Camera(SceneObject o) => o.Get<Camera>() ?? o.Add<Camera>();
    }

    [Theory]
    [MemberData(nameof(Changes), DisableDiscoveryEnumeration = true)]
    public void A_tween_has_the_expected_value_halfway_and_exactly_at_its_end(
        string _, Func<SceneObject, Tween> change, Func<SceneObject, object> read, object middle, object end)
    {
        var tween = change(it).Ease(Ease.Linear);
        test.Run(0.5);
        Assert.Equal(middle.ToString(), read(it).ToString());
        test.Run(0.5);
        Assert.Equal(end.ToString(), read(it).ToString());
        Assert.False(tween.IsRunning);
    }

    /// <summary>For example, a player taps a button again while it is still swinging from the first tap.</summary>
    [Fact]
    public void Overlapping_swings_leave_the_object_as_it_was()
    {
        // Each swing takes 0.3 seconds and a new one starts every 0.1, so up to three overlap. A
        // swing that took the current, already swung value for the resting one would leave the
        // object changed.
        for (var i = 0; i < 5; i++)
        {
            it.PunchScale(0.5f, 0.3);
            it.Shake(0.5f, 0.3);
            it.ShakeTurn(20, 0.3);
            test.Run(0.1);
        }
        // The last swings began 0.1 seconds before the loop ended, so this is more than enough for
        // them to finish. The comparison has no tolerance: nothing may be left over.
        test.Run(0.3);
        Assert.Equal((Vector3.One, Vector3.Zero, Vector3.Zero), (it.LocalScale, it.LocalPosition, it.LocalAngles));
    }

    [Fact]
    public void Settings_chained_to_a_new_tween_apply_from_its_beginning()
    {
        var values = new List<float>();
        Tween.Value(0, 1, 0.1, values.Add).Delay(0.1).Ease(Ease.Linear)
            .OnStart(() => story.Add("start")).OnUpdate(() => story.Add("update")).OnEnd(() => story.Add("end"));
        test.Run(0.3);

        // The delay passes in silence. Then come updates at 0.1, 0.15 and 0.2 seconds, with the
        // values 0, 0.5 and 1.
        Assert.Equal(["start", "update", "update", "update", "end"], story);
        Assert.Equal([0, 0.5f, 1], values);
    }

    [Fact]
    public void A_delayed_tween_begins_with_the_value_that_it_finds_after_the_delay()
    {
        it.MoveXTo(10, 0.1).Delay(0.1).Ease(Ease.Linear);
        it.LocalPosition = new(6, 0, 0);
        test.Run(0.15);
        // Halfway from 6 to 10. Had the tween taken its start from when it was made, it would be
        // at 5.
        Assert.Equal(8, it.Position.X, 0.001f);
    }

    [Fact]
    public void Tweens_use_the_default_ease_unless_they_have_one_of_their_own()
    {
        var (plain, curved) = (0f, 0f);
        Tween.Value(0, 1, 1, v => plain = v);
        // The curve passes through 2 at half time, so an ease may go beyond the range from 0 to 1
        // and is not cut off.
        Tween.Value(0, 1, 1, v => curved = v).Ease(new Curve((0, 0), (0.5f, 2), (1, 1)).At);
        it.MoveXTo(1, 1);
        test.Run(0.5);

        Assert.Equal(Ease.Default(0.5f), plain);
        Assert.Equal(Ease.Default(0.5f), it.Position.X, 0.001f);
        Assert.Equal(2, curved, 0.001f);
    }

    [Fact]
    public void Loops_start_over_or_go_back_and_can_be_endless()
    {
        var (anew, back, endless) = (0f, 0f, 0f);
        var ended = 0;
        Tween.Value(0, 4, 0.4, v => anew = v).Ease(Ease.Linear).Loop(2).OnEnd(() => ended++);
        Tween.Value(0, 4, 0.4, v => back = v).Ease(Ease.Linear).Loop(2, andBack: true).OnEnd(() => ended++);
        var pulse = Tween.Value(0, 4, 0.4, v => endless = v).Ease(Ease.Linear).Loop(andBack: true);

        test.Run(0.5);
        // At 0.5 seconds each tween is 0.1 into its second pass. The one that starts over is at 1,
        // and those that go back are at 4 - 1 = 3.
        Assert.Equal((1, 3, 3), (anew, back, endless));
        test.Run(0.5);
        // The first two ended at 0.8, one at its end value and the other back at its start. The
        // endless one is 0.2 into its third pass, forwards again, and so at 2.
        Assert.Equal((4, 0, 2), (anew, back, endless));
        Assert.Equal(2, ended);
        Assert.True(pulse.IsRunning);
    }

    [Fact]
    public void A_paused_tween_goes_on_where_it_stopped()
    {
        var tween = it.MoveXTo(10, 1).Ease(Ease.Linear).OnEnd(() => story.Add("end"));
        test.Run(0.3);
        tween.Pause();
        test.Run(5);
        Assert.Equal(3, it.Position.X, 0.001f);
        tween.Resume();
        // Together with the 0.3 seconds before the pause this makes 0.95, a single frame short of
        // the end. The five seconds in between must not count.
        test.Run(0.65);
        Assert.Empty(story);
        test.Run(0.05);
        Assert.Equal(["end"], story);
    }

    [Fact]
    public void A_killed_tween_never_completes_whether_killed_alone_or_with_others()
    {
        var other = new SceneObject("other");
        var box = other.Add<Box>();
        Tween[] all =
        [
            it.MoveXTo(9, 1), it.ScaleTo(2, 1), box.MoveTo(new(1), 1), Tween.Value(0, 1, 1, _ => { }).Tagged("tips"),
            Tween.Call(1, () => story.Add("call")),
        ];
        foreach (var tween in all)
            tween.OnEnd(() => story.Add("end"));

        // Compares the tweens in the order of the array, so each expected value stands for the
        // tween in the same place.
        void Running(params bool[] expected) => Assert.Equal(expected, all.Select(t => t.IsRunning));
        all[0].Kill();
        Running(false, true, true, true, true);
        // Ends the remaining tween of this object and spares those of others. The box is a target
        // of its own, so its tween goes with the box.
        test.World.Tweens.Kill(it);
        Running(false, false, true, true, true);
        test.World.Tweens.Kill(box);
        Running(false, false, false, true, true);
        Assert.True(test.World.Tweens.IsChanging("tips"));
        test.World.Tweens.Kill("tips");
        Running(false, false, false, false, true);
        // KillAll spares the tweens of an object that persists, so this one runs to its natural
        // end. It has no OnEnd, so the story stays empty.
        other.Persist();
        var outlivesTheScene = other.ScaleTo(2, 1);
        test.World.Tweens.KillAll();
        Assert.True(outlivesTheScene.IsRunning);
        test.Run(2);
        Assert.Empty(story);
        Assert.Equal(0, test.World.Tweens.Count);
    }

    [Fact]
    public void A_tween_may_be_killed_or_lose_its_target_in_its_own_callbacks()
    {
        Tween killed = null!;
        // The callback reads the variable in a later frame, when it has long been set.
        killed = it.MoveXTo(9, 0.1).OnUpdate(() => killed.Kill()).OnEnd(() => story.Add("never"));
        // Destroying the object in this callback also has to end the third tween, which has the
        // same target, while the tweens are being updated.
        it.MoveYTo(9, 0.2).OnStart(it.Destroy).OnEnd(() => story.Add("never"));
        it.MoveZTo(9, 0.2).OnEnd(() => story.Add("never"));
        test.Run(1);
        Assert.Empty(story);
        Assert.Equal(0, test.World.Tweens.Count);
    }

    [Fact]
    public void Tweens_on_different_axes_of_one_object_do_not_disturb_each_other()
    {
        it.MoveXTo(10, 1).Ease(Ease.Linear);
        it.MoveZTo(20, 0.5).Ease(Ease.Linear);
        test.Run(0.25);
        // Sets the third axis by hand while both tweens run. If they wrote the whole position
        // instead of their own axis, this value or the other tween's progress would be lost.
        it.LocalPosition = it.LocalPosition with { Y = 7 };
        test.Run(0.75);
        Assert.Equal(new(10, 7, 20), it.Position);
    }

    /// <summary>
    /// The menu plans calls that may be due only in hours, when an event ends. If these kept destroyed objects in memory, every menu that
    /// was shown until then would stay there.
    /// </summary>
    [Theory]
    [InlineData("destroyed")]
    [InlineData("killed")]
    [InlineData("completed")]
    public void A_call_that_is_due_in_days_does_not_keep_a_destroyed_object_in_memory(string how)
    {
        var left = Leave();
        // Gives the world two frames to let go of the object before memory is collected.
        test.Run(0.1);
        GC.Collect();
        Assert.False(left.IsAlive);

        // The object is made in a method of its own that is not inlined, so that no local variable
        // of the test can still hold it during the collection. What is handed back is only a weak
        // reference.
        [MethodImpl(MethodImplOptions.NoInlining)]
        WeakReference Leave()
        {
            var it = new SceneObject("Menu");
            // A million seconds are more than eleven days. The action itself refers to the object,
            // so a call that stays in the list after its target is gone must not keep its action.
            var call = Tween.Call(1e6, () => it.Name = "Old", it).RealTime();
            test.RunFrame();
            if (how == "killed")
                test.World.Tweens.KillAll();
            else if (how == "completed")
                call.Complete();
            it.Destroy();
            return new(it);
        }
    }

    [Fact]
    public void Completing_a_sequence_jumps_to_its_end_and_makes_all_calls_on_the_way()
    {
        new Sequence().Append(it.MoveXTo(3, 1).OnEnd(() => story.Add("there"))).Join(Tween.Call(0.5, () => story.Add("half way")))
            .OnEnd(() => story.Add("end")).Complete();
        // No frame has run, so Complete does all the work itself. The calls come in the order of
        // their times, 0.5 before 1, although the move was added first.
        Assert.Equal(["half way", "there", "end"], story);
        Assert.Equal(3, it.Position.X);
    }

    [Fact]
    public void Tweens_without_length_end_in_the_next_frame_and_a_chain_of_them_does_not_block_it()
    {
        var links = 0;
        it.MoveXTo(5, 0);
        Link();
        test.RunFrame();
        Assert.Equal(5, it.Position.X);
        test.Run(1);
        // The second has 20 frames. The limits allow some freedom, but rule out a chain that gets
        // stuck as well as one that runs on within a single frame.
        Assert.InRange(links, 10, 60);

        void Link()
        {
            links++;
            Tween.Call(0, Link);
        }
    }
}
