namespace CoachHop.Engine;

/// <summary>Tweens and calls laid out along one stretch of time.</summary>
public sealed class Sequence(object? target = null) : Tween(target, 0, null, null)
{
    readonly List<(double At, Tween Part)> parts = [];
    double length, lastStart, shown;

    /// <summary>Puts a part behind everything so far.</summary>
    public Sequence Append(Tween part) => Insert(length, part);

    /// <summary>Lets a part begin together with the one added last.</summary>
    public Sequence Join(Tween part) => Insert(lastStart, part);

    public Sequence Insert(double at, Tween part)
    {
        part.IsOwned = true;
        lastStart = at;
        length = Math.Max(length, at + part.Total);
        var place = parts.FindLastIndex(p => p.At <= at) + 1;
        parts.Insert(place, (at, part));
        return this;
    }

    public Sequence Wait(double seconds)
    {
        lastStart = length;
        length += seconds;
        return this;
    }

    public Sequence Call(Action action) => InsertCall(length, action);

    public Sequence InsertCall(double at, Action action) => Insert(at, new Tween(null, 0, null, null).OnEnd(action));

    protected override double Length => length;

    internal IEnumerable<Tween> Parts => parts.Select(p => p.Part);

    protected override void ShowPart(double part, bool ended)
    {
        var time = part * length;
        if (time < shown)
            for (var i = parts.Count - 1; i >= 0; i--)
                if (parts[i].At < shown)
                    parts[i].Part.Rewind(time - parts[i].At);
        shown = time;
        for (var i = 0; i < parts.Count && IsRunning; i++)
            if (parts[i].At <= time || ended)
                parts[i].Part.Advance(ended ? double.MaxValue : time - parts[i].At);
    }

    protected override double NextEvent(double after)
    {
        var start = EventAfterDelay;
        if (after < start)
            return start;
        var next = Total;
        foreach (var (at, part) in parts)
        {
            Consider(start + at);
            Consider(start + at + part.EventAfterDelay);
            Consider(start + at + part.Total);
        }
        return next;

        void Consider(double time)
        {
            if (time > after && time < next)
                next = time;
        }
    }
}
