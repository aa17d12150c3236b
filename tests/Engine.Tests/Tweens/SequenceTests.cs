/*
 * Checks that a sequence plays its tweens, waits and calls at the right times: once, in loops,
 * backwards, and when a part of it fails. Append and Wait add to the end, Join starts together
 * with the part before it, and InsertCall takes a time counted from the beginning. Calls note the
 * game time in the story, while the position of one object shows how far a move has come.
 */
namespace CoachHop.Engine.Tests;

public sealed class SequenceTests : IDisposable
{
    readonly TestWorld test = new() { FrameTime = 0.1 };
    readonly SceneObject it = new("it");
    readonly List<string> story = [];

    public void Dispose() => test.Dispose();

    void Tell(string what) => story.Add(FormattableString.Invariant($"{what} {test.World.Clock.Time:0.##}"));

    /// <summary>
    /// A linear move makes the place at any time easy to work out.
    /// </summary>
    Tween Move(float x, double seconds) => it.MoveXTo(x, seconds).Ease(Ease.Linear);

    [Fact]
    public void Parts_of_a_sequence_run_one_after_another_together_or_at_a_set_time()
    {
        new Sequence()
            .Append(Move(2, 0.2).OnEnd(() => Tell("there")))
            .Join(it.MoveYTo(1, 0.1).OnEnd(() => Tell("up")))
            .Wait(0.05)
            .Call(() => Tell("call"))
            .Append(Move(0, 0.2).OnStart(() => Tell("back")))
            .InsertCall(0.33, () => Tell("inserted"))
            .OnEnd(() => Tell("end"));
        test.Run(0.3);
        // The way back began at 0.25 and takes 0.2 seconds, so a quarter of it is done: 2 - 0.5 =
        // 1.5. It starts from 2, where the first move ended, although the object was still at 0
        // when the tween was made.
        Assert.Equal(1.5f, it.Position.X, 0.001f);
        test.Run(1);

        Assert.Equal(["up 0.1", "there 0.2", "call 0.25", "back 0.25", "inserted 0.33", "end 0.45"], story);
        Assert.Equal(0, it.Position.X);
    }

    [Fact]
    public void A_long_frame_neither_skips_nor_repeats_the_calls_of_a_sequence()
    {
        test.FrameTime = 0.1;
        var inner = new Sequence().Wait(0.01).Call(() => Tell("inner")).Wait(0.02);
        new Sequence().Append(inner).Call(() => Tell("outer")).Wait(0.01).OnEnd(() => Tell("round")).Loop(2);
        test.RunFrame();

        // The inner sequence takes 0.03 and a round 0.04, so both rounds fit into one frame of
        // 0.1. OnEnd belongs to the whole loop and not to a round, so it comes once, at 0.08.
        Assert.Equal(["inner 0.01", "outer 0.03", "inner 0.05", "outer 0.07", "round 0.08"], story);
    }

    [Fact]
    public void A_sequence_that_runs_backwards_moves_things_back_but_makes_no_calls()
    {
        new Sequence()
            .Call(() => Tell("first"))
            .Append(Move(2, 0.2))
            .Append(Move(6, 0.2))
            .Call(() => Tell("last"))
            .Loop(3, andBack: true);

        // A pass takes 0.4 seconds, and the way back counts as one of the three. At 0.3 and 0.5
        // the object is halfway between 2 and 6, once on each way. At 0.7 and 0.9 it is halfway
        // between 0 and 2.
        test.Run(0.3);
        Assert.Equal(4, it.Position.X, 0.001f);
        test.Run(0.2);
        Assert.Equal(4, it.Position.X, 0.001f);
        test.Run(0.2);
        Assert.Equal(1, it.Position.X, 0.001f);
        test.Run(0.2);
        Assert.Equal(1, it.Position.X, 0.001f);
        test.Run(0.4);
        Assert.Equal(6, it.Position.X, 0.001f);
        // The second pass, from 0.4 to 0.8, adds nothing: "first 0.8" already belongs to the
        // third, which runs forwards again.
        Assert.Equal(["first 0", "last 0.4", "first 0.8", "last 1.2"], story);
    }

    [Fact]
    public void A_sequence_goes_on_when_a_part_is_killed_fails_or_loses_its_target()
    {
        var gone = new SceneObject("gone");
        var killed = new SceneObject("killed");
        new Sequence()
            .Append(gone.MoveXTo(1, 0.2).OnEnd(() => Tell("never")))
            .Join(killed.MoveXTo(1, 0.2).OnEnd(() => Tell("never")))
            .Join(Tween.Value(0, 1, 0.2, _ => throw new InvalidOperationException("stuck")).OnEnd(() => Tell("never")))
            .Call(() => Tell("settled"))
            .Loop(2);
        test.ExpectError("stuck");
        // All three parts have begun after this frame, and two of them now lose their target or
        // are killed halfway. The sequence still keeps their full 0.2 seconds before it goes on,
        // in both rounds.
        test.RunFrame();
        gone.Destroy();
        test.World.Tweens.Kill(killed);
        test.Run(1);

        Assert.Equal(["settled 0.2", "settled 0.4"], story);
    }

    [Fact]
    public void A_sequence_ends_when_its_own_target_is_destroyed()
    {
        // Here the target belongs to the sequence itself and not to a part, so destroying it ends
        // everything.
        new Sequence(it).Wait(0.2).Call(() => Tell("never"));
        it.Destroy();
        test.Run(1);
        Assert.Empty(story);
    }
}
