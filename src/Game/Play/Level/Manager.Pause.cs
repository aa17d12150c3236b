using CoachHop.Game.Foundation;

namespace CoachHop.Game.Play;

// Pauses the level. Passengers who are already on their way to a seat walk on.
partial class Manager
{
    uint pauses;

    /// <summary>
    /// Whether play has stopped because a vehicle is full or the time is up. It goes on when the next vehicle has arrived, or when the
    /// player continues the lost level.
    /// </summary>
    public bool gameEnd
    {
        get;
        set
        {
            field = value;
            if (value)
                ForceDeselectSelectedSeat();
        }
    }

    /// <summary>Whether the next vehicle is still driving up, or the camera is still showing the waiting vehicles at the start.</summary>
    public bool busMoving { get; private set; }

    /// <summary>Whether the seats, the lines and the clock are paused, for any reason.</summary>
    public bool gamePaused => pauses != 0;

    /// <summary>
    /// Whether something new is being explained. In a bonus level, this is also true while the player searches for seats.
    /// </summary>
    public bool isTutorialPlaying => IsPausedFor(PauseReason.Introduction);

    public void Pause(PauseReason reason) => Set(pauses | Bit(reason));

    /// <summary>Ends the pause for one reason. The level goes on when no other reason is left.</summary>
    public void Resume(PauseReason reason) => Set(pauses & ~Bit(reason));

    /// <summary>Ends the pause for all reasons, as when the player goes on with a lost level.</summary>
    public void ResumeAll() => Set(0);

    /// <summary>Whether the level is running, or is paused only because of boosters.</summary>
    bool IsFreeForBoosters => (pauses & ~(Bit(PauseReason.BoosterUse) | Bit(PauseReason.ExpanderOpening))) == 0;

    public bool IsPausedFor(PauseReason reason) => (pauses & Bit(reason)) != 0;

    static uint Bit(PauseReason reason) => 1u << (int)reason;

    void Set(uint reasons)
    {
        // A page can open by itself while the player holds a seat. If the seat stayed in the hand, it would land wherever the player taps
        // next.
        if (pauses == 0 && reasons != 0)
            ForceDeselectSelectedSeat();
        pauses = reasons;
        EventBus.Instance.Fire(new GameTogglePause(gamePaused));
    }
}
