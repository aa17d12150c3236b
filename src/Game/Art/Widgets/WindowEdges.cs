using CoachHop.Engine;

namespace CoachHop.Game.Art;

/// <summary>Keeps its box as high as the window, so that what hangs on its upper edge stays at the top of a tall one.</summary>
public sealed class WindowEdges : Component
{
    protected override void OnCreate() => Fit();
    protected override void OnFrame() => Fit();

    void Fit() => Owner.Box!.Size = new(View.Width, World.View.Size.Y - World.View.Hidden.Top - World.View.Hidden.Bottom);
}
