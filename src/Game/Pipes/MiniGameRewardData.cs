using CoachHop.Game.Events;

namespace CoachHop.Game.Pipes;

/// <summary>The chests of the pipe game, one for every third stage.</summary>
public sealed class MiniGameRewardData
{
    public List<RewardData> rewards = [];

    internal bool MakesSense => rewards.Count >= PipeEvent.MostStages / PipeEvent.ChestStages && rewards.TrueForAll(chest => chest.rewards.Count > 0);
}

public sealed class RewardData
{
    /// <summary>How precious the chest looks.</summary>
    public int chestID;

    public List<EventReward> rewards = [];
}
