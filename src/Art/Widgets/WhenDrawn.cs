using CoachHop.Engine;

namespace CoachHop.Art;

/// <summary>
/// Hides its element until other threads have drawn its pictures. Otherwise a frame would have to wait for them, for example when many new
/// portraits come into sight in a list.
/// </summary>
public sealed class WhenDrawn : Component
{
    Group group = null!;

    /// <summary>Called when the element becomes visible.</summary>
    public Action? Appeared { get; set; }

    /// <summary>
    /// Replaces older elements by a new one with the same name and parent, as soon as the pictures of the new one are drawn. Until then,
    /// the older elements stay visible.
    /// </summary>
    /// <param name="replaced">Called just before the older elements are removed.</param>
    public static void Replace(SceneObject next, Action? replaced = null) => next.Add<WhenDrawn>(it => it.Appeared = () =>
    {
        // If an even newer element has been added since, that one replaces all the others.
        var all = next.Parent!.Children.Where(other => other.Name == next.Name).ToList();
        if (all[^1] != next)
            return;
        replaced?.Invoke();
        foreach (var old in all[..^1])
            old.Destroy();
    });

    protected override void OnCreate()
    {
        group = Owner.Add<Group>(it => it.Alpha = 0);
        Check();
    }

    protected override void OnLateFrame() => Check();

    void Check()
    {
        if (!World.Screen.TryPrepare(Owner))
            return;
        group.Alpha = 1;
        Appeared?.Invoke();
        Destroy();
    }
}
