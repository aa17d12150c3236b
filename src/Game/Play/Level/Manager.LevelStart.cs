using CoachHop.Game.Board;
using CoachHop.Game.Economy;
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
        EventHooks.FirstMove();
    }

    void CountAttempt()
    {
        var stored = World.Preferences;
        var settings = RewardedBoosterSettings.Get();
        if (!settings.isActive || LevelManager.CurrentLevel < settings.startLevel)
            return;
        stored.Count("RewardedBooster_Count");
        stored.SetInt("RewardedBooster_Frequency", stored.GetInt("RewardedBooster_Frequency", settings.levelFrequency + 1) + 1);
    }
}
