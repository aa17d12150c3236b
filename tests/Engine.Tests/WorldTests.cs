/*
 * Checks how the engine's World keeps threads apart, orders awaited and posted work, reports
 * failing steps and announces focus changes. A test first creates a TestWorld, since scene objects
 * name no world and belong to the one current on their thread. It then hangs callbacks on
 * components, advances time with RunFrame, and compares a counter or a list of words with what
 * should have happened. An error that a step is meant to raise must be announced with ExpectError
 * before it comes.
 */
namespace CoachHop.Engine.Tests;

public sealed class WorldTests
{
    sealed class Counter : Component
    {
        public static Counter? Instance => World.Current.Instance<Counter>();

        public int Count { get; set; }

        /// <summary>
        /// Counts through the static lookup instead of its own field, so a lookup that reached the
        /// other thread's world would spoil both totals.
        /// </summary>
        protected override void OnFrame() => Instance!.Count++;
    }

    [Fact]
    public void Two_worlds_on_two_threads_do_not_affect_each_other()
    {
        // Holds both threads until two worlds exist at once. Without it, one thread could finish
        // before the other began, and the test would prove nothing.
        using var bothReady = new Barrier(2);
        var counts = new int[2];
        var threads = Enumerable.Range(0, 2).Select(i => new Thread(() =>
        {
            using var test = new TestWorld();
            new SceneObject("counter").Add<Counter>();
            bothReady.SignalAndWait();
            for (var frame = 0; frame < 1000 * (i + 1); frame++)
                test.RunFrame();
            // Read before the using declaration disposes of the world. Each thread writes its own
            // element, so no lock is needed.
            counts[i] = Counter.Instance!.Count;
        })).ToArray();
        foreach (var thread in threads)
            thread.Start();
        foreach (var thread in threads)
            thread.Join();

        Assert.Equal([1000, 2000], counts);
        // This thread has made no world, so it must get an exception and not a world of another
        // thread.
        Assert.Throws<InvalidOperationException>(() => World.Current);
    }

    [Fact]
    public void An_await_returns_to_the_worlds_thread_and_posted_work_runs_before_frame_steps()
    {
        using var test = new TestWorld();
        var story = new List<string>();
        var thread = Environment.CurrentManagedThreadId;
        new SceneObject("host").Add<Actor>(a => a.EachFrame = _ => story.Add("frame"));
        test.RunFrame();
        story.Clear();

        // The number of frames that pass during Task.Run varies, so the story is checked from its
        // end: the continuation runs first, then the step of that same frame.
        var answer = test.Await(Ask());
        Assert.Equal(42, answer);
        Assert.Equal("answer", story[^2]);
        Assert.Equal("frame", story[^1]);

        // The first parcel throws, and the second must still run in the same frame.
        test.World.Post(() => throw new InvalidOperationException("bad parcel"));
        test.World.Post(() => story.Add("parcel"));
        test.ExpectError("bad parcel");
        test.RunFrame();
        Assert.Equal(["parcel", "frame"], story[^2..]);

        async Task<int> Ask()
        {
            var found = await Task.Run(() => 42);
            Assert.Equal(thread, Environment.CurrentManagedThreadId);
            Assert.Same(test.World, World.Current);
            story.Add("answer");
            return found;
        }
    }

    [Theory]
    [InlineData("start")]
    [InlineData("frame")]
    [InlineData("late")]
    [InlineData("physics")]
    [InlineData("timer")]
    [InlineData("tween")]
    [InlineData("drawing")]
    public void A_failing_step_is_logged_and_everything_else_goes_on(string where)
    {
        // A frame as long as a physics step lets the physics case fail within the two frames
        // below.
        using var test = new TestWorld { FrameTime = World.PhysicsStep };
        var healthy = 0;
        var failed = false;
        var actor = new SceneObject("faulty").Add<Actor>();
        new SceneObject("healthy").Add<Actor>(a =>
        {
            a.EachFrame = _ => healthy++;
            a.EachLateFrame = _ => healthy++;
        });
        switch (where)
        {
            case "start": actor.Started = _ => FailOnce(); break;
            case "frame": actor.EachFrame = _ => FailOnce(); break;
            case "late": actor.EachLateFrame = _ => FailOnce(); break;
            case "physics": actor.EachPhysicsStep = _ => FailOnce(); break;
            case "timer": actor.After(0.01, FailOnce); break;
            case "tween": Tween.Value(0, 1, 1, _ => FailOnce()); break;
            default: test.World.DrawFrame = FailOnce; break;
        }
        Tween.Call(0.01, () => healthy++);

        test.ExpectError("out of order");
        test.RunFrame();
        test.RunFrame();
        // Two frames with two healthy steps each make 4, and the delayed call adds 1.
        Assert.Equal(5, healthy);

        void FailOnce()
        {
            if (failed)
                return;
            // Set before the throw, so a step that comes round again in the second frame returns
            // quietly.
            failed = true;
            throw new InvalidOperationException("out of order");
        }
    }

    [Fact]
    public void A_test_fails_on_an_unexpected_error_and_when_an_expected_one_does_not_come()
    {
        var noisy = new TestWorld();
        new SceneObject("faulty").Add<Actor>(a => a.EachFrame = _ => throw new InvalidOperationException("surprise"));
        Assert.Contains("surprise", Assert.Throws<InvalidOperationException>(noisy.RunFrame).Message);
        noisy.Dispose();

        var quiet = new TestWorld();
        quiet.ExpectError("thunder");
        Assert.Contains("thunder", Assert.Throws<InvalidOperationException>(quiet.Dispose).Message);

        // The expected error is still missing when the world is disposed of during the timeout.
        // The TimeoutException must come through all the same.
        Assert.Throws<TimeoutException>(() =>
        {
            using var failing = new TestWorld();
            failing.ExpectError("thunder");
            failing.RunUntil(() => false, atMost: 0.1);
        });
    }

    [Fact]
    public void Components_hear_only_of_real_focus_changes_and_lose_the_focus_before_Quit_returns()
    {
        using var test = new TestWorld();
        var story = new List<string>();
        var host = new SceneObject("host").Add<Actor>(a => a.FocusChanged = has => story.Add(has ? "focus" : "lost"));
        host.FocusChanged += has => host.StartRoutine(Save());
        host.Resumed = seconds => story.Add($"resumed after {seconds}");
        host.EachFrame = _ => story.Add("frame");

        test.RunFrame();
        test.World.SetFocus(true);
        test.World.Resume(600);
        test.RunFrame();
        // Focus lost and regained between two frames leaves no trace in the story, just like the
        // earlier SetFocus(true).
        test.World.SetFocus(false);
        test.World.SetFocus(true);
        test.RunFrame();
        Assert.Equal(["frame", "resumed after 600", "frame", "frame"], story);

        test.World.Quit();
        Assert.Equal("lost", story[4]);
        Assert.Equal(1, test.World.Preferences.GetInt("saved"));
        test.World.Quit();
        Assert.Equal(5, story.Count);

        // The body runs when the routine is first advanced, so the saved value shows that Quit let
        // it start.
        IEnumerator<Wait> Save()
        {
            test.World.Preferences.SetInt("saved", 1);
            yield break;
        }
    }
}
