namespace CoachHop.Engine;

/// <summary>
/// Plays several tweens and calls actions, one after the other or at the same time. If a part is stopped or its target is destroyed, the
/// other parts still play. When the sequence repeats, it calls its actions again, but not while it plays backwards.
/// </summary>
public sealed class Sequence(object? target = null) : Tween(target, 0, null, null)
{
    readonly List<(long At, Tween Tween)> parts = [];
    long length, lastStart;

    /// <summary>Adds a part that begins when everything added so far has ended.</summary>
    public Sequence Append(Tween part) => Insert(length, part);

    /// <summary>Adds a part that begins together with the one added last.</summary>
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
        length = Math.Max(length, at + part.TotalLength);
        var indexBefore = parts.FindLastIndex(p => p.At <= at);
        parts.Insert(indexBefore + 1, (at, part));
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
        // Goes through the parts in reverse order, because several of them may change the same value. The earliest part restores the value
        // from the beginning, so it must be applied last.
        for (var i = parts.Count - 1; i >= 0; i--)
            parts[i].Tween.GoBackTo(time - parts[i].At);
    }

    protected override void Rewind()
    {
        for (var i = parts.Count - 1; i >= 0; i--)
            parts[i].Tween.GoBackTo(-1);
    }

    protected override long NextInLoop(bool back)
    {
        var next = length;
        if (!back)
            foreach (var (at, part) in parts)
                if (part.IsRunning)
                    next = Math.Min(next, at + part.NextMoment);
        return next;
    }
}
