namespace CoachHop.Engine.Tests;

public sealed class SceneTests : IDisposable
{
    readonly TestWorld test = new();
    readonly List<string> story = [];

    Scenes Scenes => test.World.Scenes;

    public SceneTests()
    {
        foreach (var name in (string[])["Main", "Game", "Event"])
            Scenes.Register(name, () => new SceneObject(name).Add<Actor>(a => a.Telling(story, name)));
        test.Open("Main");
        story.Clear();
    }

    public void Dispose() => test.Dispose();

    [Fact]
    public void A_load_waits_for_the_end_of_the_frame_and_happens_once()
    {
        var main = test.World.Find<Actor>()!;
        main.EachFrame += _ =>
        {
            Scenes.Load("Game");
            Scenes.Load("Game");
            story.Add("asked");
        };
        main.EachLateFrame = _ => story.Add("Main late");

        test.Frame();
        test.Frame();
        test.Frame();

        Assert.Equal(
            ["Main frame", "asked", "Main late", "Main off", "Main destroyed", "Game created", "Game on", "Game started", "Game frame",
             "Game frame"], story);
    }

    [Fact]
    public void A_load_asked_for_while_a_scene_is_created_lets_that_scene_have_its_first_frame()
    {
        Scenes.Register("Launch", () => new SceneObject("Launch").Add<Actor>(a => a.Telling(story, "Launch").Created += _ => Scenes.Load(1)));
        test.Open("Launch");
        Assert.Equal("Launch", Scenes.Active.Name);
        test.Frame();

        Assert.Equal("Game", Scenes.Active.Name);
        Assert.Contains("Launch frame", story);
        Assert.Equal(["Launch off", "Launch destroyed", "Game created"], story[^6..^3]);
    }

    [Fact]
    public void A_scene_laid_over_another_goes_with_the_next_full_load()
    {
        Scenes.Add("Event");
        Scenes.Add("Event");
        test.Frame();
        Assert.Equal(["Main", "Event"], Scenes.All.Select(s => s.Name));
        Assert.Equal("Main", Scenes.Active.Name);
        Assert.Equal(2, test.World.FindAll<Actor>().Length);

        Scenes.Remove("Event");
        Assert.Single(test.World.FindAll<Actor>());

        Scenes.Add("Event");
        test.Frame();
        Scenes.Add("Event");
        Scenes.Load("Game");
        test.Frame();
        Assert.Equal("Game", Assert.Single(test.World.FindAll<Actor>()).Owner.Name);
    }

    [Fact]
    public void A_prepared_load_stops_at_nine_tenths_until_it_may_go_on()
    {
        var load = Scenes.LoadLater("Main");
        Assert.Equal(0, load.Progress);
        test.Run(1);
        Assert.Equal(0.9f, load.Progress);

        load.Activate();
        Assert.Equal(0.9f, load.Progress);
        test.Frame();
        Assert.Equal(1, load.Progress);
        Assert.Contains("Main destroyed", story);
    }

    [Fact]
    public void Only_a_restart_takes_what_outlives_the_scenes()
    {
        var runner = new SceneObject("runner");
        runner.Persist();
        Scenes.Restart("Main");
        Scenes.Load("Game");
        test.Frame();
        Assert.NotNull(runner.Alive());

        Scenes.Restart("Main");
        test.Frame();
        Assert.Null(runner.Alive());
    }

    [Fact]
    public void Persistent_objects_stay_and_their_timers_may_meet_what_is_gone()
    {
        var runner = new SceneObject("runner", test.Find("Main")).Add<Actor>();
        runner.Owner.Persist();
        var (panel, label) = (test.Find("Main"), new SceneObject("label", test.Find("Main")));
        runner.After(0.5, () =>
        {
            panel.On = false;
            label.LocalPosition = new(1);
            panel.Get<Actor>()?.Destroy();
            label.SetParent(null);
            story.Add("late call");
        });
        var sceneRoutine = panel.Get<Actor>()!.Start(Endless());
        var move = label.MoveXTo(5, 10);

        Scenes.Load("Game");
        test.Run(1);

        Assert.Contains("late call", story);
        Assert.NotNull(runner.Alive());
        Assert.False(sceneRoutine.IsRunning);
        Assert.False(move.IsRunning);

        static IEnumerator<Wait> Endless()
        {
            while (true)
                yield return Wait.Seconds(0.1);
        }
    }

    [Fact]
    public void One_that_fails_to_hear_of_a_scene_does_not_keep_the_others_from_it()
    {
        Scenes.Loaded += _ => throw new InvalidOperationException("deaf");
        Scenes.Loaded += scene => story.Add($"{scene.Name} heard");
        test.ExpectError("deaf");
        test.Open("Game");
        Assert.Contains("Game heard", story);
    }

    /// <summary>The window would stay empty for good, and nobody who plays reads the log.</summary>
    [Fact]
    public void Only_the_very_first_scene_ends_the_program_when_it_cannot_be_made()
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
        public SceneObject Door = null!;
        public SceneObject? Window { get; set; }
        public string Title { get; set; } = null!;
    }

    [Fact]
    public void A_scene_with_a_forgotten_reference_says_which()
    {
        Scenes.Register("Broken", () => new SceneObject("House").Add<Wired>());
        test.ExpectError("Nothing was put into Wired of House: Door, Wired of House: Title");
        test.Open("Broken");

        var template = new Template("House", it => it.Add<Wired>());
        Assert.Throws<InvalidOperationException>(() => template.Copy());
        Assert.Single(test.World.FindAll<Wired>());
    }

    [Fact]
    public void What_the_last_steps_of_a_world_make_ends_with_it()
    {
        void Remake(Actor it) => new SceneObject("again").Add<Actor>(a => a.Destroyed = Remake).Owner.Persist();
        using var other = new TestWorld();
        new SceneObject("first").Add<Actor>(a => a.Destroyed = Remake).Owner.Persist();
    }
}
