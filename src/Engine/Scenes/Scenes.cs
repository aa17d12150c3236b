namespace CoachHop.Engine;

/// <summary>One loaded scene: a name and the objects at its root.</summary>
public sealed class Scene(string name, int index)
{
    public string Name => name;

    /// <summary>Its place in the list of scenes; -1 for one that is not in it.</summary>
    public int Index => index;

    internal List<SceneObject> Roots { get; } = [];
    public IReadOnlyList<SceneObject> Objects => Roots;
}

/// <summary>
/// The scenes a world knows, and the change from one to the next. A load that was asked for takes effect before the next frame: the old
/// scene is gone completely before the new one is made.
/// </summary>
public sealed class Scenes
{
    readonly World world;
    readonly List<(string Name, Action Build)> known = [];
    readonly List<Scene> loaded = [];
    readonly List<int> toAdd = [];
    readonly List<Action> startUpHooks = [];
    int toLoad = -1;
    Scene? making;

    internal Scenes(World world) => this.world = world;

    /// <summary>Told after the creation steps of a scene and before its start steps.</summary>
    public event Action<Scene>? Loaded;

    public Scene Active { get; private set; } = new("", -1);
    public IReadOnlyList<Scene> All => loaded;

    /// <summary>Where objects live that outlast every scene.</summary>
    internal Scene Persistent { get; } = new("Persistent", -1);

    /// <summary>Where new objects without a parent go.</summary>
    internal Scene Target => making ?? Active;

    /// <summary>Names a scene and says what stands in it. Scenes are numbered in the order in which they are named.</summary>
    public void Register(string name, Action build) => known.Add((name, build));

    /// <summary>Runs once, after the first scene has been created and before its start steps.</summary>
    public void AtStartUp(Action hook) => startUpHooks.Add(hook);

    public void Load(string name) => Load(IndexOf(name));

    public void Load(int index) => toLoad = Check(index);

    public void Reload() => Load(Active.Index);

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

    internal void Change()
    {
        if (toLoad >= 0)
        {
            var index = toLoad;
            toLoad = -1;
            for (var i = loaded.Count - 1; i >= 0; i--)
                Destroy(loaded[i]);
            Destroy(Active);
            Make(Active = new(known[index].Name, index), known[index].Build);
        }
        while (toAdd.Count > 0)
        {
            var index = toAdd[0];
            toAdd.RemoveAt(0);
            Make(new(known[index].Name, index), known[index].Build);
        }
    }

    internal void DestroyAll()
    {
        for (var i = loaded.Count - 1; i >= 0; i--)
            Destroy(loaded[i]);
        Destroy(Active);
        Destroy(Persistent);
    }

    void Make(Scene scene, Action build)
    {
        loaded.Add(scene);
        making = scene;
        world.Guard(() => world.Make(build), scene.Name, "making the scene");
        making = null;
        foreach (var hook in startUpHooks)
            world.Guard(hook, name: "start-up hook");
        startUpHooks.Clear();
        world.Guard(() => Loaded?.Invoke(scene), scene.Name, "scene-loaded notice");
    }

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
    bool asked;

    internal SceneLoad(World world, int index)
    {
        this.world = world;
        this.index = index;
        since = world.Clock.Frame;
    }

    public float Progress => asked && world.Scenes.Active.Index == index ? 1 : world.Clock.Frame > since ? 0.9f : 0;

    /// <summary>Lets the change happen before the next frame.</summary>
    public void Activate()
    {
        if (asked)
            return;
        asked = true;
        world.Scenes.Load(index);
    }
}
