using CoachHop.Game.Board;
using CoachHop.Game.Economy;
using CoachHop.Game.Flow;
using CoachHop.Game.Foundation;
using CoachHop.Game.PublisherSdk;

namespace CoachHop.Game.Play;

// What happens when the player wants to leave a level that has begun. If the player would lose more than the level, such as a win streak, a
// page says so first. The loss is then stored only when the player chooses "Give up" on that page.
partial class UIManager
{
    /// <summary>Called when the player declines the offer to go on with a lost level.</summary>
    public void ExitButton()
    {
        var stakes = FailStakes.GetCurrent();
        if (stakes.Count > 0)
            StakesPage.Open(this, stakes, isLost: true);
        else
            EndAttempt(returnMainMenu: false);
    }

    /// <summary>Asks whether to leave a level that is still running.</summary>
    public void OpenSettingsBack() => LeavePages.Ask(this);

    /// <summary>Called when the player decides to stay in the level. Opens the pause page again.</summary>
    public void CloseSettingsBack() => SettingsPages.Pause(this);

    /// <summary>Called when the player has decided to leave a level that is still running.</summary>
    public void ReturnMainMenuSettings()
    {
        var stakes = FailStakes.GetCurrent();
        if (stakes.Count > 0)
            StakesPage.Open(this, stakes, isLost: false);
        else
            EndAttempt(returnMainMenu: true);
    }

    /// <summary>Called when the player gives up after having read what that costs.</summary>
    public void GiveUp() => ResetAllEvents(returnMainMenu: !isLost);

    /// <summary>Gives up the level. The player has been told before what else this costs.</summary>
    /// <param name="returnMainMenu">Whether the player goes straight to the menu. Otherwise a page offers another try.</param>
    public void ResetAllEvents(bool returnMainMenu)
    {
        Events?.Giveup_Clicked(currentLevel);
        EndAttempt(returnMainMenu);
    }

    void EndAttempt(bool returnMainMenu)
    {
        EventHooks.OnLevelGivenUp();
        if (returnMainMenu)
            LevelFailQuit();
        else
            LeavePages.ShowLoss(this);
    }

    /// <summary>Leaves an abandoned level for the menu, after an interstitial if one is due.</summary>
    void LevelFailQuit() => RunAfterAd(() =>
    {
        Events?.LevelQuit(currentLevel, totalSeconds);
        ManuelMainSceneLoad();
    });

    /// <summary>Leaves a lost level for the menu, after an interstitial if one is due.</summary>
    public void ReturnMainMenu() => RunAfterAd(ManuelMainSceneLoad);

    /// <summary>Starts the same level over, after an interstitial if one is due.</summary>
    public void TryAgainButton() => RunAfterAd(TryAgainAfterAds);

    /// <summary>
    /// Starts another try, which costs a life unless lives are unlimited. If the player has no life left, a page that sells lives opens
    /// instead.
    /// </summary>
    void TryAgainAfterAds()
    {
        var hearts = NoADSControl.instance?.heartControl;
        hearts?.ForfeitRefund();
        Attempt.HasBegun = false;
        var isPaid = hearts?.PayForLevel() ?? true;
        if (isPaid)
            Replay();
    }

    /// <summary>
    /// Starts the same level over. The new try costs no further life, but winning it doesn't give back the life that the level has cost.
    /// </summary>
    public void RetryButton()
    {
        Events?.Giveup_Clicked(currentLevel);
        NoADSControl.instance?.heartControl.ForfeitRefund();
        Replay();
    }

    void Replay()
    {
        StagedLevelControl.instance!.ReplayGame();
        World.Tweens.KillAll();
        EventBus.Instance.Fire(new ReturnPoolObjects());
        World.Scenes.Load("Game");
    }

    static void RunAfterAd(Action action)
    {
        if (AdManager.instance is { } ads && RemoteConfig.GetInstance().GetBool("ego_interstatial", true))
            ads.CallInterstital(InterstitialAdSource.LevelFail, action);
        else
            action();
    }
}
