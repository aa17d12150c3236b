/*
 * Checks the countdowns of Timer, the texts for the time left and the calculation of dates for
 * events. Countdowns report through Update and Callback, which write the game time into one list,
 * so an expected list fixes both order and moment. Run advances the test clock, while Scale and
 * CalendarOffset let game time and calendar time drift apart. The date tests move just the
 * calendar and start no countdown.
 */
using CoachHop.Engine;
using CoachHop.Game.Events;
using CoachHop.Game.Foundation;
using static System.TimeSpan;

namespace CoachHop.Game.Tests.Foundation;

public sealed class TimerTests : IDisposable
{
    readonly TestWorld test = new();
    readonly List<string> heard = [];

    public void Dispose() => test.Dispose();

    Clock Clock => test.World.Clock;

    void Update() => heard.Add($"update at {Clock.Time:0.0}");
    void Callback() => heard.Add($"end at {Clock.Time:0.0}");

    [Fact]
    public void A_countdown_ends_at_the_first_update_after_its_time_is_up()
    {
        // The time left is looked at once per interval, here every second. At 2.0 half a second
        // remains, so the end is noticed at 3.0.
        Timer.StartCountDown(2.5f, 1, Update, Callback, out _);
        test.Run(5);
        Assert.Equal(["update at 0.0", "update at 1.0", "update at 2.0", "end at 3.0"], heard);
    }

    [Fact]
    public void A_countdown_to_a_moment_in_the_past_ends_immediately()
    {
        Timer.StartCountDown(Clock.Now.AddSeconds(-1), 1, Update, Callback, out _);
        Assert.Equal(["end at 0.0"], heard);
    }

    [Fact]
    public void A_countdown_is_silent_while_the_game_is_paused_and_catches_up_afterwards()
    {
        Timer.StartCountDown(4, 1, Update, Callback, out _);
        test.Run(0.5);
        // Game time stands at 0.5 during the pause while the calendar runs on for ten seconds. The
        // four seconds are over by then, but the end has to wait for the next update, at game time
        // 1.0.
        Clock.Scale = 0;
        test.Run(10);
        Clock.Scale = 1;
        test.Run(1);
        Assert.Equal(["update at 0.0", "end at 1.0"], heard);
    }

    [Fact]
    public void A_stopped_countdown_does_not_call_back()
    {
        Timer.StartCountDown(1, 0.1f, Update, Callback, out var handle);
        Timer.StopCountDown(handle);
        test.Run(2);
        // The one update comes from StartCountDown itself, which reports immediately, before the
        // handle can be used.
        Assert.Equal(["update at 0.0"], heard);
    }

    /// <summary>Some countdowns use UTC and others local time. A tester who changes the date changes both.</summary>
    [Fact]
    public void Moving_the_clock_ahead_ends_every_kind_of_countdown()
    {
        // With local time three hours ahead of UTC, a countdown that mixed the two would be off by
        // three hours and fail the checks below.
        Clock.Zone = TimeZoneInfo.CreateCustomTimeZone("here", FromHours(3), "here", "here");
        Timer.StartCountDown(3600, Update, Callback, out _);
        Timer.StartCountDown(3600, 1, Update, Callback, out _);
        Timer.StartCountDown(Clock.UtcNow.AddHours(1), Update, Callback, out _);
        Timer.StartCountDown(Clock.Now.AddHours(1), 1, Update, Callback, out _);
        Timer.StartCountDownText(3600, 1, heard.Add, Callback, out _);
        Timer.StartCountDownText(Clock.Now.AddHours(1), 1, heard.Add, Callback, out _);
        Assert.Equal(["01h 00m", "01h 00m"], heard.Where(line => line.StartsWith("01h")));

        // Two seconds pass without an end, which shows that the jump of the calendar causes the
        // six ends. The 1.1 seconds after it give every countdown with an interval of one second
        // another update.
        test.Run(2);
        Assert.DoesNotContain(heard, line => line.StartsWith("end"));
        Clock.CalendarOffset = FromHours(1);
        test.Run(1.1);
        Assert.Equal(6, heard.Count(line => line.StartsWith("end")));
    }

    /// <summary>
    /// The row for exactly 24 hours separates the layouts: offers still write hours, while events
    /// and timers already write a day. Timers also pad with zeros where events don't.
    /// </summary>
    [Theory]
    [InlineData(30 * 3600, "1d 6h", "1d 06h", "1d 06h")]
    [InlineData(24 * 3600, "1d 0h", "24h 00m", "1d 00h")]
    [InlineData(3 * 3600 + 7 * 60, "3h 7m", "3h 07m", "03h 07m")]
    [InlineData(3600, "1h 0m", "60m 00s", "01h 00m")]
    [InlineData(9 * 60 + 5, "9m 5s", "09m 05s", "09m 05s")]
    public void Events_offers_and_timers_each_have_their_own_layout_for_the_time_left(
        int seconds, string ofEvents, string ofOffers, string ofTimers)
    {
        var left = FromSeconds(seconds);
        Assert.Equal(ofEvents, DateTimeHelper.FormatRemainingTime(left));
        Assert.Equal(ofOffers, Helper.FormatTimeLeft(left));
        // FormatText takes the moment of the end, not a duration, so the time left is added to the
        // current time.
        Assert.Equal(ofTimers, Timer.FormatText(Clock.Now + left));
    }

    [Theory]
    [InlineData(9, "2026-03-02 10:00:00")]
    [InlineData(10, "2026-03-09 10:00:00")]
    public void The_next_Monday_at_ten_is_a_week_away_as_soon_as_that_hour_has_begun(int hour, string expected)
    {
        // The test clock starts in the hour after 12:00, so hour 9 moves it back by three hours
        // and hour 10 by two. At 9 the same day's 10:00 is still ahead; at 10 it no longer is, and
        // the result is a week later.
        Clock.CalendarOffset = FromHours(hour - 12);
        Assert.Equal(DayOfWeek.Monday, Clock.Now.DayOfWeek);
        Assert.Equal(expected, DateTimeHelper.ToText(Timer.GetDayOfCurrentWeek(1, 10)));
    }

    [Fact]
    public void A_monthly_event_gets_its_window_from_its_settings_and_stores_the_start()
    {
        Clock.CalendarOffset = FromDays(13);
        var settings = new EventSettings { name = "Regatta", startDay = 1, startHour = 8, dayCount = 3, endHour = 23 };
        Assert.True(Timer.GetDateTimes(settings, out var start, out var end));
        Assert.Equal(("2026-03-01 08:00:00", "2026-03-04 23:00:00"), (DateTimeHelper.ToText(start), DateTimeHelper.ToText(end)));
        // GetDateTimes has stored the start under the name of the event. From 1 March at 8:00 to
        // the shifted date, 15 March, 14 full days have passed.
        Assert.Equal(14, Timer.TimeControl.DayPassed(test.World.Preferences.GetString("Regatta_StartDate")));
        // A text that is no date counts as a moment in the distant past and doesn't throw.
        Assert.True(Timer.TimeControl.DayPassed("soon") > 40000);

        // An hour beyond 23 and day numbers too large for a date are refused. Both dates still
        // hold the valid window from above, so the check also proves that a refusal overwrites
        // them.
        foreach (var wrong in (EventSettings[])[new() { endHour = 24 }, new() { startDay = int.MaxValue }, new() { dayCount = int.MaxValue }])
        {
            Assert.False(Timer.GetDateTimes(wrong, out start, out end));
            Assert.Equal((DateTime.MinValue, DateTime.MinValue), (start, end));
        }
    }
}
