namespace CoachHop.Engine;

/// <summary>One loaded scene: a name and the objects at its root.</summary>
public sealed class Scene(string name, int index)
{
    public string Name => name;

    /// <summary>The number of the scene in the order of registration; -1 for a scene that was never registered.</summary>
    public int Index => index;

    public IReadOnlyList<SceneObject> Objects => Roots;
    internal SnapshotList<SceneObject> Roots { get; } = new();
}

/// <summary>
/// Loads and replaces the scenes of the game. A new scene is loaded at the beginning of the next frame, after the old one has been
/// destroyed completely.
/// </summary>
public sealed class Scenes
{
    readonly World world;
    readonly List<(string Name, Action Build)> known = [];
    readonly List<Scene> loaded;
    readonly List<int> toAdd = [];
    readonly Queue<Action> startUpHooks = new();
    int toLoad = -1;
    bool isRestart, hasBegun;
    Scene? making;

    internal Scenes(World world)
    {
        this.world = world;
        loaded = [Active];
    }

    /// <summary>Raised when the active scene is about to be replaced, before anything in it is destroyed.</summary>
    public event Action<Scene>? Leaving;

    /// <summary>
    /// Raised when a scene has been made. <see cref="Component.OnCreate"/> has been called by then, but not
    /// <see cref="Component.OnStart"/>.
    /// </summary>
    public event Action<Scene>? Loaded;

    public Scene Active { get; private set; } = new("", -1);
    public IReadOnlyList<Scene> All => loaded;

    /// <summary>Whether the active scene will be replaced at the beginning of the next frame.</summary>
    public bool IsLeaving => toLoad >= 0;

    /// <summary>The scene of the objects that survive scene changes.</summary>
    internal Scene Persistent { get; } = new("Persistent", -1);

    /// <summary>The scene to which new objects without a parent belong.</summary>
    internal Scene SceneForNewObjects => making ?? Active;

    /// <summary>
    /// Adds a scene that can be loaded: its name, and the code that makes its objects. Scenes are numbered in the order of registration.
    /// </summary>
    public void Register(string name, Action build) => known.Add((name, build));

    /// <summary>
    /// Runs an action once, when the next scene has been made, but before <see cref="Component.OnStart"/> is called there.
    /// </summary>
    public void AtStartUp(Action hook) => startUpHooks.Enqueue(hook);

    public void Load(string name) => Load(IndexOf(name));

    /// <summary>
    /// Loads a scene in place of the current one at the beginning of the next frame. After several calls in one frame, the last one counts.
    /// Earlier calls of <see cref="LoadInAddition"/> that haven't taken effect yet are dropped.
    /// </summary>
    public void Load(int index)
    {
        toLoad = Check(index);
        isRestart = false;
        toAdd.Clear();
    }

    public void Reload() => Load(Active.Index);

    /// <summary>
    /// Loads a scene in place of the current one and destroys persistent objects, too, as for a new start of the program.
    /// </summary>
    public void Restart(string name)
    {
        Load(name);
        isRestart = true;
    }

    /// <summary>Loads a scene in addition to the current one, at the beginning of the next frame.</summary>
    public void LoadInAddition(string name)
    {
        var index = IndexOf(name);
        if (!toAdd.Contains(index))
            toAdd.Add(index);
    }

    /// <summary>Removes a scene that <see cref="LoadInAddition"/> has loaded.</summary>
    public void Unload(string name)
    {
        if (loaded.Find(s => s.Name == name && s != Active) is { } scene)
            Destroy(scene);
    }

    /// <summary>Prepares to load a scene, which happens only after <see cref="SceneLoad.Activate"/> has been called.</summary>
    public SceneLoad LoadLater(string name) => new(world, IndexOf(name));

    /// <summary>
    /// Carries out the planned scene changes. Changes that a new scene asks for while it's being made wait for the next frame.
    /// </summary>
    internal void ApplyChanges()
    {
        if (toLoad < 0 && toAdd.Count == 0)
            return;
        var main = toLoad;
        var over = toAdd.ToArray();
        toLoad = -1;
        toAdd.Clear();
        if (main >= 0)
        {
            foreach (var listener in Delegate.EnumerateInvocationList(Leaving))
                world.Guard(() => listener(Active), Active.Name, "scene-leaving notice");
            DestroyLoaded();
            if (isRestart)
                Destroy(Persistent);
            isRestart = false;
            Active = new(known[main].Name, main);
            Make(Active);
        }
        foreach (var index in over)
            Make(new(known[index].Name, index));
    }

    internal void DestroyAll()
    {
        DestroyLoaded();
        Destroy(Persistent);
    }

    void Make(Scene scene)
    {
        loaded.Add(scene);
        making = scene;
        var build = known[scene.Index].Build;
        // If the first scene fails, the program must get the exception. Otherwise its window would stay empty.
        if (hasBegun)
            world.Guard(() => world.Make(build), scene.Name, "making the scene");
        else
            world.Make(build);
        making = null;
        hasBegun = true;
        while (startUpHooks.TryDequeue(out var hook))
            world.Guard(hook, scene.Name, "start-up hook");
        foreach (var listener in Delegate.EnumerateInvocationList(Loaded))
            world.Guard(() => listener(scene), scene.Name, "scene-loaded notice");
    }

    void DestroyLoaded()
    {
        while (loaded.Count > 0)
            Destroy(loaded[^1]);
    }

    /// <summary>Destroys a scene, including objects that are created in it while it's being destroyed.</summary>
    void Destroy(Scene scene)
    {
        while (scene.Roots.Count > 0)
            scene.Roots[0].Destroy();
        loaded.Remove(scene);
    }

    int IndexOf(string name) => Check(known.FindIndex(s => s.Name == name), name);

    int Check(int index, string? name = null) =>
        index >= 0 && index < known.Count ? index : throw new ArgumentException($"There is no scene {name ?? index.ToString()}.");
}

/// <summary>A scene change that waits for <see cref="Activate"/>.</summary>
public sealed class SceneLoad
{
    readonly World world;
    readonly int index;
    readonly long startFrame;
    Scene? before;

    internal SceneLoad(World world, int index)
    {
        this.world = world;
        this.index = index;
        startFrame = world.Clock.FrameCount;
    }

    /// <summary>The progress of the change: 0 in the first frame, then 0.9, and 1 when the new scene is there.</summary>
    public float Progress =>
        before != null && before != world.Scenes.Active ? 1
        : world.Clock.FrameCount > startFrame ? 0.9f
        : 0;

    /// <summary>Makes the scene change happen at the beginning of the next frame.</summary>
    public void Activate()
    {
        if (before != null)
            return;
        before = world.Scenes.Active;
        world.Scenes.Load(index);
    }
}
