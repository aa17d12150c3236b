using CoachHop.Art;
using CoachHop.Engine;
using CoachHop.Game.Flow;

namespace CoachHop.Game.Play;

/// <summary>
/// The level's clock. It counts whole seconds from the first move on, and stands still while anything holds the level, while it is
/// frozen, and once the last passenger is on the way.
/// </summary>
partial class UIManager
{
    float countdown;

    /// <summary>Some windows take clicks without the focus. Whoever has pressed there since it went is playing.</summary>
    bool playsWithoutFocus;

    /// <summary>Whole seconds left.</summary>
    public int totalSeconds { get; set; }

    /// <summary>What the bar counts as full.</summary>
    public int timerTotalSecondsStart { get; private set; }

    /// <summary>Seconds that the clock has run in this level.</summary>
    public int timerTimeSpent { get; private set; }

    /// <summary>The clock has been started, by the first move or by the first one after a continue.</summary>
    public bool timerOn { get; private set; }

    /// <summary>The player has moved a seat in this level.</summary>
    public bool oyunBasladi { get; private set; }

    /// <summary>Whether the clock waits for a move, or for the next vehicle once the last passenger of one is on the way.</summary>
    public bool IsClockWaiting => !timerOn || Manager.instance is not { gameEnd: false, readyEnding: false, busMoving: false };

    public bool IsClockRunning => !IsClockWaiting && Manager.instance is { freezing: false, gamePaused: false };

    /// <summary>Sets the time that a level begins with.</summary>
    public void SetStartTimer(int startTime)
    {
        totalSeconds = timerTotalSecondsStart = startTime;
        _inGameUpperPanel.SetTimer(totalSeconds, startTime);
    }

    public void SetTime(int addingTime)
    {
        countdown = 0;
        SetStartTimer(addingTime);
    }

    /// <summary>Gives a lost level more time. The clock waits for the next move.</summary>
    public void AddTime_and_Continue(int addingTime)
    {
        var manager = Manager.instance!;
        manager.eklenenZaman += addingTime;
        SetTime(totalSeconds + addingTime);
        manager.gameEnd = false;
    }

    /// <summary>A seat was moved. Returns whether it was the first in this level.</summary>
    public bool LevelStarted()
    {
        timerOn = true;
        if (oyunBasladi)
            return false;
        oyunBasladi = true;
        Events?.LevelStart(currentLevel, LevelSchedule.DesignId);
        return true;
    }

    protected override void OnFrame()
    {
        PauseWhileAway();
        if (!IsClockRunning)
            return;
        countdown += World.Clock.Delta;
        if (countdown < 1)
        {
            _inGameUpperPanel.SetTimerFill((totalSeconds - countdown) / timerTotalSecondsStart);
            return;
        }
        countdown = 0;
        timerTimeSpent++;
        totalSeconds = Math.Max(0, totalSeconds - 1);
        _inGameUpperPanel.SetTimer(totalSeconds, timerTotalSecondsStart);
        _inGameUpperPanel.Tick(totalSeconds);
        if (totalSeconds > 0)
            return;
        timerOn = false;
        Manager.instance!.gameEnd = true;
        GameManager.instance!.FailedGame();
    }

    /// <summary>Whoever answers a message in another window mustn't lose the level by it.</summary>
    void PauseWhileAway()
    {
        playsWithoutFocus = !World.HasFocus && (playsWithoutFocus || World.Input.WentDown);
        if (!World.HasFocus && !playsWithoutFocus && IsClockRunning && !Ui.IsAnyPageOpen)
            SettingsPages.Pause(this);
    }
}
