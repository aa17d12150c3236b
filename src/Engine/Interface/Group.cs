namespace CoachHop.Engine;

/// <summary>Fades an element together with all below it, and can take the finger away from all of them.</summary>
public sealed class Group : Component
{
    public float Alpha { get; set; } = 1;

    /// <summary>Off: buttons and the like below it look disabled to the finger, but still cover what lies behind them.</summary>
    public bool Interactable { get; set; } = true;

    /// <summary>Off: the finger reaches through all of it.</summary>
    public bool Blocks { get; set; } = true;
}
