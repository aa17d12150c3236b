using CoachHop.Game.Board;
using CoachHop.Game.Economy;
using CoachHop.Game.EventsCompetitive;
using CoachHop.Game.Flow;
using CoachHop.Game.Foundation;
using CoachHop.Game.PublisherSdk;

namespace CoachHop.Game.Play;

/// <summary>
/// The ways out of a level that has begun. When events would be set back, the player is told once what is at stake, and only the next
/// "give up" books it.
/// </summary>
partial class UIManager
{
    /// <summary>The player doesn't want to go on with a lost level.</summary>
    public void ExitButton()
    {
        var stakes = FailStakes.Now();
        if (stakes.Count > 0)
            StakesPage.Open(this, stakes, isLost: true);
        else
            LeavePages.TellLoss(this);
    }

    /// <summary>Asks whether to leave a level that is still running.</summary>
    public void OpenSettingsBack() => LeavePages.Ask(this);

    /// <summary>The player stays, and comes back to the pause page.</summary>
    public void CloseSettingsBack() => SettingsPages.Pause(this);

    /// <summary>The player leaves a level that is still running.</summary>
    public void ReturnMainMenuSettings()
    {
        var stakes = FailStakes.Now();
        if (stakes.Count > 0)
            StakesPage.Open(this, stakes, isLost: false);
        else
            LevelFailQuit();
    }

    /// <summary>The player gives up in full knowledge of what that costs.</summary>
    public void GiveUp() => ResetAllEvents(returnMainMenu: !isLost);

    /// <summary>Books what every running event loses.</summary>
    /// <param name="returnMainMenu">Leaves the level at once; otherwise the player can try again.</param>
    public void ResetAllEvents(bool returnMainMenu)
    {
        HandleWinStreakReset();
        if (RemoteManager.instance!.TurbulenceChallange() && Stored.GetFlag("TrbStarting"))
            Stored.SetFlag("turbulenceFail", true);
        Stored.SetFlag("TrbResetInGame", true);
        if (ChampionsManager.Instance is { cruiseEventStarted: true })
        {
            Stored.SetFlag("cruise_event_failed", true);
            Stored.SetInt("cruise_event_multiplierLevel", 0);
        }
        SuperBoosterManager.Instance?.FailControl();
        Events?.Giveup_Clicked(currentLevel);
        if (returnMainMenu)
            LevelFailQuit();
        else
            LeavePages.TellLoss(this);
    }

    /// <summary>Leaves an abandoned level for the menu, with the ad that may come between.</summary>
    public void LevelFailQuit() => AfterAd(() =>
    {
        Events?.LevelQuit(currentLevel, totalSeconds);
        ManuelMainSceneLoad();
    });

    /// <summary>Leaves a lost level for the menu.</summary>
    public void ReturnMainMenu() => AfterAd(ManuelMainSceneLoad);

    /// <summary>Plays the same level from its beginning.</summary>
    public void TryAgainButton()
    {
        AfterAd(TryAgainAfterAds);
        Stored.SetFlag("LevelStartedControl", false);
    }

    /// <summary>Another try costs another life. Without any the lives panel opens, and the player stays here.</summary>
    void TryAgainAfterAds()
    {
        var hearts = NoADSControl.instance?.heartControl;
        hearts?.LoseHeart();
        if (hearts?.PayForLevel() != false)
            Replay();
    }

    /// <summary>Plays the same level from its beginning without paying for it, so that a win gives no life back either.</summary>
    public void RetryButton()
    {
        Events?.Giveup_Clicked(currentLevel);
        NoADSControl.instance?.heartControl.LoseHeart();
        Replay();
    }

    void Replay()
    {
        StagedLevelControl.instance!.ReplayGame();
        World.Tweens.KillAll();
        EventBus.Instance.Fire(new ReturnPoolObjects());
        World.Scenes.Load("Game");
    }

    /// <summary>The streak falls back to its last checkpoint.</summary>
    void HandleWinStreakReset()
    {
        if (Stored.GetInt("WinStreak_Active") < 1)
            return;
        var streak = Stored.GetInt("WinStreak_Count") + 1;
        ResetToCheckPoint();
        Events?.WinStreakLost(streak);
    }

    static void AfterAd(Action action)
    {
        if (AdManager.instance is { } ads && RemoteConfig.GetInstance().GetBool("ego_interstatial", true))
            ads.CallInterstital(InterstitialAdSource.LevelFail, action);
        else
            action();
    }
}
