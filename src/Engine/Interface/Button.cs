using System.Numerics;

namespace CoachHop.Engine;

/// <summary>Acts when the finger is lifted on it. How it looks is the matter of other components.</summary>
public sealed class Button : Touchable
{
    /// <summary>What a tap does. Add and take away actions with += and -=; null takes all away.</summary>
    public Action? Tapped { get; set; }

    /// <summary>
    /// The player could regret what it does, so it takes a finger that has come for it: no key presses it, and a finger that moves on lets
    /// go of it.
    /// </summary>
    public bool NeedsDeliberateTap { get; set; }

    /// <summary>Is given what a tap does, also an early one, and calls it at the right time. Without it that is at once.</summary>
    public Action<Action>? Follow { get; set; }

    public override bool IsPatient => Follow != null;

    /// <summary>Does what a tap would do.</summary>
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

    /// <summary>By the time a tap is followed the button may be gone.</summary>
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
