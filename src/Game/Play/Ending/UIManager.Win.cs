using CoachHop.Art;
using CoachHop.Engine;
using CoachHop.Game.Board;
using CoachHop.Game.Economy;
using CoachHop.Game.Flow;
using CoachHop.Game.Foundation;
using CoachHop.Game.Pipes;
using CoachHop.Game.PublisherSdk;

namespace CoachHop.Game.Play;

/// <summary>A won level: its coins are paid at once, and the panel tells of it a moment later.</summary>
partial class UIManager
{
    const double WinPanelWait = 1.5;

    /// <summary>The coins that this win pays.</summary>
    public int odulParasi { get; private set; }

    /// <summary>The moves of the pipe game that this win pays.</summary>
    public int PipeMoves { get; private set; }

    /// <summary>
    /// The number of the special vehicle to come, the wins on the way to it and how many it takes, all as they were at the win.
    /// </summary>
    public (int Vehicle, int Done, int Needed) NextVehicle { get; private set; }

    /// <summary>The ad between two levels comes with the panel, not when the player leaves it.</summary>
    static bool levelUpInter => RemoteConfig.GetInstance().GetBool("LevelUpInter", true);

    /// <summary>The level has ended.</summary>
    public void TogglePanel(bool isWin)
    {
        // The last passengers walk on while a page is open, so the level can end below it.
        Ui.ClosePages();
        if (isWin)
            Win();
        else
            Lose();
    }

    /// <summary>Leaves the win panel for the menu.</summary>
    public void NextButtonChangeScene()
    {
        if (levelUpInter || AdManager.instance is not { } ads)
            ManuelMainSceneLoad();
        else
            ads.CallInterstital(InterstitialAdSource.LevelComplete, ManuelMainSceneLoad);
    }

    /// <summary>Pays the coins of the win once more.</summary>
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
        // A win never takes anything away, whatever the settings say.
        odulParasi = Math.Max(0, (int)MathF.Round(coins, MidpointRounding.ToEven));
    }

    /// <summary>The last steps of a win's books. From here on a closed game no longer counts as an abandoned level.</summary>
    internal void BookWin()
    {
        BubbleOffer.Won();
        Attempt.Win();
        StoredPreferencesManager.SetExtraSecondsCounter(0);
        NextVehicle = LevelSchedule.CountToVehicle();
        StoredPreferencesManager.SetWasLevelOnGoing(false);
    }
}
