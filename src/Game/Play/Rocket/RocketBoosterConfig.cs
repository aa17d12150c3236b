namespace CoachHop.Game.Play;

/// <summary>When the rocket booster exists and how fast its meter fills and drains.</summary>
public sealed class RocketBoosterConfig
{
    public bool IsActive;
    public int UnlockLevel = 20;

    /// <summary>From this many continues on, a continue launches a rocket at once.</summary>
    public int OfferExtraSecondsCount = 2;

    /// <summary>The meter then only works after a number of won levels.</summary>
    public bool IsSuperPowerUpActive;

    public int SuperPowerUpActivateWinCount = 10;

    /// <summary>The first row that fits the level's number of passengers counts.</summary>
    public RocketBoosterSeatConfig[] RocketConfigs =
    [
        new() { MinStickmanCount = 1, MaxStickmanCount = 10 },
        new() { MinStickmanCount = 10, MaxStickmanCount = 30 },
        new() { MinStickmanCount = 30, MaxStickmanCount = 99999 }
    ];
}

public sealed class RocketBoosterSeatConfig
{
    public int MinStickmanCount;
    public int MaxStickmanCount;

    /// <summary>Percent of the meter for each passenger who sits down.</summary>
    public float RocketIncreasePercentagePerStickman = 20;

    public float RocketDecreasePercentagePerSecond = 3;
}
