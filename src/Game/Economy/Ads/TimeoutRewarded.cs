using CoachHop.Engine;
using CoachHop.Game.Board;
using CoachHop.Game.Foundation;

namespace CoachHop.Game.Economy;

/// <summary>
/// Decides whether the player can watch a rewarded ad for more time when a level's clock has run out. This is possible a limited number of
/// times a day, but not twice a day in the same level.
/// </summary>
public static class TimeoutRewarded
{
    static TimeoutSettings Settings => Assets.TimeoutContinue;

    // The date is stored as the next day, on which the player can watch the full number of ads again.
    static DailyAllowance Allowance => new("Timeout_Rewarded_Count", "Timeout_Refresh_Date", Settings.maxCount, DaysAhead: 1);

    public static bool canShow => Settings is { isActive: true, rewardedTime: > 0 }
        && LevelManager.CurrentLevel >= Settings.unlockLevel && Allowance.Left > 0 && !WasUsedInThisLevel;

    /// <summary>Whether the player has already watched such an ad today in the current level.</summary>
    static bool WasUsedInThisLevel =>
        Allowance.WasUsedToday && World.Current.Preferences.GetInt("Timeout_Rewarded_LastLevel") == LevelManager.CurrentLevel;

    /// <summary>Seconds that the ad adds to the level's clock.</summary>
    public static int GetTime() => Settings.rewardedTime;

    public static void SetLastLevel()
    {
        Allowance.Use();
        World.Current.Preferences.SetInt("Timeout_Rewarded_LastLevel", LevelManager.CurrentLevel);
    }
}
