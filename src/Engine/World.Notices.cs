namespace CoachHop.Engine;

public sealed partial class World
{
    bool focusTold = true;
    double sleptSeconds, minimisedSeconds;

    /// <summary>
    /// An object in front of the game that behaves like another program, as ads do. While it's on, frame steps run only for this object and
    /// those below it, and the rest of the game stands still.
    /// </summary>
    public SceneObject? Foreground
    {
        get => field is { IsActiveInTree: true } ? field : null;
        set
        {
            field = value;
            Touch.AbandonPress();
        }
    }

    /// <summary>
    /// Called by the window when it gets or loses the focus. Components hear of it at the start of the next frame, and only if the focus
    /// has really changed.
    /// </summary>
    public void SetFocus(bool hasFocus) => HasFocus = hasFocus;

    /// <summary>Called by the program after the computer has slept for so many seconds.</summary>
    public void Resume(double secondsAway) => sleptSeconds = Math.Max(sleptSeconds, secondsAway);

    /// <summary>
    /// Runs a frame while the game is minimised. Components are still told that the focus is lost, so that they can save progress in case
    /// the player never comes back.
    /// </summary>
    void RunMinimisedFrame(double seconds)
    {
        minimisedSeconds += seconds;
        NotifyFocus();
        Preferences.EndFrame();
    }

    /// <summary>
    /// Runs a frame only for the object in front of the game, such as an ad. Scene changes, timed actions and actions that were passed to
    /// <see cref="Post"/> have to wait.
    /// </summary>
    void RunForegroundFrame(SceneObject foreground, double seconds)
    {
        Clock.BeginWaitingFrame(seconds);
        Sound.PassTime(seconds);
        Input.BeginFrame(View, Clock.RealTime);
        Touch.BeginFrame();
        NotifyFocus();
        Steps.RunAlone(foreground);
        if (DrawFrame != null)
            Guard(DrawFrame, name: "drawing");
        Preferences.EndFrame();
    }

    void DeliverNotices()
    {
        NotifyFocus();
        var away = Math.Max(sleptSeconds, minimisedSeconds);
        sleptSeconds = minimisedSeconds = 0;
        if (away > 0)
            Steps.NotifyResumed(away);
    }

    void NotifyFocus()
    {
        if (focusTold == HasFocus)
            return;
        focusTold = HasFocus;
        Steps.NotifyFocus(HasFocus);
    }
}
