using System.Numerics;

namespace CoachHop.Engine;

/// <summary>A switch that the player turns on or off with a tap.</summary>
public sealed class Switch : Touchable
{
    public bool Value { get; set; }

    /// <summary>
    /// Returns the setting that the switch shows, and is called in every frame. Needed for settings that can also be changed elsewhere.
    /// </summary>
    public Func<bool>? ReadValue { get; set; }

    /// <summary>Called when the player changes the setting, but not when code does.</summary>
    public Action<bool>? Changed { get; set; }

    protected override void OnFrame()
    {
        if (ReadValue != null)
            Value = ReadValue();
    }

    protected internal override void OnRelease(Vector2 at, bool isTap)
    {
        if (!isTap)
            return;
        Value = !Value;
        Run(Changed, Value);
    }
}
