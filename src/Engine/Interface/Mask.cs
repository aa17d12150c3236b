using SkiaSharp;

namespace CoachHop.Engine;

/// <summary>
/// Cuts off the elements below it in the tree at the edges of its box. What is outside the box can't be seen or touched. Elements on a
/// canvas of their own aren't cut off.
/// </summary>
public sealed class Mask : Component
{
    readonly SKRoundRect round = new();

    public float Radius { get; set; }

    internal void Clip(SKCanvas canvas)
    {
        var area = Owner.Box?.Area ?? SKRect.Empty;
        if (Radius > 0)
        {
            round.SetRect(area, Radius, Radius);
            canvas.ClipRoundRect(round, SKClipOperation.Intersect, true);
        }
        else
            canvas.ClipRect(area, SKClipOperation.Intersect, true);
    }

    protected override void OnDestroy() => round.Dispose();
}
