namespace CoachHop.Engine;

/// <summary>
/// Every clock of a world. The calendar (<see cref="Now"/>, <see cref="UtcNow"/>) comes from the system and can be moved; game time and
/// real time only grow, frame by frame.
/// </summary>
public sealed class Clock
{
    /// <summary>A frame that took longer, because the computer was busy, counts as this much game time.</summary>
    public const double LongestFrame = 0.1;

    /// <summary>Where the calendar comes from; tests set their own.</summary>
    public Func<DateTime> UtcSource { get; set; } = () => DateTime.UtcNow;

    /// <summary>The zone in which the player lives.</summary>
    public TimeZoneInfo Zone { get; set; } = TimeZoneInfo.Local;

    /// <summary>Moves the calendar for trying out events that begin on a date.</summary>
    public TimeSpan CalendarOffset { get; set; }

    public DateTime UtcNow => UtcSource() + CalendarOffset;
    public DateTime Now => TimeZoneInfo.ConvertTimeFromUtc(DateTime.SpecifyKind(UtcNow, DateTimeKind.Utc), Zone);

    /// <summary>How fast game time runs; 0 stands still.</summary>
    public float Scale
    {
        get;
        set => field = Math.Max(0, value);
    } = 1;

    /// <summary>Seconds of game time since the world began.</summary>
    public double Time => Game.Seconds;

    /// <summary>Seconds since the world began, whatever the game does.</summary>
    public double RealTime => Real.Seconds + ahead;

    /// <summary>Game seconds that this frame covers.</summary>
    public float Delta { get; private set; }

    /// <summary>Real seconds since the last frame; in the first frame after a standstill, all of its time.</summary>
    public float RealDelta { get; private set; }

    /// <summary>Frames begun so far.</summary>
    public long Frame { get; private set; }

    /// <summary>Real seconds that have passed while the world waited, and that it hasn't been told of yet.</summary>
    double ahead;

    internal Timeline Game { get; } = new();
    internal Timeline Real { get; } = new();

    internal void BeginFrame(double realSeconds)
    {
        Frame++;
        var gameSeconds = Math.Min(realSeconds, LongestFrame) * Scale;
        realSeconds += ahead;
        ahead = 0;
        RealDelta = (float)realSeconds;
        Delta = (float)gameSeconds;
        Real.Advance(realSeconds);
        Game.Advance(gameSeconds);
    }

    /// <summary>A frame in which the world waits. What is due on its timelines stays due.</summary>
    internal void BeginWaitingFrame(double realSeconds)
    {
        Frame++;
        ahead += realSeconds;
        (RealDelta, Delta) = ((float)realSeconds, 0);
    }
}
