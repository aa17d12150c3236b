namespace CoachHop.Engine;

/// <summary>
/// A piece of behaviour on a <see cref="SceneObject"/>. Override the steps that you need, such as <see cref="OnFrame"/>. They run in the
/// order in which the components were added. The creation steps of a scene run before its first start step, so <see cref="OnStart"/> can
/// rely on what other components have prepared, unless their objects are switched off.
/// </summary>
public abstract partial class Component
{
    SceneObject owner = null!;
    bool on = true;

    public SceneObject Owner => owner;
    public World World => owner.World;

    /// <summary>
    /// Whether the component still exists. After it has been destroyed, its fields can still be read, but engine methods such as
    /// <see cref="StartRoutine"/> do nothing.
    /// </summary>
    public bool IsAlive { get; private set; } = true;

    /// <summary>
    /// Whether <see cref="OnCreate"/> has been called. The call waits until the component's object and everything above the object in the
    /// tree are switched on.
    /// </summary>
    public bool IsCreated { get; private set; }

    public bool IsStarted { get; private set; }

    /// <summary>Whether the component, its object and everything above that in the tree are switched on.</summary>
    public bool IsActiveInTree => IsAlive && on && owner.IsActiveInTree;

    /// <summary>
    /// Whether the component itself is switched on. While it's off, it gets no frame steps, physics steps or notices, but its routines and
    /// timers go on.
    /// </summary>
    public bool IsEnabled
    {
        get => on;
        set
        {
            if (on == value || !IsAlive)
                return;
            on = value;
            RefreshIsRunning();
        }
    }

    /// <summary>Raised when the component is destroyed, so that others can end its subscriptions or remove it from their lists.</summary>
    public event Action? Gone;

    /// <summary>The component's number in the order in which all components of the world were added.</summary>
    internal long Order { get; private set; }

    /// <summary>Whether the component is between <see cref="OnActivated"/> and <see cref="OnDeactivated"/>.</summary>
    internal bool IsRunning { get; private set; }

    /// <summary>Called once, as soon as the component's object has been made and is switched on.</summary>
    protected virtual void OnCreate() { }
    protected virtual void OnActivated() { }

    /// <summary>
    /// Called once, before the component's first frame step. By then, the creation steps of the scene have run, except on objects that are
    /// switched off.
    /// </summary>
    protected virtual void OnStart() { }
    protected virtual void OnFrame() { }
    protected virtual void OnLateFrame() { }

    /// <summary>Runs 50 times a second of game time.</summary>
    protected virtual void OnPhysics() { }

    /// <summary>Called when the game's window gains or loses the focus. Quitting counts as losing it.</summary>
    protected virtual void OnFocus(bool hasFocus) { }

    /// <summary>Called when the program is about to end, after the last frame, but not if it's killed.</summary>
    protected virtual void OnQuit() { }

    /// <summary>
    /// Called before the next frame step if the computer has slept or the window was minimised. Receives the seconds for which the game was
    /// interrupted.
    /// </summary>
    protected virtual void OnResumed(double secondsAway) { }
    protected virtual void OnDeactivated() { }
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
    /// Ensures that there is only one component of this type: the first one survives scene changes, and a later one is destroyed with its
    /// object. Returns whether this one stays. Meant for <see cref="OnCreate"/>.
    /// </summary>
    protected bool TryBecomeSingleton()
    {
        if (World.CreatedComponents.First(GetType()) == this)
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
            OnAttached();
        else
            IsAlive = false;
    }

    /// <summary>
    /// Called when the component has been given its object, before any step runs. Meant for parts of the engine that the object needs from
    /// the start.
    /// </summary>
    internal virtual void OnAttached() { }

    internal void Create()
    {
        if (IsCreated || !IsAlive || !owner.IsActiveInTree)
            return;
        IsCreated = true;
        World.CreatedComponents.Add(this);
        World.Guard(static it => it.OnCreate(), this, nameof(OnCreate));
    }

    /// <summary>Switches the component on or off, depending on its own switch and on those above it in the tree.</summary>
    internal void RefreshIsRunning()
    {
        var shouldRun = IsActiveInTree;
        if (!IsCreated || !IsAlive || shouldRun == IsRunning)
            return;
        IsRunning = shouldRun;
        World.TreeVersion++;
        if (!shouldRun)
        {
            World.Steps.Remove(this);
            World.Guard(static it => it.OnDeactivated(), this, nameof(OnDeactivated));
            return;
        }
        if (IsStarted)
            World.Steps.Add(this);
        else
            World.Steps.AddStart(this);
        World.Guard(static it => it.OnActivated(), this, nameof(OnActivated));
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

    /// <summary>Marks the component as destroyed, so that no search finds it any more.</summary>
    internal void MarkDead()
    {
        IsAlive = false;
        World.AllComponents.Remove(this);
        if (IsCreated)
            World.CreatedComponents.Remove(this);
        if (IsRunning)
            World.Steps.Remove(this);
    }

    /// <summary>
    /// Ends a component that has just been marked as destroyed: stops its routines and makes its last calls, such as
    /// <see cref="OnDestroy"/>.
    /// </summary>
    internal void End()
    {
        if (IsRunning)
        {
            IsRunning = false;
            World.TreeVersion++;
            World.Guard(static it => it.OnDeactivated(), this, nameof(OnDeactivated));
        }
        StopRoutines();
        if (IsCreated)
            World.Guard(static it => it.OnDestroy(), this, nameof(OnDestroy));
        foreach (var action in Delegate.EnumerateInvocationList(Gone))
            World.Guard(action, this, nameof(Gone));
    }
}
