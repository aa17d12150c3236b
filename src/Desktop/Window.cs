using CoachHop.Engine;
using SDL;
using static SDL.SDL3;

namespace CoachHop.Desktop;

/// <summary>The game's window. It opens where the player left it.</summary>
sealed unsafe partial class Window : IDisposable
{
    const string Title = "Coach Hop";
    const int MinSide = 240;

    World world = null!;
    readonly string folder;
    readonly Surface surface;
    SDL_Window* window;
    ulong placeNotedAt;
    WindowPlacement placement, savedPlacement;

    /// <summary>Opens the window. If there is no display, throws a <see cref="NotSupportedException"/> that says so.</summary>
    /// <param name="folder">The folder in which the position and size of the window are stored.</param>
    /// <param name="size">The size of the window in points. Null to open it as the player left it.</param>
    public Window(string folder, (int Width, int Height)? size)
    {
        this.folder = folder;
        SDL_SetAppMetadata(Title, "1.0", "coach-hop");
        if (!SDL_Init(SDL_InitFlags.SDL_INIT_VIDEO))
            throw new NotSupportedException($"There is no display to open a window on: {SDL_GetError()}.");

        var loaded = size == null ? WindowPlacement.Load(folder) : null;
        placement = loaded ?? WindowPlacement.ForNewWindow(size ?? (540, 960));
        savedPlacement = placement;
        surface = Open();
        Show();
        Fit();
        surface.Begin(pixels.Width, pixels.Height).Clear(BlankColor);
        surface.Show();
    }

    /// <summary>Connects the game to the window, which then shows the game's pictures and opens its links.</summary>
    void Connect(World to)
    {
        world = to;
        Fit();
        world.DrawFrame = () => world.Screen.Draw(surface.Begin(pixels.Width, pixels.Height));
        world.OpenLink = link => SDL_OpenURL(link);
        ConnectClipboard();
        WatchLiveResize();
    }

    /// <summary>Opens the window for drawing with OpenGL or, if that is missing, with the processor.</summary>
    Surface Open()
    {
        try
        {
            OpenGlSurface.Prepare();
            window = Create(SDL_WindowFlags.SDL_WINDOW_OPENGL);
            return new OpenGlSurface(window);
        }
        catch (NotSupportedException e)
        {
            Console.Error.WriteLine($"Drawing without the graphics card, for OpenGL 3.3 is missing: {e.Message}.");
            if (window != null)
                SDL_DestroyWindow(window);
            window = Create(0);
            return new SoftwareSurface(window);
        }
    }

    SDL_Window* Create(SDL_WindowFlags kind)
    {
        const SDL_WindowFlags always =
            SDL_WindowFlags.SDL_WINDOW_RESIZABLE | SDL_WindowFlags.SDL_WINDOW_HIGH_PIXEL_DENSITY | SDL_WindowFlags.SDL_WINDOW_HIDDEN;
        var made = SDL_CreateWindow(Title, placement.Width, placement.Height, kind | always);
        if (made == null)
            throw new NotSupportedException(SDL_GetError());
        return made;
    }

    /// <summary>
    /// Shows the window. Must be called after the drawing surface is created: some systems replace the window to create the surface, and
    /// the player would see the window jump.
    /// </summary>
    void Show()
    {
        ProgramIcon.Show(window);
        SDL_SetWindowMinimumSize(window, MinSide, MinSide);
        SDL_SetWindowPosition(window, placement.X, placement.Y);
        if (placement.Maximised)
            SDL_MaximizeWindow(window);
        SDL_ShowWindow(window);
        // Switches to full screen only now, because some systems never show a window that was set to full screen while it was hidden.
        if (placement.FullScreen)
            SDL_SetWindowFullscreen(window, true);
    }

    bool Is(SDL_WindowFlags flag) => (SDL_GetWindowFlags(window) & flag) != 0;

    void SwitchFullScreen() => SDL_SetWindowFullscreen(window, !Is(SDL_WindowFlags.SDL_WINDOW_FULLSCREEN));

    /// <summary>
    /// Notes the position and size of the window. While the window is maximised or fills the screen, its earlier position and size are
    /// kept, because it will return to them.
    /// </summary>
    void NotePlacement()
    {
        if (Is(SDL_WindowFlags.SDL_WINDOW_MINIMIZED))
            return;
        placement = placement with
        {
            Maximised = Is(SDL_WindowFlags.SDL_WINDOW_MAXIMIZED),
            FullScreen = Is(SDL_WindowFlags.SDL_WINDOW_FULLSCREEN)
        };
        int x, y, width, height;
        if (!placement.Maximised && !placement.FullScreen
            && SDL_GetWindowPosition(window, &x, &y) && SDL_GetWindowSize(window, &width, &height))
            placement = placement with { X = x, Y = y, Width = width, Height = height };
        placeNotedAt = SDL_GetTicks();
    }

    /// <summary>
    /// Saves the window's new position or size once the player hasn't changed it for half a second. Saving it only at the end of the run
    /// might be too late, because some systems end the program without notice.
    /// </summary>
    void SavePlacement()
    {
        if (placement == savedPlacement || SDL_GetTicks() < placeNotedAt + 500)
            return;
        savedPlacement = placement;
        placement.Save(folder);
    }

    public void Dispose()
    {
        NotePlacement();
        if (placement != savedPlacement)
            placement.Save(folder);
        if (self.IsAllocated)
            UnwatchLiveResize();
        surface.Dispose();
        SDL_DestroyWindow(window);
        SDL_QuitSubSystem(SDL_InitFlags.SDL_INIT_VIDEO);
    }
}
