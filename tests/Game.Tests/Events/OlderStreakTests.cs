/*
 * Checks the older win streak and the weekly event scheduler against chosen moments, then plays
 * the streak's own scene up to its chest. The first two tests add a component to a bare
 * SceneObject and read its state or text, while the last one works through taps and simulated
 * seconds. xUnit creates a new instance for each case, so wins and coins never carry over.
 */
using System.Globalization;
using CoachHop.Engine;
using CoachHop.Game.Economy;
using CoachHop.Game.Events;
using CoachHop.Game.Scenes;
using CoachHop.Game.Tests.Flow;

namespace CoachHop.Game.Tests.Events;

public sealed class OlderStreakTests : IDisposable
{
    readonly MenuWorld game = new();

    public OlderStreakTests() => game.OpenMenu(level: 30);

    public void Dispose() => game.Dispose();

    /// <summary>
    /// The game contains an older version of the win streak event. It runs for four days, from 10:00 on the first day of each month.
    /// </summary>
    [Theory]
    [InlineData("2026-04-01 09:00", 10, "Disabled None")]
    [InlineData("2026-04-03 12:00", 10, "Active None")]
    [InlineData("2026-04-03 12:00", 50, "Finished Waiting")]
    [InlineData("2026-04-05 09:00", 10, "Active None")]
    [InlineData("2026-04-05 11:00", 10, "Disabled None")]
    public void The_state_of_the_older_win_streak_depends_on_the_date_and_the_wins(string moment, int wins, string state)
    {
        game.MoveTo(moment);
        game.Stored.SetInt("WinStreak_Count", wins);
        var states = new SceneObject("States").Add<StateManager>(it => it.Events.Add(new() { name = "WinStreak" }));
        states.EventActivityControl("WinStreak");
        // No event of this name is registered here, so the call must neither throw nor disturb the
        // state of WinStreak.
        states.EventActivityControl("Cup");
        var streak = states.GetEvent("WinStreak")!;
        Assert.Equal(state, $"{streak.eventActivityState} {streak.eventState}");
    }

    /// <summary>The 2nd of March is a Monday.</summary>
    [Theory]
    [InlineData("2026-03-02 08:30", "01:30:00")]
    [InlineData("2026-03-02 10:00", "Event: Regatta Active")]
    [InlineData("2026-03-02 12:00", "22:00:00")]
    [InlineData("2026-03-03 12:00", "142:00:00")]
    public void The_event_scheduler_shows_the_running_event_or_counts_down_to_the_next_one(string moment, string text)
    {
        // Cruise is listed first, yet Monday 08:30 must count down to Regatta, so the nearest
        // start decides and not the order. At 12:00 Regatta is already over (10 + 2). From Tuesday
        // 12:00 to Monday 10:00 it is 5 days and 22 hours, shown as 142 hours.
        var scheduler = new SceneObject("Events").Add<EventScheduler>(it => it.events =
        [
            new() { eventName = "Cruise", startDay = DayOfWeek.Tuesday, startHour = 10, durationHours = 2 },
            new() { eventName = "Regatta", startDay = DayOfWeek.Monday, startHour = 10, durationHours = 2 },
        ]);
        // Time has already run since the start, so it is subtracted to make the clock show exactly
        // the given moment.
        game.Test.StartTime = DateTime.Parse(moment, CultureInfo.InvariantCulture).AddSeconds(-game.Test.World.Clock.RealTime);
        Assert.Equal(text, scheduler.CountdownText);
    }

    [Fact]
    public void The_older_win_streak_starts_over_when_its_scene_opens_and_pays_a_chest_only_once()
    {
        game.Stored.SetInt("WinStreak_Count", 23);
        game.Test.Open(OlderStreak.Name);
        game.Test.Run(1);
        Assert.Equal(1, game.Stored.GetInt("WinStreak_Count"));
        // The count stands at 1 after opening, so four wins bring it to the chest at 5.
        for (var win = 0; win < 4; win++)
        {
            game.Test.Tap("Win");
            game.Test.Run(1);
        }
        game.Test.Tap("5");
        game.Test.Run(3);
        game.Test.Tap("Collect");
        game.Test.Run(1);
        game.Test.Tap("5");
        game.Test.Run(1);
        // The player began with 1000 coins, so the chest paid 100, and the second tap on it added
        // nothing.
        Assert.Equal(1100, IAPController.Instance!.Money);
    }
}
