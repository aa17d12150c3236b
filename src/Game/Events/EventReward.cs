using CoachHop.Game.Economy;

namespace CoachHop.Game.Events;

/// <summary>One item of a reward. What each number stands for says <see cref="RewardRow.Item"/>.</summary>
public sealed class EventReward
{
    public int itemID;
    public int itemCount;
}

/// <summary>What one chest, stage or rank gives.</summary>
public sealed class EventRewards
{
    public List<EventReward> rewards = [];
}

/// <summary>The rewards of an event, by whatever it counts: chests, stages or ranks.</summary>
public sealed class EventRewardSO
{
    public List<EventRewards> eventRewards = [];

    /// <summary>What a place has won, from 1.</summary>
    /// <param name="last">Places behind those that have a reward of their own share the last one, up to here.</param>
    public AnimationElement OfPlace(int place, int last = 0) =>
        place >= 1 && place <= Math.Max(last, eventRewards.Count) && eventRewards.Count > 0
            ? Rewards.Sum(eventRewards[Math.Min(place, eventRewards.Count) - 1].rewards) : new();

    internal bool MakesSense => eventRewards.Count > 0 && eventRewards.TrueForAll(chest => chest.rewards.Count > 0);
}
