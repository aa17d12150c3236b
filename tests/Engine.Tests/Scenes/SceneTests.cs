/*
 * Checks how scenes are loaded, added, prepared, restarted and removed, and what happens to
 * objects and errors on the way. The constructor registers three scenes with one storytelling
 * actor each, opens "Main" and clears the story, so each test begins with a running scene and an
 * empty list. A test then asks for a change, which mostly takes effect only when a frame is run,
 * and looks at the story or at the living objects.
 */
namespace CoachHop.Engine.Tests;

public sealed class SceneTests : IDisposable
{
    readonly TestWorld test = new();
    readonly List<string> story = [];

    Scenes Scenes => test.World.Scenes;

    public SceneTests()
    {
        // The order matters too: scenes can be loaded by index, and Load(1) in a test below means
        // "Game".
        foreach (var name in (string[])["Main", "Game", "Event"])
            Scenes.Register(name, () => new SceneObject(name).Add<Actor>(a => a.Telling(story, name)));
        test.Open("Main");
        story.Clear();
    }

    public void Dispose() => test.Dispose();

    [Fact]
    public void A_scene_asked_for_twice_in_one_frame_is_loaded_once_after_that_frame()
    {
        var main = test.World.Find<Actor>()!;
        // The handler is added with += to keep the one that writes "Main frame".
        main.EachFrame += _ =>
        {
            Scenes.Load("Game");
            Scenes.Load("Game");
            story.Add("asked");
        };
        main.EachLateFrame = _ => story.Add("Main late");

        test.RunFrame();
        test.RunFrame();
        test.RunFrame();

        // The old scene still finishes its frame, including the late step. Two requests give one
        // "Game created".
        Assert.Equal(
            ["Main frame", "asked", "Main late", "Main off", "Main destroyed", "Game created", "Game on", "Game started", "Game frame",
             "Game frame"], story);
    }

    [Fact]
    public void A_scene_that_loads_another_during_its_creation_still_gets_its_first_frame()
    {
        Scenes.Register("Launch", () => new SceneObject("Launch").Add<Actor>(a => a.Telling(story, "Launch").Created += _ => Scenes.Load(1)));
        test.Open("Launch");
        // The request made during creation is still waiting: Open has run the first frame of
        // "Launch", and the change comes with the next one.
        Assert.Equal("Launch", Scenes.Active.Name);
        test.RunFrame();

        Assert.Equal("Game", Scenes.Active.Name);
        Assert.Contains("Launch frame", story);
        // The last six lines are two for the end of "Launch" and four for "Game"; the range leaves
        // out its "on", "started" and "frame".
        Assert.Equal(["Launch off", "Launch destroyed", "Game created"], story[^6..^3]);
    }

    [Fact]
    public void A_scene_added_to_another_is_removed_when_a_new_scene_replaces_both()
    {
        Scenes.LoadInAddition("Event");
        Scenes.LoadInAddition("Event");
        test.RunFrame();
        // The second request for the same scene added nothing, and the added scene did not become
        // the active one.
        Assert.Equal(["Main", "Event"], Scenes.All.Select(s => s.Name));
        Assert.Equal("Main", Scenes.Active.Name);
        Assert.Equal(2, test.World.FindAll<Actor>().Length);

        Scenes.Unload("Event");
        // Unload takes effect at once, without a frame in between.
        Assert.Single(test.World.FindAll<Actor>());

        Scenes.LoadInAddition("Event");
        test.RunFrame();
        // Asks for an addition and a replacement in the same frame; only the replacing scene may
        // be left.
        Scenes.LoadInAddition("Event");
        Scenes.Load("Game");
        test.RunFrame();
        Assert.Equal("Game", Assert.Single(test.World.FindAll<Actor>()).Owner.Name);
    }

    [Fact]
    public void A_prepared_scene_change_stays_at_90_percent_until_it_is_activated()
    {
        var load = Scenes.LoadLater("Main");
        Assert.Equal(0, load.Progress);
        test.Run(1);
        Assert.Equal(0.9f, load.Progress);

        load.Activate();
        // Activate only gives permission. The scene changes, and the progress reaches 1, when the
        // next frame runs.
        Assert.Equal(0.9f, load.Progress);
        test.RunFrame();
        Assert.Equal(1, load.Progress);
        Assert.Contains("Main destroyed", story);
    }

    [Fact]
    public void Persistent_objects_survive_a_change_of_scene_but_not_a_restart()
    {
        var runner = new SceneObject("runner");
        runner.Persist();
        // The later Load takes the place of this restart within the same frame, so the runner
        // survives. The restart further down stands alone and destroys it.
        Scenes.Restart("Main");
        Scenes.Load("Game");
        test.RunFrame();
        Assert.NotNull(runner.AliveOrNull());

        Scenes.Restart("Main");
        test.RunFrame();
        Assert.Null(runner.AliveOrNull());
    }

    [Fact]
    public void The_timer_of_a_persistent_object_may_use_objects_of_a_destroyed_scene()
    {
        // The runner begins as a child in the scene, and Persist must save it from the end of that
        // scene.
        var runner = new SceneObject("runner", test.Find("Main")).Add<Actor>();
        runner.Owner.Persist();
        var panel = test.Find("Main");
        var label = new SceneObject("label", test.Find("Main"));
        // Due after half a second, when "Game" has long replaced "Main". The panel and the label
        // are then destroyed, but the calls on them must not throw.
        runner.After(0.5, () =>
        {
            panel.IsActive = false;
            label.LocalPosition = new(1);
            panel.Get<Actor>()?.Destroy();
            label.SetParent(null);
            story.Add("late call");
        });
        var sceneRoutine = panel.Get<Actor>()!.StartRoutine(Endless());
        // The move would take ten seconds, so after one second it can only have ended because its
        // object was destroyed.
        var move = label.MoveXTo(5, 10);

        Scenes.Load("Game");
        test.Run(1);

        Assert.Contains("late call", story);
        Assert.NotNull(runner.AliveOrNull());
        Assert.False(sceneRoutine.IsRunning);
        Assert.False(move.IsRunning);

        static IEnumerator<Wait> Endless()
        {
            while (true)
                yield return Wait.Seconds(0.1);
        }
    }

    [Fact]
    public void A_failing_handler_of_a_loaded_scene_does_not_stop_the_others()
    {
        // Added before the handler that must still be called, so that the failure comes first.
        Scenes.Loaded += _ => throw new InvalidOperationException("deaf");
        Scenes.Loaded += scene => story.Add($"{scene.Name} heard");
        test.ExpectError("deaf");
        test.Open("Game");
        Assert.Contains("Game heard", story);
    }

    /// <summary>
    /// If the first scene fails, the program must get the exception. Otherwise its window would stay empty, and players don't read the log.
    /// </summary>
    [Fact]
    public void A_failure_of_the_first_scene_is_thrown_and_that_of_a_later_one_is_logged()
    {
        static void Fail() => throw new NotSupportedException("no letters");
        using var other = new TestWorld();
        other.World.Scenes.Register("Launch", Fail);
        Assert.Throws<NotSupportedException>(() => other.Open("Launch"));

        Scenes.Register("Broken", Fail);
        test.ExpectError("no letters");
        test.Open("Broken");
        test.Open("Game");
        Assert.Contains("Game frame", story);
    }

    sealed class Wired : Component
    {
        /// <summary>
        /// Null! quiets the compiler but leaves the field null. Door and Title are declared as not
        /// nullable and so must be reported; Window may stay null and is not in the message.
        /// </summary>
        public SceneObject Door = null!;
        public SceneObject? Window { get; set; }
        public string Title { get; set; } = null!;
    }

    [Fact]
    public void An_error_names_the_references_that_a_scene_has_forgotten_to_set()
    {
        Scenes.Register("Broken", () => new SceneObject("House").Add<Wired>());
        test.ExpectError("Nothing was put into Wired of House: Door, Wired of House: Title");
        test.Open("Broken");

        var template = new Template("House", it => it.Add<Wired>());
        Assert.Throws<InvalidOperationException>(() => template.Copy());
        // The one left is from the scene, whose error was only logged. The failed copy left no
        // component behind.
        Assert.Single(test.World.FindAll<Wired>());
    }

    [Fact]
    public void A_world_ends_even_if_its_objects_make_new_ones_when_they_are_destroyed()
    {
        // Each destroyed object makes a persistent successor that does the same, so clearing until
        // nothing is left would never finish. The test has no assertion: it passes if disposing of
        // the world returns.
        void Remake(Actor it) => new SceneObject("again").Add<Actor>(a => a.Destroyed = Remake).Owner.Persist();
        using var other = new TestWorld();
        new SceneObject("first").Add<Actor>(a => a.Destroyed = Remake).Owner.Persist();
    }
}
