/*
 * Measures frame times and allocations of three scenes, each in a hidden window with a fresh
 * world, and prints every figure beside its target. Run calls the Measure methods; each passes its
 * steps to OnScreen, which builds the window, the surface and the world, and cleans up afterwards.
 * The steps bring the world into a state and call the other Run, which plays the frames and
 * returns medians. State carries over from one measurement to the next within a Measure method, so
 * their order matters.
 */
using System.Diagnostics;
using CoachHop.Engine;
using CoachHop.Game.Scenes;
using SDL;
using static SDL.SDL3;

namespace CoachHop.Desktop;

/// <summary>Measures whole frames of a full level: its steps, and drawing it with OpenGL until the last pixel is there.</summary>
static unsafe class DrawingBenchmark
{
    const int Frames = 300;

    public static void Run()
    {
        // Program catches this exception, tells the player its message and ends with code 1.
        if (!SDL_Init(SDL_InitFlags.SDL_INIT_VIDEO))
            throw new NotSupportedException($"There is no display to draw on: {SDL_GetError()}.");
        MeasureCrowd(540, 960, 4);
        MeasureCrowd(1080, 1920, 12);
        MeasureLevel(540, 960, 4);
        MeasureMenu(540, 960, 4);
        SDL_Quit();
    }

    /// <summary>The crowded scene shows as much as a level ever does, and always the same.</summary>
    static void MeasureCrowd(int width, int height, double target) => OnScreen(width, height, test =>
    {
        var world = test.World;
        test.Open(CrowdScene.Name);
        var size = $"{width} × {height}";
        Figure.Print($"frame at {size}", Run(test).Milliseconds, "ms", target);

        test.Find(CrowdScene.Panel).On = true;
        // An open panel may take half as long again: 6 ms where the plain frame has 4.
        Figure.Print($"frame at {size} with a panel open", Run(test).Milliseconds, "ms", target * 1.5);
        test.Find(CrowdScene.Panel).On = false;

        test.Press(test.CentreOf("Seat"));
        // The pointer swings between 0.2 and 0.8 of the width, so at 540 from 108 to 432. The
        // frame number is negative during the warm-up, which the sine doesn't mind.
        var dragged = Run(test, frame => world.Input.PointerMoved(width * (0.5f + 0.3f * MathF.Sin(frame / 20f)), height / 2f));
        Figure.Print("allocated in a frame while a seat is dragged", dragged.Bytes, "bytes", 4096);
        test.Release();
        test.Run(1);

        // The scale stays 0 for the rest of this world, so this measurement comes last.
        world.Clock.Scale = 0;
        Figure.Print("allocated in a frame at rest", Run(test).Bytes, "bytes", 0);
    });

    /// <summary>The first level, as a new player meets it.</summary>
    static void MeasureLevel(int width, int height, double target) => OnScreen(width, height, test =>
    {
        test.Open("Launch");
        test.RunUntil(() => test.World.Scenes.Active.Name == "Game");
        test.Run(5);
        var (time, bytes) = Run(test);
        Figure.Print($"first level: frame at {width} × {height}", time, "ms", target);
        Figure.Print("first level: allocated in a frame at rest", bytes, "bytes", 0);
    });

    static void MeasureMenu(int width, int height, double target) => OnScreen(width, height, test =>
    {
        // Must be stored before the launch scene opens. MeasureLevel opens the same scene without
        // it and arrives in the level.
        test.World.Preferences.SetInt("LEVEL", 2);
        test.Open("Launch");
        test.Run(5);
        var (time, bytes) = Run(test);
        Figure.Print($"menu: frame at {width} × {height}", time, "ms", target);
        Figure.Print("menu: allocated in a frame at rest", bytes, "bytes", 0);
    });

    /// <summary>Gives a world a window that nobody sees. Each of its frames lasts until the last pixel is drawn.</summary>
    static void OnScreen(int width, int height, Action<TestWorld> measure)
    {
        OpenGlSurface.Prepare();
        var window = SDL_CreateWindow("Benchmark", width, height, SDL_WindowFlags.SDL_WINDOW_OPENGL | SDL_WindowFlags.SDL_WINDOW_HIDDEN);
        // Disposal runs backwards: first the world, then the surface with its OpenGL context, and
        // only then is the window destroyed.
        using (var surface = new OpenGlSurface(window))
        using (var test = new TestWorld())
        {
            AllScenes.Register(test.World);
            test.World.View.Resize(width, height);
            test.World.Drawing = () =>
            {
                test.World.Screen.Draw(surface.Begin(width, height));
                // Without this wait, the stopwatch would miss work that the graphics card still
                // has to do.
                surface.Finish();
            };
            measure(test);
        }
        SDL_DestroyWindow(window);
    }

    /// <summary>The medians of many frames, after as many that warm up.</summary>
    static (double Milliseconds, double Bytes) Run(TestWorld test, Action<int>? before = null)
    {
        var times = new double[Frames];
        var bytes = new double[Frames];
        // Frames -300 to -1 warm up and are dropped below. Frames 0 to 299 are recorded, and their
        // number is also the index.
        for (var frame = -Frames; frame < Frames; frame++)
        {
            // Comes before both readings, so that moving the pointer isn't counted.
            before?.Invoke(frame);
            var allocated = GC.GetAllocatedBytesForCurrentThread();
            var begun = Stopwatch.GetTimestamp();
            test.Frame();
            if (frame < 0)
                continue;
            times[frame] = Stopwatch.GetElapsedTime(begun).TotalMilliseconds;
            bytes[frame] = GC.GetAllocatedBytesForCurrentThread() - allocated;
        }
        Array.Sort(times);
        Array.Sort(bytes);
        // Index 150 of 300 is the upper of the two middle values. The arrays are sorted
        // separately, so time and bytes may stem from different frames.
        return (times[Frames / 2], bytes[Frames / 2]);
    }
}
