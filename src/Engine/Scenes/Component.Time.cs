namespace CoachHop.Engine;

public abstract partial class Component
{
    List<Routine>? routines;
    List<Call>? calls;

    /// <summary>
    /// Starts a routine and carries out its steps up to the first wait before returning. The routine ends when this component is destroyed,
    /// but goes on while the component or its object is switched off.
    /// </summary>
    public Routine StartRoutine(IEnumerator<Wait> steps)
    {
        var routine = new Routine(this, steps);
        if (!IsAlive)
            return routine;
        (routines ??= []).RemoveAll(static r => !r.IsRunning);
        routines.Add(routine);
        using (World.Enter())
            routine.Continue();
        return routine;
    }

    /// <summary>Ends all routines of this component. Calls that <see cref="After"/> has planned still happen.</summary>
    public void StopRoutines()
    {
        var running = routines;
        routines = null;
        if (running != null)
            Routine.StopAll(running);
    }

    /// <summary>
    /// Calls a method once after the given seconds of game time, unless this component has been destroyed by then. <see cref="Cancel"/> and
    /// <see cref="IsPending"/> find the planned call by its method.
    /// </summary>
    public void After(double seconds, Action method)
    {
        if (!IsAlive)
            return;
        var call = new Call(this, method);
        (calls ??= []).Add(call);
        var time = World.Clock.Game;
        time.Add(call, time.Now + Timeline.Ticks(seconds));
    }

    /// <summary>Cancels all calls of a method that <see cref="After"/> has planned for this component.</summary>
    public void Cancel(Action method) => calls?.RemoveAll(c => c.Method == method);

    public bool IsPending(Action method) => IsAlive && calls != null && calls.Exists(c => c.Method == method);

    sealed class Call(Component host, Action method) : ScheduledAction
    {
        public Action Method => method;

        public override bool IsDead => !host.IsAlive || !host.calls!.Contains(this);

        public override void Happen()
        {
            host.calls!.Remove(this);
            host.World.Guard(method, host, method.Method.Name);
        }
    }
}
