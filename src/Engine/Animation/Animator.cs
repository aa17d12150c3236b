namespace CoachHop.Engine;

/// <summary>
/// Moves its object through the states of a table, and begins again with the first state whenever it is switched on. A long frame may go
/// through several states. Events on the way still happen, in their order.
/// </summary>
public sealed class Animator : Component
{
    readonly Dictionary<string, float> values = [];
    readonly HashSet<string> triggers = [], reached = [];
    AnimationTable.Entry state = null!;
    int happened;

    public AnimationTable Table { get; set; } = null!;

    public float Speed { get; set; } = 1;

    public string State => state.Name;

    /// <summary>Seconds since the present state began, or since its last round began if it loops.</summary>
    public double Time { get; private set; }

    /// <summary>
    /// Whether the animator has entered a state since the last trigger or <see cref="Play"/>. This stays true if a long frame has already
    /// led on to another state, so use it to wait for a state.
    /// </summary>
    public bool HasReached(string state) => reached.Contains(state);

    /// <summary>Leads on from the present state, or from the first later one that has a way for the trigger.</summary>
    public void Trigger(string name)
    {
        triggers.Add(name);
        reached.Clear();
        LeadOn();
    }

    /// <summary>Goes to a state, even if the table has no way there.</summary>
    public void Play(string state)
    {
        reached.Clear();
        Enter(Table[state]);
        LeadOn();
    }

    /// <summary>Sets a number that the table's conditions can read.</summary>
    public void Set(string name, float value)
    {
        values[name] = value;
        LeadOn();
    }

    public void Set(string name, bool value) => Set(name, value ? 1 : 0);

    public float Number(string name) => values.GetValueOrDefault(name);
    public bool Is(string name) => Number(name) != 0;

    protected override void OnSwitchedOn()
    {
        triggers.Clear();
        reached.Clear();
        Enter(Table.First ?? throw new InvalidOperationException($"The table of {this} has no state."));
        LeadOn();
    }

    protected override void OnFrame()
    {
        LeadOn();
        var left = World.Clock.Delta * (double)Speed;
        while (HappensWithin(ref left)) { }
        Time += left;
        Show(state.Seconds > 0 ? (float)Math.Min(1, Time / state.Seconds) : 0);
    }

    /// <summary>
    /// Goes on to the next event, state or round, if one is due in the time that is left of the frame. Returns whether one was.
    /// </summary>
    bool HappensWithin(ref double left)
    {
        if (happened < state.Events.Count && state.Events[happened].At <= Time + left)
        {
            var (at, happen) = state.Events[happened++];
            GoTo(at, ref left);
            World.Guard(() => happen(Owner), this, State);
            return true;
        }
        if (state.Seconds <= 0 || state.Next == null && !state.Loops || state.Seconds > Time + left)
            return false;
        GoTo(state.Seconds, ref left);
        Show(1);
        if (state.Next != null)
            Enter(Table[state.Next]);
        else
            (Time, happened) = (0, 0);
        LeadOn();
        return true;
    }

    void GoTo(double time, ref double left)
    {
        left -= time - Time;
        Time = time;
    }

    void Show(float part) => state.Show?.Invoke(Owner, part);

    void Enter(AnimationTable.Entry next)
    {
        state = next;
        (Time, happened) = (0, 0);
        reached.Add(next.Name);
    }

    /// <summary>
    /// Follows open ways from state to state, but at most as many as there are states. Otherwise, ways that lead in a circle would be
    /// followed for ever.
    /// </summary>
    void LeadOn()
    {
        for (var left = Table.Count; left > 0 && IsOnInTree && IsCreated && FindWay() is { } way; left--)
            Enter(Table[way.To]);
    }

    AnimationTable.Way? FindWay()
    {
        foreach (var way in state.Ways)
            if (IsOpen(way))
                return way;
        foreach (var way in Table.WaysFromAnywhere)
            if (IsOpen(way))
                return way;
        return null;
    }

    bool IsOpen(AnimationTable.Way way) =>
        (way.Trigger == null || triggers.Contains(way.Trigger)) && way.Condition?.Invoke(this) != false
        && (way.Trigger == null || triggers.Remove(way.Trigger));
}
