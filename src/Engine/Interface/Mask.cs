using SkiaSharp;

namespace CoachHop.Engine;

/// <summary>Of what lies below its object only the part inside the box can be seen and touched.</summary>
public sealed class Mask : Component
{
    public float Radius { get; set; }

    internal void Clip(SKCanvas canvas)
    {
        var area = Owner.Box?.Area ?? SKRect.Empty;
        if (Radius > 0)
        {
            using var round = new SKRoundRect(area, Radius);
            canvas.ClipRoundRect(round, SKClipOperation.Intersect, true);
        }
        else
            canvas.ClipRect(area, SKClipOperation.Intersect, true);
    }
}
