namespace CoachHop.Game.Pipes;

/// <summary>Which pipe level is played at each stage of the pipe game.</summary>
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
