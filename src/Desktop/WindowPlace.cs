using Newtonsoft.Json;
using SDL;
using static SDL.SDL3;

namespace CoachHop.Desktop;

/// <summary>Where the player left the window, in the units that the system uses for windows. Kept in the data folder.</summary>
sealed record WindowPlace(int X, int Y, int Width, int Height, bool Maximised = false, bool FullScreen = false)
{
    /// <summary>Stands for the middle of the screen, where a window stays that the player has never moved.</summary>
    const int Middle = (int)SDL_WINDOWPOS_CENTERED;

    /// <summary>A window that nobody has moved yet.</summary>
    public static WindowPlace New((int Width, int Height) points)
    {
        double scale = SDL_GetDisplayContentScale(SDL_GetPrimaryDisplay()) is > 0 and var found ? found : 1;
        return InMiddle(points.Width * scale, points.Height * scale);
    }

    /// <summary>The place of the last run, or nothing when there is none or it can't be read.</summary>
    public static WindowPlace? Load(string folder)
    {
        try
        {
            var place = JsonConvert.DeserializeObject<WindowPlace>(File.ReadAllText(FileIn(folder)));
            if (place is not { Width: > 0, Height: > 0 })
                return null;
            return place.IsWithin(Screens()) ? place
                : InMiddle(place.Width, place.Height) with { Maximised = place.Maximised, FullScreen = place.FullScreen };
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

    /// <summary>The middle of the main screen. A window that would not fit there keeps its shape and becomes smaller.</summary>
    static unsafe WindowPlace InMiddle(double width, double height)
    {
        const double usable = 0.94;
        SDL_Rect screen;
        var part = SDL_GetDisplayUsableBounds(SDL_GetPrimaryDisplay(), &screen)
            ? Math.Min(1, usable * Math.Min(screen.w / width, screen.h / height)) : 1;
        return new(Middle, Middle, (int)(width * part), (int)(height * part));
    }

    /// <summary>
    /// Whether the middles of its upper and lower edge lie on screens, some of which are left of the main one or above it. A window may hang
    /// over at the sides, where its player has left it.
    /// </summary>
    internal bool IsWithin(List<SDL_Rect> screens)
    {
        return IsSeen(Y) && IsSeen(Y + Height - 1);

        bool IsSeen(int y) => screens.Exists(screen => X + Width / 2 >= screen.x && X + Width / 2 < screen.x + screen.w
            && y >= screen.y && y < screen.y + screen.h);
    }

    static unsafe List<SDL_Rect> Screens()
    {
        using var displays = SDL_GetDisplays();
        var screens = new List<SDL_Rect>();
        for (var i = 0; i < displays?.Count; i++)
        {
            SDL_Rect screen;
            if (SDL_GetDisplayBounds(displays[i], &screen))
                screens.Add(screen);
        }
        return screens;
    }

    static string FileIn(string folder) => Path.Combine(folder, "window.json");
}
