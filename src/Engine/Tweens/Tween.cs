namespace CoachHop.Engine;

/// <summary>
/// Changes a value over time. The tween begins when it's created, but the constructor itself doesn't change the value yet. So settings that
/// are chained to the constructor, such as a delay, apply from the beginning. If the tween's target is destroyed, the tween stops and calls
/// no more actions.
/// </summary>
public partial class Tween
{
    readonly World world = World.Current;
    readonly Action? begin;
    readonly Action<float>? apply;
    readonly long length;
    Func<float, float> ease = Engine.Ease.Default;
    Action? onStart, onUpdate, onEnd;
    Moment? next;
    long startedAt, pausedAt, delay, shownAt = -1;
    int loops = 1, loopIndex;
    bool andBack, hasBegun, hasEnded, isKilled;

    /// <param name="target">The object or component that is changed, if any. The tween can be found by it.</param>
    /// <param name="seconds">The time from the first value to the last, without the delay.</param>
    /// <param name="begin">Called when the delay has passed, to read the first value.</param>
    /// <param name="apply">Called to set the value. Receives how much of the change is done: 0 is the beginning, 1 the end.</param>
    public Tween(object? target, double seconds, Action? begin, Action<float>? apply)
    {
        Target = target;
        length = Timeline.Ticks(seconds);
        this.begin = begin;
        this.apply = apply;
        startedAt = Timeline.Now;
        isKilled = IsTargetGone;
        world.Tweens.Add(this);
        Plan();
    }

    public object? Target { get; }
    public object? Tag { get; private set; }
    public bool IsRunning => !isKilled && !hasEnded;
    public bool IsPaused { get; private set; }

    /// <summary>Changes a number from one value to another.</summary>
    public static Tween Value(float from, float to, double seconds, Action<float> set, object? target = null) =>
        new(target, seconds, null, t => set(from + (to - from) * t));

    /// <summary>Calls an action once after a time. Like every tween, the call can be found by its target or tag and cancelled.</summary>
    public static Tween Call(double seconds, Action action, object? target = null) =>
        new Tween(target, 0, null, null).Delay(seconds).OnEnd(action);

    public Tween Delay(double seconds)
    {
        delay = Timeline.Ticks(seconds);
        Plan();
        return this;
    }

    public Tween Ease(Func<float, float> with)
    {
        ease = with;
        return this;
    }

    /// <summary>
    /// Plays the tween <paramref name="count"/> times, or endlessly if that is negative. With <paramref name="andBack"/>, every second time
    /// is played backwards.
    /// </summary>
    public Tween Loop(int count = -1, bool andBack = false)
    {
        loops = count == 0 ? 1 : count;
        this.andBack = andBack;
        return this;
    }

    /// <summary>Makes the tween follow real time, even while game time is slowed down or paused.</summary>
    public Tween RealTime()
    {
        IsRealTime = true;
        startedAt = Timeline.Now;
        Plan();
        return this;
    }

    /// <summary>Sets a name or an object by which the tween can be found and stopped.</summary>
    public Tween Tagged(object tag)
    {
        Tag = tag;
        return this;
    }

    /// <summary>Adds an action that is called when the delay has passed.</summary>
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

    /// <summary>Adds an action that is called when the tween reaches its end, but not if it's stopped before.</summary>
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
        pausedAt = Timeline.Now;
        Forget();
    }

    public void Resume()
    {
        if (!IsPaused)
            return;
        IsPaused = false;
        startedAt += Timeline.Now - pausedAt;
        Plan();
    }

    /// <summary>Stops the tween and leaves the value as it is.</summary>
    public void Kill()
    {
        isKilled = true;
        Forget();
    }

    /// <summary>Jumps to the end of the tween, and calls all actions that were still to come. Does nothing to an endless tween.</summary>
    public void Complete()
    {
        if (EndTime < Timeline.Never)
            while (IsRunning)
                Advance(NextMoment);
    }

    internal bool IsRealTime { get; private set; }

    /// <summary>Whether the delay has passed.</summary>
    internal bool HasBegun => hasBegun;

    /// <summary>Whether the tween is part of a sequence, which then plays it.</summary>
    internal bool IsPart { get; set; }

    /// <summary>
    /// How long the tween takes, with its delay and all repetitions. An endless tween counts as played once, and a sequence reserves that
    /// time for it.
    /// </summary>
    internal long TotalLength => delay + Length * Math.Max(1, loops);

    protected virtual long Length => length;

    long EndTime => loops < 0 && Length > 0 ? Timeline.Never : TotalLength;
    bool IsOnWayBack => andBack && loopIndex % 2 == 1;
    bool IsTargetGone => Target is SceneObject { IsAlive: false } or Component { IsAlive: false };
    Timeline Timeline => IsRealTime ? world.Clock.Real : world.Clock.Game;

    /// <summary>Adds the tween's next call to the timeline, which makes all planned calls in the order of their times.</summary>
    void Plan()
    {
        Forget();
        if (!IsRunning || IsPaused || IsPart)
            return;
        var moment = NextMoment;
        if (moment >= Timeline.Never)
            return;
        next = new() { Tween = this };
        Timeline.Add(next, startedAt + moment);
    }

    /// <summary>Cancels the planned call.</summary>
    void Forget()
    {
        next?.Tween = null;
        next = null;
    }

    void Run(Action? callback)
    {
        if (callback != null)
            world.Guard(callback, Target ?? Tag, "tween callback");
    }

    sealed class Moment : ScheduledAction
    {
        /// <summary>
        /// Null once the call has been cancelled. The timeline keeps the cancelled call until its time comes, perhaps for days. A reference
        /// to the tween would keep a whole scene in memory for as long.
        /// </summary>
        public Tween? Tween { get; set; }

        public override bool IsDead => Tween is not { IsRunning: true, IsPart: false };

        public override void Happen()
        {
            var tween = Tween!;
            tween.CatchUp();
            tween.Plan();
        }
    }
}
