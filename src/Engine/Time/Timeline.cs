namespace CoachHop.Engine;

/// <summary>Something that is to happen at a moment of a timeline, unless it is dead by then.</summary>
abstract class Due
{
    public abstract bool IsDead { get; }
    public abstract void Happen();
}

/// <summary>
/// One flow of time and what is due on it. It counts in ticks of 100 ns, because whole numbers add up exactly: sixty frames of a sixtieth
/// make one second. While the due things of a frame happen, <see cref="Now"/> is the moment each was due, not the end of the frame: a
/// chain of waits therefore keeps its rhythm at any frame rate.
/// </summary>
sealed class Timeline
{
    /// <summary>Far enough away to never come, near enough to be added to.</summary>
    public const long Never = long.MaxValue / 4;

    readonly PriorityQueue<Due, (long Time, long Order)> queue = new();
    double passed;
    long order, frameStart, frameEnd;

    public long Now { get; private set; }
    public double Seconds => Now / (double)TimeSpan.TicksPerSecond;

    /// <summary>
    /// After a standstill of days, what repeats itself in fractions of a second must not make up for all of it in one frame.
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
    /// A thing whose moment is not ahead waits for the next frame in which this time moves, so that no chain can hold up a frame.
    /// </summary>
    public void Add(Due due, long time) => queue.Enqueue(due, (time > Now ? time : frameEnd + 1, order++));

    /// <summary>How far into the frame, from 0 to 1, the next thing is due; infinity when nothing more is due in this frame.</summary>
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
