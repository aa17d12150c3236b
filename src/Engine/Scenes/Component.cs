namespace CoachHop.Engine;

/// <summary>
/// A piece of behaviour on a <see cref="SceneObject"/>. Override the steps you need; they run in the order in which the components were
/// added. All creation steps of a scene run before its first start step, so references to others are safe from <see cref="OnStart"/> on.
/// </summary>
public abstract partial class Component
{
    SceneObject owner = null!;
    bool on = true;

    public SceneObject Owner => owner;
    public World World => owner.World;

    /// <summary>False from the moment it is destroyed. Its fields can still be read; engine calls on it do nothing.</summary>
    public bool IsAlive { get; internal set; } = true;

    /// <summary>Whether its creation step has run. A component on an object that was never switched on is not created yet.</summary>
    public bool IsCreated { get; private set; }

    public bool IsStarted { get; private set; }

    /// <summary>Switched on itself and on an object that is on in the tree.</summary>
    public bool IsOnInTree => IsAlive && on && owner.IsOnInTree;

    /// <summary>Its own switch.</summary>
    public bool On
    {
        get => on;
        set
        {
            if (on == value || !IsAlive)
                return;
            on = value;
            if (IsCreated)
                RefreshSwitch();
        }
    }

    internal long Order { get; private set; }
    internal bool IsRunning { get; private set; }

    protected virtual void OnCreate() { }
    protected virtual void OnSwitchedOn() { }

    /// <summary>Runs once, before the first frame step, when all of the scene has been created.</summary>
    protected virtual void OnStart() { }
    protected virtual void OnFrame() { }
    protected virtual void OnLateFrame() { }

    /// <summary>Runs 50 times a second of game time.</summary>
    protected virtual void OnPhysics() { }

    /// <summary>Another window came to the front, or this one did. Quitting counts as losing the focus.</summary>
    protected virtual void OnFocus(bool hasFocus) { }

    /// <summary>The computer slept for so many seconds. Comes before the next frame step.</summary>
    protected virtual void OnResumed(double secondsAway) { }
    protected virtual void OnSwitchedOff() { }
    protected virtual void OnDestroy() { }

    public void Destroy()
    {
        if (!IsAlive)
            return;
        IsAlive = false;
        End();
        owner.Forget(this);
    }

    public T? Get<T>() where T : class => owner.Get<T>();

    public Routine Start(IEnumerator<Wait> steps)
    {
        var routine = new Routine(this, steps);
        if (!IsAlive)
        {
            routine.Stop();
            return routine;
        }
        (routines ??= []).RemoveAll(r => !r.IsRunning);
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
            foreach (var routine in running)
                routine.Stop();
    }

    /// <summary>Calls a method once after so many seconds of game time, unless this component is gone by then.</summary>
    public void After(double seconds, Action action)
    {
        if (!IsAlive)
            return;
        (calls ??= []).RemoveAll(c => c.IsDead);
        var call = new Call(action) { Host = this };
        calls.Add(call);
        World.Clock.Game.Add(call, seconds);
    }

    /// <summary>Takes back every pending <see cref="After"/> of this method.</summary>
    public void Cancel(Action action)
    {
        if (calls != null)
            foreach (var call in calls)
                if (call.Action == action)
                    call.Cancelled = true;
    }

    public bool IsPending(Action action) => calls != null && calls.Exists(c => !c.IsDead && c.Action == action);

    public override string ToString() => $"{GetType().Name} of {owner?.Name}";

    List<Routine>? routines;
    List<Call>? calls;

    sealed class Call(Action action) : Due
    {
        public Action Action => action;

        public override void Happen()
        {
            Cancelled = true;
            action();
        }
    }

    internal void Attach(SceneObject to, long order)
    {
        owner = to;
        Order = order;
        Attached();
    }

    /// <summary>For parts of the engine that their object must know before any step has run.</summary>
    internal virtual void Attached() { }

    internal void Create()
    {
        if (IsCreated || !IsAlive)
            return;
        IsCreated = true;
        World.Guard(OnCreate, this, nameof(OnCreate));
    }

    /// <summary>Brings the switched-on state in line with the switches of the component and of the tree above it.</summary>
    internal void RefreshSwitch()
    {
        var wanted = IsOnInTree;
        if (!IsCreated || wanted == IsRunning)
            return;
        IsRunning = wanted;
        if (wanted)
        {
            World.Guard(OnSwitchedOn, this, nameof(OnSwitchedOn));
            if (IsStarted)
                World.Steps.Add(this);
            else
                World.Steps.AddStart(this);
        }
        else
        {
            World.Steps.Remove(this);
            World.Guard(OnSwitchedOff, this, nameof(OnSwitchedOff));
        }
    }

    internal void RunStart()
    {
        if (IsStarted || !IsRunning)
            return;
        IsStarted = true;
        World.Guard(OnStart, this, nameof(OnStart));
        if (IsRunning)
            World.Steps.Add(this);
    }

    internal void RunFrame() => OnFrame();
    internal void RunLateFrame() => OnLateFrame();
    internal void RunPhysics() => OnPhysics();
    internal void RunFocus(bool hasFocus) => OnFocus(hasFocus);
    internal void RunResumed(double secondsAway) => OnResumed(secondsAway);

    /// <summary>The last steps of a component that has just been marked as dead.</summary>
    internal void End()
    {
        if (IsRunning)
        {
            IsRunning = false;
            World.Steps.Remove(this);
            World.Guard(OnSwitchedOff, this, nameof(OnSwitchedOff));
        }
        StopRoutines();
        if (IsCreated)
            World.Guard(OnDestroy, this, nameof(OnDestroy));
        World.Index.Remove(this);
    }
}
