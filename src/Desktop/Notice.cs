using System.Runtime.InteropServices;
using System.Text.RegularExpressions;
using SDL;
using static SDL.SDL3;

namespace CoachHop.Desktop;

/// <summary>
/// Tells the player what ends the program or endangers progress. Who started it from a terminal reads it there; all others get a box.
/// </summary>
static unsafe partial class Notice
{
    /// <summary>A "dumb" one is a program that reads what is written.</summary>
    static bool HasTerminal => Environment.GetEnvironmentVariable("TERM") switch
    {
        "dumb" => true,
        _ when OperatingSystem.IsWindows() => GetConsoleWindow() != 0,
        null => false,
        _ => !Console.IsErrorRedirected,
    };

    /// <summary>
    /// Lets what is printed be read where the program was started from: published for Windows, it has no console of its own. While the
    /// game is played they stay apart, for Ctrl+C in that console would end it.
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
        // A box doesn't scroll: all of a long report would push the button off the screen.
        text = string.Join('\n', text.Split('\n').Take(16));
        // Started from inside a packed folder, Windows has unpacked the program alone, and no library that could open a window.
        if (OperatingSystem.IsWindows())
            _ = MessageBox(0, text, "Coach Hop", Warning);
        else
        {
            // Of a window that waits for it, or a click there would hide it.
            using var windows = SDL_GetWindows();
            SDL_ShowSimpleMessageBox(SDL_MessageBoxFlags.SDL_MESSAGEBOX_WARNING, "Coach Hop", BreakLines(text),
                windows is { Count: > 0 } ? windows[0] : null);
        }
    }

    /// <summary>On Linux, a box is as wide as its longest line, even if the screen isn't.</summary>
    static string BreakLines(string text) => Regex.Replace(text, "(.{80}[^ \n]*) ", "$1\n");

    /// <summary>Goes with a sign, and the program's windows wait for it.</summary>
    const uint Warning = 0x2030;

    const uint Caller = uint.MaxValue;

    [LibraryImport("user32.dll", EntryPoint = "MessageBoxW", StringMarshalling = StringMarshalling.Utf16)]
    private static partial int MessageBox(nint window, string text, string title, uint kind);

    [LibraryImport("kernel32.dll")]
    private static partial nint GetConsoleWindow();

    [LibraryImport("kernel32.dll")]
    private static partial int AttachConsole(uint process);
}
