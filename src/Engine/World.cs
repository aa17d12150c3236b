using System.Collections.Concurrent;
using System.Globalization;

namespace CoachHop.Engine;

/// <summary>
/// A running game: its scenes, clocks, input and stored data. Each world has its own, so several can run side by side, each on a thread of
/// its own. Code that a running world calls finds that world in <see cref="Current"/>.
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

    /// <summary>The source of the game's random numbers. A test can replace it, so that the numbers are known in advance.</summary>
    public Random Random { get; set; } = new();

    /// <summary>The culture for which the player's computer is set up; see <see cref="ProcessCulture"/>.</summary>
    public CultureInfo Culture { get; set; } = CultureInfo.CurrentCulture;

    /// <summary>Whether the window has the focus. False after the player has quit.</summary>
    public bool HasFocus { get; private set; } = true;

    /// <summary>Whether the window is minimised. The game then stands still, and only real time goes on.</summary>
    public bool IsMinimised { get; set; }

    /// <summary>Whether the run should end. If so, the window stops running frames and calls <see cref="Quit"/>.</summary>
    public bool WantsToQuit { get; set; }

    /// <summary>
    /// Opens a link to a web page or a new mail in the computer's browser or mail program, and returns whether that worked. Null without a
    /// window.
    /// </summary>
    public Func<string, bool>? OpenLink { get; set; }

    /// <summary>Returns how full the battery is, from 0 to 1. Null if that isn't known.</summary>
    public Func<float>? BatteryLevel { get; set; }

    /// <summary>Number of changes to the tree of objects that may affect what is drawn, or in which order.</summary>
    internal int TreeVersion { get; set; }

    /// <summary>Whether the world is being disposed. Objects that are made from then on count as destroyed from the start.</summary>
    internal bool IsDisposing { get; private set; }

    internal Steps Steps { get; }
    internal Schedule Schedule { get; }

    /// <summary>All components that haven't been destroyed, in the order in which they were added.</summary>
    internal ComponentIndex AllComponents { get; } = new();

    /// <summary>
    /// The components that haven't been destroyed and whose creation step has begun, in the order in which these steps began.
    /// </summary>
    internal ComponentIndex CreatedComponents { get; } = new();

    /// <summary>
    /// The world's only object of a type, made on first use. This is for objects that belong to no scene and live as long as the world.
    /// </summary>
    public T Shared<T>() where T : class, new()
    {
        if (!shared.TryGetValue(typeof(T), out var it))
            shared.Add(typeof(T), it = new T());
        return (T)it;
    }

    /// <summary>
    /// The first component of a type that was created and hasn't been destroyed, if there is one. A duplicate can find out in this way that
    /// it isn't the first, and destroy itself.
    /// </summary>
    public T? Instance<T>() where T : Component => CreatedComponents.First<T>();

    /// <summary>The first component of this type, even if its object is switched off.</summary>
    public T? Find<T>() where T : Component => AllComponents.First<T>();

    /// <summary>All components of this type, even if their objects are switched off.</summary>
    public T[] FindAll<T>() where T : Component => [.. AllComponents.Of<T>().Cast<T>()];

    /// <summary>Whether the condition is true for at least one component of a type. This is cheap enough to call in every frame.</summary>
    public bool Any<T>(Predicate<T> holds) where T : Component
    {
        foreach (var one in AllComponents.Of<T>())
            if (holds((T)one))
                return true;
        return false;
    }

    /// <summary>Runs one frame that began so many real seconds after the last one.</summary>
    public void RunFrame(double seconds)
    {
        using var _ = Enter();
        Sound.IsPaused = IsMinimised;
        Sound.IsWaiting = Foreground != null;
        if (IsMinimised)
        {
            RunMinimisedFrame(seconds);
            return;
        }
        if (Foreground is { } foreground)
        {
            RunForegroundFrame(foreground, seconds);
            return;
        }
        Scenes.ApplyChanges();
        Clock.BeginFrame(Math.Max(seconds + minimisedSeconds, sleptSeconds));
        Sound.PassTime(seconds);

        Input.BeginFrame(View, Clock.RealTime);
        Touch.BeginFrame();
        DeliverNotices();
        RunPosted();

        var step = Timeline.Ticks(PhysicsStep);
        while (physicsTime + step <= Clock.Game.Now)
        {
            Steps.RunPhysics();
            Schedule.RunPhysics();
            physicsTime += step;
        }

        Steps.RunStarts();
        Steps.RunFrame();
        Schedule.RunDue();
        Steps.RunLate();
        if (DrawFrame != null)
            Guard(DrawFrame, name: "drawing");
        Schedule.RunEndOfFrame();
        Preferences.EndFrame();
    }

    /// <summary>Called when a frame is to be drawn. Null without a window.</summary>
    public Action? DrawFrame { get; set; }

    /// <summary>Makes the world's thread run an action at the start of a frame. Any thread may call this.</summary>
    public void Post(Action action) => posted.Enqueue(action);

    /// <summary>Logs the failure of a task that nobody awaits. Otherwise the failure would go unnoticed.</summary>
    public async void FireAndForget(Task task)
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
    /// Ends the run of the game. Components are first told that the game ends and that the focus is lost. Preferences and files that they
    /// change because of this are written before this method returns.
    /// </summary>
    public void Quit()
    {
        using var _ = Enter();
        Steps.NotifyQuit();
        SetFocus(false);
        NotifyFocus();
        Preferences.Save();
        Preferences.EndFrame();
        Files.FinishWriting();
    }

    public void Dispose()
    {
        IsDisposing = true;
        using (Enter())
            Scenes.DestroyAll();
        Screen.Dispose();
        Preferences.Dispose();
        // Waits until all files are written. Otherwise this world might still write to a folder that another world already uses.
        Files.FinishWriting();
    }

    /// <summary>
    /// Makes this the current world of the thread until the result is disposed. Methods that run the world, such as <see cref="RunFrame"/>,
    /// do so themselves. Tests and tools that use one world all the time call this once, and dispose of the result at the end.
    /// </summary>
    public Scope Enter() => new(this);

    public readonly struct Scope : IDisposable
    {
        readonly World? before;
        readonly SynchronizationContext? contextBefore;

        internal Scope(World world)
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

    /// <summary>Runs a step or handler. If it fails, the error is logged and everything else goes on.</summary>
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

    /// <summary>
    /// Runs a step that gets its owner as an argument, and logs its failure. Such a step can be static, and then allocates no memory.
    /// </summary>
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

    /// <summary>Makes code after an <c>await</c> continue on the world's thread.</summary>
    sealed class WorldContext(World world) : SynchronizationContext
    {
        public override void Post(SendOrPostCallback callback, object? state) => world.Post(() => callback(state));
    }
}
