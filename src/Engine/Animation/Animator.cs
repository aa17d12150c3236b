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
    int nextEventIndex;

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
        FollowTransitions();
    }

    /// <summary>Goes to a state immediately, even if the table has no transition to it.</summary>
    public void Play(string state)
    {
        reached.Clear();
        Enter(Table[state]);
        FollowTransitions();
    }

    /// <summary>Sets a number that the table's conditions can read.</summary>
    public void Set(string name, float value)
    {
        values[name] = value;
        FollowTransitions();
    }

    public void Set(string name, bool value) => Set(name, value ? 1 : 0);

    public float GetNumber(string name) => values.GetValueOrDefault(name);
    public bool GetFlag(string name) => GetNumber(name) != 0;

    protected override void OnActivated()
    {
        triggers.Clear();
        reached.Clear();
        Enter(Table.First ?? throw new InvalidOperationException($"The table of {this} has no state."));
        FollowTransitions();
    }

    protected override void OnFrame()
    {
        FollowTransitions();
        var left = World.Clock.Delta * (double)Speed;
        while (TryAdvance(ref left)) { }
        Time += left;
        Show(state.Seconds > 0 ? (float)Math.Min(1, Time / state.Seconds) : 0);
    }

    /// <summary>Moves on to the next event, state or round if it is due in the rest of the frame's time. Returns whether it was.</summary>
    bool TryAdvance(ref double left)
    {
        if (nextEventIndex < state.Events.Count && state.Events[nextEventIndex].At <= Time + left)
        {
            var (at, happen) = state.Events[nextEventIndex];
            nextEventIndex++;
            GoTo(at, ref left);
            World.Guard(() => happen(Owner), this, State);
            return true;
        }
        var canEnd = state.Seconds > 0 && (state.Next != null || state.Loops);
        if (!canEnd || state.Seconds > Time + left)
            return false;
        GoTo(state.Seconds, ref left);
        Show(1);
        if (state.Next != null)
            Enter(Table[state.Next]);
        else
            (Time, nextEventIndex) = (0, 0);
        FollowTransitions();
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
        (Time, nextEventIndex) = (0, 0);
        reached.Add(next.Name);
    }

    /// <summary>
    /// Makes the transitions that are possible now, but at most as many as there are states. Otherwise, transitions in a circle would never
    /// end.
    /// </summary>
    void FollowTransitions()
    {
        for (var left = Table.Count; left > 0 && IsActiveInTree && IsCreated; left--)
        {
            if (FindTransition() is not { } transition)
                return;
            if (transition.Trigger != null)
                triggers.Remove(transition.Trigger);
            Enter(Table[transition.To]);
        }
    }

    AnimationTable.Transition? FindTransition()
    {
        foreach (var transition in state.Transitions)
            if (IsPossible(transition))
                return transition;
        foreach (var transition in Table.TransitionsFromAnywhere)
            if (IsPossible(transition))
                return transition;
        return null;
    }

    bool IsPossible(AnimationTable.Transition transition) =>
        (transition.Trigger == null || triggers.Contains(transition.Trigger)) && transition.Condition?.Invoke(this) != false;
}
