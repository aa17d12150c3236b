namespace CoachHop.Engine;

/// <summary>Something that is to happen at a moment of a timeline.</summary>
abstract class Due
{
    public bool Cancelled { get; set; }

    /// <summary>The component it belongs to; when that is destroyed, it ends without a word.</summary>
    public Component? Host { get; init; }

    public bool IsDead => Cancelled || Host is { IsAlive: false };

    public abstract void Happen();
}

/// <summary>
/// One flow of time and what is due on it. While the due things of a frame happen, <see cref="Now"/> is the moment each was due, not
/// the end of the frame: a chain of waits therefore keeps its rhythm at any frame rate.
/// </summary>
sealed class Timeline
{
    readonly PriorityQueue<Due, (double Time, long Order)> queue = new();
    long order;

    public double Now { get; private set; }
    public double FrameStart { get; private set; }
    public double FrameEnd { get; private set; }

    public void Advance(double seconds)
    {
        FrameStart = FrameEnd;
        FrameEnd += seconds;
        Now = FrameEnd;
    }

    /// <summary>A thing without delay waits for the next frame in which this time moves.</summary>
    public void Add(Due due, double delay) =>
        queue.Enqueue(due, (delay > 0 ? Now + delay : Math.BitIncrement(FrameEnd), order++));

    public void AddAt(Due due, double time) =>
        queue.Enqueue(due, (time > Now ? time : Math.BitIncrement(FrameEnd), order++));

    /// <summary>How far into the frame, from 0 to 1, the next thing is due; more than 1 when nothing is due in this frame.</summary>
    public double NextFraction()
    {
        while (queue.TryPeek(out var due, out var at))
        {
            if (due.IsDead)
            {
                queue.Dequeue();
                continue;
            }
            if (at.Time > FrameEnd)
                return double.PositiveInfinity;
            var length = FrameEnd - FrameStart;
            return length > 0 ? Math.Clamp((at.Time - FrameStart) / length, 0, 1) : 0;
        }
        return double.PositiveInfinity;
    }

    public void MoveTo(double fraction) => Now = FrameStart + (FrameEnd - FrameStart) * fraction;

    public Due TakeNext()
    {
        queue.TryDequeue(out var due, out var at);
        Now = Math.Clamp(at.Time, FrameStart, FrameEnd);
        return due!;
    }

    public void EndFrame() => Now = FrameEnd;
}
