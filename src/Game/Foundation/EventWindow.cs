namespace CoachHop.Game.Foundation;

/// <summary>The time in which an event or an offer runs. The start belongs to it, the end doesn't.</summary>
/// <param name="Version">The number of the event's variant, for events with two variants that take turns: 0 or 1.</param>
public readonly record struct EventWindow(DateTime Start, DateTime End, int Version = 0)
{
    /// <summary>Hours in a week.</summary>
    const int Week = 7 * 24;

    /// <summary>Returns the latest window of an event that begins every week. The window has begun, but it may be over already.</summary>
    /// <param name="now">The current time on the clock that the event follows, such as UTC or local time.</param>
    /// <param name="day">The weekday on which the event begins. 0 is Sunday.</param>
    /// <param name="hour">The hour of that day at which the event begins.</param>
    /// <param name="hours">How many hours the event runs, a week at most.</param>
    public static EventWindow Weekly(DateTime now, int day, int hour, int hours, int version = 0)
    {
        // Remote settings may contain any number, and a very large one would lead to an impossible date.
        (hour, hours) = (Math.Clamp(hour, 0, Week), Math.Clamp(hours, 0, Week));
        var start = Helper.StartOfWeek(now.AddHours(-hour), (DayOfWeek)day).AddHours(hour);
        return new(start, start.AddHours(hours), version);
    }

    public bool Contains(DateTime moment) => Start <= moment && moment < End;
}
