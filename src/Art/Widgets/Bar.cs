using CoachHop.Engine;

namespace CoachHop.Art;

/// <summary>A progress bar.</summary>
public sealed class Bar : Drawable
{
    Picture? groove, fill;
    (float Width, float Height) size;

    /// <summary>The progress that the bar shows, from 0 to 1.</summary>
    public float Value { get; set => field = Math.Clamp(value, 0, 1); }

    /// <summary>
    /// Up to this value the bar looks empty. Its fill needs room for two round ends, so in a short bar even the slightest progress would
    /// look like a lot.
    /// </summary>
    public float MinVisibleValue { get; set; }

    public Tone Tone { get; set; } = Tone.Green;
    public Tone GrooveTone { get; set; } = Tone.Navy;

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
            groove = WidgetPictures.Bar(area.Width, area.Height, GrooveTone);
            // The fill is drawn once at full length. For smaller values only its middle is squeezed, so the ends stay round.
            fill = WidgetPictures.BarFill(area.Width, area.Height, Tone);
        }
        painter.Draw(groove, area);
        if (Value <= MinVisibleValue)
            return;
        area.Right = area.Left + Math.Max(area.Height, area.Width * Value);
        painter.Draw(fill!, area);
    }
}
