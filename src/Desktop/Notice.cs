using System.Runtime.InteropServices;
using System.Text.RegularExpressions;
using SDL;
using static SDL.SDL3;

namespace CoachHop.Desktop;

/// <summary>
/// Tells the player why the program ends, or what endangers the progress. The message is printed. If there is no terminal, a message box
/// shows it, too.
/// </summary>
static unsafe partial class Notice
{
    /// <summary>
    /// Whether somebody reads what the program prints: the player in a terminal, or another program that sets `TERM` to "dumb".
    /// </summary>
    static bool HasTerminal => Environment.GetEnvironmentVariable("TERM") switch
    {
        "dumb" => true,
        _ when OperatingSystem.IsWindows() => GetConsoleWindow() != 0,
        null => false,
        _ => !Console.IsErrorRedirected,
    };

    /// <summary>
    /// Connects the program to the console from which it was started, so that its output can be read there. The game published for Windows
    /// has no console of its own. Isn't called when the player just plays, because Ctrl+C in that console would end the game.
    /// </summary>
    public static void JoinTerminal()
    {
        if (OperatingSystem.IsWindows() && Console.OpenStandardOutput() == Stream.Null)
            AttachConsole(Caller);
    }

    public static void Tell(string text)
    {
        Console.Error.WriteLine(text);
        if (HasTerminal)
            return;
        // Only the first lines are shown, because a message box doesn't scroll. A long report would push its button off the screen.
        text = string.Join('\n', text.Split('\n').Take(16));
        // If the game is started from inside a ZIP file, Windows unpacks only the program, and not the library that could open a window. So
        // Windows itself shows the message box.
        if (OperatingSystem.IsWindows())
            _ = MessageBox(0, text, "Coach Hop", Warning);
        else
        {
            // The message box belongs to the game's window, which waits for it. Otherwise a click on the window would hide the box.
            using var windows = SDL_GetWindows();
            SDL_ShowSimpleMessageBox(SDL_MessageBoxFlags.SDL_MESSAGEBOX_WARNING, "Coach Hop", BreakLines(text),
                windows is { Count: > 0 } ? windows[0] : null);
        }
    }

    /// <summary>Breaks long lines. On Linux, a message box is as wide as its longest line, even if the screen isn't.</summary>
    static string BreakLines(string text) => Regex.Replace(text, "(.{80}[^ \n]*) ", "$1\n");

    /// <summary>Options of a message box: it has a warning icon, and the program's windows wait for it.</summary>
    const uint Warning = 0x2030;

    const uint Caller = uint.MaxValue;

    [LibraryImport("user32.dll", EntryPoint = "MessageBoxW", StringMarshalling = StringMarshalling.Utf16)]
    private static partial int MessageBox(nint window, string text, string title, uint kind);

    [LibraryImport("kernel32.dll")]
    private static partial nint GetConsoleWindow();

    [LibraryImport("kernel32.dll")]
    private static partial int AttachConsole(uint process);
}
