using CoachHop.Game.Foundation;

namespace CoachHop.Game.Events;

/// <summary>The weekly schedule of an event that can run twice a week. Days of the week are numbered from Sunday, 0.</summary>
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

    internal bool IsValid => IsWindow(startDay, startHour, endHour, dayCount)
        && IsWindow(secondStartDay, secondStartHour, secondEndHour, secondDayCount);

    /// <summary>
    /// Returns the first of the week's two event runs while it's under way. Otherwise, returns the second one, even if that isn't under way
    /// either.
    /// </summary>
    public EventWindow WindowAt(DateTime now)
    {
        var first = EventWindow.Weekly(now, startDay, startHour, 24 * dayCount + endHour - startHour);
        return first.Contains(now) ? first
            : EventWindow.Weekly(now, secondStartDay, secondStartHour, 24 * secondDayCount + secondEndHour - secondStartHour, version: 1);
    }

    static bool IsWindow(int day, int from, int to, int days) =>
        day is >= 0 and < 7 && from is >= 0 and < 24 && to is >= 0 and <= 24 && 24 * days + to - from is >= 0 and <= 7 * 24;
}
