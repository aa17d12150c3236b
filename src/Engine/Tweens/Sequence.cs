namespace CoachHop.Engine;

/// <summary>
/// Tweens and calls laid out along one stretch of time. It goes on when parts of it are stopped or lose their target. When it repeats, its
/// calls come again; on a way back nothing is called.
/// </summary>
public sealed class Sequence(object? target = null) : Tween(target, 0, null, null)
{
    readonly List<(long At, Tween Tween)> parts = [];
    long length, lastStart;

    /// <summary>Puts a part behind everything so far.</summary>
    public Sequence Append(Tween part) => Insert(length, part);

    /// <summary>Lets a part begin together with the one added last.</summary>
    public Sequence Join(Tween part) => Insert(lastStart, part);

    public Sequence Insert(double at, Tween part) => Insert(Timeline.Ticks(at), part);

    public Sequence Wait(double seconds)
    {
        lastStart = length;
        length += Timeline.Ticks(seconds);
        return this;
    }

    public Sequence Call(Action action) => Append(Tween.Call(0, action));

    public Sequence InsertCall(double at, Action action) => Insert(at, Tween.Call(0, action));

    internal IEnumerable<Tween> Parts => parts.Select(p => p.Tween);

    protected override long Length => length;

    Sequence Insert(long at, Tween part)
    {
        part.IsPart = true;
        lastStart = at;
        length = Math.Max(length, at + part.Span);
        parts.Insert(parts.FindLastIndex(p => p.At <= at) + 1, (at, part));
        return this;
    }

    protected override void Show(double part, bool calls)
    {
        var time = (long)Math.Round(part * length);
        if (calls)
        {
            for (var i = 0; i < parts.Count && IsRunning && parts[i].At <= time; i++)
                parts[i].Tween.Advance(time - parts[i].At);
            return;
        }
        // Backwards, because the earliest of several parts that change the same thing has the last word about its beginning.
        for (var i = parts.Count - 1; i >= 0; i--)
            parts[i].Tween.GoBackTo(time - parts[i].At);
    }

    protected override void Rewind()
    {
        for (var i = parts.Count - 1; i >= 0; i--)
            parts[i].Tween.GoBackTo(-1);
    }

    protected override long NextOnWay(bool back)
    {
        var next = length;
        if (!back)
            foreach (var (at, part) in parts)
                if (part.IsRunning)
                    next = Math.Min(next, at + part.NextMoment);
        return next;
    }
}
