using System.Globalization;
using CoachHop.Engine;

namespace CoachHop.Art;

/// <summary>
/// Shows an amount, such as the player's coins. <see cref="CountTo"/> counts up or down to a new amount while the icon pulses.
/// </summary>
public sealed class Counter : Component
{
    long shown;

    public Label Label { get; set; } = null!;
    public SceneObject? Icon { get; set; }
    public Func<long, string> Format { get; set; } = FormatAmount;

    /// <summary>The amount. Setting it shows the new amount immediately, without counting.</summary>
    public long Value
    {
        get;
        set
        {
            field = value;
            World.Tweens.Kill(this);
            Show(value);
        }
    }

    /// <summary>Writes an amount with commas between thousands, such as 12,500.</summary>
    public static string FormatAmount(long amount) => amount.ToString("N0", CultureInfo.InvariantCulture);

    public Tween CountTo(long value, double seconds = 0.6)
    {
        var from = shown;
        Value = value;
        Show(from);
        if (Icon != null && !World.Tweens.IsChanging(Icon))
            Icon.PunchScale(0.25f, 0.3).RealTime();
        return new Tween(this, seconds, null, t => Show(t >= 1 ? value : from + (long)((value - from) * (double)t))).RealTime();
    }

    protected override void OnCreate() => Show(Value);

    void Show(long amount)
    {
        shown = amount;
        if (Label != null)
            Label.Text = Format(amount);
    }
}
