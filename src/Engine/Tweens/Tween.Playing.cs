namespace CoachHop.Engine;

// Plays the tween, forwards or backwards.
public partial class Tween
{
    /// <summary>Moves the tween on to the current time, unless that has already been done.</summary>
    internal void CatchUp()
    {
        var time = Timeline.Now - startedAt;
        if (IsPaused || IsPart || time == shownAt)
            return;
        shownAt = time;
        Advance(time);
    }

    /// <summary>Moves the tween on to a time that is counted from its creation. An exception ends only this tween.</summary>
    internal void Advance(long time)
    {
        if (!IsRunning)
            return;
        if (IsTargetGone)
        {
            Kill();
            return;
        }
        if (time < delay)
            return;
        try
        {
            MoveOn(time);
        }
        catch (Exception failure)
        {
            Kill();
            world.Log.Write(LogLevel.Error, $"tween of {Target ?? Tag}: {failure}");
        }
    }

    void MoveOn(long time)
    {
        if (!hasBegun)
        {
            hasBegun = true;
            begin?.Invoke();
            Run(onStart);
        }
        while (IsRunning && HasNextLoopBegun(time))
        {
            ShowLoop(Length);
            loopIndex++;
            if (!IsOnWayBack)
                Rewind();
        }
        if (IsRunning)
            ShowLoop(time - delay - loopIndex * Length);
        if (IsRunning)
            Run(onUpdate);
        if (!IsRunning || time < EndTime)
            return;
        hasEnded = true;
        Forget();
        Run(onEnd);
    }

    bool HasNextLoopBegun(long time) => loopIndex + 1 != loops && Length > 0 && time >= delay + (loopIndex + 1) * Length;

    /// <summary>
    /// Returns the tween to an earlier time, which is counted from its creation. Does nothing if the tween had already ended at that time.
    /// No actions are called now, but those for the end are called when the end is reached again.
    /// </summary>
    internal void GoBackTo(long time)
    {
        if (!hasBegun || isKilled || time >= EndTime || IsTargetGone)
            return;
        hasEnded = false;
        loopIndex = LoopIndexAt(time);
        if (time < delay)
            Rewind();
        else
            ShowLoop(time - delay - loopIndex * Length, calls: false);
    }

    int LoopIndexAt(long time)
    {
        if (time < delay || Length == 0)
            return 0;
        var lastIndex = loops < 0 ? int.MaxValue : loops - 1;
        return (int)Math.Min((time - delay) / Length, lastIndex);
    }

    void ShowLoop(long time, bool calls = true)
    {
        var part = time >= Length ? 1 : time / (double)Length;
        Show(IsOnWayBack ? 1 - part : part, calls && !IsOnWayBack);
    }

    /// <summary>
    /// Sets the value for a moment of the tween: 0 is the beginning, 1 the end. If <paramref name="calls"/> is false, as while the tween
    /// plays backwards, no actions are called.
    /// </summary>
    protected virtual void Show(double part, bool calls) => apply?.Invoke(ease((float)part));

    /// <summary>Sets the value back to what it was at the beginning.</summary>
    protected virtual void Rewind() => apply?.Invoke(ease(0));

    /// <summary>The next time at which the tween may call an action, counted from its creation.</summary>
    internal long NextMoment => hasBegun ? Math.Min(EndTime, delay + loopIndex * Length + NextInLoop(IsOnWayBack)) : delay;

    protected virtual long NextInLoop(bool back) => Timeline.Never;
}
