using CoachHop.Engine;

namespace CoachHop.Art;

/// <summary>Enables its button only while a condition is true.</summary>
public sealed class Ready : Component
{
    public Func<bool> Holds { get; set; } = null!;

    protected override void OnCreate() => Look();
    protected override void OnFrame() => Look();

    void Look() => Get<Button>()!.Interactable = Holds();
}
