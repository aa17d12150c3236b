namespace CoachHop.Engine;

/// <summary>
/// Changes a value over time. The tween begins when it's created, but the constructor itself doesn't change the value yet. So settings that
/// are chained to the constructor, such as a delay, apply from the beginning. If the tween's target is destroyed, the tween stops and calls
/// no more actions.
/// </summary>
public class Tween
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

    /// <summary>Moves the tween on to the current time, unless that has already been done.</summary>
    internal void CatchUp()
    {
        var time = Timeline.Now - startedAt;
        if (IsPaused || IsPart || time == shownAt)
            return;
        shownAt = time;
        Advance(time);
    }

    /// <summary>Moves the tween on to a time that is counted from its creation. An exception ends only this tween.</summary>
    internal void Advance(long time)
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
        try
        {
            MoveOn(time);
        }
        catch (Exception failure)
        {
            Kill();
            world.Log.Write(LogLevel.Error, $"tween of {Target ?? Tag}: {failure}");
        }
    }

    void MoveOn(long time)
    {
        if (!hasBegun)
        {
            hasBegun = true;
            begin?.Invoke();
            Run(onStart);
        }
        while (IsRunning && loopIndex + 1 != loops && Length > 0 && time >= delay + (loopIndex + 1) * Length)
        {
            ShowLoop(Length);
            loopIndex++;
            if (!IsOnWayBack)
                Rewind();
        }
        if (IsRunning)
            ShowLoop(time - delay - loopIndex * Length);
        if (IsRunning)
            Run(onUpdate);
        if (!IsRunning || time < EndTime)
            return;
        hasEnded = true;
        Forget();
        Run(onEnd);
    }

    /// <summary>
    /// Returns the tween to an earlier time, which is counted from its creation. Does nothing if the tween had already ended at that time.
    /// No actions are called now, but those for the end are called when the end is reached again.
    /// </summary>
    internal void GoBackTo(long time)
    {
        if (!hasBegun || isKilled || time >= EndTime || IsTargetGone)
            return;
        hasEnded = false;
        loopIndex = time < delay || Length == 0 ? 0 : (int)Math.Min((time - delay) / Length, loops < 0 ? int.MaxValue : loops - 1);
        if (time < delay)
            Rewind();
        else
            ShowLoop(time - delay - loopIndex * Length, calls: false);
    }

    void ShowLoop(long time, bool calls = true)
    {
        var part = time >= Length ? 1 : time / (double)Length;
        Show(IsOnWayBack ? 1 - part : part, calls && !IsOnWayBack);
    }

    /// <summary>
    /// Sets the value for a moment of the tween: 0 is the beginning, 1 the end. If <paramref name="calls"/> is false, as while the tween
    /// plays backwards, no actions are called.
    /// </summary>
    protected virtual void Show(double part, bool calls) => apply?.Invoke(ease((float)part));

    /// <summary>Sets the value back to what it was at the beginning.</summary>
    protected virtual void Rewind() => apply?.Invoke(ease(0));

    /// <summary>The next time at which the tween may call an action, counted from its creation.</summary>
    internal long NextMoment => hasBegun ? Math.Min(EndTime, delay + loopIndex * Length + NextInLoop(IsOnWayBack)) : delay;

    protected virtual long NextInLoop(bool back) => Timeline.Never;

    /// <summary>Adds the tween's next call to the timeline, which makes all planned calls in the order of their times.</summary>
    void Plan()
    {
        Forget();
        if (IsRunning && !IsPaused && !IsPart && NextMoment is < Timeline.Never and var moment)
            Timeline.Add(next = new() { Tween = this }, startedAt + moment);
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
