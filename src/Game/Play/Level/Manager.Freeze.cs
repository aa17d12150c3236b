using CoachHop.Game.Economy;
using CoachHop.Game.Foundation;

namespace CoachHop.Game.Play;

// The freeze booster: the clock stops for a while, and everything else goes on.
partial class Manager
{
    float freezeTime, freezeTimer;

    /// <summary>Whether the clock is frozen. Seats can still be moved.</summary>
    public bool freezing { get; private set; }

    /// <summary>How much of the clock's freeze is left, from 1 to 0.</summary>
    public float RemainingFreeze => freezing ? freezeTimer / freezeTime : 0;

    bool Freeze()
    {
        if (freezing || UIManager.instance is not { oyunBasladi: true } display)
            return false;
        freezing = true;
        freezeTimer = freezeTime = RemoteManager.instance!.Booster_Freeze_Time();
        display.FreezeOn(true);
        SoundManager.instance?.Freeze();
        TellUsed(Booster.Freeze);
        return true;
    }

    /// <summary>
    /// Counts down the seconds for which the clock stays frozen. They also pass while the level is paused, but not while the clock waits
    /// for a move or for the next vehicle. A won level ends the freeze immediately.
    /// </summary>
    void CountDownFreeze(float seconds)
    {
        if (!freezing)
            return;
        if (UIManager.instance is { IsClockWaiting: false })
            freezeTimer -= seconds;
        if (freezeTimer > 0 && GameManager.instance is not { fin: true })
            return;
        freezing = false;
        UIManager.instance?.FreezeOn(false);
    }
}
