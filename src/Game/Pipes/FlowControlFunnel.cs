namespace CoachHop.Game.Pipes;

/// <summary>Which level the pipe game plays at each stage.</summary>
public sealed class FlowControlFunnel
{
    public List<FlowControlFunnelData> flowControlFunnel = [];
}

public sealed class FlowControlFunnelData
{
    public int stage;
    public int id;
}
