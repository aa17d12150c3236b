namespace CoachHop.Game.Board;

/// <summary>A level of several vehicles, one after the other against one clock.</summary>
public sealed class StagedLevel
{
    /// <summary>The design of the first vehicle.</summary>
    public int mainId;

    /// <summary>Seconds for all of them together.</summary>
    public int gameTime;

    /// <summary>The designs of the vehicles that follow.</summary>
    public List<int> childId = [];
}

public sealed class StagedLevelListData
{
    public List<StagedLevel> stagedLevelList = [];
}
