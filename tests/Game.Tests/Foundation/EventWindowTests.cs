using CoachHop.Game.Foundation;

namespace CoachHop.Game.Tests.Foundation;

public sealed class EventWindowTests
{
    /// <summary>One runs from Monday 10:00 for four days, the other from Friday 8:00 over the Sunday. The 2nd of March is a Monday.</summary>
    [Theory]
    [InlineData("2026-03-02 09:59:59", "02-23 10:00", false, "02-27 08:00", true)]
    [InlineData("2026-03-02 10:00:00", "03-02 10:00", true, "02-27 08:00", false)]
    [InlineData("2026-03-06 09:59:59", "03-02 10:00", true, "03-06 08:00", true)]
    [InlineData("2026-03-06 10:00:00", "03-02 10:00", false, "03-06 08:00", true)]
    [InlineData("2026-03-08 23:00:00", "03-02 10:00", false, "03-06 08:00", true)]
    public void A_week_has_one_window(string now, string week, bool inWeek, string weekend, bool inWeekend)
    {
        var moment = DateTime.Parse(now, System.Globalization.CultureInfo.InvariantCulture);
        var (first, second) = (EventWindow.Weekly(moment, 1, 10, 24 * 4), EventWindow.Weekly(moment, 5, 8, 24 * 3 + 2));
        Assert.Equal((week, inWeek, weekend, inWeekend),
            ($"{first.Start:MM-dd HH:mm}", first.Holds(moment), $"{second.Start:MM-dd HH:mm}", second.Holds(moment)));
    }
}
