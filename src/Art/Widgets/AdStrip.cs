using CoachHop.Engine;

namespace CoachHop.Art;

/// <summary>Keeps its element on the strip along the window's lower edge that is kept free for banner ads.</summary>
public sealed class AdStrip : Component
{
    protected override void OnCreate() => Fit();
    protected override void OnFrame() => Fit();

    void Fit()
    {
        var view = World.View;
        var height = view.Pixels.Y * view.FreeBottomShare / view.Scale;
        Owner.Box!.Size = new(view.Size.X, height);
        Owner.Box.Offset = new(0, -(view.Size.Y + height) / 2);
    }
}
