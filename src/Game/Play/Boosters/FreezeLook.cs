using CoachHop.Art;
using CoachHop.Engine;
using SkiaSharp;

namespace CoachHop.Game.Play;

/// <summary>While the clock is frozen, frost creeps in from the edges of the window.</summary>
public sealed class FreezeLook : Drawable
{
    /// <summary>How far outside the window the frost is before it moves in.</summary>
    const float Outside = 260;

    float part;

    public static FreezeLook Build() => Ui.Element(Ui.Canvas("Frost", Layer.Frost), "Frost", 0, 0).Add<FreezeLook>();

    public void Show(bool isOn)
    {
        World.Tweens.Kill(this);
        var from = part;
        var to = isOn ? 1 : 0;
        new Tween(this, isOn ? 0.8 : 0.5, null, t => part = from + (to - from) * t).Ease(isOn ? Ease.OutCubic : Ease.InQuad);
    }

    public override void Draw(Painter painter)
    {
        if (part <= 0)
            return;
        var half = World.View.Size / 2;
        var breath = 6 * MathF.Sin((float)World.Clock.Time * 2);
        var away = Outside * (1 - part) + breath + 6;
        painter.Draw(Frost.Window, new SKRect(-half.X - away, -half.Y - away, half.X + away, half.Y + away), Math.Min(1, part * 1.5f));
    }
}
