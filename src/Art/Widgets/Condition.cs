using CoachHop.Engine;

namespace CoachHop.Art;

/// <summary>Shows an element below its own as long as something holds.</summary>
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
