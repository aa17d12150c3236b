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
    public bool IsAlive { get; private set; } = true;

    /// <summary>Whether its creation step has run. A component on an object that was never switched on is not created yet.</summary>
    public bool IsCreated { get; private set; }

    public bool IsStarted { get; private set; }

    /// <summary>Switched on itself and on an object that is on in the tree.</summary>
    public bool IsOnInTree => IsAlive && on && owner.IsOnInTree;

    /// <summary>Its own switch. One that is off gets no steps; its routines and timers go on.</summary>
    public bool On
    {
        get => on;
        set
        {
            if (on == value || !IsAlive)
                return;
            on = value;
            RefreshSwitch();
        }
    }

    /// <summary>Called once when it is destroyed, for whoever has lent it something: a place in a list, a subscription.</summary>
    public event Action? Gone;

    /// <summary>Its place among all components of the world.</summary>
    internal long Order { get; private set; }

    /// <summary>Whether it has been told that it is on.</summary>
    internal bool IsRunning { get; private set; }

    /// <summary>Runs once, when its object is there and on for the first time.</summary>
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

    /// <summary>The program is about to end, and no other frame comes. When it is killed, this doesn't run.</summary>
    protected virtual void OnQuit() { }

    /// <summary>
    /// The world stood still for so many seconds: the computer slept or the window was minimised. Comes before the next frame step.
    /// </summary>
    protected virtual void OnResumed(double secondsAway) { }
    protected virtual void OnSwitchedOff() { }
    protected virtual void OnDestroy() { }

    public void Destroy()
    {
        if (!IsAlive)
            return;
        MarkDead();
        owner.Forget(this);
        End();
    }

    public T? Get<T>() where T : class => owner.Get<T>();

    /// <summary>
    /// For the creation step of something that a run has only once: the first of its type outlives every scene, a later one is destroyed
    /// with its object and gets false.
    /// </summary>
    protected bool StayAlone()
    {
        if (World.Created.First(GetType()) == this)
            owner.Persist();
        else
            owner.Destroy();
        return IsAlive;
    }

    public override string ToString() => $"{GetType().Name} of {owner?.Name}";

    internal void Attach(SceneObject to, long order)
    {
        owner = to;
        Order = order;
        if (to.IsAlive)
            Attached();
        else
            IsAlive = false;
    }

    /// <summary>For parts of the engine that their object must know before any step has run.</summary>
    internal virtual void Attached() { }

    internal void Create()
    {
        if (IsCreated || !IsAlive || !owner.IsOnInTree)
            return;
        IsCreated = true;
        World.Created.Add(this);
        World.Guard(static it => it.OnCreate(), this, nameof(OnCreate));
    }

    /// <summary>Brings the switched-on state in line with the switches of the component and of the tree above it.</summary>
    internal void RefreshSwitch()
    {
        var wanted = IsOnInTree;
        if (!IsCreated || !IsAlive || wanted == IsRunning)
            return;
        IsRunning = wanted;
        World.TreeVersion++;
        if (!wanted)
        {
            World.Steps.Remove(this);
            World.Guard(static it => it.OnSwitchedOff(), this, nameof(OnSwitchedOff));
            return;
        }
        if (IsStarted)
            World.Steps.Add(this);
        else
            World.Steps.AddStart(this);
        World.Guard(static it => it.OnSwitchedOn(), this, nameof(OnSwitchedOn));
    }

    internal void RunStart()
    {
        if (IsStarted || !IsRunning)
            return;
        IsStarted = true;
        World.Steps.Add(this);
        World.Guard(static it => it.OnStart(), this, nameof(OnStart));
    }

    internal void RunFrame() => OnFrame();
    internal void RunLateFrame() => OnLateFrame();
    internal void RunPhysics() => OnPhysics();
    internal void RunFocus(bool hasFocus) => OnFocus(hasFocus);
    internal void RunQuit() => OnQuit();
    internal void RunResumed(double secondsAway) => OnResumed(secondsAway);

    /// <summary>From here on nobody finds it any more.</summary>
    internal void MarkDead()
    {
        IsAlive = false;
        World.Index.Remove(this);
        if (IsCreated)
            World.Created.Remove(this);
        if (IsRunning)
            World.Steps.Remove(this);
    }

    /// <summary>The last steps of a component that has just been marked as dead.</summary>
    internal void End()
    {
        if (IsRunning)
        {
            IsRunning = false;
            World.TreeVersion++;
            World.Guard(static it => it.OnSwitchedOff(), this, nameof(OnSwitchedOff));
        }
        StopRoutines();
        if (IsCreated)
            World.Guard(static it => it.OnDestroy(), this, nameof(OnDestroy));
        foreach (var action in Delegate.EnumerateInvocationList(Gone))
            World.Guard(action, this, nameof(Gone));
    }
}
