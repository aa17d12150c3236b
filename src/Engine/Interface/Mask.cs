using SkiaSharp;

namespace CoachHop.Engine;

/// <summary>Of what lies below its object only the part inside the box can be seen and touched.</summary>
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
