/*
 * Lets Skia draw into ordinary memory, then copies the pixels to an SDL texture that the renderer
 * presents. Create makes picture and texture together, and Show relies on their having the same
 * size.
 */
using SDL;
using SkiaSharp;
using static SDL.SDL3;

namespace CoachHop.Desktop;

/// <summary>Draws with the processor if OpenGL is missing, and hands the finished picture to the window.</summary>
sealed unsafe class SoftwareSurface : Surface
{
    readonly SDL_Renderer* renderer;
    SDL_Texture* texture;

    public SoftwareSurface(SDL_Window* window)
    {
        renderer = SDL_CreateRenderer(window, (byte*)null);
        if (renderer == null)
            throw new NotSupportedException(SDL_GetError());
        SDL_SetRenderVSync(renderer, 1);
    }

    protected override SKSurface Create(int width, int height)
    {
        // A texture can't change its size, so a new picture needs a new one. The first call finds
        // none.
        if (texture != null)
            SDL_DestroyTexture(texture);
        texture = SDL_CreateTexture(
            renderer, SDL_PixelFormat.SDL_PIXELFORMAT_ARGB8888, SDL_TextureAccess.SDL_TEXTUREACCESS_STREAMING, width, height);
        // Bgra8888 in memory matches the texture's ARGB8888 on little-endian processors, so Show
        // needn't convert pixels.
        return SKSurface.Create(new SKImageInfo(width, height, SKColorType.Bgra8888, SKAlphaType.Premul));
    }

    protected override void Show(SKSurface picture)
    {
        using var pixels = picture.PeekPixels();
        SDL_UpdateTexture(texture, null, pixels.GetPixels(), pixels.RowBytes);
        SDL_RenderTexture(renderer, texture, null, null);
        SDL_RenderPresent(renderer);
    }

    public override void Dispose()
    {
        base.Dispose();
        // SDL destroys a renderer's textures along with it, so the last texture needs no call of
        // its own.
        SDL_DestroyRenderer(renderer);
    }
}
