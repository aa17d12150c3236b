namespace CoachHop.Engine;

public sealed partial class World
{
    bool focusTold = true;
    double slept, stoodStill;

    /// <summary>
    /// Lies over the game like another program: as long as this object lives and is on, only it and what lies below it get the finger and
    /// their frame steps. All else waits in silence, as if no time passed.
    /// </summary>
    public SceneObject? Foreground
    {
        get => field is { IsOnInTree: true } ? field : null;
        set
        {
            field = value;
            Touch.LetGo();
        }
    }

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

    /// <summary>Changes of scene, posted work and all that is due on a timeline wait as well.</summary>
    void RunAlone(SceneObject foreground, double seconds)
    {
        Clock.BeginWaitingFrame(seconds);
        Sound.PassTime(seconds);
        Input.BeginFrame(View, Clock.RealTime);
        Touch.BeginFrame();
        TellFocus();
        Steps.RunAlone(foreground);
        if (Drawing != null)
            Guard(Drawing, name: "drawing");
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
