namespace CoachHop.Engine;

/// <summary>Something that happens at a certain time, unless it has been cancelled by then.</summary>
abstract class ScheduledAction
{
    public abstract bool IsDead { get; }
    public abstract void Happen();
}

/// <summary>
/// Game time or real time, with the things that are due at certain times. Time is rounded to ticks of 100 ns, so that sixty frames of a
/// sixtieth of a second make exactly one second. While something that is due happens, <see cref="Now"/> is the time at which it was due,
/// not the end of the frame. A chain of waits therefore keeps its rhythm at any frame rate.
/// </summary>
sealed class Timeline
{
    /// <summary>A time that never comes. It is small enough that adding to it causes no overflow.</summary>
    public const long Never = long.MaxValue / 4;

    readonly PriorityQueue<ScheduledAction, (long Time, long Order)> queue = new();
    double passed;
    long order, frameStart, frameEnd;

    public long Now { get; private set; }
    public double Seconds => Now / (double)TimeSpan.TicksPerSecond;

    /// <summary>
    /// After a long pause, repeated actions catch up on at most this many ticks. Otherwise, if the computer has slept for days, an action
    /// that happens several times a second would be repeated for all of that time in a single frame.
    /// </summary>
    const long MaxCatchUp = TimeSpan.TicksPerSecond;

    public static long Ticks(double seconds) => (long)Math.Min(Math.Round(Math.Max(seconds, 0) * TimeSpan.TicksPerSecond), Never);

    public void Advance(double seconds)
    {
        passed += seconds;
        frameStart = frameEnd;
        Now = frameEnd = Ticks(passed);
    }

    /// <summary>
    /// Adds something that is due at a given time. If that time has already come, the thing is due in the next frame in which this timeline
    /// advances. Otherwise, things that keep adding new things for the same time would never let the frame end.
    /// </summary>
    public void Add(ScheduledAction action, long time)
    {
        var due = time > Now ? time : frameEnd + 1;
        queue.Enqueue(action, (due, order));
        order++;
    }

    /// <summary>
    /// When the next thing is due in this frame: 0 is the beginning of the frame, and 1 its end. Infinity if nothing more is due in this
    /// frame.
    /// </summary>
    public double FindNextDue()
    {
        while (queue.TryPeek(out var action, out var at))
        {
            if (at.Time > frameEnd)
                break;
            if (!action.IsDead)
                return (at.Time - frameStart) / (double)(frameEnd - frameStart);
            queue.Dequeue();
        }
        return double.PositiveInfinity;
    }

    public void MoveTo(double part) => Now = frameStart + (long)((frameEnd - frameStart) * part);

    public ScheduledAction TakeNext()
    {
        queue.TryDequeue(out var action, out var at);
        Now = Math.Max(at.Time, frameEnd - MaxCatchUp);
        return action!;
    }

    public void EndFrame() => Now = frameEnd;
}
