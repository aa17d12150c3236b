using CoachHop.Engine;
using CoachHop.Game.Board;
using CoachHop.Game.Economy;
using CoachHop.Game.Flow;
using CoachHop.Game.Foundation;

namespace CoachHop.Game.Play;

// What happens when a vehicle is full and when the time is up.
partial class GameManager
{
    /// <summary>Seconds from the moment when a vehicle is full until the next one sets off for the waiting passengers.</summary>
    const double NextVehicleWait = 1;

    /// <summary>
    /// Called when the vehicle in play is full. The vehicle drives off, and either the next one comes or the level is won.
    /// </summary>
    public void CheckEndGame()
    {
        if (fin)
            return;
        var manager = Manager.instance!;
        EventHooks.OnVehicleFull(manager.seatPanel!.State.Design);
        StartRoutine(EndingGame(manager.seatPanel!));
        if (!LevelSchedule.IsBackup && StagedLevelControl.instance is { gameIdList.Count: > 0 })
            After(NextVehicleWait, NextStage);
        else
            Win(manager);
    }

    /// <summary>Called when the clock has run out.</summary>
    public void FailedGame()
    {
        FireFinished(isWin: false);
        UIManager.instance!.TogglePanel(false);
        Attempt.CountRepeat();
    }

    /// <summary>
    /// Does everything that a win changes in one frame, so that it's all stored together. Otherwise a player who closes the game on the win
    /// page could lose some of it. The order matters, because later steps read what earlier steps have stored.
    /// </summary>
    void Win(Manager manager)
    {
        fin = true;
        TryToPassLevelEndControl();
        var display = UIManager.instance!;
        display.stageLevelUI.WinGame();
        display._inGameUpperPanel.Leave();
        FireFinished(isWin: true);

        SoundManager.instance?.PlayWinSound();
        display.TogglePanel(true);
        EventHooks.OnLevelWon(manager.LevelDifficulty);
        LevelSchedule.MoveOn();
        currentLvl = LevelManager.CurrentLevel;
        NoADSControl.instance?.heartControl.GiveHeartBack();
        Attempt.ResetRepeats();
        display.StoreWin();
    }

    IEnumerator<Wait> EndingGame(SeatPanel full)
    {
        yield return Wait.Frame;
        full.BusMove();
    }

    void NextStage() => Manager.instance!.CreateScene(false);

    static void FireFinished(bool isWin) =>
        EventBus.Instance.Fire(new LevelFinished(LevelManager.CurrentLevel, LevelManager.instance?.CurrentLevelID ?? 0, isWin));
}
