using CoachHop.Engine;

namespace CoachHop.Art;

/// <summary>
/// Keeps an element unseen until other threads have drawn its pictures. No frame waits for them then, however many strangers a list brings
/// into sight at once.
/// </summary>
public sealed class WhenDrawn : Component
{
    Group group = null!;

    /// <summary>Called when it comes into sight.</summary>
    public Action? Appeared { get; set; }

    /// <summary>Lets an element take the place of all others below its parent of the same name, which are seen until then.</summary>
    /// <param name="replaced">Called before they go.</param>
    public static void Replace(SceneObject next, Action? replaced = null) => next.Add<WhenDrawn>(it => it.Appeared = () =>
    {
        // Whoever was faster has put another one in front.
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
        Look();
    }

    protected override void OnLateFrame() => Look();

    void Look()
    {
        if (!World.Screen.TryPrepare(Owner))
            return;
        group.Alpha = 1;
        Appeared?.Invoke();
        Destroy();
    }
}
