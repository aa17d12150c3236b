using CoachHop.Game.Foundation;

namespace CoachHop.Game.Pipes;

/// <summary>When the pipe game runs, in UTC: for some days every few weeks, counted from its first start in 2025.</summary>
public sealed class FlowControlSettings
{
    internal const int FirstYear = 2025;

    public bool isActive;
    public int startHour = 11;
    public int dayCount = 5;
    public int waitWeek = 2;
    public int initialDateDay = 12;
    public int initialDateMonth = 3;

    internal bool IsValid => startHour is >= 0 and < 24 && waitWeek is >= 1 and <= 52 && dayCount >= 1 && dayCount <= 7 * waitWeek
        && initialDateMonth is >= 1 and <= 12 && initialDateDay >= 1 && initialDateDay <= DateTime.DaysInMonth(FirstYear, initialDateMonth);

    /// <summary>The latest event run that has begun, or the first one if none has begun yet.</summary>
    public EventWindow LatestRun(DateTime now)
    {
        var first = new DateTime(FirstYear, initialDateMonth, initialDateDay, startHour, 0, 0);
        var daysBetweenRuns = 7 * waitWeek;
        var runsSinceFirst = (int)Math.Floor((now - first).TotalDays / daysBetweenRuns);
        return RunFrom(first.AddDays(Math.Max(0, runsSinceFirst) * daysBetweenRuns));
    }

    public EventWindow RunFrom(DateTime start) => new(start, start.AddDays(dayCount));
}
