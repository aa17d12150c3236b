namespace CoachHop.Engine;

/// <summary>All tweens of a world.</summary>
public sealed class Tweens
{
    readonly List<Tween> running = [], fresh = [];

    internal Tweens() { }

    public int Count => running.Count(t => t.IsRunning) + fresh.Count(t => t.IsRunning && !t.IsOwned);

    /// <summary>Stops everything that changes this object or component or carries this tag. Sequences go on without their stopped parts.</summary>
    public void Kill(object targetOrTag)
    {
        foreach (var tween in Everything())
            Kill(tween, targetOrTag);
    }

    /// <summary>Stops everything, calls that wait for their time included.</summary>
    public void KillAll()
    {
        foreach (var tween in Everything())
            tween.Kill();
    }

    public bool IsChanging(object targetOrTag) =>
        Everything().Any(t => t.IsRunning && (Equals(t.Target, targetOrTag) || Equals(t.Tag, targetOrTag)));

    internal void Add(Tween tween) => fresh.Add(tween);

    /// <summary>Gives a place in time to all that were made since the last call.</summary>
    internal void PlaceFresh()
    {
        if (fresh.Count == 0)
            return;
        foreach (var tween in fresh)
        {
            if (tween.IsOwned || !tween.IsRunning)
                continue;
            tween.TakePlace();
            running.Add(tween);
        }
        fresh.Clear();
    }

    /// <summary>Shows the end of the frame in everything that goes on beyond it.</summary>
    internal void Follow()
    {
        for (var i = 0; i < running.Count; i++)
            running[i].Follow();
        running.RemoveAll(static t => !t.IsRunning);
        PlaceFresh();
    }

    List<Tween> Everything() => [.. running, .. fresh.Where(t => !t.IsOwned)];

    static void Kill(Tween tween, object targetOrTag)
    {
        if (Equals(tween.Target, targetOrTag) || Equals(tween.Tag, targetOrTag))
            tween.Kill();
        else if (tween is Sequence sequence)
            foreach (var part in sequence.Parts)
                Kill(part, targetOrTag);
    }
}
