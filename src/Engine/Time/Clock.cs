namespace CoachHop.Engine;

/// <summary>
/// The clocks of a running game. The calendar (<see cref="Now"/>, <see cref="UtcNow"/>) follows the computer's clock, but can be shifted.
/// Game time and real time advance frame by frame.
/// </summary>
public sealed class Clock
{
    /// <summary>
    /// At most this many seconds of a frame count towards game time. The rest of a longer frame, for example when the computer was busy, is
    /// left out.
    /// </summary>
    public const double MaxFrameSeconds = 0.1;

    /// <summary>Returns the time in UTC on which the calendar is based. Tests replace this function.</summary>
    public Func<DateTime> UtcSource { get; set; } = () => DateTime.UtcNow;

    /// <summary>The player's time zone.</summary>
    public TimeZoneInfo Zone { get; set; } = TimeZoneInfo.Local;

    /// <summary>Time that is added to the calendar, so that testers can try out events that begin on a certain date.</summary>
    public TimeSpan CalendarOffset { get; set; }

    public DateTime UtcNow => UtcSource() + CalendarOffset;
    public DateTime Now => TimeZoneInfo.ConvertTimeFromUtc(DateTime.SpecifyKind(UtcNow, DateTimeKind.Utc), Zone);

    /// <summary>How fast game time runs. At 0, it stands still.</summary>
    public float Scale
    {
        get;
        set => field = Math.Max(0, value);
    } = 1;

    /// <summary>Seconds of game time since the world began.</summary>
    public double Time => Game.Seconds;

    /// <summary>
    /// Real seconds since the world began, including pauses and time for which the computer slept or the window was minimised.
    /// </summary>
    public double RealTime => Real.Seconds + secondsAhead;

    /// <summary>Game seconds that this frame covers.</summary>
    public float Delta { get; private set; }

    /// <summary>
    /// Real seconds since the last frame. After the game has been minimised or has waited for an ad, this includes the whole of that time.
    /// </summary>
    public float RealDelta { get; private set; }

    /// <summary>Frames begun so far.</summary>
    public long FrameCount { get; private set; }

    /// <summary>
    /// Real seconds that have passed while the game waited for something in front of it, such as an ad. They are added to the real timeline
    /// when the game goes on.
    /// </summary>
    double secondsAhead;

    internal Timeline Game { get; } = new();
    internal Timeline Real { get; } = new();

    internal void BeginFrame(double realSeconds)
    {
        FrameCount++;
        var gameSeconds = Math.Min(realSeconds, MaxFrameSeconds) * Scale;
        realSeconds += secondsAhead;
        secondsAhead = 0;
        RealDelta = (float)realSeconds;
        Delta = (float)gameSeconds;
        Real.Advance(realSeconds);
        Game.Advance(gameSeconds);
    }

    /// <summary>
    /// Begins a frame in which the game waits for something in front of it, such as an ad. Timed actions of the game wait, too.
    /// </summary>
    internal void BeginWaitingFrame(double realSeconds)
    {
        FrameCount++;
        secondsAhead += realSeconds;
        RealDelta = (float)realSeconds;
        Delta = 0;
    }
}
