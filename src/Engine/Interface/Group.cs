namespace CoachHop.Engine;

/// <summary>Fades an element together with everything below it, and can switch off touches for all of them.</summary>
public sealed class Group : Component
{
    public float Alpha { get; set; } = 1;

    /// <summary>Whether the elements in the group react to touches. If not, they still keep touches from what is behind them.</summary>
    public bool IsInteractable { get; set; } = true;

    /// <summary>Whether the elements in the group stop touches. If not, touches reach what is behind them.</summary>
    public bool BlocksTouches { get; set; } = true;
}
