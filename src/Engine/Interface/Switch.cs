using System.Numerics;

namespace CoachHop.Engine;

/// <summary>Is on or off; a tap changes it.</summary>
public sealed class Switch : Touchable
{
    public bool Value { get; set; }

    /// <summary>Returns the current setting, which is read in every frame. Needed where the setting can also change elsewhere.</summary>
    public Func<bool>? Follows { get; set; }

    /// <summary>Called when the player changes the setting, but not when code does.</summary>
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
