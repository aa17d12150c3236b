using CoachHop.Engine;

namespace CoachHop.Game.Foundation;

/// <summary>
/// Runs an action later or repeatedly, for code without a component. This goes on even if another scene is loaded, so the action must
/// expect that objects from the old scene no longer exist. Seconds are game time.
/// </summary>
public sealed class Run
{
    Routine? routine;

    public bool IsDone { get; private set; }
    public bool IsAborted { get; private set; }

    public static Run After(double seconds, Action action) => Begin(run => run.Once(Wait.Seconds(seconds), 1, action));
    public static Run After(Func<bool> condition, Action action) => Begin(run => run.Once(Wait.Until(condition), 1, action));

    /// <summary>
    /// Runs an action at the end of a frame. With a <paramref name="frameCount"/> of 1, this is the current frame; with 0, the action runs
    /// immediately.
    /// </summary>
    public static Run AfterFrame(Action action, int frameCount) => Begin(run => run.Once(Wait.EndOfFrame, frameCount, action));

    public static Run EverySecond(double initalDelay, double seconds, Action action) =>
        Begin(run => run.Repeat(initalDelay, Wait.Seconds(seconds), static () => false, action));

    /// <summary>Repeats an action until a condition is true. The condition is checked before and after every action.</summary>
    public static Run EverySecondUntil(
        Func<bool> condition, double seconds, Action action, double initalDelay = 0, Action? onComplete = null) =>
        Begin(run => run.Repeat(initalDelay, Wait.Seconds(seconds), condition, action, onComplete));

    public static Run EveryFrame(Action action) => EveryFrameUntil(static () => false, action);
    public static Run EveryFrameUntil(Func<bool> condition, Action action) => Begin(run => run.Repeat(0, Wait.Frame, condition, action));

    /// <summary>Cancels all calls that are still to come, including <c>onComplete</c>. The action itself may call this.</summary>
    public void Abort()
    {
        IsAborted = true;
        routine?.Stop();
    }

    public bool IsRunning() => !IsDone && !IsAborted;
    public bool Finished() => IsDone && !IsAborted;
    public bool Aborted() => IsAborted;

    static Run Begin(Func<Run, IEnumerator<Wait>> steps)
    {
        var run = new Run();
        run.routine = RunRoutineHelper.Instance.StartRoutine(steps(run));
        return run;
    }

    IEnumerator<Wait> Once(Wait wait, int times, Action action)
    {
        for (; times > 0; times--)
            yield return wait;
        action();
        IsDone = true;
    }

    IEnumerator<Wait> Repeat(double initialDelay, Wait pause, Func<bool> condition, Action action, Action? onComplete = null)
    {
        if (initialDelay > 0)
            yield return Wait.Seconds(initialDelay);
        while (!condition())
        {
            action();
            if (IsAborted)
                yield break;
            if (condition())
                break;
            yield return pause;
        }
        onComplete?.Invoke();
        IsDone = true;
    }
}
