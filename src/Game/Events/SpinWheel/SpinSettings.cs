namespace CoachHop.Game.Events;

/// <summary>When the wheels can be turned. The hours are those of UTC.</summary>
public sealed class SpinSettings
{
    public bool isDailyActive, isBundleActive;
    public int startLevel = 18;

    /// <summary>Days until the bundle wheel is full again.</summary>
    public int bundleSpinDayCount = 3;

    public int dailyResetHour = 8;
    public int bundleResetHour = 8;

    /// <summary>Turns of the daily wheel that can be had for watching ads.</summary>
    public int maxRewardedSpinCount = 3;

    public bool MakesSense => bundleSpinDayCount is >= 0 and <= 366 && dailyResetHour is >= 0 and < 24 && bundleResetHour is >= 0 and < 24;
}

public sealed class SpinData
{
    public List<SpinPiece> bundles = [], dailies = [];
}

/// <summary>A slice of a wheel.</summary>
public sealed class SpinPiece
{
    /// <summary>What it gives, by the name that the chests of the win streak use.</summary>
    public string id = "";

    public int amount;

    /// <summary>Its part of the wheel, whatever the sum of all is.</summary>
    public int chance;
}
