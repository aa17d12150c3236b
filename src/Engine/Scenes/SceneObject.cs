namespace CoachHop.Engine;

/// <summary>
/// A thing in the scene: a name, a place in the tree and the components that make it what it is. World things and interface things are
/// both made of these.
/// </summary>
public sealed partial class SceneObject
{
    readonly Members<SceneObject> children = new();
    readonly Members<Component> components = new();
    bool on = true;

    /// <summary>Makes an object below <paramref name="parent"/>, or at the root of the scene that is being made or in play.</summary>
    public SceneObject(string name, SceneObject? parent = null)
    {
        Name = name;
        World = parent?.World ?? World.Current;
        Scene = parent?.Scene ?? World.Scenes.Target;
        if (parent is { IsAlive: false } || World.IsOver)
        {
            IsAlive = false;
            return;
        }
        Parent = parent;
        Siblings.Add(this);
    }

    public string Name { get; set; }
    public World World { get; }

    /// <summary>The scene it goes with; the scene of persistent objects is never left.</summary>
    public Scene Scene { get; private set; }

    /// <summary>Which rays can meet its colliders.</summary>
    public int Layer { get; set; }

    /// <summary>False from the moment it is destroyed.</summary>
    public bool IsAlive { get; private set; } = true;

    public SceneObject? Parent { get; private set; }
    public Members<SceneObject> Children => children;
    public Members<Component> Components => components;

    Members<SceneObject> Siblings => Parent?.children ?? Scene.Roots;

    /// <summary>Its own switch; what lies below an object that is off is off as well.</summary>
    public bool On
    {
        get => on;
        set
        {
            if (on == value || !IsAlive)
                return;
            on = value;
            Parent?.Layout?.Change();
            if (Parent is { IsOnInTree: false })
                return;
            World.Awaken(this);
        }
    }

    public bool IsOnInTree => IsAlive && on && (Parent == null || Parent.IsOnInTree);

    /// <summary>Its place among its siblings; values outside the list mean the nearer end.</summary>
    public int SiblingIndex
    {
        get => Siblings.IndexOf(this);
        set
        {
            if (!IsAlive)
                return;
            var list = Siblings;
            list.Remove(this);
            list.Insert(Math.Clamp(value, 0, list.Count), this);
            Moved();
            World.TreeVersion++;
            Parent?.Layout?.Change();
        }
    }

    /// <summary>
    /// Adds a component. <paramref name="set"/> fills its fields before its creation step, which runs inside this call, except while a
    /// scene or a template is being made: then it waits until everything is there.
    /// </summary>
    public T Add<T>(Action<T>? set = null) where T : Component, new()
    {
        var component = new T();
        component.Attach(this, World.NextOrder());
        set?.Invoke(component);
        if (!IsAlive)
            return component;
        components.Add(component);
        World.Index.Add(component);
        World.Awaken(component);
        return component;
    }

    public T? Get<T>() where T : class
    {
        foreach (var component in components)
            if (component is T { } found && component.IsAlive)
                return found;
        return null;
    }

    /// <summary>The nearest of its kind here or above.</summary>
    public T? GetAbove<T>() where T : class
    {
        for (var at = this; at != null; at = at.Parent)
            if (at.Get<T>() is { } found)
                return found;
        return null;
    }

    /// <summary>The first of its kind here or below, also on objects that are off.</summary>
    public T? GetBelow<T>() where T : class
    {
        if (Get<T>() is { } here)
            return here;
        foreach (var child in children)
            if (child.GetBelow<T>() is { } found)
                return found;
        return null;
    }

    /// <summary>All of this kind here and below, in tree order, also on objects that are off.</summary>
    public IReadOnlyList<T> AllBelow<T>() where T : class
    {
        var all = new List<T>();
        CollectBelow(all);
        return all;
    }

    /// <summary>A child by name; a path goes deeper: "Panel/Title".</summary>
    public SceneObject? Child(string path)
    {
        var at = this;
        foreach (var name in path.Split('/'))
        {
            at = at.children.FirstOrDefault(c => c.Name == name);
            if (at == null)
                return null;
        }
        return at;
    }

    public SceneObject? Child(int index) => index >= 0 && index < children.Count ? children[index] : null;

    /// <summary>Moves it below another object, or to the root for null; by default it stays where it is in the world.</summary>
    public void SetParent(SceneObject? parent, bool keepPlace = true)
    {
        if (!IsAlive || parent == Parent || parent is { IsAlive: false })
            return;
        for (var at = parent; at != null; at = at.Parent)
            if (at == this)
                throw new InvalidOperationException($"{Name} can't be put below itself.");
        var wasOn = IsOnInTree;
        var (position, rotation, size) = (Position, Rotation, WorldScale);
        Siblings.Remove(this);
        Parent?.Layout?.Change();
        Parent = parent;
        MoveToScene(parent?.Scene ?? Scene);
        Siblings.Add(this);
        Moved();
        if (keepPlace)
        {
            Position = position;
            Rotation = rotation;
            WorldScale = size;
        }
        World.TreeVersion++;
        Parent?.Layout?.Change();
        if (IsOnInTree != wasOn)
            World.Awaken(this);
    }

    /// <summary>Lets it live through every change of scene. An object with a parent first moves to the root.</summary>
    public void Persist()
    {
        if (!IsAlive)
            return;
        SetParent(null);
        Siblings.Remove(this);
        MoveToScene(World.Scenes.Persistent);
        Siblings.Add(this);
        World.TreeVersion++;
    }

    /// <summary>Removes it with all that lies below. Everything about it reads as absent from this call on.</summary>
    public void Destroy()
    {
        if (!IsAlive)
            return;
        Siblings.Remove(this);
        Parent?.Layout?.Change();
        var doomed = new List<Component>();
        MarkDead(doomed);
        foreach (var component in doomed)
            component.End();
    }

    /// <summary>Makes room for other things in it.</summary>
    public void DestroyChildren()
    {
        foreach (var child in children)
            child.Destroy();
    }

    public override string ToString() => Name;

    void MarkDead(List<Component> doomed)
    {
        IsAlive = false;
        foreach (var component in components)
        {
            component.MarkDead();
            doomed.Add(component);
        }
        foreach (var child in children)
            child.MarkDead(doomed);
    }

    void MoveToScene(Scene scene)
    {
        if (Scene == scene)
            return;
        Scene = scene;
        foreach (var child in children)
            child.MoveToScene(scene);
    }

    internal void CollectBelow<T>(List<T> into) where T : class
    {
        foreach (var component in components)
            if (component is T found && component.IsAlive)
                into.Add(found);
        foreach (var child in children)
            child.CollectBelow(into);
    }

    internal void Forget(Component component) => components.Remove(component);
}
