namespace CoachHop.Game.EventsCompetitive;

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
}
