using CoachHop.Engine;
using CoachHop.Game.Foundation;

namespace CoachHop.Game.Events;

/// <summary>Tells which of several weekly events is running, or else which one comes next and when.</summary>
public sealed class EventScheduler : Component
{
    public List<Event> events = [];

    public string CountdownText
    {
        get
        {
            if (Current is not { } next)
                return "00:00:00";
            var left = WindowOf(next).Start - Now;
            return left <= TimeSpan.Zero ? $"Event: {next.eventName} Active" : $"{(int)left.TotalHours:D2}:{left:mm\\:ss}";
        }
    }

    public string EventInfoText
    {
        get
        {
            if (Current is not { } it)
                return "";
            var window = WindowOf(it);
            return $"Current Event: {it.eventName}\nStart Time: {window.Start:yyyy-MM-dd HH:mm}\nEnd Time: {window.End:yyyy-MM-dd HH:mm}";
        }
    }

    Event? Current => events.MinBy(it => WindowOf(it).Start);

    DateTime Now => World.Clock.Now;

    /// <summary>When the event starts and ends. If it isn't running now, these are the times of its next run.</summary>
    EventWindow WindowOf(Event it)
    {
        var week = EventWindow.Weekly(Now, (int)it.startDay, it.startHour, (int)it.durationHours);
        return week.Contains(Now) ? week : new(week.Start.AddDays(7), week.End.AddDays(7));
    }

    public sealed class Event
    {
        public string eventName = "";
        public DayOfWeek startDay;
        public int startHour;
        public float durationHours;
    }
}
