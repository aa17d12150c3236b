namespace CoachHop.Engine;

/// <summary>One loaded scene: a name and the objects at its root.</summary>
public sealed class Scene(string name, int index)
{
    public string Name => name;

    /// <summary>Its place in the list of scenes; -1 for one that is not in it.</summary>
    public int Index => index;

    public IReadOnlyList<SceneObject> Objects => Roots;
    internal Members<SceneObject> Roots { get; } = new();
}

/// <summary>
/// The scenes a world knows, and the change from one to the next. A load that was asked for takes effect before the next frame: the old
/// scene is gone completely before the new one is made.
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

    /// <summary>Told before a scene is left, while all of it is still there.</summary>
    public event Action<Scene>? Leaving;

    /// <summary>Told after the creation steps of a scene and before its start steps.</summary>
    public event Action<Scene>? Loaded;

    public Scene Active { get; private set; } = new("", -1);
    public IReadOnlyList<Scene> All => loaded;

    /// <summary>Another scene was asked for, and comes before the next frame.</summary>
    public bool IsLeaving => toLoad >= 0;

    /// <summary>Where objects live that outlast every scene.</summary>
    internal Scene Persistent { get; } = new("Persistent", -1);

    /// <summary>Where new objects without a parent go.</summary>
    internal Scene Target => making ?? Active;

    /// <summary>Names a scene and says what stands in it. Scenes are numbered in the order in which they are named.</summary>
    public void Register(string name, Action build) => known.Add((name, build));

    /// <summary>Runs once, after the first scene has been created and before its start steps.</summary>
    public void AtStartUp(Action hook) => startUpHooks.Enqueue(hook);

    public void Load(string name) => Load(IndexOf(name));

    /// <summary>
    /// Asked for several times in one frame, the last one counts. Scenes that were to be laid over the old one are forgotten.
    /// </summary>
    public void Load(int index)
    {
        toLoad = Check(index);
        isRestart = false;
        toAdd.Clear();
    }

    public void Reload() => Load(Active.Index);

    /// <summary>Loads a scene as if the program had just begun: what outlives the other changes goes too.</summary>
    public void Restart(string name)
    {
        Load(name);
        isRestart = true;
    }

    /// <summary>Lays a scene over what is there.</summary>
    public void Add(string name)
    {
        var index = IndexOf(name);
        if (!toAdd.Contains(index))
            toAdd.Add(index);
    }

    /// <summary>Takes away a scene that was laid over another.</summary>
    public void Remove(string name)
    {
        if (loaded.Find(s => s.Name == name && s != Active) is { } scene)
            Destroy(scene);
    }

    /// <summary>Prepares a scene; the change happens when <see cref="SceneLoad.Activate"/> allows it.</summary>
    public SceneLoad LoadLater(string name) => new(world, IndexOf(name));

    /// <summary>Carries out what was asked for. What the new scenes ask for while they are made waits for the next frame.</summary>
    internal void Change()
    {
        if (toLoad < 0 && toAdd.Count == 0)
            return;
        var (main, over) = (toLoad, toAdd.ToArray());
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
            Make(Active = new(known[main].Name, main));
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
        // Without a first scene there is no game. Whoever runs it has to hear of that, for the window would stay empty.
        if (hasBegun)
            world.Guard(() => world.Make(build), scene.Name, "making the scene");
        else
            world.Make(build);
        (making, hasBegun) = (null, true);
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

    /// <summary>Objects that are made while the scene goes down go with it.</summary>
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

/// <summary>A scene change that is being prepared. It stops at 0.9 until it may take effect.</summary>
public sealed class SceneLoad
{
    readonly World world;
    readonly int index;
    readonly long since;
    Scene? before;

    internal SceneLoad(World world, int index)
    {
        this.world = world;
        this.index = index;
        since = world.Clock.Frame;
    }

    /// <summary>From 0 to 1; it reaches 1 when the new scene is there.</summary>
    public float Progress => before != null && before != world.Scenes.Active ? 1 : world.Clock.Frame > since ? 0.9f : 0;

    /// <summary>Lets the change happen before the next frame.</summary>
    public void Activate()
    {
        if (before != null)
            return;
        before = world.Scenes.Active;
        world.Scenes.Load(index);
    }
}
