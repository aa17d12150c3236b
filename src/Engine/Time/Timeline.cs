namespace CoachHop.Engine;

/// <summary>Something that is to happen at a moment of a timeline, unless it is dead by then.</summary>
abstract class Due
{
    public abstract bool IsDead { get; }
    public abstract void Happen();
}

/// <summary>
/// One flow of time and the things that are due on it. Time is rounded to ticks of 100 ns, so that sixty frames of a sixtieth of a second
/// make exactly one second. While something that is due happens, <see cref="Now"/> is the time at which it was due, not the end of the
/// frame. A chain of waits therefore keeps its rhythm at any frame rate.
/// </summary>
sealed class Timeline
{
    /// <summary>A time that never comes. It is small enough that adding to it causes no overflow.</summary>
    public const long Never = long.MaxValue / 4;

    readonly PriorityQueue<Due, (long Time, long Order)> queue = new();
    double passed;
    long order, frameStart, frameEnd;

    public long Now { get; private set; }
    public double Seconds => Now / (double)TimeSpan.TicksPerSecond;

    /// <summary>
    /// The most ticks of a standstill that repeated actions catch up on. Otherwise, after days of sleep, an action that comes several times
    /// a second would be repeated for all of that time in a single frame.
    /// </summary>
    const long MadeUpFor = TimeSpan.TicksPerSecond;

    public static long Ticks(double seconds) => (long)Math.Min(Math.Round(Math.Max(seconds, 0) * TimeSpan.TicksPerSecond), Never);

    public void Advance(double seconds)
    {
        passed += seconds;
        frameStart = frameEnd;
        Now = frameEnd = Ticks(passed);
    }

    /// <summary>
    /// Adds something that is due at a time. If that time isn't in the future, the thing is due in the next frame in which this timeline
    /// moves. Otherwise, a chain of such things could hold up a frame for ever.
    /// </summary>
    public void Add(Due due, long time) => queue.Enqueue(due, (time > Now ? time : frameEnd + 1, order++));

    /// <summary>
    /// The part of the frame, from 0 to 1, after which the next thing is due. Infinity if nothing more is due in this frame.
    /// </summary>
    public double NextPart()
    {
        while (queue.TryPeek(out var due, out var at))
        {
            if (at.Time > frameEnd)
                break;
            if (!due.IsDead)
                return (at.Time - frameStart) / (double)(frameEnd - frameStart);
            queue.Dequeue();
        }
        return double.PositiveInfinity;
    }

    public void MoveTo(double part) => Now = frameStart + (long)((frameEnd - frameStart) * part);

    public Due TakeNext()
    {
        queue.TryDequeue(out var due, out var at);
        Now = Math.Max(at.Time, frameEnd - MadeUpFor);
        return due!;
    }

    public void EndFrame() => Now = frameEnd;
}
