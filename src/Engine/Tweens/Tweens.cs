namespace CoachHop.Engine;

/// <summary>All tweens of a world.</summary>
public sealed class Tweens
{
    readonly List<Tween> all = [];

    internal Tweens() { }

    public int Count => all.Count(t => t is { IsRunning: true, IsPart: false });

    /// <summary>
    /// Stops all tweens that have this target or tag. If one of them is part of a sequence, the rest of the sequence goes on.
    /// </summary>
    public void Kill(object targetOrTag)
    {
        foreach (var tween in Of(all, targetOrTag))
            tween.Kill();
    }

    /// <summary>
    /// Stops all tweens and delayed calls. Meant for the moment before another scene is loaded. Those of persistent objects go on:
    /// otherwise a persistent panel that was just closing would still be half open in the next scene.
    /// </summary>
    public void KillAll()
    {
        foreach (var tween in all)
            if (!Outlives(tween.Target))
                tween.Kill();
    }

    /// <summary>Completes the running tweens that have the same target and tag as a new one.</summary>
    internal void CompleteBefore(Tween next)
    {
        for (int i = 0, count = all.Count; i < count; i++)
            if (all[i] is { HasBegun: true, IsRunning: true, IsPart: false } tween && tween != next && tween.Target == next.Target
                && Equals(tween.Tag, next.Tag))
                tween.Complete();
    }

    public bool IsChanging(object targetOrTag) => Of(all, targetOrTag).Any();

    internal void Add(Tween tween) => all.Add(tween);

    /// <summary>Moves all tweens on to the current time. Tweens that are created during this call begin in the next frame.</summary>
    internal void CatchUp()
    {
        for (int i = 0, count = all.Count; i < count; i++)
            all[i].CatchUp();
        all.RemoveAll(static t => !t.IsRunning || t.IsPart);
    }

    static bool Outlives(object? target)
    {
        var it = target as SceneObject ?? (target as Component)?.Owner;
        return it != null && it.Scene == it.World.Scenes.Persistent;
    }

    static IEnumerable<Tween> Of(IEnumerable<Tween> tweens, object targetOrTag)
    {
        // A tween of a box has the object of the box as its target, so the search must use that object.
        var wanted = targetOrTag is Box box ? box.Owner : targetOrTag;
        foreach (var tween in tweens)
            if (tween.IsRunning && (Equals(tween.Target, wanted) || Equals(tween.Tag, wanted)))
                yield return tween;
            else if (tween is Sequence { IsRunning: true } sequence)
                foreach (var part in Of(sequence.Parts, wanted))
                    yield return part;
    }
}
