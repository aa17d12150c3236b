using CoachHop.Game.Foundation;

namespace CoachHop.Game.Play;

/// <summary>What holds the level. Passengers who are on their way walk on.</summary>
partial class Manager
{
    uint pauses;

    /// <summary>The vehicle is full, or the time is up.</summary>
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

    /// <summary>A vehicle or the camera is moving.</summary>
    public bool busMoving { get; private set; }

    /// <summary>Holds the seats, the lines and the clock for any reason.</summary>
    public bool gamePaused => pauses != 0;

    /// <summary>Something new is being explained before the level begins.</summary>
    public bool isTutorialPlaying => IsPausedFor(PauseReason.Introduction);

    public void Pause(PauseReason reason) => Set(pauses | 1u << (int)reason);

    /// <summary>Ends one reason. The level goes on when no other is left.</summary>
    public void Resume(PauseReason reason) => Set(pauses & ~(1u << (int)reason));

    /// <summary>Ends them all, as when a lost level goes on.</summary>
    public void ResumeAll() => Set(0);

    /// <summary>Only boosters hold the level.</summary>
    bool IsFreeForBoosters => (pauses & ~(1u << (int)PauseReason.BoosterUse | 1u << (int)PauseReason.Opening)) == 0;

    public bool IsPausedFor(PauseReason reason) => (pauses >> (int)reason & 1) != 0;

    void Set(uint reasons)
    {
        // What opens by itself may do so while a finger holds a seat, which must not land where the next tap is.
        if (pauses == 0 && reasons != 0)
            ForceDeselectSelectedSeat();
        pauses = reasons;
        EventBus.Instance.Fire(new GameTogglePause(gamePaused));
    }
}
