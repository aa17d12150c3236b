using SkiaSharp;

namespace CoachHop.Engine;

public enum FillFrom
{
    Left,
    Right,
    Bottom,
    Top,

    /// <summary>The picture is filled clockwise around its middle, beginning at the top.</summary>
    Clockwise,
}

/// <summary>
/// Shows a picture. In the interface, the picture fills the element's box; in the world, it has its own size. Without a picture, the box is
/// filled with the tint.
/// </summary>
public sealed class Image : Drawable
{
    public Picture? Picture { get; set; }

    /// <summary>The part of the picture that is shown, from 0 to 1.</summary>
    public float FillAmount { get; set; } = 1;

    public FillFrom FillFrom { get; set; }

    /// <summary>Radius of the box's corners if there is no picture.</summary>
    public float Radius { get; set; }

    /// <summary>A soft shadow that stays on the floor when a thing of the world rises.</summary>
    public Picture? Shadow { get; set; }

    public override void Draw(Painter painter)
    {
        if (Shadow != null)
            painter.DrawShadow(Shadow);
        if (FillAmount <= 0)
            return;
        if (FillAmount >= 1)
        {
            Paint(painter);
            return;
        }
        var canvas = painter.Canvas;
        canvas.Save();
        Clip(canvas, Owner.Box?.Area ?? Picture?.SolidArea ?? SKRect.Empty);
        Paint(painter);
        canvas.Restore();
    }

    void Paint(Painter painter)
    {
        if (Picture == null)
        {
            if (Owner.Box != null)
                painter.Fill(Owner.Box.Area, Radius);
        }
        else if (Owner.Box != null)
            painter.Draw(Picture, Owner.Box.Area);
        else
            painter.Draw(Picture);
    }

    void Clip(SKCanvas canvas, SKRect box)
    {
        const float around = 200;
        if (FillFrom == FillFrom.Clockwise)
        {
            var radius = box.Width + box.Height;
            using var part = new SKPathBuilder();
            part.MoveTo(box.MidX, box.MidY);
            part.ArcTo(new(box.MidX - radius, box.MidY - radius, box.MidX + radius, box.MidY + radius), -90, FillAmount * 360, false);
            part.Close();
            using var path = part.Detach();
            canvas.ClipPath(path, SKClipOperation.Intersect, true);
            return;
        }
        var seen = SKRect.Inflate(box, around, around);
        switch (FillFrom)
        {
            case FillFrom.Left: seen.Right = box.Left + box.Width * FillAmount; break;
            case FillFrom.Right: seen.Left = box.Right - box.Width * FillAmount; break;
            case FillFrom.Top: seen.Bottom = box.Top + box.Height * FillAmount; break;
            default: seen.Top = box.Bottom - box.Height * FillAmount; break;
        }
        canvas.ClipRect(seen, SKClipOperation.Intersect, true);
    }
}
