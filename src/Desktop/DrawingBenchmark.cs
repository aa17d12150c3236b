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
        if (!SDL_Init(SDL_InitFlags.SDL_INIT_VIDEO))
            throw new NotSupportedException($"There is no display to draw on: {SDL_GetError()}.");
        Measure(540, 960, 4);
        Measure(1080, 1920, 12);
        SDL_Quit();
    }

    static void Measure(int width, int height, double target)
    {
        OpenGlSurface.Prepare();
        var window = SDL_CreateWindow("Benchmark", width, height, SDL_WindowFlags.SDL_WINDOW_OPENGL | SDL_WindowFlags.SDL_WINDOW_HIDDEN);
        using (var surface = new OpenGlSurface(window))
        using (var test = new TestWorld())
        {
            var world = test.World;
            AllScenes.Register(world);
            world.View.Resize(width, height);
            world.Drawing = () =>
            {
                world.Screen.Draw(surface.Begin(width, height));
                surface.Finish();
            };
            test.Open(CrowdScene.Name);

            var size = $"{width} × {height}";
            var (time, _) = Run(test, _ => { });
            Figure.Print($"frame at {size}", time, "ms", target);

            test.Find(CrowdScene.Panel).On = true;
            (time, _) = Run(test, _ => { });
            Figure.Print($"frame at {size} with a panel open", time, "ms", target * 1.5);
            test.Find(CrowdScene.Panel).On = false;

            test.Press(test.CentreOf("Seat"));
            var (_, bytes) = Run(test, frame => world.Input.PointerMoved(width * (0.5f + 0.3f * MathF.Sin(frame / 20f)), height / 2f));
            Figure.Print("allocated in a frame while a seat is dragged", bytes, "bytes", 4096);
            test.Release();
            test.Run(1);

            world.Clock.Scale = 0;
            (_, bytes) = Run(test, _ => { });
            Figure.Print("allocated in a frame at rest", bytes, "bytes", 0);
        }
        SDL_DestroyWindow(window);
    }

    /// <summary>The medians of many frames, after as many that warm up.</summary>
    static (double Milliseconds, double Bytes) Run(TestWorld test, Action<int> before)
    {
        var times = new double[Frames];
        var bytes = new double[Frames];
        for (var frame = -Frames; frame < Frames; frame++)
        {
            before(frame);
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
        return (times[Frames / 2], bytes[Frames / 2]);
    }
}
