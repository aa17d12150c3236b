using CoachHop.Engine;

namespace CoachHop.Art;

/// <summary>
/// Keeps its element as high as the window, except for the strip that is kept free for banner ads. Other elements can be anchored to an
/// edge of this one, and stay there in windows of any height.
/// </summary>
public sealed class WindowEdges : Component
{
    /// <summary>Whether the element is as wide as the window, too.</summary>
    public bool IsWide { get; set; }

    protected override void OnCreate() => Fit();
    protected override void OnFrame() => Fit();

    void Fit()
    {
        var window = World.View.Size;
        var hidden = World.View.ScreenMargins;
        Owner.Box!.Size = new(IsWide ? window.X - hidden.Left - hidden.Right : View.Width, window.Y - hidden.Top - hidden.Bottom);
    }
}
