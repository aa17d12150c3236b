namespace CoachHop.Engine;

/// <summary>Keeps an element away from those parts of the screen that can be hidden, for example by rounded corners or a camera.</summary>
public sealed class SafeArea : Component
{
    protected override void OnCreate() => Fit();
    protected override void OnFrame() => Fit();

    void Fit()
    {
        if (Owner.Box is not { } box)
            return;
        var (left, top, right, bottom) = World.View.ScreenMargins;
        (box.AnchorMin, box.AnchorMax) = (default, new(1, 1));
        box.ExtraSize = new(-left - right, -top - bottom);
        box.Offset = new(left + box.Pivot.X * box.ExtraSize.X, bottom + box.Pivot.Y * box.ExtraSize.Y);
    }
}
