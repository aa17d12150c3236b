namespace CoachHop.Game.Events;

/// <summary>The settings of both wheels. All hours are in UTC.</summary>
public sealed class SpinSettings
{
    public bool isDailyActive, isBundleActive;
    public int startLevel = 18;

    /// <summary>
    /// Days until the treasure wheel, on which each prize can be won once, is filled again. They count from the first turn of the full
    /// wheel.
    /// </summary>
    public int bundleSpinDayCount = 3;

    public int dailyResetHour = 8;
    public int bundleResetHour = 8;

    /// <summary>Extra turns of the daily wheel that the player can get for watching ads, between one free turn and the next.</summary>
    public int maxRewardedSpinCount = 3;

    public bool IsValid => bundleSpinDayCount is >= 0 and <= 366 && dailyResetHour is >= 0 and < 24 && bundleResetHour is >= 0 and < 24;
}

public sealed class SpinData
{
    public List<SpinPiece> bundles = [], dailies = [];
}

/// <summary>A slice of a wheel of fortune, with its prize.</summary>
public sealed class SpinPiece
{
    /// <summary>The kind of reward. It has the same name as in the settings for the chests of the win streak.</summary>
    public string id = "";

    public int amount;

    /// <summary>The slice's chance, in relation to the other slices. The sum of all chances can be any number.</summary>
    public int chance;
}
