namespace CoachHop.Game.Events;

/// <summary>The stages of a mission event in the order of play.</summary>
public sealed class MissionData
{
    public List<QuestStage> stages = [];

    /// <summary>Whether every stage can be completed with its own missions.</summary>
    internal bool MakesSense => stages.Count > 0 && stages.TrueForAll(stage => stage.targetCount > 0
        && stage.missions.Values.All(mission => mission is { count: > 0, reward: > 0 })
        && stage.missions.Values.Sum(mission => mission.reward) >= stage.targetCount);

    public Mission GetMission(int stage, MissionID id) => stages[stage].missions[id];
}

public sealed class QuestStage
{
    /// <summary>Points that complete the stage and open its chest.</summary>
    public int targetCount;

    /// <summary>The stage's missions, in their usual order on the page.</summary>
    public OrderedDictionary<MissionID, Mission> missions = [];
}

public sealed class Mission
{
    /// <summary>The count that the player must reach.</summary>
    public int count;

    /// <summary>Points for claiming the mission.</summary>
    public int reward;

    /// <summary>Seconds that the mission's card shows beside a clock until the mission is finished. 0 for no clock.</summary>
    public int time;
}
