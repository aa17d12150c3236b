using CoachHop.Game.Events;

namespace CoachHop.Game.Pipes;

/// <summary>The chests of the pipe game, one for every third stage.</summary>
public sealed class MiniGameRewardData
{
    public List<RewardData> rewards = [];

    internal bool IsValid =>
        rewards.Count >= PipeEvent.MaxStages / PipeEvent.StagesPerChest && rewards.TrueForAll(chest => chest.rewards.Count > 0);
}

public sealed class RewardData
{
    /// <summary>How valuable the chest looks: 0 for wood, 1 for silver, and gold from 2.</summary>
    public int chestID;

    public List<EventReward> rewards = [];
}
