using System.Numerics;

namespace CoachHop.Engine;

/// <summary>Keeps the finger from everything behind its box, as a panel or a dimmed background does.</summary>
public sealed class Cover : Touchable
{
    /// <summary>What a tap on it does: often, to close what lies above it.</summary>
    public Action? Tapped { get; set; }

    protected internal override void OnRelease(Vector2 at, bool isTap)
    {
        if (isTap)
            Run(Tapped);
    }
}
