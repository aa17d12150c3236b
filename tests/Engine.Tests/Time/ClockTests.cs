/*
 * Checks how the world's clock turns frames into game time, real time and a calendar date, and
 * what timers, routines and components notice of it. Run passes a stretch of time in frames of a
 * fixed length, while World.RunFrame takes the length of a single frame, which the tests use for
 * very long ones. Game time follows Clock.Scale and takes in only a limited part of a long frame;
 * real time counts all of it.
 */
namespace CoachHop.Engine.Tests;

public sealed class ClockTests : IDisposable
{
    readonly TestWorld test = new();

    Clock Clock => test.World.Clock;

    public void Dispose() => test.Dispose();

    [Fact]
    public void Sixty_frames_make_exactly_one_second()
    {
        var rings = 0;
        var host = new SceneObject("host").Add<Actor>();
        host.After(1, () => rings++);
        test.Run(59 / 60.0);
        Assert.Equal(0, rings);
        test.RunFrame();
        Assert.Equal(1, rings);
        // Compared without tolerance: if sixty times 1/60 added up to a little less than 1, the
        // timer above would ring a frame late.
        Assert.Equal(1, Clock.Time);
    }

    [Fact]
    public void A_repeated_action_does_not_catch_up_on_two_weeks_in_one_frame()
    {
        var rings = 0;
        new SceneObject("host").Add<Actor>().StartRoutine(Ring());
        test.Run(1);
        rings = 0;
        // Two weeks hold 1,209,600 / 0.2 = 6,048,000 waits, but only a handful may end in this
        // frame. Afterwards the rhythm must be back at five a second.
        test.World.RunFrame(14 * 24 * 3600);
        Assert.InRange(rings, 1, 6);
        rings = 0;
        test.Run(1);
        Assert.Equal(5, rings);

        IEnumerator<Wait> Ring()
        {
            // Counts after each wait and not at the start, so starting the routine adds no ring.
            for (; ; rings++)
                yield return Wait.RealSeconds(0.2);
        }
    }

    [Fact]
    public void Game_time_follows_its_scale_and_counts_only_a_part_of_a_long_frame()
    {
        var steps = 0;
        new SceneObject("host").Add<Actor>(a => a.EachPhysicsStep = _ => steps++);
        test.RunFrame();
        var before = Clock.Time;

        Clock.Scale = 2;
        test.World.RunFrame(5);
        // Of the 5 seconds only 0.1 count for game time, and the scale of 2 makes 0.2 of them.
        Assert.Equal(0.2, Clock.Time - before, 6);
        Assert.Equal(0.2f, Clock.Delta, 1e-6f);
        Assert.Equal(5f, Clock.RealDelta);
        Assert.Equal(10, steps);

        Clock.Scale = 0;
        test.Run(1);
        Assert.Equal(0.2, Clock.Time - before, 6);
        // One frame of 1/60, the long one of 5 seconds and one more second make about 6.017, which
        // is 6.0 when rounded to one decimal.
        Assert.Equal(6, Clock.RealTime, 1);
        Assert.Equal(10, steps);
    }

    [Fact]
    public void Only_calls_in_real_time_happen_while_game_time_stands_still()
    {
        var story = new List<string>();
        var host = new SceneObject("host").Add<Actor>();
        host.After(0, () => story.Add("timer"));
        Tween.Call(0.1, () => story.Add("call"));
        Tween.Call(0.1, () => story.Add("real call")).RealTime();
        Clock.Scale = 0;
        test.Run(1);
        Assert.Equal(["real call"], story);

        // Both waits were kept while time stood still. They now end in the order of their times, 0
        // before 0.1.
        Clock.Scale = 1;
        test.Run(1);
        Assert.Equal(["real call", "timer", "call"], story);
    }

    [Fact]
    public void The_components_of_a_minimised_world_stand_still_and_hear_for_how_long_before_the_next_frame()
    {
        var story = new List<string>();
        var host = new SceneObject("host").Add<Actor>();
        // The first frame passes before the callbacks are set, so it leaves nothing in the story.
        test.RunFrame();
        host.EachFrame = _ => story.Add("frame");
        host.FocusChanged = has => story.Add(has ? "focus" : "focus lost");
        host.Resumed = seconds => story.Add($"resumed after {seconds:0}");
        host.After(10, () => story.Add("timer"));

        test.World.IsMinimised = true;
        test.World.SetFocus(false);
        test.Run(60);
        Assert.Equal(["focus lost"], story);

        test.World.IsMinimised = false;
        test.World.SetFocus(true);
        test.RunFrame();
        Assert.Equal(["focus lost", "focus", "resumed after 60", "frame"], story);
        // The first frame after the pause reports the whole minute as real time, but game time
        // hardly moves, so the timer for 10 seconds has not rung.
        Assert.Equal(60, Clock.RealDelta, 0.1f);
        Assert.InRange(Clock.Time, 0, 0.2);
    }

    [Fact]
    public void The_date_can_be_moved_and_follows_the_time_zone()
    {
        Clock.Zone = TimeZoneInfo.CreateCustomTimeZone("east", TimeSpan.FromHours(3), "east", "east");
        test.StartTime = new(2026, 5, 1, 22, 0, 0, DateTimeKind.Utc);
        test.Run(1);
        Assert.Equal(new DateTime(2026, 5, 1, 22, 0, 1), Clock.UtcNow);
        Assert.Equal(new DateTime(2026, 5, 2, 1, 0, 1), Clock.Now);

        // The offset moves the date but not the running time: 2 May becomes 9 May, and RealTime is
        // still 1.
        Clock.CalendarOffset = TimeSpan.FromDays(7);
        Assert.Equal(new DateTime(2026, 5, 9, 1, 0, 1), Clock.Now);
        Assert.Equal(1, Clock.RealTime);
    }
}
