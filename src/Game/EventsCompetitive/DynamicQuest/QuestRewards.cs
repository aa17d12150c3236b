/*
 * Holds quest rewards as nested data: a segmented set lists level ranges, each range lists its
 * steps, and each step pairs a ticket count with its rewards.
 */
using CoachHop.Game.EventsProgression;

namespace CoachHop.Game.EventsCompetitive;

/// <summary>The quest's steps as the remote texts write them.</summary>
public sealed class DQ_LevelReward
{
    public int ticketCount;
    public List<EventReward> rewards = [];
}

public sealed class DQ_LevelRewards
{
    public List<DQ_LevelReward> levelRewards = [];
    public LevelInterval interval = new();
}

public sealed class DQ_LevelRewardsSegmented
{
    public List<DQ_LevelRewards> levelRewards = [];
}

public sealed class LevelInterval
{
    public int startLevel, endLevel = -1;
}
