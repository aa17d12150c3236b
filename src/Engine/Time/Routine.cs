namespace CoachHop.Engine;

/// <summary>
/// Steps with waits between them. Starting one carries it out up to its first wait, inside the call; when it ended there, it is not
/// running and never was. It ends with its host, and an exception ends only this routine.
/// </summary>
public sealed class Routine
{
    readonly World world;
    readonly Component host;
    readonly Stack<IEnumerator<Wait>> steps = new();
    List<Routine>? followers;
    Step? step;

    internal Routine(Component host, IEnumerator<Wait> first)
    {
        this.host = host;
        world = host.World;
        steps.Push(first);
    }

    public bool IsRunning => steps.Count > 0 && host.IsAlive;

    /// <summary>Ends it without a word. A routine may stop itself: it then ends at its next wait.</summary>
    public void Stop()
    {
        steps.Clear();
        if (step != null)
            step.Cancelled = true;
        ReleaseFollowers();
    }

    internal void Continue()
    {
        while (IsRunning)
        {
            var current = steps.Peek();
            bool more;
            try
            {
                more = current.MoveNext();
            }
            catch (Exception failure)
            {
                Log.Error(failure, $"routine of {host}");
                Stop();
                return;
            }
            if (steps.Count == 0)
                return;
            if (!more)
            {
                steps.Pop();
                continue;
            }
            if (!GoesOnAtOnce(current.Current))
                return;
        }
        ReleaseFollowers();
    }

    bool GoesOnAtOnce(in Wait wait)
    {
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
                world.Clock.Game.Add(NextStep(), wait.Length);
                return false;
            case Wait.Kind.RealSeconds:
                world.Clock.Real.Add(NextStep(), wait.Length);
                return false;
            default:
                world.Schedule.Add(this, wait);
                return false;
        }
    }

    Step NextStep() => step is { Taken: true } ? step.Again() : step = new Step(this) { Host = host };

    void ReleaseFollowers()
    {
        var waiting = followers;
        followers = null;
        if (waiting != null)
            foreach (var follower in waiting)
                follower.Continue();
    }

    /// <summary>One object serves all timed waits of a routine, which has only one at a time.</summary>
    sealed class Step(Routine routine) : Due
    {
        public bool Taken { get; private set; }

        public Step Again()
        {
            Taken = false;
            return this;
        }

        public override void Happen()
        {
            Taken = true;
            routine.Continue();
        }
    }
}
