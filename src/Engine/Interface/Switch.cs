using System.Numerics;

namespace CoachHop.Engine;

/// <summary>Is on or off; a tap changes it.</summary>
public sealed class Switch : Touchable
{
    public bool Value { get; set; }

    /// <summary>Told when the player has changed it, not when the code does.</summary>
    public Action<bool>? Changed { get; set; }

    protected internal override void OnRelease(Vector2 at, bool isTap)
    {
        if (!isTap)
            return;
        Value = !Value;
        Run(Changed, Value);
    }
}
