using CoachHop.Game.Events;

namespace CoachHop.Game.Economy;

/// <summary>The steps of one version of the ladder, from the lowest up.</summary>
public sealed class LadderRewardSO
{
    public List<LadderStepReward> ladderSteps = [];

    /// <summary>The steps that cost money; all others are free.</summary>
    public List<LadderIapStep> ladderIapRewards = [];

    public sealed class LadderStepReward
    {
        public List<EventReward> rewards = [];
    }

    public sealed class LadderIapStep
    {
        public string iapID = "";
        public int stepID;
    }
}
