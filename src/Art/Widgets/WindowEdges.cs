using CoachHop.Engine;

namespace CoachHop.Art;

/// <summary>Keeps its box as high as the window, so that what hangs on its upper edge stays at the top of a tall one.</summary>
public sealed class WindowEdges : Component
{
    /// <summary>It is as wide as the window, too.</summary>
    public bool IsWide { get; set; }

    protected override void OnCreate() => Fit();
    protected override void OnFrame() => Fit();

    void Fit()
    {
        var (window, hidden) = (World.View.Size, World.View.Hidden);
        Owner.Box!.Size = new(IsWide ? window.X - hidden.Left - hidden.Right : View.Width, window.Y - hidden.Top - hidden.Bottom);
    }
}
