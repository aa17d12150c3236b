using System.Reflection;

namespace CoachHop.Engine;

/// <summary>Knows which components take part in which step of a frame, and runs the steps in the order the components were added.</summary>
sealed class Steps(World world)
{
    readonly StepList frame = new(), late = new(), physics = new(), notices = new();
    readonly Dictionary<Type, StepList[]> listsOfType = [];
    List<Component> starts = [], starting = [];

    public void AddStart(Component component) => starts.Add(component);

    public void Add(Component component)
    {
        foreach (var list in ListsOf(component.GetType()))
            list.Add(component);
    }

    public void Remove(Component component)
    {
        foreach (var list in ListsOf(component.GetType()))
            list.Remove(component);
    }

    /// <summary>Runs the start steps that are due, including those of components that a start step has just added.</summary>
    public void RunStarts()
    {
        while (starts.Count > 0)
        {
            (starts, starting) = (starting, starts);
            starting.Sort(static (a, b) => a.Order.CompareTo(b.Order));
            foreach (var component in starting)
                component.RunStart();
            starting.Clear();
        }
    }

    public void RunFrame() => Run(frame, static c => c.RunFrame(), "frame step");
    public void RunLate() => Run(late, static c => c.RunLateFrame(), "late frame step");
    public void RunPhysics() => Run(physics, static c => c.RunPhysics(), "physics step");

    /// <summary>Runs the start and frame steps of an object and everything below it in the tree, while all other objects wait.</summary>
    public void RunAlone(SceneObject it)
    {
        for (var i = 0; i < starts.Count; i++)
            if (IsWithin(starts[i], it))
                starts[i].RunStart();
        Run(frame, static c => c.RunFrame(), "frame step", it);
        Run(late, static c => c.RunLateFrame(), "late frame step", it);
    }

    public void NotifyFocus(bool hasFocus) => Run(notices, c => c.RunFocus(hasFocus), "focus notice");
    public void NotifyQuit() => Run(notices, static c => c.RunQuit(), "quit notice");
    public void NotifyResumed(double secondsAway) => Run(notices, c => c.RunResumed(secondsAway), "resume notice");

    static bool IsWithin(Component component, SceneObject root)
    {
        for (var it = component.Owner; it != null; it = it.Parent)
            if (it == root)
                return true;
        return false;
    }

    /// <param name="root">If given, only components on this object or below it take part.</param>
    void Run(StepList list, Action<Component> step, string name, SceneObject? root = null)
    {
        var count = list.Begin();
        for (var i = 0; i < count; i++)
        {
            if (list[i] is not { } component)
                continue;
            if (root != null && !IsWithin(component, root))
                continue;
            try
            {
                step(component);
            }
            catch (Exception failure)
            {
                world.Log.Write(LogLevel.Error, $"{name} of {component}: {failure}");
            }
        }
        list.End();
    }

    /// <summary>
    /// Returns the lists of the steps that this type of component overrides. Its components are only in these lists, so other steps take no
    /// time for them.
    /// </summary>
    StepList[] ListsOf(Type type)
    {
        if (listsOfType.TryGetValue(type, out var known))
            return known;
        var lists = new List<StepList>();
        if (Overrides("OnFrame"))
            lists.Add(frame);
        if (Overrides("OnLateFrame"))
            lists.Add(late);
        if (Overrides("OnPhysics"))
            lists.Add(physics);
        if (Overrides("OnFocus") || Overrides("OnQuit") || Overrides("OnResumed"))
            lists.Add(notices);
        return listsOfType[type] = [.. lists];

        bool Overrides(string step) =>
            type.GetMethod(step, BindingFlags.Instance | BindingFlags.NonPublic)!.DeclaringType != typeof(Component);
    }

    /// <summary>
    /// A sorted list of components, which may change while their steps are running. A component that is added meanwhile takes part from the
    /// next run on.
    /// </summary>
    sealed class StepList
    {
        readonly List<Component?> items = [];
        readonly List<Component> added = [];
        bool isRunning, hasHoles;

        public Component? this[int i] => items[i];

        public void Add(Component component)
        {
            if (isRunning)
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
            hasHoles = true;
        }

        /// <summary>Begins a run and returns the number of entries that take part in it.</summary>
        public int Begin()
        {
            if (hasHoles)
                items.RemoveAll(static c => c == null);
            hasHoles = false;
            isRunning = true;
            return items.Count;
        }

        public void End()
        {
            isRunning = false;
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
