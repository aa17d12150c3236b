using Newtonsoft.Json;
using SDL;
using static SDL.SDL3;

namespace CoachHop.Desktop;

/// <summary>Where the player left the window, in the units that the system uses for windows. Kept in the data folder.</summary>
sealed record WindowPlace(int X, int Y, int Width, int Height, bool Maximised = false, bool FullScreen = false)
{
    /// <summary>Stands for the middle of the screen, where a window stays that the player has never moved.</summary>
    const int Middle = (int)SDL_WINDOWPOS_CENTERED;

    /// <summary>The middle of the main screen. A window that would not fit there keeps its shape and becomes smaller.</summary>
    public static unsafe WindowPlace New((int Width, int Height) points)
    {
        const double usable = 0.94;
        var display = SDL_GetPrimaryDisplay();
        double scale = SDL_GetDisplayContentScale(display) is > 0 and var found ? found : 1;
        SDL_Rect screen;
        if (SDL_GetDisplayUsableBounds(display, &screen))
            scale = Math.Min(scale, usable * Math.Min((double)screen.w / points.Width, (double)screen.h / points.Height));
        return new(Middle, Middle, (int)(points.Width * scale), (int)(points.Height * scale));
    }

    /// <summary>The place of the last run, or nothing when there is none, it can't be read or its screen is no longer there.</summary>
    public static WindowPlace? Load(string folder)
    {
        try
        {
            var place = JsonConvert.DeserializeObject<WindowPlace>(File.ReadAllText(FileIn(folder)));
            return place is { Width: > 0, Height: > 0 } && place.CanBeReached() ? place : null;
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException or JsonException)
        {
            return null;
        }
    }

    public void Save(string folder)
    {
        try
        {
            File.WriteAllText(FileIn(folder), JsonConvert.SerializeObject(this, Formatting.Indented));
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            Console.Error.WriteLine($"The place of the window is not remembered: {e.Message}");
        }
    }

    /// <summary>Whether the middle of the window's upper edge, where it can be dragged, lies on a screen.</summary>
    unsafe bool CanBeReached()
    {
        if ((X, Y) == (Middle, Middle))
            return true;
        var handle = (X: X + Width / 2, Y);
        using var displays = SDL_GetDisplays();
        for (var i = 0; i < displays?.Count; i++)
        {
            SDL_Rect screen;
            if (SDL_GetDisplayBounds(displays[i], &screen)
                && handle.X >= screen.x && handle.X < screen.x + screen.w && handle.Y >= screen.y && handle.Y < screen.y + screen.h)
                return true;
        }
        return false;
    }

    static string FileIn(string folder) => Path.Combine(folder, "window.json");
}
