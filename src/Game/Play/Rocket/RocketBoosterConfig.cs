namespace CoachHop.Game.Play;

/// <summary>Settings of the rocket booster: at which level it's introduced, and how fast its meter fills and drains.</summary>
public sealed class RocketBoosterConfig
{
    public bool IsActive;
    public int UnlockLevel = 20;

    /// <summary>From which "Keep playing" in a try the player also gets a rocket. With 2, it's the second one and all later ones.</summary>
    public int OfferExtraSecondsCount = 2;

    /// <summary>Whether the player has to win some levels before the meter works.</summary>
    public bool IsSuperPowerUpActive;

    public int SuperPowerUpActivateWinCount = 10;

    /// <summary>How fast the meter fills and drains. The first entry that fits the number of passengers in the level applies.</summary>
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

    /// <summary>Percent by which the meter fills for each passenger who sits down.</summary>
    public float RocketIncreasePercentagePerStickman = 20;

    public float RocketDecreasePercentagePerSecond = 3;
}
