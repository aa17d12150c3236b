using System.Diagnostics;
using CoachHop.Engine;
using CoachHop.Game.Scenes;
using SDL;
using static SDL.SDL3;

namespace CoachHop.Desktop;

/// <summary>Runs the game in a hidden window, for benchmarks. Each frame lasts until its picture is complete.</summary>
sealed unsafe class HiddenGame : IDisposable
{
    readonly SDL_Window* window;
    readonly OpenGlSurface surface;

    public HiddenGame(int width, int height)
    {
        if (!SDL_Init(SDL_InitFlags.SDL_INIT_VIDEO))
            throw new NotSupportedException($"There is no display to draw on: {SDL_GetError()}.");
        OpenGlSurface.Prepare();
        window = SDL_CreateWindow("Benchmark", width, height, SDL_WindowFlags.SDL_WINDOW_OPENGL | SDL_WindowFlags.SDL_WINDOW_HIDDEN);
        surface = new(window);
        AllScenes.Register(World);
        World.View.Resize(width, height);
        World.DrawFrame = () =>
        {
            World.Screen.Draw(surface.Begin(width, height));
            surface.Finish();
        };
    }

    public TestWorld Test { get; } = new();
    public World World => Test.World;

    /// <summary>Runs a frame, and returns the milliseconds that it took.</summary>
    public double RunFrame()
    {
        var begun = Stopwatch.GetTimestamp();
        Test.RunFrame();
        return Stopwatch.GetElapsedTime(begun).TotalMilliseconds;
    }

    /// <summary>Runs some frames, and returns the milliseconds of the longest one.</summary>
    public double MeasureLongestFrame(int frames) => Enumerable.Range(0, frames).Max(_ => RunFrame());

    public void Dispose()
    {
        Test.Dispose();
        surface.Dispose();
        SDL_DestroyWindow(window);
        SDL_Quit();
    }
}
