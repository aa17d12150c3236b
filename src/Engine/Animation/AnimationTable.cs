namespace CoachHop.Engine;

/// <summary>
/// The states of an animated thing, such as a chest that waits, shakes and opens, and the ways from one state to the next. One table serves
/// any number of <see cref="Animator"/>s. A table is written from top to bottom: ways and events belong to the state above them, except
/// the ways of <see cref="FromAnywhere"/>.
/// <code>
/// new AnimationTable()
///     .State("Closed").On("open", "Shaking")
///     .State("Shaking", 0.4, (chest, part) => chest.LocalAngles = new(0, 0, 9 * MathF.Sin(part * 40))).Then("Open")
///     .State("Open").At(0, chest => ...)
/// </code>
/// </summary>
public sealed class AnimationTable
{
    /// <summary>A way from one state to another. It needs a trigger, a condition, or both.</summary>
    internal sealed record Way(string To, string? Trigger, Func<Animator, bool>? Condition);

    internal sealed record Event(double At, Action<SceneObject> Happen);

    internal sealed record Entry(string Name, double Seconds, Action<SceneObject, float>? Show, bool Loops)
    {
        public readonly List<Way> Ways = [];
        public readonly List<Event> Events = [];
        public string? Next;
    }

    readonly Dictionary<string, Entry> states = [];
    Entry? last;

    internal Entry? First { get; private set; }
    internal int Count => states.Count;
    internal List<Way> WaysFromAnywhere { get; } = [];

    internal Entry this[string name] => states.GetValueOrDefault(name) ?? throw new ArgumentException($"There is no state {name}.");

    /// <summary>Adds a state. An animator begins in the first one.</summary>
    /// <param name="seconds">
    /// Seconds until the state comes to its end, unless a trigger or a condition leads on earlier. With 0, it has no end of its own.
    /// </param>
    /// <param name="show">Called with the animator's object and the part of the state that has passed, from 0 to 1.</param>
    public AnimationTable State(string name, double seconds = 0, Action<SceneObject, float>? show = null, bool loops = false)
    {
        states.Add(name, last = new(name, seconds, show, loops));
        First ??= last;
        return this;
    }

    /// <summary>Leads to another state when this one has come to its end.</summary>
    public AnimationTable Then(string next)
    {
        Last.Next = next;
        return this;
    }

    /// <summary>Leads to another state at a trigger, if the condition holds.</summary>
    public AnimationTable On(string trigger, string to, Func<Animator, bool>? when = null)
    {
        Last.Ways.Add(new(to, trigger, when));
        return this;
    }

    /// <summary>Leads to another state as soon as a condition holds.</summary>
    public AnimationTable When(Func<Animator, bool> condition, string to)
    {
        Last.Ways.Add(new(to, null, condition));
        return this;
    }

    /// <summary>Calls an action so many seconds into the state. In a state that loops, this happens in every round.</summary>
    public AnimationTable At(double seconds, Action<SceneObject> happen)
    {
        var events = Last.Events;
        events.Insert(events.FindLastIndex(e => e.At <= seconds) + 1, new(seconds, happen));
        return this;
    }

    /// <summary>Leads to a state at a trigger, whichever state the animator is in. The ways of that state itself come first.</summary>
    public AnimationTable FromAnywhere(string trigger, string to)
    {
        WaysFromAnywhere.Add(new(to, trigger, null));
        return this;
    }

    Entry Last => last ?? throw new InvalidOperationException("A table begins with a state.");
}
