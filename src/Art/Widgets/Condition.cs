using CoachHop.Engine;

namespace CoachHop.Art;

/// <summary>Shows a child of its element only while a condition is true.</summary>
public sealed class Condition : Component
{
    public SceneObject Element { get; set; } = null!;
    public Func<bool> Holds { get; set; } = null!;

    protected override void OnCreate() => Look();
    protected override void OnFrame() => Look();

    void Look()
    {
        if (Element.IsAlive)
            Element.On = Holds();
        else
            Destroy();
    }
}
