namespace CoachHop.Engine;

/// <summary>
/// Describes an animation as a list of states and the transitions between them. A chest, for example, is closed, shakes, and is open. Any
/// number of <see cref="Animator"/>s can use the same table. Transitions and events belong to the last state that was added before them,
/// except the transitions of <see cref="FromAnywhere"/>.
/// <code>
/// new AnimationTable()
///     .State("Closed").On("open", "Shaking")
///     .State("Shaking", 0.4, (chest, part) => chest.LocalAngles = new(0, 0, 9 * MathF.Sin(part * 40))).Then("Open")
///     .State("Open").At(0, chest => ...)
/// </code>
/// </summary>
public sealed class AnimationTable
{
    /// <summary>A transition from one state to another. It needs a trigger, a condition, or both.</summary>
    internal sealed record Transition(string To, string? Trigger, Func<Animator, bool>? Condition);

    internal sealed record Event(double At, Action<SceneObject> Happen);

    internal sealed record Entry(string Name, double Seconds, Action<SceneObject, float>? Show, bool Loops)
    {
        public readonly List<Transition> Transitions = [];
        public readonly List<Event> Events = [];
        public string? Next;
    }

    readonly Dictionary<string, Entry> states = [];
    Entry? last;

    internal Entry? First { get; private set; }
    internal int Count => states.Count;
    internal List<Transition> TransitionsFromAnywhere { get; } = [];

    internal Entry this[string name] => states.GetValueOrDefault(name) ?? throw new ArgumentException($"There is no state {name}.");

    /// <summary>Adds a state. Animators begin with the state that was added first.</summary>
    /// <param name="seconds">
    /// Seconds that the state's animation lasts. A trigger or a condition can end the state earlier. 0 means no fixed length.
    /// </param>
    /// <param name="show">
    /// Called in each frame with the animated object, and with the part of the state's time that has passed, from 0 to 1.
    /// </param>
    public AnimationTable State(string name, double seconds = 0, Action<SceneObject, float>? show = null, bool loops = false)
    {
        last = new(name, seconds, show, loops);
        states.Add(name, last);
        First ??= last;
        return this;
    }

    /// <summary>Adds a transition to another state, which happens when the time of this state is over.</summary>
    public AnimationTable Then(string next)
    {
        Last.Next = next;
        return this;
    }

    /// <summary>Adds a transition to another state, which happens at a trigger if the condition is true.</summary>
    public AnimationTable On(string trigger, string to, Func<Animator, bool>? when = null)
    {
        Last.Transitions.Add(new(to, trigger, when));
        return this;
    }

    /// <summary>Adds a transition to another state, which happens as soon as a condition is true.</summary>
    public AnimationTable When(Func<Animator, bool> condition, string to)
    {
        Last.Transitions.Add(new(to, null, condition));
        return this;
    }

    /// <summary>
    /// Calls an action when the state has lasted for this many seconds. If the state loops, the action is called in every round.
    /// </summary>
    public AnimationTable At(double seconds, Action<SceneObject> happen)
    {
        var events = Last.Events;
        var indexBefore = events.FindLastIndex(e => e.At <= seconds);
        events.Insert(indexBefore + 1, new(seconds, happen));
        return this;
    }

    /// <summary>
    /// Adds a transition that happens at a trigger, whatever the current state is. Transitions of the current state itself take precedence.
    /// </summary>
    public AnimationTable FromAnywhere(string trigger, string to)
    {
        TransitionsFromAnywhere.Add(new(to, trigger, null));
        return this;
    }

    Entry Last => last ?? throw new InvalidOperationException("A table begins with a state.");
}
