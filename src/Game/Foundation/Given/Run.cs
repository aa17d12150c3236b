using CoachHop.Engine;

namespace CoachHop.Game.Foundation;

/// <summary>
/// Does something later or again and again, for code without a component. It goes on when the scene that asked for it is gone, so the
/// action may meet things that no longer exist. Seconds are game time.
/// </summary>
public sealed class Run
{
    Routine? routine;

    public bool IsDone { get; private set; }
    public bool IsAborted { get; private set; }

    public static Run After(double seconds, Action action) => Begin(run => run.Once(Wait.Seconds(seconds), 1, action));
    public static Run After(Func<bool> condition, Action action) => Begin(run => run.Once(Wait.Until(condition), 1, action));

    /// <summary>At the end of the frame for a count of 1, inside this call for 0.</summary>
    public static Run AfterFrame(Action action, int frameCount) => Begin(run => run.Once(Wait.EndOfFrame, frameCount, action));

    public static Run EverySecond(double initalDelay, double seconds, Action action) =>
        Begin(run => run.Repeat(initalDelay, Wait.Seconds(seconds), static () => false, action));

    /// <summary>Tests the condition before and after every action.</summary>
    public static Run EverySecondUntil(
        Func<bool> condition, double seconds, Action action, double initalDelay = 0, Action? onComplete = null) =>
        Begin(run => run.Repeat(initalDelay, Wait.Seconds(seconds), condition, action, onComplete));

    public static Run EveryFrame(Action action) => EveryFrameUntil(static () => false, action);
    public static Run EveryFrameUntil(Func<bool> condition, Action action) => Begin(run => run.Repeat(0, Wait.Frame, condition, action));

    /// <summary>Nothing of it happens any more. It may be called from inside its own action.</summary>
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
        run.routine = RunRoutineHelper.Instance.Start(steps(run));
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
