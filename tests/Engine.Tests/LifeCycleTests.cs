/*
 * Checks the order of life-cycle steps over one load and one reload of a scene: two components
 * write a line for each step into a shared list, which is then compared as a whole.
 */
namespace CoachHop.Engine.Tests;

public class LifeCycleTests
{
    sealed class Teller : Component
    {
        public List<string> Story = [];
        public string Name = "";

        protected override void OnCreate() => Tell("created");
        protected override void OnSwitchedOn() => Tell("on");
        protected override void OnStart() => Tell("started");
        protected override void OnFrame() => Tell("frame");
        protected override void OnSwitchedOff() => Tell("off");
        protected override void OnDestroy() => Tell("destroyed");

        void Tell(string what) => Story.Add($"{Name} {what}");
    }

    [Fact]
    public void A_scene_creates_everything_before_it_starts_anything()
    {
        using var test = new TestWorld();
        var story = new List<string>();
        test.World.Scenes.Register("Main", () =>
        {
            // Story and Name are set in the callback of Add, so that both are in place when
            // OnCreate writes its line.
            new SceneObject("a").Add<Teller>(t => (t.Story, t.Name) = (story, "a"));
            new SceneObject("b").Add<Teller>(t => (t.Story, t.Name) = (story, "b"));
        });
        test.World.Scenes.Loaded += scene => story.Add($"{scene.Name} loaded");
        test.World.Scenes.AtStartUp(() => story.Add("hook"));

        test.Open("Main");
        test.World.Scenes.Reload();
        test.Frame();

        // "hook" appears once, so the start-up callback runs for the first load and not for the
        // reload. The old objects get no further frame step once the reload is asked for.
        Assert.Equal(
            ["a created", "b created", "a on", "b on", "hook", "Main loaded", "a started", "b started", "a frame", "b frame",
             "a off", "a destroyed", "b off", "b destroyed",
             "a created", "b created", "a on", "b on", "Main loaded", "a started", "b started", "a frame", "b frame"], story);
    }
}
