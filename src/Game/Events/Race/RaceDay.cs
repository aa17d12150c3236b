namespace CoachHop.Game.Events;

/// <summary>The race of a weekday.</summary>
public sealed class RaceStartingElement
{
    /// <summary>There is one.</summary>
    public bool dayOn;

    /// <summary>Unlimited lives for joining.</summary>
    public int startHeartTime_minute = 30;

    public int raceTime_hours = 8;

    /// <summary>The chests for the first three places.</summary>
    public List<BattleItemList> priceList = [];
}

/// <summary>The week, from Sunday on.</summary>
public sealed class RaceStartingElementListWrapper
{
    public List<RaceStartingElement> raceStartingElementList = [];

    public bool MakesSense => raceStartingElementList.Count == 7 && raceStartingElementList.TrueForAll(day => day.raceTime_hours is > 0 and <= 48);
}

public sealed class RaceRivalListWrapper
{
    public List<RivalBand> rivalData = [];
}
