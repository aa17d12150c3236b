using CoachHop.Engine;
using CoachHop.Game.Board;
using CoachHop.Game.Foundation;

namespace CoachHop.Game.Economy;

/// <summary>More time for watching an ad when the clock has run out: some times a day, and once for each level.</summary>
public static class TimeoutRewarded
{
    static TimeoutSettings Settings => Assets.TimeoutContinue;

    // The date is that of the midnight at which it can be had again.
    static Daily Today => new("Timeout_Rewarded_Count", "Timeout_Refresh_Date", Settings.maxCount, DaysAhead: 1);

    public static bool canShow => Settings is { isActive: true, rewardedTime: > 0 }
        && LevelManager.CurrentLevel >= Settings.unlockLevel && Today.Left > 0
        && !(Today.IsToday && World.Current.Preferences.GetInt("Timeout_Rewarded_LastLevel") == LevelManager.CurrentLevel);

    /// <summary>Seconds that it gives.</summary>
    public static int GetTime() => Settings.rewardedTime;

    public static void SetLastLevel()
    {
        Today.Use();
        World.Current.Preferences.SetInt("Timeout_Rewarded_LastLevel", LevelManager.CurrentLevel);
    }
}
