/*
 * Tests the animator with one chest, whose table of states covers timed, looping, conditional and
 * triggered changes, and then a film. xUnit creates the class anew for each test, so no state
 * carries over. Tests set values or triggers, let the test world run for some time, and compare
 * the state, the time in it and the recorded events.
 */
namespace CoachHop.Engine.Tests;

public sealed class AnimatorTests : IDisposable
{
    readonly TestWorld test = new();
    readonly List<string> happened = [];
    readonly Animator chest;

    /// <summary>
    /// Field initialisers run before this body, so the world and the list exist when the chest is
    /// made. The first "open" rule has a condition and precedes the general one, so a locked chest
    /// goes to "Locked". The events of "Shaking" are listed in reverse on purpose: they must happen
    /// by time.
    /// </summary>
    public AnimatorTests() => chest = new SceneObject("Chest").Add<Animator>(it => it.Table = new AnimationTable()
        .State("Closed")
            .On("open", "Locked", when: animator => animator.GetFlag("locked"))
            .On("open", "Shaking")
        .State("Locked", 0.2).Then("Closed")
        .State("Shaking", 0.03, (it, part) => it.LocalAngles = new(0, 0, 90 * part)).Then("Opening")
            .At(0.02, _ => happened.Add("rattle"))
            .At(0.01, _ => happened.Add("creak"))
        .State("Opening", 0.03).Then("Open")
            .At(0, it => happened.Add($"lid at {it.LocalAngles.Z}"))
        .State("Open", 1, loops: true)
            .When(animator => animator.GetNumber("coins") == 0, "Empty")
            .At(0.5, _ => happened.Add("glitter"))
        .State("Empty")
        .FromAnywhere("close", "Closed"));

    public void Dispose() => test.Dispose();

    [Fact]
    public void A_long_frame_passes_through_several_states_and_misses_none_of_their_events()
    {
        // One frame of 0.1 spends 0.03 in "Shaking" and 0.03 in "Opening", which leaves 0.04 in
        // "Open". Coins other than 0 keep the chest from going on to "Empty".
        test.FrameTime = 0.1;
        chest.Set("coins", 3);
        chest.Trigger("open");
        Assert.Equal("Shaking", chest.State);
        test.RunFrame();

        Assert.Equal(("Open", 0.04), (chest.State, Math.Round(chest.Time, 6)));
        Assert.True(chest.HasReached("Opening"), "Whoever waits for it goes on.");
        // The lid is at 90 because "Shaking" takes its final pose before the first event of
        // "Opening".
        Assert.Equal(["creak", "rattle", "lid at 90"], happened);

        happened.Clear();
        // From 0.04 to 2.04, the loop of length 1 passes its middle twice.
        test.Run(2);
        Assert.Equal(["glitter", "glitter"], happened);
        Assert.Equal(0.04, chest.Time, 0.0001);
    }

    [Fact]
    public void A_trigger_acts_immediately_or_waits_until_a_state_responds_to_it()
    {
        chest.Set("locked", true);
        chest.Trigger("open");
        Assert.Equal("Locked", chest.State);

        chest.Set("locked", false);
        // "Locked" has no rule for this trigger, so it waits for "Closed". The way to "Empty" then
        // takes 0.2 + 0.03 + 0.03 = 0.26, less than the 0.4 allowed.
        chest.Trigger("open");
        Assert.Equal("Locked", chest.State);
        test.RunUntil(() => chest.HasReached("Empty"), atMost: 0.4);

        chest.Trigger("close");
        Assert.Equal("Closed", chest.State);
        chest.Play("Opening");
        Assert.Equal(("Opening", false), (chest.State, chest.HasReached("Closed")));
    }

    [Fact]
    public void An_animator_stands_still_while_it_is_off_and_begins_again_when_switched_on()
    {
        chest.Play("Locked");
        chest.Owner.IsActive = false;
        // This trigger must be lost, not kept: otherwise the chest would leave "Closed" once it is
        // on again.
        chest.Trigger("open");
        test.Run(1);
        Assert.Equal("Locked", chest.State);

        chest.Owner.IsActive = true;
        Assert.Equal(("Closed", 0), (chest.State, chest.Time));
    }

    [Fact]
    public void A_film_can_pause_jump_and_loop_and_calls_back_at_its_end()
    {
        var ends = 0;
        var film = new SceneObject("Film").Add<Film>(it => (it.Clip, it.Ended) = (new(2, (_, _) => { }), () => ends++));
        film.Play();
        test.Run(0.5);
        film.Pause();
        test.Run(1);
        Assert.Equal((0.5, 0), (Math.Round(film.Time, 3), ends));

        film.Time = 1.9;
        film.Play();
        test.Run(0.5);
        Assert.Equal((2, 1, false), (film.Time, ends, film.IsPlaying));

        film.IsLooping = true;
        film.Play();
        // 5 = 2 + 2 + 1, so the film ends twice more and stands at 1.
        test.Run(5);
        Assert.Equal((3, true), (ends, film.IsPlaying));
        Assert.Equal(1, film.Time, 0.001);
    }
}
