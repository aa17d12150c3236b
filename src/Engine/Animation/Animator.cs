namespace CoachHop.Engine;

/// <summary>
/// Moves its object through the states of a table. It begins anew whenever it is switched on. In a long frame it may go through several
/// states: everything that happens in them still does, in its order.
/// </summary>
public sealed class Animator : Component
{
    readonly Dictionary<string, float> values = [];
    readonly HashSet<string> triggers = [], reached = [];
    AnimationTable.Entry state = null!;
    int happened;

    public AnimationTable Table { get; set; } = null!;

    public float Speed { get; set; } = 1;

    /// <summary>The name of the state it is in.</summary>
    public string State => state.Name;

    /// <summary>Seconds since it came into this state, or since the last round of one that loops began.</summary>
    public double Time { get; private set; }

    /// <summary>
    /// Whether it has come to this state since the last trigger or <see cref="Play"/>, even if a long frame has already led it on. Ask this
    /// to wait for a state.
    /// </summary>
    public bool HasReached(string state) => reached.Contains(state);

    /// <summary>Leads on from the present state, or from the first later one that knows the trigger.</summary>
    public void Trigger(string name)
    {
        triggers.Add(name);
        reached.Clear();
        LeadOn();
    }

    /// <summary>Goes to a state, whatever the table says.</summary>
    public void Play(string state)
    {
        reached.Clear();
        Enter(Table[state]);
        LeadOn();
    }

    /// <summary>A number that the table's conditions can read.</summary>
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

    /// <summary>Goes on to the next event or to the end of the state, if that is not too far.</summary>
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

    /// <summary>Follows the ways that are open. A table that leads in a circle is left after one round.</summary>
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
