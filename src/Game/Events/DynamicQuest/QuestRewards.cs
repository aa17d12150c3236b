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
    public int startLevel;

    /// <summary>The last level of the interval, or -1 if it has no end.</summary>
    public int endLevel = -1;

    internal bool Contains(int level) => level >= startLevel && (level <= endLevel || endLevel < 0);
}
