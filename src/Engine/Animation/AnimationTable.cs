namespace CoachHop.Engine;

/// <summary>
/// The states of something that moves in its own ways, such as a chest that waits, shakes and opens, and what leads from one to the next.
/// One table serves any number of <see cref="Animator"/>s. It is written from top to bottom: what follows a state belongs to it.
/// <code>
/// new AnimationTable()
///     .State("Closed").On("open", "Shaking")
///     .State("Shaking", 0.4, (chest, part) => chest.LocalAngles = new(0, 0, 9 * MathF.Sin(part * 40))).Then("Open")
///     .State("Open").At(0, chest => ...)
/// </code>
/// </summary>
public sealed class AnimationTable
{
    /// <summary>What leads to another state: a trigger, a condition, or a condition that a trigger needs as well.</summary>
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
    /// <param name="seconds">Its length; without one it lasts until something leads on.</param>
    /// <param name="show">Brings the animator's object to a part of the state, from 0 to 1.</param>
    public AnimationTable State(string name, double seconds = 0, Action<SceneObject, float>? show = null, bool loops = false)
    {
        states.Add(name, last = new(name, seconds, show, loops));
        First ??= last;
        return this;
    }

    /// <summary>Leads on when the state has come to its end.</summary>
    public AnimationTable Then(string next)
    {
        Last.Next = next;
        return this;
    }

    /// <summary>Leads on at a trigger.</summary>
    public AnimationTable On(string trigger, string to, Func<Animator, bool>? when = null)
    {
        Last.Ways.Add(new(to, trigger, when));
        return this;
    }

    /// <summary>Leads on as soon as a condition holds.</summary>
    public AnimationTable When(Func<Animator, bool> condition, string to)
    {
        Last.Ways.Add(new(to, null, condition));
        return this;
    }

    /// <summary>Something happens so many seconds into the state, in every round of one that loops.</summary>
    public AnimationTable At(double seconds, Action<SceneObject> happen)
    {
        var events = Last.Events;
        events.Insert(events.FindLastIndex(e => e.At <= seconds) + 1, new(seconds, happen));
        return this;
    }

    /// <summary>A trigger that leads to a state from every other.</summary>
    public AnimationTable FromAnywhere(string trigger, string to)
    {
        WaysFromAnywhere.Add(new(to, trigger, null));
        return this;
    }

    Entry Last => last ?? throw new InvalidOperationException("A table begins with a state.");
}
