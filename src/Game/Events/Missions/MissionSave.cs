namespace CoachHop.Game.Events;

/// <summary>How far the player is in a mission event, stage by stage like its table.</summary>
public sealed class ChampionsSaveData
{
    /// <summary>The portrait's frame for a finished season of the league.</summary>
    public bool frameCollected;

    public List<StageSaveData> stages = [];
}

public sealed class StageSaveData
{
    /// <summary>Points of the missions that were claimed.</summary>
    public int collectedCount;

    public bool chestOpened;

    /// <summary>The points have reached the stage's target.</summary>
    public bool StageCompleted;

    public OrderedDictionary<MissionID, MissionSave> missions = [];
}

public sealed class MissionSave
{
    public int count;

    /// <summary>Its points were claimed.</summary>
    public bool isCollected;

    /// <summary>The player was told that it is done.</summary>
    public bool notified;
}
