using System.Numerics;

namespace CoachHop.Engine;

/// <summary>Is on or off; a tap changes it.</summary>
public sealed class Switch : Touchable
{
    public bool Value { get; set; }

    /// <summary>What it shows, where something else can change that, too.</summary>
    public Func<bool>? Follows { get; set; }

    /// <summary>Told when the player has changed it, not when the code does.</summary>
    public Action<bool>? Changed { get; set; }

    protected override void OnFrame()
    {
        if (Follows != null)
            Value = Follows();
    }

    protected internal override void OnRelease(Vector2 at, bool isTap)
    {
        if (!isTap)
            return;
        Value = !Value;
        Run(Changed, Value);
    }
}
