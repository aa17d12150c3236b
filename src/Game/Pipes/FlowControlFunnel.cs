namespace CoachHop.Game.Pipes;

/// <summary>Which level the pipe game plays at each stage.</summary>
public sealed class FlowControlFunnel
{
    public List<FlowControlFunnelData> flowControlFunnel = [];

    public int? LevelAt(int stage) => flowControlFunnel.Find(it => it.stage == stage)?.id;
}

public sealed class FlowControlFunnelData
{
    public int stage;
    public int id;
}
