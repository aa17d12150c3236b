using System.Numerics;

namespace CoachHop.Engine;

/// <summary>Acts when the finger is lifted on it. How it looks is the matter of other components.</summary>
public sealed class Button : Touchable
{
    /// <summary>What a tap does. Add and take away actions with += and -=; null takes all away.</summary>
    public Action? Tapped { get; set; }

    /// <summary>Whether a key may do what a tap does. What the player could regret takes a finger.</summary>
    public bool TakesKeys { get; set; } = true;

    /// <summary>Does what a tap would do.</summary>
    public void Tap()
    {
        if (!CanBeUsed)
            return;
        World.Touch.TellTapped(this);
        Run(Tapped);
    }

    protected internal override void OnRelease(Vector2 at, bool isTap)
    {
        if (isTap)
            Tap();
    }
}
