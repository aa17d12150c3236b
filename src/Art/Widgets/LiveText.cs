using CoachHop.Engine;

namespace CoachHop.Art;

/// <summary>Keeps a label current while it can be seen, as a countdown needs it.</summary>
public sealed class LiveText : Component
{
    /// <summary>Seconds between two looks: no second is missed, and hardly any text is made for nothing.</summary>
    const double Pace = 0.2;

    double next;

    public Func<string> Text { get; set; } = null!;

    /// <summary>At once, or what comes into sight would show an old text for a frame.</summary>
    protected override void OnSwitchedOn() => Write();

    protected override void OnFrame()
    {
        if (World.Clock.RealTime >= next)
            Write();
    }

    void Write()
    {
        next = World.Clock.RealTime + Pace;
        Get<Label>()!.Text = Text();
    }
}
