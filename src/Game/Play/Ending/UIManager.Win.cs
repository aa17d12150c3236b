using CoachHop.Art;
using CoachHop.Board;
using CoachHop.Engine;
using CoachHop.Game.Economy;
using CoachHop.Game.Flow;
using CoachHop.Game.Foundation;
using CoachHop.Game.Pipes;
using CoachHop.Game.PublisherSdk;

namespace CoachHop.Game.Play;

// What happens when a level is won. The player gets the coins immediately, and the win page opens a moment later.
partial class UIManager
{
    const double WinPanelWait = 1.5;

    /// <summary>The coins that this win pays.</summary>
    public int odulParasi { get; private set; }

    /// <summary>The moves of the pipe game that this win pays.</summary>
    public int PipeMoves { get; private set; }

    /// <summary>
    /// The player's progress towards the next special vehicle. `Vehicle`: Number of that vehicle, or -1 if none is announced. `Done`: Wins
    /// so far, including this one. `Needed`: Wins that it takes.
    /// </summary>
    public (int Vehicle, int Done, int Needed) NextVehicle { get; private set; }

    /// <summary>
    /// Whether an interstitial can come as soon as the level is won. Otherwise it can come when the player leaves the win page.
    /// </summary>
    static bool levelUpInter => RemoteConfig.GetInstance().GetBool("LevelUpInter", true);

    /// <summary>Called when the level is won or the time is up.</summary>
    public void TogglePanel(bool isWin)
    {
        // Passengers keep walking to their seats while a page is open. So the level can end behind a page, which is then closed.
        Ui.ClosePages();
        if (isWin)
            Win();
        else
            Lose();
    }

    /// <summary>Leaves the win page for the menu.</summary>
    public void NextButtonChangeScene()
    {
        if (levelUpInter || AdManager.instance is not { } ads)
            ManuelMainSceneLoad();
        else
            ads.CallInterstital(InterstitialAdSource.LevelComplete, ManuelMainSceneLoad);
    }

    /// <summary>Doubles the coins for the win by paying them a second time.</summary>
    public void Winx2Reward()
    {
        IAPController.Instance!.AddMoney(odulParasi, animActive: false, "Winner_Money_x2Claimed");
        Events?.X2Claim_Purchased(currentLevel);
        Events?.InventoryEvent("X2Claimed");
    }

    void Win()
    {
        SetOdulParasi();
        IAPController.Instance!.AddMoney(odulParasi, animActive: false, "Winner_Money");
        PipeMoves = PipeEvent.NextMoves;
        Events?.CompleteEvent(currentLevel, PipeMoves);
        Attempt.Losses = 0;
        if (levelUpInter)
            AdManager.instance?.CallInterstital(InterstitialAdSource.LevelComplete);
        World.Sound.Haptics.Play(HapticPreset.Success);
        After(WinPanelWait, OpenWinPanel);
    }

    void OpenWinPanel() => WinPage.Open(this);

    /// <summary>Decides how many coins this win pays.</summary>
    void SetOdulParasi()
    {
        var remote = RemoteConfig.GetInstance();
        var coins = Manager.instance!.LevelDifficulty switch
        {
            LevelDifficulty.Hard => remote.GetFloat("WinGoldAmountHard", 112),
            LevelDifficulty.VeryHard => remote.GetFloat("WinGoldAmountVeryHard", 135),
            LevelDifficulty.StageLevel => remote.GetInt("WinGoldAmountStage", 90),
            _ => remote.GetFloat("WinGoldAmount", 45)
        };
        // Otherwise a negative setting would take coins from the player.
        odulParasi = Math.Max(0, (int)MathF.Round(coins, MidpointRounding.ToEven));
    }

    /// <summary>Stores the rest of what a win changes. From then on, closing the game no longer counts as giving up the level.</summary>
    internal void StoreWin()
    {
        BubbleOffer.ResetTries();
        Attempt.Win();
        StoredPreferencesManager.SetExtraSecondsCounter(0);
        NextVehicle = LevelSchedule.CountVehicleWin();
        StoredPreferencesManager.SetWasLevelOnGoing(false);
    }
}
