using System.Reflection;

namespace CoachHop.Engine;

/// <summary>Knows which components take part in which step of a frame, and runs the steps in the order the components were added.</summary>
sealed class Steps
{
    readonly StepList frame = new(), late = new(), physics = new(), notices = new();
    readonly (Kinds Kind, StepList List)[] lists;
    readonly Dictionary<Type, Kinds> kinds = [];
    List<Component> starts = [], starting = [];

    public Steps() => lists = [(Kinds.Frame, frame), (Kinds.Late, late), (Kinds.Physics, physics), (Kinds.Notices, notices)];

    [Flags]
    enum Kinds { None = 0, Frame = 1, Late = 2, Physics = 4, Notices = 8 }

    public void AddStart(Component component) => starts.Add(component);

    public void Add(Component component)
    {
        foreach (var (kind, list) in lists)
            if (KindsOf(component.GetType()).HasFlag(kind))
                list.Add(component);
    }

    public void Remove(Component component)
    {
        foreach (var (kind, list) in lists)
            if (KindsOf(component.GetType()).HasFlag(kind))
                list.Remove(component);
    }

    /// <summary>Runs the start steps that are due, those of components made by a start step included.</summary>
    public void RunStarts()
    {
        while (starts.Count > 0)
        {
            (starts, starting) = (starting, starts);
            starting.Sort((a, b) => a.Order.CompareTo(b.Order));
            foreach (var component in starting)
                component.RunStart();
            starting.Clear();
        }
    }

    public void RunFrame() => Run(frame, static c => c.RunFrame(), "frame step");
    public void RunLate() => Run(late, static c => c.RunLateFrame(), "late frame step");
    public void RunPhysics() => Run(physics, static c => c.RunPhysics(), "physics step");

    public void TellFocus(bool hasFocus) => Run(notices, c => c.RunFocus(hasFocus), "focus notice");
    public void TellResumed(double secondsAway) => Run(notices, c => c.RunResumed(secondsAway), "resume notice");

    void Run(StepList list, Action<Component> step, string name)
    {
        list.Begin();
        for (var i = 0; i < list.Count; i++)
        {
            if (list[i] is not { } component)
                continue;
            try
            {
                step(component);
            }
            catch (Exception failure)
            {
                Log.Error(failure, $"{name} of {component}");
            }
        }
        list.End();
    }

    Kinds KindsOf(Type type)
    {
        if (kinds.TryGetValue(type, out var known))
            return known;
        var found = Kinds.None;
        if (Overrides("OnFrame"))
            found |= Kinds.Frame;
        if (Overrides("OnLateFrame"))
            found |= Kinds.Late;
        if (Overrides("OnPhysics"))
            found |= Kinds.Physics;
        if (Overrides("OnFocus") || Overrides("OnResumed"))
            found |= Kinds.Notices;
        return kinds[type] = found;

        bool Overrides(string step) =>
            type.GetMethod(step, BindingFlags.Instance | BindingFlags.NonPublic)!.DeclaringType != typeof(Component);
    }

    /// <summary>Stays in order and bears changes while it is being run: what is added meanwhile takes part from the next run on.</summary>
    sealed class StepList
    {
        readonly List<Component?> items = [];
        readonly List<Component> added = [];
        bool running, holes;

        public int Count { get; private set; }
        public Component? this[int i] => items[i];

        public void Add(Component component)
        {
            if (running)
                added.Add(component);
            else
                Insert(component);
        }

        public void Remove(Component component)
        {
            if (added.Remove(component))
                return;
            var at = items.IndexOf(component);
            if (at < 0)
                return;
            items[at] = null;
            holes = true;
        }

        public void Begin()
        {
            if (holes)
                items.RemoveAll(c => c == null);
            holes = false;
            running = true;
            Count = items.Count;
        }

        public void End()
        {
            running = false;
            foreach (var component in added)
                Insert(component);
            added.Clear();
        }

        void Insert(Component component)
        {
            var at = items.Count;
            while (at > 0 && (items[at - 1] is not { } before || before.Order > component.Order))
                at--;
            items.Insert(at, component);
        }
    }
}
