using CoachHop.Game.Board;
using CoachHop.Game.Economy;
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
            EndAttempt(returnMainMenu: false);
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
            EndAttempt(returnMainMenu: true);
    }

    /// <summary>The player gives up in full knowledge of what that costs.</summary>
    public void GiveUp() => ResetAllEvents(returnMainMenu: !isLost);

    /// <summary>Gives up although something was at stake.</summary>
    /// <param name="returnMainMenu">Leaves the level at once; otherwise the player can try again.</param>
    public void ResetAllEvents(bool returnMainMenu)
    {
        Events?.Giveup_Clicked(currentLevel);
        EndAttempt(returnMainMenu);
    }

    void EndAttempt(bool returnMainMenu)
    {
        EventHooks.GaveUp();
        if (returnMainMenu)
            LevelFailQuit();
        else
            LeavePages.TellLoss(this);
    }

    /// <summary>Leaves an abandoned level for the menu, with the ad that may come between.</summary>
    void LevelFailQuit() => AfterAd(() =>
    {
        Events?.LevelQuit(currentLevel, totalSeconds);
        ManuelMainSceneLoad();
    });

    /// <summary>Leaves a lost level for the menu.</summary>
    public void ReturnMainMenu() => AfterAd(ManuelMainSceneLoad);

    /// <summary>Plays the same level from its beginning.</summary>
    public void TryAgainButton() => AfterAd(TryAgainAfterAds);

    /// <summary>Another try costs another life. Without any the lives panel opens, and the player stays here.</summary>
    void TryAgainAfterAds()
    {
        var hearts = NoADSControl.instance?.heartControl;
        hearts?.LoseHeart();
        Attempt.HasBegun = false;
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

    static void AfterAd(Action action)
    {
        if (AdManager.instance is { } ads && RemoteConfig.GetInstance().GetBool("ego_interstatial", true))
            ads.CallInterstital(InterstitialAdSource.LevelFail, action);
        else
            action();
    }
}
