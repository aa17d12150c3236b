namespace CoachHop.Game.Events;

/// <summary>An event that runs once a month for some days.</summary>
public sealed class EventSettings
{
    /// <summary>The event's name. The key under which the event's start is stored begins with this name.</summary>
    public string name = "";

    public bool isActive;
    public int startLevel = 25;
    public int startDay = 1;
    public int startHour = 10;
    public int endHour = 10;
    public int dayCount = 4;
}
