namespace CoachHop.Game.Events;

/// <summary>The stages of a mission event in the order of play.</summary>
public sealed class MissionData
{
    public List<QuestStage> stages = [];

    /// <summary>Every stage can be completed with the missions it has.</summary>
    internal bool MakesSense => stages.Count > 0 && stages.TrueForAll(stage => stage.targetCount > 0
        && stage.missions.Values.All(mission => mission is { count: > 0, reward: > 0 })
        && stage.missions.Values.Sum(mission => mission.reward) >= stage.targetCount);

    public Mission GetMission(int stage, MissionID id) => stages[stage].missions[id];
}

public sealed class QuestStage
{
    /// <summary>Points that complete the stage and open its chest.</summary>
    public int targetCount;

    /// <summary>Shown in this order.</summary>
    public OrderedDictionary<MissionID, Mission> missions = [];
}

public sealed class Mission
{
    /// <summary>How many the player must count.</summary>
    public int count;

    /// <summary>Points for the stage.</summary>
    public int reward;

    /// <summary>Above 0 its card shows a clock until it is claimed.</summary>
    public int time;
}
