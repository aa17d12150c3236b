namespace CoachHop.Game.Events;

/// <summary>A step of the quest, as it's written in the remote settings.</summary>
public sealed class DQ_LevelReward
{
    public int ticketCount;
    public List<EventReward> rewards = [];

    internal bool IsValid => ticketCount > 0 && rewards.Count > 0;
}

public sealed class DQ_LevelRewards
{
    public List<DQ_LevelReward> levelRewards = [];
    public LevelInterval interval = new();

    internal bool IsValid => levelRewards.Count > 0 && levelRewards.TrueForAll(step => step.IsValid);
}

public sealed class DQ_LevelRewardsSegmented
{
    public List<DQ_LevelRewards> levelRewards = [];

    internal bool IsValid => levelRewards.TrueForAll(segment => segment.IsValid);
}

public sealed class LevelInterval
{
    public int startLevel, endLevel = -1;
}
