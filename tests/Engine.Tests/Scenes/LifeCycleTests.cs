/*
 * Checks when components are created, switched on, started, given frames, switched off and
 * destroyed, including when they change the tree during those steps. Most tests let actors write
 * each step into the shared list and compare it with the expected order; handlers such as Created
 * and EachFrame add the disturbance. Objects that must not be created yet are made with IsActive
 * false and switched on later. The last tests cover what remains of an object after Destroy.
 */
using System.Numerics;

namespace CoachHop.Engine.Tests;

public sealed class LifeCycleTests : IDisposable
{
    readonly TestWorld test = new();
    readonly List<string> story = [];

    public void Dispose() => test.Dispose();

    [Fact]
    public void A_scene_creates_all_its_components_before_it_starts_the_first_one()
    {
        test.World.Scenes.Register("Main", () =>
        {
            new SceneObject("a").Add<Actor>(a => a.Telling(story, "a"));
            new SceneObject("b").Add<Actor>(b => b.Telling(story, "b"));
        });
        test.World.Scenes.Loaded += scene => story.Add($"{scene.Name} loaded");
        test.World.Scenes.AtStartUp(() => story.Add("hook"));

        test.Open("Main");
        test.World.Scenes.Reload();
        test.RunFrame();

        Assert.Equal(
            ["a created", "b created", "a on", "b on", "hook", "Main loaded", "a started", "b started", "a frame", "b frame",
             "a off", "a destroyed", "b off", "b destroyed",
             "a created", "b created", "a on", "b on", "Main loaded", "a started", "b started", "a frame", "b frame"], story);
    }

    [Fact]
    public void A_component_added_later_is_created_immediately_and_starts_before_its_first_frame()
    {
        var maker = new SceneObject("maker").Add<Actor>();
        maker.EachFrame = _ =>
        {
            // The handler removes itself first, so that the second frame does not make another
            // object.
            maker.EachFrame = null;
            new SceneObject("a").Add<Actor>(a => a.Telling(story, "a"));
            story.Add("made");
        };

        test.RunFrame();
        Assert.Equal(["a created", "a on", "made"], story);

        test.RunFrame();
        // The first three lines are from the frame before. The new component was created and
        // switched on in that frame, but its start and first frame step waited for the next one.
        Assert.Equal(["a started", "a frame"], story[3..]);
    }

    [Fact]
    public void A_component_that_is_off_can_be_found_and_is_created_when_first_switched_on()
    {
        // IsActive is false before Add runs, so the component is in the world without its creation
        // step.
        test.World.Scenes.Register("Main", () => new SceneObject("panel") { IsActive = false }.Add<Actor>(a => a.Telling(story, "panel")));
        test.Open("Main");
        var panel = test.World.Find<Actor>()!;
        Assert.Empty(story);

        panel.Owner.IsActive = true;
        Assert.Equal(["panel created", "panel on"], story);
        test.RunFrame();
        panel.Owner.IsActive = false;
        test.RunFrame();
        panel.Owner.IsActive = true;
        test.RunFrame();

        // "started" comes once: switching on again repeats "on" but not the start. The frame run
        // while the panel was off left no line.
        Assert.Equal(["panel started", "panel frame", "panel off", "panel on", "panel frame"], story[2..]);
    }

    [Fact]
    public void Steps_run_in_the_order_in_which_components_were_added_not_switched_on()
    {
        var all = new[] { "a", "b", "c" }
            .Select(n => new SceneObject(n) { IsActive = false }.Add<Actor>(a => a.Telling(story, n))).ToArray();
        // Switching on in reverse makes the order c, b, a differ from the order of adding, so the
        // two can be told apart.
        foreach (var actor in all.Reverse())
            actor.Owner.IsActive = true;
        // Drops the creation and switch-on lines, which the loop above caused in reverse order.
        story.Clear();
        test.RunFrame();
        (all[0].IsEnabled, all[0].IsEnabled) = (false, true);
        // Switching the first actor off and on must neither start it again nor move it behind the
        // others.
        test.RunFrame();

        Assert.Equal(
            ["a started", "b started", "c started", "a frame", "b frame", "c frame", "a off", "a on", "a frame", "b frame", "c frame"], story);
    }

    [Fact]
    public void A_component_switched_off_while_its_scene_is_created_starts_when_switched_on()
    {
        Actor? early = null;
        test.World.Scenes.Register("Main", () =>
        {
            early = new SceneObject("early").Add<Actor>(a => a.Telling(story, "early"));
            // This runs in the creation step of the second object, after "early" was created but
            // before it was switched on. So "early" gets neither "on" nor "off" while the scene
            // opens.
            new SceneObject("switch").Add<Actor>(a => a.Created = _ => early!.Owner.IsActive = false);
        });

        test.Open("Main");
        Assert.Equal(["early created"], story);

        early!.Owner.IsActive = true;
        test.RunFrame();
        Assert.Equal(["early created", "early on", "early started", "early frame"], story);
    }

    [Fact]
    public void A_duplicate_that_destroys_itself_when_created_never_starts_or_replaces_the_first()
    {
        void LeaveToTheFirst(Actor me)
        {
            // Instance must already return the first actor during that actor's own creation step,
            // or it would destroy itself here.
            if (me.World.Instance<Actor>() != me)
                me.Owner.Destroy();
        }

        // This component is added first but created last, because its object is switched off.
        var late = new SceneObject("late") { IsActive = false }.Add<Actor>(a => a.Telling(story, "late").Created += LeaveToTheFirst);
        var first = new SceneObject("first").Add<Actor>(a => a.Created = LeaveToTheFirst);
        late.Owner.IsActive = true;
        test.RunFrame();

        // There is no "late on" or "late off", because the object was destroyed before it was ever
        // switched on.
        Assert.Equal(["late created", "late destroyed"], story);
        Assert.Same(first, test.World.Instance<Actor>());
        first.Destroy();
        Assert.Null(test.World.Instance<Actor>());
    }

    [Theory]
    [InlineData("created", true)]
    [InlineData("on", true)]
    [InlineData("started", true)]
    [InlineData("frame", true)]
    [InlineData("off", true)]
    [InlineData("on", false)]
    [InlineData("started", false)]
    [InlineData("frame", false)]
    public void A_component_may_destroy_itself_or_another_during_its_steps(string step, bool itself)
    {
        // Both objects begin switched off, so that the handler can be attached before the creation
        // step runs.
        var first = new SceneObject("first") { IsActive = false }.Add<Actor>();
        var second = new SceneObject("second") { IsActive = false }.Add<Actor>(a => a.Telling(story, "second"));
        var killer = itself ? second : first;
        Action<Actor> kill = _ => second.Destroy();
        // The switch is an expression only so that each arm can attach the handler to one event;
        // its value is thrown away.
        _ = step switch
        {
            "created" => killer.Created += kill,
            "on" => killer.SwitchedOn += kill,
            "started" => killer.Started += kill,
            "frame" => killer.EachFrame += kill,
            _ => killer.SwitchedOff += kill,
        };

        // The victim is switched on first, so when the other actor kills it in its "on" step, it
        // is already on and must also get its "off".
        second.Owner.IsActive = true;
        first.Owner.IsActive = true;
        test.RunFrame();
        test.RunFrame();
        // This triggers the kill in the "off" case. In the other cases the object is already
        // destroyed, and both assignments must leave no trace in the story.
        second.Owner.IsActive = false;
        second.Owner.IsActive = true;
        test.RunFrame();

        Assert.Null(second.AliveOrNull());
        Assert.Equal("second destroyed", story[^1]);
        Assert.Single(story, "second destroyed");
        // Holds for zero as well: an actor that dies in its creation step has neither line.
        Assert.Equal(story.Count(s => s == "second on"), story.Count(s => s == "second off"));
    }

    [Fact]
    public void A_component_switched_off_and_on_again_still_gets_one_frame_step_a_frame()
    {
        var frames = 0;
        var actor = new SceneObject("a").Add<Actor>();
        actor.Started = _ =>
        {
            // Toggling inside the start step and inside the frame step must neither add a second
            // frame step nor lose one, so five frames count exactly five.
            actor.IsEnabled = false;
            actor.IsEnabled = true;
        };
        actor.EachFrame = _ =>
        {
            frames++;
            actor.IsEnabled = false;
            actor.IsEnabled = true;
        };

        for (var i = 0; i < 5; i++)
            test.RunFrame();

        Assert.Equal(5, frames);
    }

    [Fact]
    public void No_search_finds_a_destroyed_object_even_while_its_last_steps_run()
    {
        var parent = new SceneObject("parent");
        var seat = new SceneObject("seat", parent) { LocalPosition = new(1, 0, 0) };
        var actor = seat.Add<Actor>();
        seat.Add<Collider>();
        var down = Ray.Down(new(1, 5, 0));
        // Proves that the ray can hit the collider at all; otherwise the null in Check would mean
        // nothing.
        Assert.NotNull(test.World.CastRay(down));

        // Check runs twice: within the last step of the actor, and again after Destroy has
        // returned.
        actor.Destroyed = _ => Check();
        seat.Destroy();
        Check();

        void Check()
        {
            Assert.Null(test.World.Find<Actor>());
            Assert.Empty(test.World.FindAll<Actor>());
            Assert.Null(test.World.Instance<Actor>());
            Assert.Null(test.World.CastRay(down));
            Assert.Null(seat.Get<Actor>());
            Assert.Empty(parent.Children);
            Assert.Empty(parent.GetAllBelow<Actor>());
            Assert.Null(seat.AliveOrNull());
            Assert.Null(actor.AliveOrNull());
            Assert.False(seat.IsActiveInTree);
        }
    }

    [Fact]
    public void Calls_on_a_destroyed_object_do_nothing_and_its_fields_can_still_be_read()
    {
        var other = new SceneObject("other");
        var it = new SceneObject("it") { LocalPosition = new(1, 2, 3) };
        var box = it.Add<Box>();
        box.Offset = new(7, 8);
        var actor = it.Add<Actor>();
        // Called after Add, so the story does not contain the creation of this actor; the clearing
        // below removes what Destroy wrote.
        actor.Telling(story, "it");
        it.Destroy();
        story.Clear();

        it.LocalPosition = Vector3.Zero;
        it.LocalAngles = it.LocalScale = new(5);
        box.Offset = Vector2.Zero;
        it.IsActive = false;
        it.IsActive = true;
        actor.IsEnabled = false;
        actor.IsEnabled = true;
        it.SiblingIndex = 0;
        it.SetParent(other);
        it.Persist();
        it.Destroy();
        actor.Destroy();
        actor.After(0, () => story.Add("after"));
        actor.Cancel(actor.Destroy);
        actor.StopRoutines();
        Assert.False(actor.IsPending(actor.Destroy));
        Assert.False(actor.StartRoutine(Steps()).IsRunning);
        Assert.False(it.MoveTo(Vector3.One, 1).IsRunning);
        // A child made below a destroyed object, or a component added to one, is returned as an
        // object that is already dead, not as null.
        Assert.Null(new SceneObject("child", it).AliveOrNull());
        Assert.Null(it.Add<Actor>(a => a.Telling(story, "new")).AliveOrNull());
        other.SetParent(it);
        // Gives the timer of zero seconds and the routine time to run, in case either had been
        // accepted.
        test.Run(0.5);

        Assert.Empty(story);
        // Offset wrote 7 and 8 into x and y before the destruction and left z at 3. The later
        // writes of zero had no effect.
        Assert.Equal(new(7, 8, 3), it.LocalPosition);
        Assert.Equal("it", actor.Owner.Name);
        Assert.Empty(other.Children);
        Assert.Null(other.Parent);

        IEnumerator<Wait> Steps()
        {
            // An iterator runs no code until it is first advanced, so this line would show that
            // the routine had been started.
            story.Add("routine");
            yield break;
        }
    }
}
