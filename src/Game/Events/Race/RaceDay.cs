namespace CoachHop.Game.Events;

/// <summary>The settings of the race for one weekday.</summary>
public sealed class RaceStartingElement
{
    /// <summary>Whether there is a race on this day.</summary>
    public bool dayOn;

    /// <summary>Minutes of endless lives that the player gets for joining.</summary>
    public int startHeartTime_minute = 30;

    public int raceTime_hours = 8;

    /// <summary>The chests for the first places, beginning with the winner's.</summary>
    public List<BattleItemList> priceList = [];
}

/// <summary>The races of a week, beginning with Sunday.</summary>
public sealed class RaceStartingElementListWrapper
{
    public List<RaceStartingElement> raceStartingElementList = [];

    public bool IsValid => raceStartingElementList.Count == 7
        && raceStartingElementList.TrueForAll(day => day.raceTime_hours is > 0 and <= 48);
}

public sealed class RaceRivalListWrapper
{
    public List<RivalBand> rivalData = [];
}
