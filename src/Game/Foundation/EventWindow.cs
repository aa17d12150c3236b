namespace CoachHop.Game.Foundation;

/// <summary>The period in which an event or an offer runs. It includes the start, but not the end.</summary>
/// <param name="Version">0 or 1, for events that alternate between two variants.</param>
public readonly record struct EventWindow(DateTime Start, DateTime End, int Version = 0)
{
    const int HoursPerWeek = 7 * 24;

    /// <summary>Returns when a weekly event last began, and when it ends or has already ended.</summary>
    /// <param name="now">The current time on the clock that the event follows, such as UTC or local time.</param>
    /// <param name="day">The weekday on which the event begins. 0 is Sunday.</param>
    /// <param name="hour">The hour of that day at which the event begins.</param>
    /// <param name="hours">How many hours the event runs, a week at most.</param>
    public static EventWindow Weekly(DateTime now, int day, int hour, int hours, int version = 0)
    {
        // Remote settings may contain any number, and a very large one would lead to an impossible date.
        hour = Math.Clamp(hour, 0, HoursPerWeek);
        hours = Math.Clamp(hours, 0, HoursPerWeek);
        var start = Helper.StartOfWeek(now.AddHours(-hour), (DayOfWeek)day).AddHours(hour);
        return new(start, start.AddHours(hours), version);
    }

    public bool Contains(DateTime moment) => Start <= moment && moment < End;
}
