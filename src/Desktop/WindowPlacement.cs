using Newtonsoft.Json;
using SDL;
using static SDL.SDL3;

namespace CoachHop.Desktop;

/// <summary>The position and size in which the player left the window, in the system's own units. Stored in the data folder.</summary>
sealed record WindowPlacement(int X, int Y, int Width, int Height, bool Maximised = false, bool FullScreen = false)
{
    /// <summary>A coordinate that puts the window in the middle of the screen.</summary>
    const int Middle = (int)SDL_WINDOWPOS_CENTERED;

    /// <summary>Returns the position and size of a new window, which opens in the middle of the main screen.</summary>
    public static WindowPlacement ForNewWindow((int Width, int Height) points)
    {
        double scale = SDL_GetDisplayContentScale(SDL_GetPrimaryDisplay());
        if (scale <= 0)
            scale = 1;
        return InMiddle(points.Width * scale, points.Height * scale);
    }

    /// <summary>
    /// Returns the position and size that the window had when the program last ran. If the window would no longer be on a screen, it's
    /// moved to the middle of the main one. Returns null if nothing is stored, or the file can't be read.
    /// </summary>
    public static WindowPlacement? Load(string folder)
    {
        try
        {
            var placement = JsonConvert.DeserializeObject<WindowPlacement>(File.ReadAllText(FileIn(folder)));
            if (placement is not { Width: > 0, Height: > 0 })
                return null;
            return placement.IsWithin(Screens()) ? placement
                : InMiddle(placement.Width, placement.Height) with { Maximised = placement.Maximised, FullScreen = placement.FullScreen };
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
            Console.Error.WriteLine($"The position of the window is not remembered: {e.Message}");
        }
    }

    /// <summary>Puts a window in the middle of the main screen. If it wouldn't fit there, it becomes smaller and keeps its shape.</summary>
    static unsafe WindowPlacement InMiddle(double width, double height)
    {
        const double usable = 0.94;
        SDL_Rect screen;
        var part = SDL_GetDisplayUsableBounds(SDL_GetPrimaryDisplay(), &screen)
            ? Math.Min(1, usable * Math.Min(screen.w / width, screen.h / height)) : 1;
        return new(Middle, Middle, (int)(width * part), (int)(height * part));
    }

    /// <summary>
    /// Whether enough of the window is on a screen: the middle of its upper edge and the middle of its lower edge. The player may have left
    /// its sides beyond the screen. Screens to the left of the main one or above it have negative coordinates.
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
