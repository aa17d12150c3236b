namespace CoachHop.Board;

/// <summary>A level in stages: one vehicle, or several that are played one after the other with a common time limit.</summary>
public sealed class StagedLevel
{
    /// <summary>The design of the first vehicle.</summary>
    public int mainId;

    /// <summary>Time limit for all vehicles together, in seconds.</summary>
    public int gameTime;

    /// <summary>The designs of the vehicles that follow, if there are any.</summary>
    public List<int> childId = [];
}

public sealed class StagedLevelListData
{
    public List<StagedLevel> stagedLevelList = [];
}
