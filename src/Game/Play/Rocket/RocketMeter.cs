using CoachHop.Art;
using CoachHop.Engine;
using SkiaSharp;

namespace CoachHop.Game.Play;

/// <summary>The rocket booster's meter: a ring that fills around a rocket.</summary>
public sealed class RocketMeter : Component
{
    const float Size = 206, Radius = 80, Thickness = 24;

    static readonly Picture plate = new("rocket-meter", new(-Size / 2 - 20, -Size / 2 - 20, Size / 2 + 20, Size / 2 + 30), canvas =>
    {
        var disc = Shape.Disc(0, 0, Size / 2 - 4);
        canvas.Shadow(disc, 20, 9, 0.4f);
        canvas.Fill(disc, SKColors.White, new SKColor(0xFFE3E9FA));
        canvas.Fill(Shape.Disc(0, 0, Radius + Thickness / 2 + 1), Tone.Navy.Deep);
        canvas.Fill(Shape.Disc(0, 0, Radius - Thickness / 2 - 1), Tone.Blue.Side, Tone.Navy.Main);
    });

    static readonly Picture ring = new("rocket-ring", new(-Size / 2, -Size / 2, Size / 2, Size / 2), canvas =>
    {
        canvas.Line(Shape.Disc(0, 0, Radius), Tone.Yellow.Main, Tone.Orange.Main, Thickness - 3);
        canvas.Line(Shape.Disc(0, 0, Radius + 4), Tone.Yellow.Light.Fade(0.9f), 6);
    });

    /// <summary>Called when the player taps the lock of a meter that doesn't work yet.</summary>
    public Action? LockTapped { get; set; }

    /// <summary>Called when the player taps a meter that works.</summary>
    public Action? Tapped { get; set; }

    SceneObject icon = null!, lockButton = null!, spark = null!;
    Image fill = null!;
    Label text = null!;

    /// <summary>How full the ring is, from 0 to 1.</summary>
    public float Value { get => fill.FillAmount; set => fill.FillAmount = Math.Clamp(value, 0, 1); }

    /// <summary>Creates the meter, and the <see cref="RocketBoosterManager"/> that fills it.</summary>
    public static RocketMeter Build(SceneObject parent)
    {
        var it = Ui.Element(parent, "Rocket meter", Size, Size).Add<RocketMeter>();
        it.Owner.Add<RocketBoosterManager>(booster => booster.Meter = it);
        return it;
    }

    public void FillTo(float value, double seconds)
    {
        World.Tweens.Kill(fill);
        fill.FillTo(Math.Clamp(value, 0, 1), seconds).Ease(Ease.InOutCubic).OnUpdate(PlaceSpark).OnEnd(() => spark.IsActive = false);
        spark.IsActive = true;
        PlaceSpark();
        World.Tweens.Kill(icon);
        icon.LocalScale = new(1);
        icon.PunchScale(0.2f, seconds);
    }

    /// <summary>Empties the meter when its rocket has been launched.</summary>
    public void Empty()
    {
        World.Tweens.Kill(fill);
        spark.IsActive = false;
        fill.FillTo(0, 0.25);
        Burst.ThrowStars(Owner, Owner.Position);
        World.Tweens.Kill(icon);
        icon.PopUp(0.5);
    }

    /// <summary>
    /// Shows a lock on the meter, with a short text about what the player still needs, such as "3 wins". Null removes the lock.
    /// </summary>
    public void ShowLock(string? condition)
    {
        lockButton.IsActive = condition != null;
        icon.IsActive = condition == null;
        text.Text = condition ?? "";
    }

    protected override void OnCreate()
    {
        Ui.Picture(Owner, plate).At(0, 0);
        fill = Ui.Picture(Owner, ring).At(0, 0);
        fill.FillFrom = FillFrom.Clockwise;
        fill.FillAmount = 0;
        spark = Ui.Picture(Owner, WidgetPictures.Halo(34, SKColors.White)).At(0, 0).Owner;
        spark.IsActive = false;
        icon = Ui.Icon(Owner, Icon.Rocket, 108).At(0, 2).Owner;
        icon.Add<Button>(button => button.Tapped = () => Tapped?.Invoke());
        lockButton = Ui.Element(Owner, "Closed", 130, 130).At(0, 0);
        lockButton.Add<Button>(button => button.Tapped = () => LockTapped?.Invoke());
        Ui.Icon(lockButton, Icon.Lock, 74).At(0, 18);
        text = Ui.Label(lockButton, "", style: TextStyles.On(Tone.Navy, 36)).In(118, 44).At(0, -34);
    }

    void PlaceSpark()
    {
        var (sin, cos) = MathF.SinCos(fill.FillAmount * MathF.Tau);
        spark.Box!.Offset = new(sin * Radius, cos * Radius);
    }
}
