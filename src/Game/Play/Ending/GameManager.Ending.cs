using CoachHop.Engine;
using CoachHop.Game.Board;
using CoachHop.Game.Economy;
using CoachHop.Game.EventsCompetitive;
using CoachHop.Game.Foundation;

namespace CoachHop.Game.Play;

/// <summary>What happens when a vehicle is full and when the time is up.</summary>
partial class GameManager
{
    /// <summary>From a full vehicle until the next one sets out for its place.</summary>
    const double NextVehicleWait = 1;

    static RemoteManager Remote => RemoteManager.instance!;

    /// <summary>The vehicle in play is full: it drives off, and either the next one comes or the level is won.</summary>
    public void CheckEndGame()
    {
        if (fin)
            return;
        var manager = Manager.instance!;
        Start(EndingGame(manager.seatPanel!));
        if (!Stored.GetFlag("BackDataActive") && StagedLevelControl.instance is { gameIdList.Count: > 0 })
            After(NextVehicleWait, NextStage);
        else
            Win(manager);
    }

    /// <summary>The clock has run out.</summary>
    public void FailedGame()
    {
        FireFinished(isWin: false);
        UIManager.instance!.TogglePanel(false);
        Stored.Count("LevelAgain");
    }

    /// <summary>
    /// Books the whole win at once. All of it is stored in the same frame, so whoever closes the game on the win panel has lost nothing.
    /// The order counts: later steps read what earlier ones have stored.
    /// </summary>
    void Win(Manager manager)
    {
        fin = true;
        TryToPassLevelEndControl();
        var display = UIManager.instance!;
        display.stageLevelUI.WinGame();
        FireFinished(isWin: true);

        if (Remote.BattlePassOn() && LevelManager.CurrentLevel >= Remote.BattleBassUnlockLevel())
            Stored.Count("battleWaitingKey", Payout(manager.LevelDifficulty, 1, 3, 5, 3));
        SoundManager.instance?.PlayWinSound();
        display.TogglePanel(true);
        AdvanceLevel();
        AdvanceTurbulence();
        if (Stored.GetFlag("BackDataActive"))
            Stored.Count("LevelDataBackCount");
        NoADSControl.instance?.heartControl.GiveHeartBack();
        BookEvents(manager.LevelDifficulty);
        Stored.SetInt("LevelAgain", 0);
        display.BookWin();
    }

    IEnumerator<Wait> EndingGame(SeatPanel full)
    {
        yield return Wait.Frame;
        full.BusMove();
    }

    void NextStage() => Manager.instance!.CreateScene(false);

    /// <summary>The ordinary counter and the row of the level table go up together, but not in the league or in the buffer.</summary>
    void AdvanceLevel()
    {
        var league = ChampionsManager.Instance;
        var loopDisabled = Remote.LoopLevelDisabled();
        if (loopDisabled || league is not { IsStarted: true })
            StoredPreferencesManager.SetLevel(++currentLvl);
        if (league is { IsStarted: true } || loopDisabled && Stored.GetFlag("buffer_level"))
            return;
        if (loopDisabled)
            Stored.Count("NEW_LEVEL");
        league?.LevelWin();
    }

    void AdvanceTurbulence()
    {
        if (!Remote.TurbulenceChallange() || !Stored.GetFlag("TrbStarting"))
            return;
        var step = Math.Min(Stored.GetInt("turbulenceLevel") + 1, 7);
        Stored.SetInt("turbulenceLevel", step);
        if (!Stored.GetFlag("turbulenceFail"))
            EventManager.instance?.TubulenceStep(step);
    }

    void BookEvents(LevelDifficulty difficulty)
    {
        if (Remote.cupEventSettings.isActive && Stored.GetFlag("Cup_Event_Started") && !Stored.GetFlag("Cup_Event_Finished"))
            Stored.SetInt("cup_event_cupCount", Payout(difficulty, 1, 3, 5, 5));
        if (ChampionsManager.Instance is { IsStarted: true } league)
        {
            league.LevelFinished();
            if (league.cruiseEventStarted)
                Stored.SetInt("cruise_event_compassCount", league.multiplier * Payout(difficulty, 1, 3, 5, 1));
        }
        if (Stored.GetFlag("CanoeClashJoined") && !Stored.GetFlag("CanoeClashPlayerFinished"))
            Stored.SetFlag("CanoeClashWinLevel", true);
    }

    static int Payout(LevelDifficulty difficulty, int normal, int hard, int veryHard, int staged) => difficulty switch
    {
        LevelDifficulty.Hard => hard,
        LevelDifficulty.VeryHard => veryHard,
        LevelDifficulty.StageLevel => staged,
        _ => normal
    };

    static void FireFinished(bool isWin) =>
        EventBus.Instance.Fire(new LevelFinished(LevelManager.CurrentLevel, LevelManager.instance?.CurrentLevelID ?? 0, isWin));
}
