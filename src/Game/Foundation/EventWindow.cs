namespace CoachHop.Game.Foundation;

/// <summary>When an event runs. The start belongs to it, the end doesn't.</summary>
/// <param name="Version">Which of two events that take turns it belongs to.</param>
public readonly record struct EventWindow(DateTime Start, DateTime End, int Version = 0)
{
    /// <summary>In hours.</summary>
    const int Week = 7 * 24;

    /// <summary>The latest window that has begun, of one that opens every week.</summary>
    /// <param name="now">In the calendar that counts for the event.</param>
    /// <param name="day">The weekday on which it opens, from Sunday, 0.</param>
    /// <param name="hour">The hour of that day.</param>
    /// <param name="hours">How long it runs, a week at most.</param>
    public static EventWindow Weekly(DateTime now, int day, int hour, int hours, int version = 0)
    {
        // Settings from afar may hold any number.
        (hour, hours) = (Math.Clamp(hour, 0, Week), Math.Clamp(hours, 0, Week));
        var start = Helper.StartOfWeek(now.AddHours(-hour), (DayOfWeek)day).AddHours(hour);
        return new(start, start.AddHours(hours), version);
    }

    public bool Holds(DateTime moment) => Start <= moment && moment < End;
}
