namespace CoachHop.Game.Events;

/// <summary>Settings of the canoe clash event. Its times are in UTC.</summary>
public sealed class CanoeClashSettings
{
    public bool isActive;
    public int startLevel = 48;

    /// <summary>The weekday on which the event begins. Sunday is 0.</summary>
    public int startDay = 5;

    public int startHour = 8;
    public int eventHourDuration = 72;

    /// <summary>Levels to win in each stage.</summary>
    public List<int> levels = [5, 8, 12];

    /// <summary>Visits to the menu between two invitations to a canoe race.</summary>
    public int joinReminderLevel = 10;

    internal bool IsValid => levels.Count == CanoeClash.StageCount && levels.TrueForAll(level => level is > 0 and <= 50)
        && eventHourDuration is > 0 and <= 7 * 24 && startDay is >= 0 and < 7 && startHour is >= 0 and < 24;
}

/// <summary>How long the rivals take to finish each stage.</summary>
public sealed class CanoeClashRivals
{
    public List<RivalBand> rivalDataStageOne = [], rivalDataStageTwo = [], rivalDataStageThree = [];

    internal List<RivalBand> Of(int stage) => stage switch { 0 => rivalDataStageOne, 1 => rivalDataStageTwo, _ => rivalDataStageThree };

    internal bool IsValid => Enumerable.Range(0, CanoeClash.StageCount)
        .All(stage => Of(stage) is { Count: > 0 } bands && bands.TrueForAll(band => band.randomMin > 0));
}

/// <summary>The contents of the chests for the first three places in each stage.</summary>
public sealed class CanoeClashChests
{
    public List<EventRewardSO> rewardsList = [];

    internal bool IsValid => rewardsList.Count == CanoeClash.StageCount
        && rewardsList.TrueForAll(stage => stage.eventRewards.Count >= CanoeClash.PrizePlaces
            && stage.eventRewards.TrueForAll(chest => chest.rewards.Count > 0));
}
