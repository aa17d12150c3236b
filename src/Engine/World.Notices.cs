namespace CoachHop.Engine;

public sealed partial class World
{
    bool focusTold = true;
    double away;

    /// <summary>Told by the window; components hear of it at the start of the next frame, and only of real changes.</summary>
    public void SetFocus(bool hasFocus) => HasFocus = hasFocus;

    /// <summary>Told by the program when the computer wakes up after so many seconds of sleep.</summary>
    public void Resume(double secondsAway) => away = Math.Max(away, secondsAway);

    void DeliverNotices()
    {
        if (focusTold != HasFocus)
        {
            focusTold = HasFocus;
            Steps.TellFocus(HasFocus);
        }
        if (away > 0)
        {
            var seconds = away;
            away = 0;
            Steps.TellResumed(seconds);
        }
    }
}
