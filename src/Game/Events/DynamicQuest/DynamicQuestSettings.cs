using CoachHop.Game.Foundation;

namespace CoachHop.Game.Events;

/// <summary>A weekly schedule with two windows. Days count from the week's Sunday, 0.</summary>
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

    /// <summary>The window that opened last. Where both open at once, it is the first.</summary>
    public EventWindow Latest(DateTime now)
    {
        var first = EventWindow.Weekly(now, startDay, startHour, 24 * dayCount + endHour - startHour);
        var second = EventWindow.Weekly(now, secondStartDay, secondStartHour, 24 * secondDayCount + secondEndHour - secondStartHour, version: 1);
        // One that lasts no time is off, and must not hide the other.
        return second.Start > first.Start && second.End > second.Start || first.End == first.Start ? second : first;
    }

    static bool IsWindow(int day, int from, int to, int days) =>
        day is >= 0 and < 7 && from is >= 0 and < 24 && to is >= 0 and <= 24 && 24 * days + to - from is >= 0 and <= 7 * 24;
}
