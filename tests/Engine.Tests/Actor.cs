namespace CoachHop.Engine.Tests;

/// <summary>A component that calls the test's own code when it is created, switched on, started and so on.</summary>
sealed class Actor : Component
{
    public Action<Actor>? Created { get; set; }
    public Action<Actor>? SwitchedOn { get; set; }
    public Action<Actor>? Started { get; set; }
    public Action<Actor>? EachFrame { get; set; }
    public Action<Actor>? EachLateFrame { get; set; }
    public Action<Actor>? EachPhysicsStep { get; set; }
    public Action<Actor>? SwitchedOff { get; set; }
    public Action<Actor>? Destroyed { get; set; }
    public Action<bool>? FocusChanged { get; set; }
    public Action<double>? Resumed { get; set; }

    protected override void OnCreate() => Created?.Invoke(this);
    protected override void OnActivated() => SwitchedOn?.Invoke(this);
    protected override void OnStart() => Started?.Invoke(this);
    protected override void OnFrame() => EachFrame?.Invoke(this);
    protected override void OnLateFrame() => EachLateFrame?.Invoke(this);
    protected override void OnPhysics() => EachPhysicsStep?.Invoke(this);
    protected override void OnFocus(bool hasFocus) => FocusChanged?.Invoke(hasFocus);
    protected override void OnResumed(double secondsAway) => Resumed?.Invoke(secondsAway);
    protected override void OnDeactivated() => SwitchedOff?.Invoke(this);
    protected override void OnDestroy() => Destroyed?.Invoke(this);

    /// <summary>Makes this component add lines such as "a created" to a list, from its creation to its end.</summary>
    public Actor Telling(List<string> story, string name)
    {
        Created += _ => story.Add($"{name} created");
        SwitchedOn += _ => story.Add($"{name} on");
        Started += _ => story.Add($"{name} started");
        EachFrame += _ => story.Add($"{name} frame");
        SwitchedOff += _ => story.Add($"{name} off");
        Destroyed += _ => story.Add($"{name} destroyed");
        return this;
    }
}
