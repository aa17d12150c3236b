using CoachHop.Game.Economy;

namespace CoachHop.Game.Events;

/// <summary>An amount of one kind of reward. `itemID` is the kind's number, as in <see cref="RewardInfo.ItemId"/>.</summary>
public sealed class EventReward
{
    public int itemID;
    public int itemCount;
}

/// <summary>The rewards for one chest, one stage, or one place in a contest.</summary>
public sealed class EventRewards
{
    public List<EventReward> rewards = [];
}

/// <summary>The rewards of an event, with one entry for each chest, stage or place.</summary>
public sealed class EventRewardSO
{
    public List<EventRewards> eventRewards = [];

    /// <summary>The reward for a place in a contest. The winner's place is 1. The reward is empty if the place wins nothing.</summary>
    /// <param name="last">
    /// If the list of rewards ends before this place, the remaining places up to this one get the last reward of the list.
    /// </param>
    public AnimationElement OfPlace(int place, int last = 0)
    {
        if (eventRewards.Count == 0 || place < 1 || place > Math.Max(last, eventRewards.Count))
            return new();
        var index = Math.Min(place, eventRewards.Count) - 1;
        return Rewards.Sum(eventRewards[index].rewards);
    }

    internal bool IsValid => eventRewards.Count > 0 && eventRewards.TrueForAll(chest => chest.rewards.Count > 0);
}
