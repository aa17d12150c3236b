using CoachHop.Game.EventsProgression;

namespace CoachHop.Game.Economy;

/// <summary>When the ladder offer runs: two versions take turns, each in its own weekly window. Weekdays count from Sunday, 0.</summary>
public sealed class LadderSettingsSO
{
    public bool IsActive;
    public int UnlockLevel;

    /// <summary>The version that the first window prefers.</summary>
    public int Version;

    public int twistyStartDay = 5;
    public int twistyStartHour = 8;

    /// <summary>Length of version 0's window; with none it never runs. The same holds for <see cref="fortuneDays"/> and version 1.</summary>
    public int twistyDays = 3;

    public int fortuneStartDay = 1;
    public int fortuneStartHour = 8;
    public int fortuneDays = 4;
}

/// <summary>The steps of one version of the ladder, from the lowest up.</summary>
public sealed class LadderRewardSO
{
    public List<LadderStepReward> ladderSteps = [];

    /// <summary>The steps that are bought; all others are free.</summary>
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
