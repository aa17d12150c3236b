using System.Collections.Concurrent;
using System.Globalization;

namespace CoachHop.Engine;

/// <summary>
/// A running game: its scenes, clocks, input and stored data. Nothing is shared between worlds, so several can run side by side, each on
/// a thread of its own. While a world runs, <see cref="Current"/> is that world for everything called from it.
/// </summary>
public sealed partial class World : IDisposable
{
    /// <summary>Seconds of game time from one physics step to the next.</summary>
    public const double PhysicsStep = 1.0 / 50;

    [ThreadStatic] static World? current;

    readonly ConcurrentQueue<Action> posted = new();
    readonly Dictionary<Type, object> shared = [];
    readonly WorldContext context;
    long physicsTime, order;

    public World(Preferences? preferences = null, Content? content = null, Files? files = null)
    {
        Preferences = preferences ?? new();
        Content = content ?? new();
        Files = files ?? new();
        Sound = new(Content);
        context = new(this);
        Steps = new(this);
        Schedule = new(this);
        Scenes = new(this);
        Screen = new(this);
        Touch = new(this);
        Web = new(this);
    }

    /// <summary>The world that is running on this thread.</summary>
    public static World Current => current ?? throw new InvalidOperationException("No world is running on this thread.");

    public Log Log { get; } = new();
    public Clock Clock { get; } = new();
    public Tweens Tweens { get; } = new();
    public Scenes Scenes { get; }
    public View View { get; } = new();
    public Screen Screen { get; }
    public Touch Touch { get; }
    public Input Input { get; } = new();
    public Preferences Preferences { get; }
    public Content Content { get; }
    public Files Files { get; }
    public Mixer Sound { get; }
    public Web Web { get; }

    /// <summary>Every draw of the game comes from here, so that a test can tell beforehand what chance will do.</summary>
    public Random Random { get; set; } = new();

    /// <summary>What the player's computer is set up for; see <see cref="ProcessCulture"/>.</summary>
    public CultureInfo Culture { get; set; } = CultureInfo.CurrentCulture;

    /// <summary>False while another window is in front, or after the player has quit.</summary>
    public bool HasFocus { get; private set; } = true;

    /// <summary>A minimised world stands still; only real time goes on.</summary>
    public bool IsMinimised { get; set; }

    /// <summary>Set by the game when it wants to end; the program around it then calls <see cref="Quit"/>.</summary>
    public bool WantsToQuit { get; set; }

    /// <summary>
    /// Shows a page or a new mail in the program that the computer has for it, and says whether there is one. Without a window nothing opens.
    /// </summary>
    public Func<string, bool>? OpenLink { get; set; }

    /// <summary>Tells how full the battery is, from 0 to 1. The window knows.</summary>
    public Func<float>? BatteryLevel { get; set; }

    /// <summary>Grows with every change in the tree that may change what is drawn in which order.</summary>
    internal int TreeVersion { get; set; }

    /// <summary>True once the world is being taken down; what is made from then on is dead from the start.</summary>
    internal bool IsOver { get; private set; }

    internal Steps Steps { get; }
    internal Schedule Schedule { get; }

    /// <summary>All living components, in the order in which they were added.</summary>
    internal ComponentIndex Index { get; } = new();

    /// <summary>Those whose creation step has begun, in the order in which it did.</summary>
    internal ComponentIndex Created { get; } = new();

    /// <summary>
    /// The one plain object of a type that belongs to this world, made on first use. For services that have no place in a scene and
    /// live as long as the run.
    /// </summary>
    public T Shared<T>() where T : class, new()
    {
        if (!shared.TryGetValue(typeof(T), out var it))
            shared.Add(typeof(T), it = new T());
        return (T)it;
    }

    /// <summary>
    /// The living component that holds its type's place: the first that was created. A later copy can compare itself with it and leave.
    /// </summary>
    public T? Instance<T>() where T : Component => Created.First<T>();

    /// <summary>The first living component of this type, also on an object that is off.</summary>
    public T? Find<T>() where T : Component => Index.First<T>();

    /// <summary>All living components of this type, also on objects that are off.</summary>
    public T[] FindAll<T>() where T : Component => [.. Index.Of<T>().Cast<T>()];

    /// <summary>Whether there is a living component of this type for which something holds. It's cheap to ask in every frame.</summary>
    public bool Any<T>(Predicate<T> holds) where T : Component
    {
        foreach (var one in Index.Of<T>())
            if (holds((T)one))
                return true;
        return false;
    }

    /// <summary>Runs one frame that began so many real seconds after the last one.</summary>
    public void Frame(double seconds)
    {
        using var _ = Enter();
        (Sound.IsPaused, Sound.IsWaiting) = (IsMinimised, Foreground != null);
        if (IsMinimised)
        {
            StandStill(seconds);
            return;
        }
        if (Foreground is { } foreground)
        {
            RunAlone(foreground, seconds);
            return;
        }
        Scenes.Change();
        Clock.BeginFrame(Math.Max(seconds + stoodStill, slept));
        Sound.PassTime(seconds);

        Input.BeginFrame(View, Clock.RealTime);
        Touch.BeginFrame();
        DeliverNotices();
        RunPosted();

        for (var step = Timeline.Ticks(PhysicsStep); physicsTime + step <= Clock.Game.Now; physicsTime += step)
        {
            Steps.RunPhysics();
            Schedule.RunPhysics();
        }

        Steps.RunStarts();
        Steps.RunFrame();
        Schedule.RunDue();
        Steps.RunLate();
        if (Drawing != null)
            Guard(Drawing, name: "drawing");
        Schedule.RunEndOfFrame();
        Preferences.EndFrame();
    }

    /// <summary>Called at the point of each frame where the picture is made.</summary>
    public Action? Drawing { get; set; }

    /// <summary>Leaves work for this world's thread; it is done at the start of the next frame. Any thread may call this.</summary>
    public void Post(Action action) => posted.Enqueue(action);

    /// <summary>For a task that nobody awaits: its failure reaches the log instead of vanishing.</summary>
    public async void Run(Task task)
    {
        try
        {
            await task;
        }
        catch (Exception failure)
        {
            Log.Write(LogLevel.Error, $"task: {failure}");
        }
    }

    /// <summary>
    /// Ends the run: the focus is lost, and what the components store when they hear of it is on the disk when this returns.
    /// </summary>
    public void Quit()
    {
        using var _ = Enter();
        Steps.TellQuit();
        SetFocus(false);
        TellFocus();
        Preferences.Save();
        Preferences.EndFrame();
        Files.Settle();
    }

    public void Dispose()
    {
        IsOver = true;
        using (Enter())
            Scenes.DestroyAll();
        Screen.Dispose();
        Preferences.Dispose();
        // Nothing may write any more when another world takes the folder over.
        Files.Settle();
    }

    /// <summary>
    /// Makes this the current world of the thread until the result is disposed. Every call into a world does so; tests and tools that talk
    /// to one all the time hold on to it.
    /// </summary>
    public Entered Enter() => new(this);

    public readonly struct Entered : IDisposable
    {
        readonly World? before;
        readonly SynchronizationContext? contextBefore;

        internal Entered(World world)
        {
            before = current;
            contextBefore = SynchronizationContext.Current;
            current = world;
            if (contextBefore != world.context)
                SynchronizationContext.SetSynchronizationContext(world.context);
        }

        public void Dispose()
        {
            if (SynchronizationContext.Current != contextBefore)
                SynchronizationContext.SetSynchronizationContext(contextBefore);
            current = before;
        }
    }

    internal long NextOrder() => order++;

    /// <summary>Runs a step or handler whose failure must end nothing but itself.</summary>
    public void Guard(Action action, object? of = null, string name = "action")
    {
        try
        {
            action();
        }
        catch (Exception failure)
        {
            Log.Write(LogLevel.Error, of == null ? $"{name}: {failure}" : $"{name} of {of}: {failure}");
        }
    }

    /// <summary>The same for a step that knows whose it is: a static one makes no memory.</summary>
    internal void Guard<T>(Action<T> step, T of, string name) where T : class
    {
        try
        {
            step(of);
        }
        catch (Exception failure)
        {
            Log.Write(LogLevel.Error, $"{name} of {of}: {failure}");
        }
    }

    void RunPosted()
    {
        for (var left = posted.Count; left > 0 && posted.TryDequeue(out var action); left--)
            Guard(action, name: "posted work");
    }

    /// <summary>Brings awaited tasks back onto the world's thread.</summary>
    sealed class WorldContext(World world) : SynchronizationContext
    {
        public override void Post(SendOrPostCallback callback, object? state) => world.Post(() => callback(state));
    }
}
