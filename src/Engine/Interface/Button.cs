using System.Numerics;

namespace CoachHop.Engine;

/// <summary>A button that runs actions when the player taps it. Other components draw it.</summary>
public sealed class Button : Touchable
{
    /// <summary>Called when the button is tapped. Add and remove actions with += and -=; null removes them all.</summary>
    public Action? Tapped { get; set; }

    /// <summary>
    /// Whether the player could regret a tap by mistake, for example on a purchase. Such a button can't be pressed with a key, and a tap
    /// doesn't count if the finger has moved too far.
    /// </summary>
    public bool NeedsDeliberateTap { get; set; }

    /// <summary>
    /// Called for each tap with the button's actions, to run them immediately, later or not at all. A button with this callback also takes
    /// taps while <see cref="Touch.IsEnabled"/> is off. Null means that taps act immediately.
    /// </summary>
    public Action<Action>? TapRunner { get; set; }

    public override bool TakesEarlyTaps => TapRunner != null;

    /// <summary>Acts as if the player had tapped the button.</summary>
    public void Tap()
    {
        if (!CanBeUsed)
            return;
        World.Touch.RaiseTapped(this);
        if (TapRunner is { } follow)
            World.Guard(() => follow(Act), this);
        else
            Act();
    }

    /// <summary>
    /// Runs the button's actions if it can still be used. That may have changed since the tap, because <see cref="TapRunner"/> can delay
    /// the actions.
    /// </summary>
    void Act()
    {
        if (CanBeUsed)
            World.Touch.WhileTapping(() => Run(Tapped));
    }

    protected internal override void OnRelease(Vector2 at, bool isTap)
    {
        if (isTap)
            Tap();
    }
}
