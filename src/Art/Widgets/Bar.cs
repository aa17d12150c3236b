using CoachHop.Engine;

namespace CoachHop.Art;

/// <summary>Shows how much of something is done.</summary>
public sealed class Bar : Drawable
{
    Picture? groove, fill;
    (float Width, float Height) size;

    /// <summary>From 0 to 1.</summary>
    public float Value { get; set => field = Math.Clamp(value, 0, 1); }

    /// <summary>Up to here the groove stays empty: where it's short, its round ends alone would say that a third is done.</summary>
    public float Least { get; set; }

    public Tone Tone { get; set; } = Tone.Green;
    public Tone Ground { get; set; } = Tone.Navy;

    public Tween GoTo(float value, double seconds = 0.5)
    {
        World.Tweens.Kill(this);
        var start = Value;
        return new Tween(this, seconds, () => start = Value, t => Value = start + (value - start) * t).RealTime();
    }

    public override void Draw(Painter painter)
    {
        var area = Owner.Box!.Area;
        if (groove == null || size != (area.Width, area.Height))
        {
            size = (area.Width, area.Height);
            groove = WidgetPictures.Bar(area.Width, area.Height, Ground);
            // Drawn once at full length and then pressed together between its round ends.
            fill = WidgetPictures.BarFill(area.Width, area.Height, Tone);
        }
        painter.Draw(groove, area);
        if (Value <= Least)
            return;
        area.Right = area.Left + Math.Max(area.Height, area.Width * Value);
        painter.Draw(fill!, area);
    }
}
