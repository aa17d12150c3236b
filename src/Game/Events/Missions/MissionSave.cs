namespace CoachHop.Game.Events;

/// <summary>The player's stored progress in a mission event, with an entry for each stage.</summary>
public sealed class ChampionsSaveData
{
    /// <summary>Whether the player has got the league's portrait frame for completing all stages.</summary>
    public bool frameCollected;

    public List<StageSaveData> stages = [];
}

public sealed class StageSaveData
{
    /// <summary>Points that the stage has got from claimed missions.</summary>
    public int collectedCount;

    public bool chestOpened;

    /// <summary>Whether the points have reached the stage's target.</summary>
    public bool StageCompleted;

    public OrderedDictionary<MissionID, MissionSave> missions = [];
}

public sealed class MissionSave
{
    public int count;

    /// <summary>Whether the mission was claimed.</summary>
    public bool isCollected;

    /// <summary>Whether <see cref="StagedMissions.TakeNewlyFinished"/> has returned the finished mission.</summary>
    public bool notified;
}
