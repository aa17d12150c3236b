using CoachHop.Engine;

namespace CoachHop.Art;

/// <summary>Keeps the text of its label up to date, for example a countdown.</summary>
public sealed class LiveText : Component
{
    /// <summary>
    /// Seconds between two updates. Longer gaps would make a countdown tick unevenly, and shorter ones would write the same text even more
    /// often.
    /// </summary>
    const double UpdateInterval = 0.2;

    double next;

    public Func<string> Text { get; set; } = null!;

    /// <summary>Updates the text immediately. Otherwise a label that comes into sight would show its old text for a moment.</summary>
    protected override void OnActivated() => Write();

    protected override void OnFrame()
    {
        if (World.Clock.RealTime >= next)
            Write();
    }

    void Write()
    {
        next = World.Clock.RealTime + UpdateInterval;
        Get<Label>()!.Text = Text();
    }
}
