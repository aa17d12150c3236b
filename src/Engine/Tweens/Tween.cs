namespace CoachHop.Engine;

/// <summary>
/// A value that changes over time. It runs from the moment it is made; settings chained to the making still count for its beginning. When
/// what it changes is destroyed, it ends without a word.
/// </summary>
public class Tween
{
    readonly World world = World.Current;
    readonly Action? begin;
    readonly Action<float>? apply;
    readonly double length;
    readonly double madeGame, madeReal;
    Func<float, float> ease = Engine.Ease.Default;
    Action? onStart, onUpdate, onEnd;
    Event? next;
    double delay, origin, pausedAt;
    int loops = 1;
    bool yoyo, hasBegun;

    /// <param name="target">What is changed: an object or a component, by which the tween can be found.</param>
    /// <param name="length">Seconds for one way.</param>
    /// <param name="begin">Reads the first value, when the delay has passed.</param>
    /// <param name="apply">Sets the value for a part of the way.</param>
    public Tween(object? target, double length, Action? begin, Action<float>? apply)
    {
        Target = target;
        this.length = Math.Max(0, length);
        this.begin = begin;
        this.apply = apply;
        madeGame = world.Clock.Game.Now;
        madeReal = world.Clock.Real.Now;
        if (IsTargetGone)
            IsRunning = false;
        else
            world.Tweens.Add(this);
    }

    public object? Target { get; }
    public object? Tag { get; private set; }
    public bool IsRunning { get; private set; } = true;
    public bool IsPaused { get; private set; }

    /// <summary>Changes a number from one value to another.</summary>
    public static Tween Value(float from, float to, double seconds, Action<float> set, object? target = null) =>
        new(target, seconds, null, t => set(from + (to - from) * t));

    /// <summary>Calls an action once after a time. Like every tween it can be found by its target or tag and taken back.</summary>
    public static Tween Call(double seconds, Action action, object? target = null) =>
        new Tween(target, 0, null, null).Delay(seconds).OnEnd(action);

    public Tween Delay(double seconds)
    {
        delay = Math.Max(0, seconds);
        return this;
    }

    public Tween Ease(Func<float, float> with)
    {
        ease = with;
        return this;
    }

    /// <summary>Repeats it, without end for a negative count; there and back with <paramref name="andBack"/>, where each way counts.</summary>
    public Tween Loop(int count = -1, bool andBack = false)
    {
        loops = count == 0 ? 1 : count;
        yoyo = andBack;
        return this;
    }

    /// <summary>Takes no notice of the time scale.</summary>
    public Tween RealTime()
    {
        IsRealTime = true;
        return this;
    }

    /// <summary>A name or an object by which it can be stopped.</summary>
    public Tween Tagged(object tag)
    {
        Tag = tag;
        return this;
    }

    /// <summary>Called when the delay has passed.</summary>
    public Tween OnStart(Action action)
    {
        onStart += action;
        return this;
    }

    public Tween OnUpdate(Action action)
    {
        onUpdate += action;
        return this;
    }

    /// <summary>Called when it has reached its end, not when it was stopped.</summary>
    public Tween OnEnd(Action action)
    {
        onEnd += action;
        return this;
    }

    public void Pause()
    {
        if (IsPaused || !IsRunning)
            return;
        IsPaused = true;
        pausedAt = Line.Now;
        Unschedule();
    }

    public void Resume()
    {
        if (!IsPaused || !IsRunning)
            return;
        IsPaused = false;
        origin += Line.Now - pausedAt;
        Schedule();
    }

    /// <summary>Ends it where it is.</summary>
    public void Kill()
    {
        IsRunning = false;
        Unschedule();
    }

    /// <summary>Jumps to the end, with everything that happens there.</summary>
    public void Complete()
    {
        if (IsRunning && loops > 0)
            Advance(Total);
    }

    internal bool IsRealTime { get; private set; }
    internal bool IsOwned { get; set; }
    internal double Total => loops < 0 ? double.PositiveInfinity : delay + Length * loops;
    internal double EventAfterDelay => delay;
    protected virtual double Length => length;
    protected bool IsTargetGone => Target is SceneObject { IsAlive: false } or Component { IsAlive: false };

    Timeline Line => IsRealTime ? world.Clock.Real : world.Clock.Game;

    /// <summary>Takes its place in time once its making and all its settings are done.</summary>
    internal void TakePlace()
    {
        origin += IsRealTime ? madeReal : madeGame;
        if (!IsPaused)
            Schedule();
    }

    /// <summary>Moves on to the present moment of its time.</summary>
    internal void Follow()
    {
        if (!IsPaused)
            Advance(Line.Now - origin);
    }

    /// <summary>Moves on to a moment seen from its making.</summary>
    internal void Advance(double time)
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
        if (!hasBegun)
        {
            hasBegun = true;
            begin?.Invoke();
            Run(onStart);
            if (!IsRunning)
                return;
        }
        var ended = time >= Total;
        Show(Math.Min(time, Total) - delay, ended);
        if (!IsRunning)
            return;
        Run(onUpdate);
        if (!ended || !IsRunning)
            return;
        Kill();
        Run(onEnd);
    }

    /// <summary>Shows the state of a moment without anything happening, for a sequence that goes back.</summary>
    internal void Rewind(double time)
    {
        if (!hasBegun || IsTargetGone)
            return;
        IsRunning = true;
        Show(Math.Clamp(time - delay, 0, Total - delay), false);
    }

    void Show(double time, bool ended)
    {
        if (Length <= 0)
        {
            ShowPart(1, true);
            return;
        }
        var round = ended ? loops - 1 : (int)Math.Min(Math.Floor(time / Length), loops < 0 ? double.MaxValue : loops - 1);
        var part = ended ? 1 : time / Length - round;
        ShowPart(yoyo && round % 2 == 1 ? 1 - part : part, ended);
    }

    /// <summary>Shows a part of one way, from 0 to 1.</summary>
    protected virtual void ShowPart(double part, bool ended) => apply?.Invoke(ease((float)part));

    /// <summary>The next moment after this one at which something happens that others may wait for.</summary>
    protected virtual double NextEvent(double after) => after < delay ? delay : Total;

    void Schedule()
    {
        Unschedule();
        if (!IsRunning || IsOwned)
            return;
        var at = NextEvent(Line.Now - origin);
        if (double.IsFinite(at))
            Line.AddAt(next = new Event(this, at), origin + at);
    }

    void Unschedule()
    {
        if (next != null)
            next.Cancelled = true;
        next = null;
    }

    void Run(Action? callback)
    {
        if (callback != null)
            world.Guard(callback, Target, "tween callback");
    }

    /// <summary>Knows its moment exactly, so that rounding can't put it before itself.</summary>
    sealed class Event(Tween tween, double at) : Due
    {
        public override void Happen()
        {
            tween.next = null;
            tween.Advance(Math.Max(at, tween.Line.Now - tween.origin));
            tween.Schedule();
        }
    }
}
