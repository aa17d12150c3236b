namespace CoachHop.Game.Events;

/// <summary>The stages of a mission event in the order of play.</summary>
public sealed class MissionData
{
    public List<QuestStage> stages = [];

    /// <summary>Whether the missions of every stage give enough points to complete it.</summary>
    internal bool IsValid => stages.Count > 0 && stages.TrueForAll(stage => stage.targetCount > 0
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
    /// <summary>The number that the player must reach to finish the mission, for example of won levels.</summary>
    public int count;

    /// <summary>Points for claiming the mission.</summary>
    public int reward;

    /// <summary>
    /// A time in seconds, which the mission's card shows beside a clock until the mission is finished. 0 for no clock. The mission itself
    /// has no deadline.
    /// </summary>
    public int time;
}
