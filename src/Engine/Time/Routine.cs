namespace CoachHop.Engine;

/// <summary>
/// A series of steps with waits between them. The call that starts a routine runs it up to its first wait, so a routine without waits is
/// over when that call returns. A routine ends when the component that has started it is destroyed. An exception ends only the routine in
/// which it occurs.
/// </summary>
public sealed class Routine
{
    readonly Component host;

    /// <summary>
    /// The steps that are being carried out are on top. Below them are the steps that wait for them to end. Empty when the routine has
    /// ended.
    /// </summary>
    readonly Stack<IEnumerator<Wait>> steps = new();
    readonly TimedWait timedWait;
    List<Routine>? followers;
    bool isStopped, isMoving;

    internal Routine(Component host, IEnumerator<Wait> first)
    {
        this.host = host;
        timedWait = new(this);
        steps.Push(first);
    }

    public bool IsRunning => steps.Count > 0 && !isStopped && host.IsAlive;

    /// <summary>
    /// Ends the routine at its current wait. Only its <c>finally</c> blocks and the ends of its <c>using</c> statements are still carried
    /// out. A routine that stops itself ends at its next wait.
    /// </summary>
    public void Stop()
    {
        isStopped = true;
        if (!isMoving)
            LeaveSteps();
        ReleaseFollowers();
    }

    /// <summary>Ends several routines together. If one of them waits for another, it ends, too, instead of going on.</summary>
    internal static void StopAll(List<Routine> routines)
    {
        foreach (var routine in routines)
            routine.isStopped = true;
        foreach (var routine in routines)
            routine.Stop();
    }

    internal void Continue()
    {
        while (IsRunning)
        {
            var current = steps.Peek();
            bool waits;
            isMoving = true;
            try
            {
                waits = current.MoveNext();
            }
            catch (Exception failure)
            {
                isMoving = false;
                Fail(failure);
                return;
            }
            isMoving = false;
            if (!IsRunning)
            {
                LeaveSteps();
                return;
            }
            if (!waits)
                steps.Pop();
            else if (!TryGoOn(current.Current))
                return;
        }
        ReleaseFollowers();
    }

    /// <summary>Whether the condition for which the routine waits is true. An exception in the condition ends the routine.</summary>
    internal bool IsConditionMet(Func<bool> condition)
    {
        try
        {
            return condition() && IsRunning;
        }
        catch (Exception failure)
        {
            Fail(failure);
            return false;
        }
    }

    bool TryGoOn(in Wait wait)
    {
        var clock = host.World.Clock;
        switch (wait.What)
        {
            case Wait.Kind.Steps:
                steps.Push((IEnumerator<Wait>)wait.Target!);
                return true;
            case Wait.Kind.Routine:
                var other = (Routine)wait.Target!;
                if (!other.IsRunning)
                    return true;
                (other.followers ??= []).Add(this);
                return false;
            case Wait.Kind.Seconds:
                clock.Game.Add(timedWait, clock.Game.Now + Timeline.Ticks(wait.Length));
                return false;
            case Wait.Kind.RealSeconds:
                clock.Real.Add(timedWait, clock.Real.Now + Timeline.Ticks(wait.Length));
                return false;
            default:
                host.World.Schedule.Add(this, wait);
                return false;
        }
    }

    void Fail(Exception failure)
    {
        host.World.Log.Write(LogLevel.Error, $"routine of {host}: {failure}");
        Stop();
    }

    void LeaveSteps()
    {
        while (steps.TryPop(out var left))
            host.World.Guard(left.Dispose, host, "end of a routine");
    }

    void ReleaseFollowers()
    {
        var waiting = followers;
        followers = null;
        if (waiting != null)
            foreach (var follower in waiting)
                follower.Continue();
    }

    /// <summary>
    /// Continues the routine when a timed wait is over. A routine needs only one such object, because it has only one timed wait at a time.
    /// </summary>
    sealed class TimedWait(Routine routine) : ScheduledAction
    {
        public override bool IsDead => !routine.IsRunning;
        public override void Happen() => routine.Continue();
    }
}
