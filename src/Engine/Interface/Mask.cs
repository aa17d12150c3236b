using SkiaSharp;

namespace CoachHop.Engine;

/// <summary>
/// Cuts off everything below its object in the tree at the edges of its box, except what is on a canvas of its own. The parts that are cut
/// off can't be seen or touched.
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
