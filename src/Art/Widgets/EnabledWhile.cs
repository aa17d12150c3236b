using CoachHop.Engine;

namespace CoachHop.Art;

/// <summary>Enables its button only while a condition is true.</summary>
public sealed class EnabledWhile : Component
{
    public Func<bool> Holds { get; set; } = null!;

    protected override void OnCreate() => Check();
    protected override void OnFrame() => Check();

    void Check() => Get<Button>()!.IsInteractable = Holds();
}
