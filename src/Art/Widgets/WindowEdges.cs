using CoachHop.Engine;

namespace CoachHop.Art;

/// <summary>
/// Keeps its element as high as the window, without the strip that is kept free for a banner. Other elements that are anchored to an edge
/// of this one stay at that edge in windows of any height.
/// </summary>
public sealed class WindowEdges : Component
{
    /// <summary>Whether the element is as wide as the window, too.</summary>
    public bool IsWide { get; set; }

    protected override void OnCreate() => Fit();
    protected override void OnFrame() => Fit();

    void Fit()
    {
        var (window, hidden) = (World.View.Size, World.View.ScreenMargins);
        Owner.Box!.Size = new(IsWide ? window.X - hidden.Left - hidden.Right : View.Width, window.Y - hidden.Top - hidden.Bottom);
    }
}
