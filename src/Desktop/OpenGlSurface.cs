using SDL;
using SkiaSharp;
using static SDL.SDL3;

namespace CoachHop.Desktop;

/// <summary>Draws with the graphics card, straight into the window.</summary>
sealed unsafe class OpenGlSurface : Surface
{
    const int StencilBits = 8;
    const uint Rgba8 = 0x8058;

    /// <summary>
    /// Bytes of memory that the drawing library may keep in its cache. Without this limit, the bitmaps of former window sizes would pile
    /// up.
    /// </summary>
    const long CacheLimit = 16 << 20;

    readonly SDL_Window* window;
    readonly SDL_GLContextState* openGl;
    readonly GRContext skia;

    /// <summary>
    /// Chooses the settings of OpenGL. Must be called before the window is created, because the window's pixel format depends on them.
    /// </summary>
    public static void Prepare()
    {
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_CONTEXT_MAJOR_VERSION, 3);
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_CONTEXT_MINOR_VERSION, 3);
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_CONTEXT_PROFILE_MASK, (int)SDL_GLProfile.SDL_GL_CONTEXT_PROFILE_CORE);
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_STENCIL_SIZE, StencilBits);
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_DEPTH_SIZE, 0);
    }

    public OpenGlSurface(SDL_Window* window)
    {
        this.window = window;
        openGl = SDL_GL_CreateContext(window);
        if (openGl == null)
            throw new NotSupportedException(SDL_GetError());

        using var calls = GRGlInterface.CreateOpenGl(Find);
        var context = calls == null ? null : GRContext.CreateGl(calls);
        if (context == null)
        {
            SDL_GL_DestroyContext(openGl);
            throw new NotSupportedException("the driver lacks functions that drawing needs");
        }
        skia = context;
        skia.SetResourceCacheLimit(CacheLimit);
        SDL_GL_SetSwapInterval(1);
    }

    /// <summary>
    /// Returns the address of an OpenGL function, but 0 for EGL functions. Some X11 drivers have an address for those, but calling it
    /// crashes the program.
    /// </summary>
    static nint Find(string name) => name.StartsWith("egl", StringComparison.Ordinal) ? 0 : SDL_GL_GetProcAddress(name);

    protected override SKSurface Create(int width, int height)
    {
        using var target = new GRBackendRenderTarget(width, height, 0, StencilBits, new GRGlFramebufferInfo(0, Rgba8));
        return SKSurface.Create(skia, target, GRSurfaceOrigin.BottomLeft, SKColorType.Rgba8888);
    }

    protected override void Show(SKSurface picture)
    {
        skia.Flush();
        SDL_GL_SwapWindow(window);
    }

    /// <summary>Waits until everything is drawn, for benchmarks.</summary>
    public void Finish() => skia.Flush(submit: true, synchronous: true);

    public override void Dispose()
    {
        base.Dispose();
        skia.Dispose();
        SDL_GL_DestroyContext(openGl);
    }
}
