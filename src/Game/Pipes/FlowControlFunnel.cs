using CoachHop.Game.Foundation;
using CoachHop.Pipes;

namespace CoachHop.Game.Pipes;

/// <summary>Which level the pipe game plays at each stage.</summary>
public sealed class FlowControlFunnel
{
    public List<FlowControlFunnelData> flowControlFunnel = [];

    /// <summary>Every stage has a level that can be played.</summary>
    internal bool MakesSense => Enumerable.Range(0, PipeEvent.MostStages).All(stage => LevelAt(stage) is { } id
        && Assets.PipeLevels.levelData.ElementAtOrDefault(id) is { } level && !PipeCheck.Reasons(level).Any());

    public int? LevelAt(int stage) => flowControlFunnel.Find(it => it.stage == stage)?.id;
}

public sealed class FlowControlFunnelData
{
    public int stage;
    public int id;
}
