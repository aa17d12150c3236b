namespace CoachHop.Engine;

public abstract partial class Component
{
    List<Routine>? routines;
    List<Call>? calls;

    /// <summary>
    /// Carries out steps with waits between them, up to the first wait inside this call. They end with this component, but go on while it
    /// or its object is off.
    /// </summary>
    public Routine Start(IEnumerator<Wait> steps)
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

    /// <summary>Ends all routines of this component; calls ordered with <see cref="After"/> still come.</summary>
    public void StopRoutines()
    {
        var running = routines;
        routines = null;
        if (running != null)
            Routine.StopAll(running);
    }

    /// <summary>
    /// Calls a method once after so many seconds of game time, unless this component is gone by then. The method is the name by which the
    /// call can be found and taken back.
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

    /// <summary>Takes back every pending <see cref="After"/> of this method.</summary>
    public void Cancel(Action method) => calls?.RemoveAll(c => c.Method == method);

    public bool IsPending(Action method) => IsAlive && calls != null && calls.Exists(c => c.Method == method);

    sealed class Call(Component host, Action method) : Due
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
