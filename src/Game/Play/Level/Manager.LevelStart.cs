using CoachHop.Game.Foundation;

namespace CoachHop.Game.Play;

/// <summary>What the first move of a level sets going.</summary>
partial class Manager
{
    /// <summary>
    /// A seat was moved: the clock runs. From the first move on the attempt counts, and a game that is closed before the level's end has
    /// lost it.
    /// </summary>
    void StartLevel()
    {
        if (UIManager.instance is not { timerOn: false } display || readyEnding)
            return;
        var isFirst = display.LevelStarted();
        var stored = World.Preferences;
        stored.SetFlag("LevelStartedControl", true);
        stored.SetInt("LevelFailed", 1);
        stored.SetFlag("LevelStarted", true);
        if (!isFirst)
            return;
        CountAttempt();
        if (stored.GetInt("SuperBoosterCounter") > 9 && RemoteManager.instance!.SuperBoosterStartLevel())
            stored.SetFlag("SuperBoosterActivated", true);
        RiskStreak();
    }

    void CountAttempt()
    {
        var stored = World.Preferences;
        var settings = RemoteManager.RewardedBoosterSettings.Get();
        if (!settings.isActive || stored.GetInt("LEVEL") < settings.startLevel)
            return;
        stored.Count("RewardedBooster_Count");
        stored.SetInt("RewardedBooster_Frequency", stored.GetInt("RewardedBooster_Frequency", settings.levelFrequency + 1) + 1);
    }

    /// <summary>Takes a step from the win streak, which a win gives back.</summary>
    void RiskStreak()
    {
        var (stored, remote) = (World.Preferences, RemoteManager.instance!);
        if (!remote.StreakActive() || stored.GetInt("LEVEL") < remote.StreakUnlockLevel() || stored.GetInt("WinStreak_Count") > 49
            || stored.GetInt("WinStreak_Active") <= 0 || stored.GetFlag("WinStreak_LevelStarted")
            || stored.GetFlag("WinStreak_Claimed_UnclaimedRewards"))
            return;
        stored.SetFlag("WinStreak_LevelStarted", true);
        var count = Math.Clamp(Math.Max(stored.GetInt("WinStreak_Count"), stored.GetInt("WinStreak_CheckPoint") * 5), 0, 50);
        if (count == 0)
            stored.SetFlag("WinStreak_FirstTime", true);
        stored.SetInt("WinStreak_Count", Math.Max(0, count - 1));
    }
}
