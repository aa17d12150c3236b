using CoachHop.Game.Foundation;

namespace CoachHop.Game.Events;

/// <summary>A weekly schedule with two windows. Days of the week are numbered from Sunday, 0.</summary>
public sealed class DynamicQuestSettings
{
    public bool _isActive;
    public int startLevel = 25;
    public int startDay = 1;
    public int startHour = 10;
    public int endHour = 10;
    public int dayCount = 4;
    public int secondStartDay = 1;
    public int secondStartHour = 10;
    public int secondEndHour = 10;
    public int secondDayCount = 4;

    internal bool MakesSense => IsWindow(startDay, startHour, endHour, dayCount)
        && IsWindow(secondStartDay, secondStartHour, secondEndHour, secondDayCount);

    /// <summary>Returns the first window while it's open, and otherwise the second, even if that isn't open either.</summary>
    public EventWindow WindowAt(DateTime now)
    {
        var first = EventWindow.Weekly(now, startDay, startHour, 24 * dayCount + endHour - startHour);
        return first.Contains(now) ? first
            : EventWindow.Weekly(now, secondStartDay, secondStartHour, 24 * secondDayCount + secondEndHour - secondStartHour, version: 1);
    }

    static bool IsWindow(int day, int from, int to, int days) =>
        day is >= 0 and < 7 && from is >= 0 and < 24 && to is >= 0 and <= 24 && 24 * days + to - from is >= 0 and <= 7 * 24;
}
