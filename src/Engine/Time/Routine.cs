namespace CoachHop.Engine;

/// <summary>
/// Steps with waits between them. Starting one carries it out up to its first wait, inside the call; when it ended there, it is not
/// running and never was. It ends with its host, and an exception ends only this routine.
/// </summary>
public sealed class Routine
{
    readonly Component host;

    /// <summary>The steps that are being carried out, above those that wait for them. Empty when it has ended.</summary>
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
    /// Ends it at the wait where it is; only what stands in its <c>finally</c> and <c>using</c> is still carried out. A routine may stop
    /// itself: it then ends at its next wait.
    /// </summary>
    public void Stop()
    {
        isStopped = true;
        if (!isMoving)
            LeaveSteps();
        ReleaseFollowers();
    }

    /// <summary>Ends them together: one that waited for another of them does not go on.</summary>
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
            else if (!GoesOnAtOnce(current.Current))
                return;
        }
        ReleaseFollowers();
    }

    /// <summary>Tests the condition it waits for.</summary>
    internal bool Finds(Func<bool> condition)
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

    bool GoesOnAtOnce(in Wait wait)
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

    /// <summary>One object serves all timed waits of a routine, which has only one at a time.</summary>
    sealed class TimedWait(Routine routine) : Due
    {
        public override bool IsDead => !routine.IsRunning;
        public override void Happen() => routine.Continue();
    }
}
