using System.Diagnostics;
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using CoachHop.Engine;
using SDL;
using SkiaSharp;
using static SDL.SDL3;

namespace CoachHop.Desktop;

// Runs the game's frames, one for each refresh of the screen.
sealed unsafe partial class Window
{
    /// <summary>The colour of the window until the first frame is drawn.</summary>
    static readonly SKColor BlankColor = new(0x2A, 0x36, 0x70);

    /// <summary>If more time than this passes between two frames, the game assumes that the computer was asleep.</summary>
    static readonly TimeSpan SleepThreshold = TimeSpan.FromSeconds(10);

    readonly Stopwatch sinceFrame = Stopwatch.StartNew();
    DateTime lastFrame = DateTime.UtcNow;
    GCHandle self;
    (int Width, int Height) pixels = (1, 1);
    float density = 1;
    volatile bool closed;

    public event Action? FrameShown;

    /// <summary>
    /// Runs the game in the window until the player closes the window, the system asks the program to end, or the game itself quits.
    /// </summary>
    /// <param name="world">The game to run.</param>
    /// <param name="frames">The greatest number of frames to run. Null for no limit.</param>
    public void Run(World world, int? frames = null)
    {
        Connect(world);
        using var end = PosixSignalRegistration.Create(PosixSignal.SIGTERM, Close);
        using var interrupt = PosixSignalRegistration.Create(PosixSignal.SIGINT, Close);
        using var logOff = PosixSignalRegistration.Create(PosixSignal.SIGHUP, Close);
        for (var frame = 0; frame != frames && !closed && !world.WantsToQuit; frame++)
        {
            ReadEvents();
            RunFrame();
        }
        world.Quit();

        void Close(PosixSignalContext signal)
        {
            signal.Cancel = true;
            closed = true;
        }
    }

    void RunFrame()
    {
        var begun = SDL_GetTicksNS();
        NoticeSleep();
        var seconds = sinceFrame.Elapsed.TotalSeconds;
        sinceFrame.Restart();
        world.RunFrame(seconds);
        if (world.IsMinimised)
        {
            SDL_Delay(50);
            return;
        }
        FollowTextField();
        surface.Show();
        FrameShown?.Invoke();
        Pace(begun);
    }

    void NoticeSleep()
    {
        var now = DateTime.UtcNow;
        if (now - lastFrame > SleepThreshold)
            world.Resume((now - lastFrame).TotalSeconds);
        lastFrame = now;
    }

    /// <summary>
    /// Waits until the next frame is due. On some systems, showing a picture doesn't wait for the screen, and the game would run as fast as
    /// the computer can.
    /// </summary>
    void Pace(ulong begun)
    {
        var mode = SDL_GetCurrentDisplayMode(SDL_GetDisplayForWindow(window));
        var rate = mode != null && mode->refresh_rate > 0 ? mode->refresh_rate : 60;
        var due = begun + (ulong)(0.95e9 / rate);
        var now = SDL_GetTicksNS();
        if (now < due)
            SDL_DelayPrecise(due - now);
    }

    /// <summary>Adapts the picture to the window's size in pixels.</summary>
    void Fit()
    {
        int width, height;
        SDL_GetWindowSizeInPixels(window, &width, &height);
        if (width <= 0 || height <= 0)
            return;
        pixels = (width, height);
        density = SDL_GetWindowPixelDensity(window);
        world?.View.Resize(width, height);
    }

    /// <summary>
    /// Keeps the game running while the player drags an edge of the window. Some systems don't return to the game's own loop of frames
    /// during that time, but ask for new pictures themselves.
    /// </summary>
    void WatchLiveResize()
    {
        self = GCHandle.Alloc(this);
        SDL_AddEventWatch(&Watch, GCHandle.ToIntPtr(self));
    }

    void UnwatchLiveResize()
    {
        SDL_RemoveEventWatch(&Watch, GCHandle.ToIntPtr(self));
        self.Free();
    }

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    static SDLBool Watch(nint window, SDL_Event* e)
    {
        if (e->Type == SDL_EventType.SDL_EVENT_WINDOW_EXPOSED && e->window.data1 == 1)
        {
            var shown = (Window)GCHandle.FromIntPtr(window).Target!;
            shown.Fit();
            shown.RunFrame();
        }
        return true;
    }
}
