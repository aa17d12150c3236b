namespace CoachHop.Engine;

/// <summary>All tweens of a world.</summary>
public sealed class Tweens
{
    readonly List<Tween> all = [];

    internal Tweens() { }

    public int Count => all.Count(t => t is { IsRunning: true, IsPart: false });

    /// <summary>
    /// Stops everything that changes this object or component or carries this tag. Sequences go on without their stopped parts.
    /// </summary>
    public void Kill(object targetOrTag)
    {
        foreach (var tween in Of(all, targetOrTag))
            tween.Kill();
    }

    /// <summary>
    /// Stops everything before another scene is loaded, calls that wait for their time included. What outlives the scene moves on: a panel
    /// that was just closing would otherwise stand half open in the next one.
    /// </summary>
    public void KillAll()
    {
        foreach (var tween in all)
            if (!Outlives(tween.Target))
                tween.Kill();
    }

    /// <summary>Brings to its end whatever of the same tag already changes the same object.</summary>
    internal void CompleteBefore(Tween next)
    {
        for (int i = 0, count = all.Count; i < count; i++)
            if (all[i] is { HasBegun: true, IsRunning: true, IsPart: false } tween && tween != next && tween.Target == next.Target
                && Equals(tween.Tag, next.Tag))
                tween.Complete();
    }

    public bool IsChanging(object targetOrTag) => Of(all, targetOrTag).Any();

    internal void Add(Tween tween) => all.Add(tween);

    /// <summary>Shows the end of the frame in everything that goes on beyond it. What is made meanwhile begins in the next frame.</summary>
    internal void Follow()
    {
        for (int i = 0, count = all.Count; i < count; i++)
            all[i].Follow();
        all.RemoveAll(static t => !t.IsRunning || t.IsPart);
    }

    static bool Outlives(object? target) =>
        (target as SceneObject ?? (target as Component)?.Owner) is { } it && it.Scene == it.World.Scenes.Persistent;

    static IEnumerable<Tween> Of(IEnumerable<Tween> tweens, object targetOrTag)
    {
        // A rectangle is its object's place, so both names mean the same.
        var wanted = targetOrTag is Box box ? box.Owner : targetOrTag;
        foreach (var tween in tweens)
            if (tween.IsRunning && (Equals(tween.Target, wanted) || Equals(tween.Tag, wanted)))
                yield return tween;
            else if (tween is Sequence { IsRunning: true } sequence)
                foreach (var part in Of(sequence.Parts, wanted))
                    yield return part;
    }
}
