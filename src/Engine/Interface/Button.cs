using System.Numerics;

namespace CoachHop.Engine;

/// <summary>Acts when the player lifts the finger over it. Other components draw it.</summary>
public sealed class Button : Touchable
{
    /// <summary>Called when the button is tapped. Add and remove actions with += and -=; null removes them all.</summary>
    public Action? Tapped { get; set; }

    /// <summary>
    /// Whether the player could regret a tap, as with a purchase. No key presses such a button, and a finger that moves away from where it
    /// went down no longer taps it.
    /// </summary>
    public bool NeedsDeliberateTap { get; set; }

    /// <summary>
    /// Decides whether and when a tap acts: it's called with the tap's action, and can run that immediately, later or not at all. A button
    /// with this callback also takes taps while <see cref="Touch.On"/> is off. Null means that taps act immediately.
    /// </summary>
    public Action<Action>? Follow { get; set; }

    public override bool TakesEarlyTaps => Follow != null;

    /// <summary>Acts as if the player had tapped the button.</summary>
    public void Tap()
    {
        if (!CanBeUsed)
            return;
        World.Touch.TellTapped(this);
        if (Follow is { } follow)
            World.Guard(() => follow(Act), this);
        else
            Act();
    }

    /// <summary>Runs the actions if the button can still be used, since <see cref="Follow"/> may have waited until now.</summary>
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
