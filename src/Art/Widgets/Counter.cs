using System.Globalization;
using CoachHop.Engine;

namespace CoachHop.Art;

/// <summary>Shows an amount. A new one is counted up or down to, and the icon hops.</summary>
public sealed class Counter : Component
{
    long shown;

    public Label Label { get; set; } = null!;
    public SceneObject? Icon { get; set; }

    /// <summary>How an amount is written.</summary>
    public Func<long, string> Write { get; set; } = Text;

    /// <summary>Setting it shows it at once.</summary>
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

    /// <summary>How coins and the like are written everywhere.</summary>
    public static string Text(long amount) => amount.ToString("N0", CultureInfo.InvariantCulture);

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
            Label.Text = Write(amount);
    }
}
