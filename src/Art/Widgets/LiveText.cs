using CoachHop.Engine;

namespace CoachHop.Art;

/// <summary>Keeps a label current while it can be seen, as a countdown needs it.</summary>
public sealed class LiveText : Component
{
    /// <summary>Seconds between two looks: no second is missed, and hardly any text is made for nothing.</summary>
    const double Pace = 0.2;

    double next;

    public Func<string> Text { get; set; } = null!;

    protected override void OnSwitchedOn() => next = 0;

    protected override void OnFrame()
    {
        if (World.Clock.RealTime < next)
            return;
        next = World.Clock.RealTime + Pace;
        Get<Label>()!.Text = Text();
    }
}
