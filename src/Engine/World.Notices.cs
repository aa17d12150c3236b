namespace CoachHop.Engine;

public sealed partial class World
{
    bool focusTold = true;
    double slept, stoodStill;

    /// <summary>Told by the window; components hear of it at the start of the next frame, and only of real changes.</summary>
    public void SetFocus(bool hasFocus) => HasFocus = hasFocus;

    /// <summary>Told by the program when the computer wakes up after so many seconds of sleep.</summary>
    public void Resume(double secondsAway) => slept = Math.Max(slept, secondsAway);

    /// <summary>A frame of a minimised world. Losing the focus is still told, because the player may never come back.</summary>
    void StandStill(double seconds)
    {
        stoodStill += seconds;
        TellFocus();
        Preferences.EndFrame();
    }

    void DeliverNotices()
    {
        TellFocus();
        var away = Math.Max(slept, stoodStill);
        slept = stoodStill = 0;
        if (away > 0)
            Steps.TellResumed(away);
    }

    void TellFocus()
    {
        if (focusTold == HasFocus)
            return;
        focusTold = HasFocus;
        Steps.TellFocus(HasFocus);
    }
}
