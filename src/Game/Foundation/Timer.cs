using CoachHop.Engine;
using CoachHop.Game.Events;

namespace CoachHop.Game.Foundation;

/// <summary>
/// Counts down to a moment. Until then, <c>update</c> is called repeatedly; afterwards, <c>callback</c> is called once. If the moment has
/// already passed, <c>callback</c> is called immediately. The time left also shrinks while the game is paused. But if there are seconds
/// between the updates, displayed texts don't change during the pause, and catch up afterwards.
/// </summary>
public sealed partial class Timer : LazySingleton<Timer>
{
    static Clock Clock => World.Current.Clock;

    public static void StartCountDown(float time, Action update, Action callback, out Routine handle) =>
        CountDown(UtcNow, UtcNow().AddSeconds(time), Wait.Frame, update, callback, out handle);

    public static void StartCountDown(float time, float updateSeconds, Action update, Action callback, out Routine handle) =>
        CountDown(UtcNow, UtcNow().AddSeconds(time), Wait.Seconds(updateSeconds), update, callback, out handle);

    /// <summary>
    /// Calls <paramref name="update"/> every frame until a moment in UTC. Note that the overload with a pause between updates takes local
    /// time.
    /// </summary>
    public static void StartCountDown(DateTime time, Action update, Action callback, out Routine handle) =>
        CountDown(UtcNow, time, Wait.Frame, update, callback, out handle);

    /// <summary>
    /// Calls <paramref name="update"/> at intervals until a moment in local time. Note that the overload without a pause takes UTC.
    /// </summary>
    public static void StartCountDown(DateTime time, float updateSeconds, Action update, Action callback, out Routine handle) =>
        CountDown(Now, time, Wait.Seconds(updateSeconds), update, callback, out handle);

    /// <summary>Shows the time that is left, in the format of <see cref="FormatText(DateTime)"/>.</summary>
    public static void StartCountDownText(float time, float updateSeconds, Action<string> show, Action callback, out Routine handle)
    {
        var end = UtcNow().AddSeconds(time);
        StartCountDown(time, updateSeconds, () => show(FormatText(end - UtcNow())), callback, out handle);
    }

    /// <inheritdoc cref="StartCountDownText(float, float, Action{string}, Action, out Routine)"/>
    public static void StartCountDownText(DateTime time, float updateSeconds, Action<string> show, Action callback, out Routine handle) =>
        StartCountDown(time, updateSeconds, () => show(FormatText(time)), callback, out handle);

    public static void StopCountDown(Routine? handle) => handle?.Stop();

    /// <summary>Starts a routine that must go on even if the object that starts it is destroyed.</summary>
    public static Routine RoutineStart(IEnumerator<Wait> routine) => Instance.StartRoutine(routine);

    /// <summary>The time until a moment in local time, as text: 2d 05h, 03h 07m or 09m 05s.</summary>
    public static string FormatText(DateTime target) => FormatText(target - Now());

    public static string FormatText(TimeSpan left) => left switch
    {
        { Days: > 0 } => $"{left.Days}d {left.Hours:D2}h",
        { Hours: > 0 } => $"{left.Hours:D2}h {left.Minutes:D2}m",
        _ => $"{left.Minutes:D2}m {left.Seconds:D2}s"
    };

    public static bool CheckTime(DateTime start, DateTime end) => Now() > start && Now() < end;
    public static bool CheckTime(DateTime start, int dayCount) => CheckTime(start, start.AddDays(dayCount));

    /// <summary>The next time at which it is this hour on this weekday. 0 is Sunday.</summary>
    public static DateTime GetDayOfCurrentWeek(int targetDay, int targetHour)
    {
        var today = Now().Date;
        var target = today.AddDays(targetDay - (int)today.DayOfWeek).AddHours(targetHour);
        var isOver = target.Date < today || (target.Date == today && Now().Hour >= targetHour);
        return isOver ? target.AddDays(7) : target;
    }

    /// <summary>Finds out when an event runs this month, and stores its start. Returns false if the settings give no valid date.</summary>
    public static bool GetDateTimes(EventSettings settings, out DateTime start, out DateTime end)
    {
        var today = Now().Date;
        try
        {
            var firstDay = today.AddDays(settings.startDay - today.Day);
            start = firstDay + new TimeOnly(settings.startHour, 0).ToTimeSpan();
            end = firstDay.AddDays(settings.dayCount) + new TimeOnly(settings.endHour, 0).ToTimeSpan();
        }
        catch (ArgumentOutOfRangeException)
        {
            start = end = DateTime.MinValue;
            return false;
        }
        World.Current.Preferences.SetDate(settings.name + "_StartDate", start);
        return true;
    }

    static DateTime Now() => Clock.Now;
    static DateTime UtcNow() => Clock.UtcNow;

    static void CountDown(Func<DateTime> now, DateTime end, Wait pause, Action update, Action callback, out Routine handle)
    {
        handle = RoutineStart(Steps());

        IEnumerator<Wait> Steps()
        {
            while (now() < end)
            {
                update();
                yield return pause;
            }
            callback();
        }
    }
}
