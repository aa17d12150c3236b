using System.Numerics;

namespace CoachHop.Engine;

/// <summary>Stops touches, so that they don't reach anything behind its box. Used for panels and dimmed backgrounds.</summary>
public sealed class TouchBlocker : Touchable
{
    /// <summary>Called when the player taps the box, for example to close the page in front of it.</summary>
    public Action? Tapped { get; set; }

    protected internal override void OnRelease(Vector2 at, bool isTap)
    {
        if (isTap)
            Run(Tapped);
    }
}
