using CoachHop.Game.Events;
using CoachHop.Game.Foundation;

namespace CoachHop.Game.Tests.Foundation;

public sealed class EventWindowTests
{
    /// <summary>
    /// Some events are open in the same hours of every week. The first one here is open from Monday 10:00 for four days, and the second one
    /// from Friday 8:00 until Monday 10:00. 2 March is a Monday.
    /// </summary>
    [Theory]
    [InlineData("2026-03-02 09:59:59", "02-23 10:00", false, "02-27 08:00", true)]
    [InlineData("2026-03-02 10:00:00", "03-02 10:00", true, "02-27 08:00", false)]
    [InlineData("2026-03-06 09:59:59", "03-02 10:00", true, "03-06 08:00", true)]
    [InlineData("2026-03-06 10:00:00", "03-02 10:00", false, "03-06 08:00", true)]
    [InlineData("2026-03-08 23:00:00", "03-02 10:00", false, "03-06 08:00", true)]
    public void A_weekly_event_begins_and_ends_on_time_even_if_it_runs_over_a_Sunday(
        string now, string week, bool inWeek, string weekend, bool inWeekend)
    {
        var moment = DateTime.Parse(now, System.Globalization.CultureInfo.InvariantCulture);
        var first = EventWindow.Weekly(moment, 1, 10, 24 * 4);
        var second = EventWindow.Weekly(moment, 5, 8, 24 * 3 + 2);
        Assert.Equal((week, inWeek, weekend, inWeekend),
            ($"{first.Start:MM-dd HH:mm}", first.Contains(moment), $"{second.Start:MM-dd HH:mm}", second.Contains(moment)));
    }

    /// <summary>
    /// This event is open twice a week: for two days from Tuesday on, and for five days from another weekday on. 2 March is a Monday.
    /// </summary>
    [Theory]
    [InlineData(1, 2, 1)]
    [InlineData(1, 3, 0)]
    [InlineData(1, 6, 1)]
    [InlineData(3, 4, 0)]
    public void If_the_two_weekly_times_of_an_event_overlap_the_first_one_in_the_settings_counts(int secondStart, int day, int version)
    {
        var settings = new DynamicQuestSettings { startDay = 2, dayCount = 2, secondStartDay = secondStart, secondDayCount = 5 };
        var now = new DateTime(2026, 3, day, 12, 0, 0);
        Assert.Equal((true, version), (settings.WindowAt(now).Contains(now), settings.WindowAt(now).Version));
    }
}
