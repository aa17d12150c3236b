using System.Numerics;

namespace CoachHop.Engine;

/// <summary>Keeps the finger from everything behind its box, as a panel or a dimmed background does.</summary>
public sealed class Cover : Touchable
{
    /// <summary>Called when the player taps the cover, for example to close the page in front of it.</summary>
    public Action? Tapped { get; set; }

    protected internal override void OnRelease(Vector2 at, bool isTap)
    {
        if (isTap)
            Run(Tapped);
    }
}
