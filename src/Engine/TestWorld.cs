using System.Numerics;
using System.Runtime.InteropServices;
using SkiaSharp;

namespace CoachHop.Engine;

/// <summary>
/// A running game for tests and tools, which control its time and the player's finger. It needs no window, runs as fast as the computer
/// can, and fails on every logged error that wasn't expected. It is the current world of its thread until it is disposed.
/// </summary>
public sealed class TestWorld : IDisposable
{
    readonly World.Scope held;
    readonly List<string> expected = [], unexpected = [];

    public TestWorld(Preferences? preferences = null, Content? content = null, Files? files = null)
    {
        World = new(preferences, content, files);
        held = World.Enter();
        World.Clock.UtcSource = () => StartTime.AddSeconds(World.Clock.RealTime);
        World.Clock.Zone = TimeZoneInfo.Utc;
        World.Random = new(1);
        World.Log.Written += Watch;
    }

    public World World { get; }

    /// <summary>The calendar's date and time, in UTC, at the start of the world.</summary>
    public DateTime StartTime { get; set; } = new(2026, 3, 2, 12, 0, 0, DateTimeKind.Utc);

    /// <summary>The length of a frame in seconds.</summary>
    public double FrameTime { get; set; } = 1 / 60.0;

    public List<string> LogLines { get; } = [];

    /// <summary>Makes the named scene and runs its first frame.</summary>
    public void Open(string scene)
    {
        World.Scenes.Load(scene);
        RunFrame();
    }

    public void RunFrame()
    {
        World.RunFrame(FrameTime);
        Check();
    }

    public void Run(double seconds)
    {
        for (var frames = (int)Math.Round(seconds / FrameTime); frames > 0; frames--)
            RunFrame();
    }

    /// <summary>
    /// Runs frames until the condition is true. Fails if that takes more than <paramref name="atMost"/> seconds of the world's time.
    /// </summary>
    public void RunUntil(Func<bool> condition, double atMost = 60, string? what = null)
    {
        for (var left = atMost; !condition(); left -= FrameTime)
        {
            if (left <= 0)
                throw new TimeoutException($"{what ?? "The condition"} did not come within {atMost} s.");
            RunFrame();
        }
    }

    /// <summary>
    /// Runs frames until other threads have made the condition true. They need real time, so there is a short sleep after each frame.
    /// </summary>
    public void WaitUntil(Func<bool> condition, string what)
    {
        // Counts the checks instead of measuring the time, because time also passes while the computer sleeps.
        const int patience = 60_000;
        for (var looks = 0; !condition(); looks++)
        {
            if (looks == patience)
                throw new TimeoutException($"{what} did not come.");
            RunFrame();
            Thread.Sleep(1);
        }
    }

    /// <summary>
    /// Runs frames until the task has ended. Use this in place of <c>await</c>, which in a test would wait for a frame that nobody runs.
    /// </summary>
    public void Await(Task task)
    {
        WaitUntil(() => task.IsCompleted, "The end of the work");
        task.GetAwaiter().GetResult();
    }

    /// <inheritdoc cref="Await(Task)"/>
    public T Await<T>(Task<T> task)
    {
        Await((Task)task);
        return task.Result;
    }

    /// <summary>Expects one error that contains these words. The test fails if the error doesn't come.</summary>
    public void ExpectError(string words) => expected.Add(words);

    /// <summary>Puts the finger down on a point of the canvas.</summary>
    public void Press(Vector2 at)
    {
        var pixel = World.View.ToPixel(at);
        World.Input.MovePointer(pixel.X, pixel.Y);
        World.Input.PressPointer(pixel.X, pixel.Y);
        RunFrame();
    }

    /// <summary>Moves the finger in a straight line.</summary>
    public void MoveTo(Vector2 to, double seconds = 0.2)
    {
        var from = World.Input.Pointer;
        var frames = Math.Max(1, (int)Math.Round(seconds / FrameTime));
        for (var i = 1; i <= frames; i++)
        {
            var pixel = World.View.ToPixel(Vector2.Lerp(from, to, i / (float)frames));
            World.Input.MovePointer(pixel.X, pixel.Y);
            RunFrame();
        }
    }

    public void Release()
    {
        var pixel = World.View.ToPixel(World.Input.Pointer);
        World.Input.ReleasePointer(pixel.X, pixel.Y);
        RunFrame();
    }

    /// <summary>
    /// Taps a point of the canvas. Fails outside the window, where no player can tap. <see cref="Press"/> and <see cref="Drag"/> may leave
    /// the window.
    /// </summary>
    public void Tap(Vector2 at)
    {
        var pixel = World.View.ToPixel(at);
        var window = World.View.Pixels;
        if (Vector2.Clamp(pixel, Vector2.Zero, window) != pixel)
            throw new ArgumentOutOfRangeException(nameof(at), $"The pixel {pixel:0} lies outside the window of {window:0}.");
        Press(at);
        Release();
    }

    public void Drag(Vector2 from, Vector2 to, double seconds = 0.3)
    {
        Press(from);
        MoveTo(to, seconds);
        Release();
    }

    public void Hit(Key key)
    {
        World.Input.PressKey(key);
        RunFrame();
        World.Input.ReleaseKey(key);
        RunFrame();
    }

    /// <summary>Taps the middle of the object that <see cref="Find"/> returns for this name.</summary>
    public void Tap(string name) => Tap(Find(name));

    public void Tap(SceneObject it) => Tap(CentreOf(it));

    public Vector2 CentreOf(string name) => CentreOf(Find(name));

    /// <summary>The point of the canvas where the player sees the middle of this object.</summary>
    public Vector2 CentreOf(SceneObject it)
    {
        if (it.Get<Box>() is { } box)
            return it.ToWorld(new(box.Corner + box.Size / 2, 0)).AsVector2();
        return World.Find<Camera>()?.ToCanvas(it.Position) ?? it.Position.AsVector2();
    }

    /// <summary>The first object of this name that is switched on. If there is none, the first one that is switched off.</summary>
    public SceneObject Find(string name)
    {
        var all = All(name).ToList();
        return all.Find(o => o.IsActiveInTree) ?? all.FirstOrDefault() ?? throw new ArgumentException($"There is no object {name}.");
    }

    /// <summary>Whether an object of this name is switched on.</summary>
    public bool Shows(string name) => All(name).Any(o => o.IsActiveInTree);

    /// <summary>Whether a label that is switched on shows exactly this text.</summary>
    public bool ShowsText(string text) => World.FindAll<Label>().Any(label => label.IsActiveInTree && label.Text == text);

    /// <summary>Returns what the player would see, as a PNG file. The same state gives the same bytes.</summary>
    public byte[] TakePicture()
    {
        using var surface = SKSurface.Create(new SKImageInfo((int)World.View.Pixels.X, (int)World.View.Pixels.Y));
        World.Screen.Draw(surface.Canvas, still: true);
        using var image = surface.Snapshot();
        using var data = image.Encode(SKEncodedImageFormat.Png, 100);
        return data.ToArray();
    }

    public void SavePicture(string path) => File.WriteAllBytes(path, TakePicture());

    public void Dispose()
    {
        // If the test is already failing, its own error says more than an expected error that is missing, or one caused by ending the
        // world.
        var isFailing = Marshal.GetExceptionPointers() != 0;
        try
        {
            Check();
        }
        finally
        {
            World.Dispose();
            held.Dispose();
        }
        if (isFailing)
            return;
        Check();
        if (expected.Count > 0)
            throw new InvalidOperationException("Expected errors that did not come: " + string.Join(", ", expected));
    }

    IEnumerable<SceneObject> All(string name) =>
        World.Scenes.All.Append(World.Scenes.Persistent).SelectMany(s => s.Objects).SelectMany(Below).Where(o => o.Name == name);

    static IEnumerable<SceneObject> Below(SceneObject it) => it.Children.SelectMany(Below).Prepend(it);

    void Watch(LogLevel level, string line)
    {
        LogLines.Add(line);
        if (level != LogLevel.Error)
            return;
        var at = expected.FindIndex(line.Contains);
        if (at < 0)
            unexpected.Add(line);
        else
            expected.RemoveAt(at);
    }

    void Check()
    {
        if (unexpected.Count == 0)
            return;
        var lines = string.Join("\n", unexpected);
        unexpected.Clear();
        throw new InvalidOperationException("Unexpected errors:\n" + lines);
    }
}
