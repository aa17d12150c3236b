namespace CoachHop.Engine;

/// <summary>
/// Plays an animation that a table of states describes, and starts over whenever it is switched on. A long frame may pass several states.
/// Their events still happen, in the right order.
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

    /// <summary>Seconds since the current state began. If the state loops, seconds since its current round began.</summary>
    public double Time { get; private set; }

    /// <summary>
    /// Whether the animator has entered a state since the last trigger or <see cref="Play"/>. Use this to wait for a state, because a long
    /// frame may enter the state and leave it again.
    /// </summary>
    public bool HasReached(string state) => reached.Contains(state);

    /// <summary>
    /// Makes the transition that belongs to this trigger. If the current state doesn't allow it, the trigger waits until a state does.
    /// </summary>
    public void Trigger(string name)
    {
        triggers.Add(name);
        reached.Clear();
        LeadOn();
    }

    /// <summary>Goes to a state immediately, even if the table has no transition to it.</summary>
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

    /// <summary>Moves on to the next event, state or round if it is due in the rest of the frame's time. Returns whether it was.</summary>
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
    /// Makes the transitions that are possible now, but at most as many as there are states. Otherwise, transitions in a circle would never
    /// end.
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
