namespace CoachHop.Engine;

/// <summary>
/// An object of a scene, either in the game's world or in the interface. It has a name and a place in the scene's tree, and its components
/// make it what it is.
/// </summary>
public sealed partial class SceneObject
{
    readonly SnapshotList<SceneObject> children = new();
    readonly SnapshotList<Component> components = new();
    bool on = true;

    /// <summary>
    /// Creates an object below <paramref name="parent"/> in the tree. Without a parent, the object is at the root of the scene that is
    /// being made or, if none is, of the active scene.
    /// </summary>
    public SceneObject(string name, SceneObject? parent = null)
    {
        Name = name;
        World = parent?.World ?? World.Current;
        Scene = parent?.Scene ?? World.Scenes.SceneForNewObjects;
        if (parent is { IsAlive: false } || World.IsDisposing)
        {
            IsAlive = false;
            return;
        }
        Parent = parent;
        Siblings.Add(this);
    }

    public string Name { get; set; }
    public World World { get; }

    /// <summary>
    /// The scene to which the object belongs and with which it's destroyed. Persistent objects have a scene of their own.
    /// </summary>
    public Scene Scene { get; private set; }

    /// <summary>The layer of the object's colliders. A search along a ray can be limited to one layer.</summary>
    public int CollisionLayer { get; set; }

    /// <summary>Whether the object still exists; false once it has been destroyed.</summary>
    public bool IsAlive { get; private set; } = true;

    public SceneObject? Parent { get; private set; }
    public SnapshotList<SceneObject> Children => children;
    public SnapshotList<Component> Components => components;

    SnapshotList<SceneObject> Siblings => Parent?.children ?? Scene.Roots;

    /// <summary>Whether the object itself is switched on. If it's off, so is everything below it in the tree.</summary>
    public bool IsActive
    {
        get => on;
        set
        {
            if (on == value || !IsAlive)
                return;
            on = value;
            Parent?.Layout?.Invalidate();
            if (Parent is { IsActiveInTree: false })
                return;
            World.Awaken(this);
        }
    }

    public bool IsActiveInTree => IsAlive && on && (Parent == null || Parent.IsActiveInTree);

    /// <summary>
    /// The object's index among the children of its parent. A value that is too low or too high moves the object to the beginning or the
    /// end.
    /// </summary>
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
            InvalidateMatrices();
            World.TreeVersion++;
            Parent?.Layout?.Invalidate();
        }
    }

    /// <summary>
    /// Adds a component. <paramref name="set"/> fills its fields, and then <see cref="Component.OnCreate"/> is called. That call waits
    /// while the object is switched off, and while a scene or a copy of a template is still being made.
    /// </summary>
    public T Add<T>(Action<T>? set = null) where T : Component, new()
    {
        var component = new T();
        component.Attach(this, World.NextOrder());
        set?.Invoke(component);
        if (!IsAlive)
            return component;
        components.Add(component);
        World.AllComponents.Add(component);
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

    /// <summary>The nearest component of this type, on this object or above it in the tree.</summary>
    public T? GetAbove<T>() where T : class
    {
        for (var at = this; at != null; at = at.Parent)
            if (at.Get<T>() is { } found)
                return found;
        return null;
    }

    /// <summary>The first component of this type on this object or below it in the tree, even if its object is off.</summary>
    public T? GetBelow<T>() where T : class
    {
        if (Get<T>() is { } here)
            return here;
        foreach (var child in children)
            if (child.GetBelow<T>() is { } found)
                return found;
        return null;
    }

    /// <summary>
    /// All components of this type on this object and below it, in the order of the tree. They include those on objects that are off.
    /// </summary>
    public IReadOnlyList<T> GetAllBelow<T>() where T : class
    {
        var all = new List<T>();
        CollectBelow(all);
        return all;
    }

    /// <summary>Finds a child by its name, or an object further down by its path, such as "Panel/Title".</summary>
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

    /// <summary>
    /// Moves the object below another one in the tree, or to the root if <paramref name="parent"/> is null. By default, the object keeps
    /// its position, rotation and scale in the world.
    /// </summary>
    public void SetParent(SceneObject? parent, bool keepPlace = true)
    {
        if (!IsAlive || parent == Parent || parent is { IsAlive: false })
            return;
        for (var at = parent; at != null; at = at.Parent)
            if (at == this)
                throw new InvalidOperationException($"{Name} can't be put below itself.");
        var wasActive = IsActiveInTree;
        var position = Position;
        var rotation = Rotation;
        var size = WorldScale;
        Siblings.Remove(this);
        Parent?.Layout?.Invalidate();
        Parent = parent;
        MoveToScene(parent?.Scene ?? Scene);
        Siblings.Add(this);
        InvalidateMatrices();
        if (keepPlace)
        {
            Position = position;
            Rotation = rotation;
            WorldScale = size;
        }
        World.TreeVersion++;
        Parent?.Layout?.Invalidate();
        if (IsActiveInTree != wasActive)
            World.Awaken(this);
    }

    /// <summary>
    /// Keeps the object when another scene is loaded, except by <see cref="Scenes.Restart"/>. If the object has a parent, it moves to the
    /// root of the tree.
    /// </summary>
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

    /// <summary>Destroys the object and everything below it in the tree. From this call on, no search finds them any more.</summary>
    public void Destroy()
    {
        if (!IsAlive)
            return;
        Siblings.Remove(this);
        Parent?.Layout?.Invalidate();
        var doomed = new List<Component>();
        MarkDead(doomed);
        foreach (var component in doomed)
            component.End();
    }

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
