using CoachHop.Engine;

namespace CoachHop.Art;

/// <summary>Shows a child of its element only while a condition is true.</summary>
public sealed class VisibleWhile : Component
{
    public SceneObject Element { get; set; } = null!;
    public Func<bool> Holds { get; set; } = null!;

    protected override void OnCreate() => Check();
    protected override void OnFrame() => Check();

    void Check()
    {
        if (Element.IsAlive)
            Element.IsActive = Holds();
        else
            Destroy();
    }
}
