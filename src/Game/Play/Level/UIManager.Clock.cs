using CoachHop.Art;
using CoachHop.Engine;
using CoachHop.Game.Flow;

namespace CoachHop.Game.Play;

// The level's clock. It counts whole seconds from the first move on. It stops while the level is paused or the clock is frozen, and once
// the last passenger is on the way to a seat.
partial class UIManager
{
    float countdown;

    /// <summary>
    /// Whether the player has pressed in the window since it lost the focus. Some windows take clicks without having the focus, so the
    /// player may still be playing.
    /// </summary>
    bool playsWithoutFocus;

    /// <summary>Whole seconds left on the clock.</summary>
    public int totalSeconds { get; set; }

    /// <summary>The number of seconds at which the clock's bar is completely filled.</summary>
    public int timerTotalSecondsStart { get; private set; }

    /// <summary>Seconds that the clock has run in this level.</summary>
    public int timerTimeSpent { get; private set; }

    /// <summary>
    /// Whether the clock has been started. The first move of a level starts it, and so does the first move after the player has continued a
    /// lost level.
    /// </summary>
    public bool timerOn { get; private set; }

    /// <summary>Whether the player has moved a seat in this level.</summary>
    public bool oyunBasladi { get; private set; }

    /// <summary>
    /// Whether the clock has stopped until the player moves a seat or the next vehicle arrives. It also stops as soon as the last passenger
    /// for the vehicle in play has set off.
    /// </summary>
    public bool IsClockWaiting => !timerOn || Manager.instance is not { gameEnd: false, readyEnding: false, busMoving: false };

    public bool IsClockRunning => !IsClockWaiting && Manager.instance is { freezing: false, gamePaused: false };

    /// <summary>Sets the seconds that are left on the clock, and fills the clock's bar completely.</summary>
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

    /// <summary>Starts the clock after a move. Returns whether that was the first move in this level.</summary>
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

    /// <summary>
    /// Pauses the level when the window loses the focus. Otherwise the player could lose the level by answering a message in another
    /// window.
    /// </summary>
    void PauseWhileAway()
    {
        playsWithoutFocus = !World.HasFocus && (playsWithoutFocus || World.Input.PointerWentDown);
        if (!World.HasFocus && !playsWithoutFocus && IsClockRunning && !Ui.IsAnyPageOpen)
            SettingsPages.Pause(this);
    }
}
