namespace CoachHop.Engine;

/// <summary>
/// A value that changes over time. It runs from the moment it is made and first shows itself at the end of that frame, so settings chained
/// to the making count from the beginning. When what it changes is destroyed, it ends without a word.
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
    long madeAt, pausedAt, delay, shownAt = -1;
    int loops = 1, way;
    bool andBack, hasBegun, hasEnded, isKilled;

    /// <param name="target">What is changed: an object or a component, by which the tween can be found.</param>
    /// <param name="seconds">The time for one way.</param>
    /// <param name="begin">Reads the first value, when the delay has passed.</param>
    /// <param name="apply">Sets the value for a part of the way.</param>
    public Tween(object? target, double seconds, Action? begin, Action<float>? apply)
    {
        Target = target;
        length = Timeline.Ticks(seconds);
        this.begin = begin;
        this.apply = apply;
        madeAt = Line.Now;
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

    /// <summary>Calls an action once after a time. Like every tween it can be found by its target or tag and taken back.</summary>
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
    /// Repeats it, without end for a negative count; there and back with <paramref name="andBack"/>, where each way counts.
    /// </summary>
    public Tween Loop(int count = -1, bool andBack = false)
    {
        loops = count == 0 ? 1 : count;
        this.andBack = andBack;
        return this;
    }

    /// <summary>Takes no notice of the time scale.</summary>
    public Tween RealTime()
    {
        IsRealTime = true;
        madeAt = Line.Now;
        Plan();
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
        Forget();
    }

    public void Resume()
    {
        if (!IsPaused)
            return;
        IsPaused = false;
        madeAt += Line.Now - pausedAt;
        Plan();
    }

    /// <summary>Ends it where it is.</summary>
    public void Kill()
    {
        isKilled = true;
        Forget();
    }

    /// <summary>Jumps to the end, with everything that happens on the way. One without end stays as it is.</summary>
    public void Complete()
    {
        if (Total < Timeline.Never)
            while (IsRunning)
                Advance(NextMoment);
    }

    internal bool IsRealTime { get; private set; }

    /// <summary>Its delay has passed.</summary>
    internal bool HasBegun => hasBegun;

    /// <summary>Part of a sequence, which then moves it.</summary>
    internal bool IsPart { get; set; }

    /// <summary>From the making to the end; one without end counts a single way, which is what a sequence gives it.</summary>
    internal long Span => delay + Length * Math.Max(1, loops);

    protected virtual long Length => length;

    long Total => loops < 0 && Length > 0 ? Timeline.Never : Span;
    bool IsOnWayBack => andBack && way % 2 == 1;
    bool IsTargetGone => Target is SceneObject { IsAlive: false } or Component { IsAlive: false };
    Timeline Line => IsRealTime ? world.Clock.Real : world.Clock.Game;

    /// <summary>Shows the present moment, once.</summary>
    internal void Follow()
    {
        var time = Line.Now - madeAt;
        if (IsPaused || IsPart || time == shownAt)
            return;
        shownAt = time;
        Advance(time);
    }

    /// <summary>Moves on to a moment seen from the making. What fails ends this tween and nothing else.</summary>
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
        while (IsRunning && way + 1 != loops && Length > 0 && time >= delay + (way + 1) * Length)
        {
            ShowWay(Length);
            way++;
            if (!IsOnWayBack)
                Rewind();
        }
        if (IsRunning)
            ShowWay(time - delay - way * Length);
        if (IsRunning)
            Run(onUpdate);
        if (!IsRunning || time < Total)
            return;
        hasEnded = true;
        Forget();
        Run(onEnd);
    }

    /// <summary>
    /// Shows an earlier moment; one that had ended by then stays as it is. Nothing is called, but it will be when the time comes again.
    /// </summary>
    internal void GoBackTo(long time)
    {
        if (!hasBegun || isKilled || time >= Total || IsTargetGone)
            return;
        hasEnded = false;
        way = time < delay || Length == 0 ? 0 : (int)Math.Min((time - delay) / Length, loops < 0 ? int.MaxValue : loops - 1);
        if (time < delay)
            Rewind();
        else
            ShowWay(time - delay - way * Length, calls: false);
    }

    void ShowWay(long time, bool calls = true)
    {
        var part = time >= Length ? 1 : time / (double)Length;
        Show(IsOnWayBack ? 1 - part : part, calls && !IsOnWayBack);
    }

    /// <summary>Shows a part of the way, from 0 to 1. On the way back nothing is called.</summary>
    protected virtual void Show(double part, bool calls) => apply?.Invoke(ease((float)part));

    /// <summary>Back to the beginning, as if nothing had happened yet.</summary>
    protected virtual void Rewind() => apply?.Invoke(ease(0));

    /// <summary>The next moment at which something may be called, seen from the making.</summary>
    internal long NextMoment => hasBegun ? Math.Min(Total, delay + way * Length + NextOnWay(IsOnWayBack)) : delay;

    protected virtual long NextOnWay(bool back) => Timeline.Never;

    /// <summary>Takes a place among everything that is due, so that its calls come in order of time with all others.</summary>
    void Plan()
    {
        Forget();
        if (IsRunning && !IsPaused && !IsPart && NextMoment is < Timeline.Never and var moment)
            Line.Add(next = new() { Tween = this }, madeAt + moment);
    }

    /// <summary>Gives its place up.</summary>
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

    sealed class Moment : Due
    {
        /// <summary>Taken away when it no longer counts: what is due only in days would keep a whole scene until then.</summary>
        public Tween? Tween { get; set; }

        public override bool IsDead => Tween is not { IsRunning: true, IsPart: false };

        public override void Happen()
        {
            var tween = Tween!;
            tween.Follow();
            tween.Plan();
        }
    }
}
