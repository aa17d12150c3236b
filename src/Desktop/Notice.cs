using System.Runtime.InteropServices;
using SDL;
using static SDL.SDL3;

namespace CoachHop.Desktop;

/// <summary>
/// Tells the player what ends the program or endangers progress. Who started it from a terminal reads it there; all others get a box.
/// </summary>
static unsafe partial class Notice
{
    static bool HasTerminal => OperatingSystem.IsWindows() ? GetConsoleWindow() != 0 : Environment.GetEnvironmentVariable("TERM") != null;

    public static void Tell(string text)
    {
        Console.Error.WriteLine(text);
        if (!HasTerminal)
            SDL_ShowSimpleMessageBox(SDL_MessageBoxFlags.SDL_MESSAGEBOX_WARNING, "Coach Hop", text, null);
    }

    [LibraryImport("kernel32.dll")]
    private static partial nint GetConsoleWindow();
}
