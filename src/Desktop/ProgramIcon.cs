using CoachHop.Game.Art;
using SDL;
using SkiaSharp;
using static SDL.SDL3;

namespace CoachHop.Desktop;

/// <summary>The bus that stands for the game in title bars and lists of windows.</summary>
static unsafe class ProgramIcon
{
    const int Side = 256;

    public static void Show(SDL_Window* window)
    {
        using var icon = new SKBitmap(new SKImageInfo(Side, Side, SKColorType.Bgra8888, SKAlphaType.Unpremul));
        using (var surface = SKSurface.Create(new SKImageInfo(Side, Side, SKColorType.Bgra8888)))
        {
            surface.Canvas.Translate(Side / 2f, Side / 2f);
            WidgetPictures.Button(228, 218, Tone.Blue).Draw(surface.Canvas);
            Icons.Of(Icon.Bus, 215).Draw(surface.Canvas);
            using var picture = surface.Snapshot();
            picture.ReadPixels(icon.Info, icon.GetPixels());
        }
        var pixels = SDL_CreateSurfaceFrom(Side, Side, SDL_PixelFormat.SDL_PIXELFORMAT_ARGB8888, icon.GetPixels(), icon.RowBytes);
        SDL_SetWindowIcon(window, pixels);
        SDL_DestroySurface(pixels);
    }
}
