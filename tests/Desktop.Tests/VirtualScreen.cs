using System.Buffers.Binary;
using System.Diagnostics;
using System.Text.RegularExpressions;
using SkiaSharp;

namespace CoachHop.Desktop.Tests;

/// <summary>A screen without a monitor, whose pointer and keyboard a test controls. It needs Linux with Xvfb and xdotool.</summary>
sealed class VirtualScreen : IDisposable
{
    public const int Width = 1280, Height = 1024;

    /// <summary>The upper left corner of a window of the usual size, which opens in the middle of the screen.</summary>
    public static readonly SKPointI Corner = new((Width - 540) / 2, (Height - 960) / 2);

    readonly string folder = Directory.CreateTempSubdirectory("screen").FullName;
    readonly Process server;

    public VirtualScreen()
    {
        // "-r" switches off key repeat. Otherwise, a busy computer that releases a key late would type it several times.
        server = Process.Start(new ProcessStartInfo(
            "Xvfb", ["-displayfd", "1", "-screen", "0", $"{Width}x{Height}x24", "-nolisten", "tcp", "-noreset", "-r", "-fbdir", folder])
        {
            RedirectStandardOutput = true,
            RedirectStandardError = true,
        })!;
        Name = $":{server.StandardOutput.ReadLine()}";
    }

    public static bool IsAvailable => new[] { "Xvfb", "xdotool" }.All(program =>
        (Environment.GetEnvironmentVariable("PATH") ?? "").Split(Path.PathSeparator).Any(f => File.Exists(Path.Combine(f, program))));

    /// <summary>The value of DISPLAY with which a program shows its windows on this screen.</summary>
    public string Name { get; }

    /// <summary>
    /// Moves the pointer, clicks and presses keys. The actions are arguments of xdotool, such as "mousemove 10 20 click 1".
    /// </summary>
    public void Do(string actions) => Run(actions.Split(' '));

    /// <summary>
    /// Types any text. Characters that the keyboard lacks are assigned to one of its keys, one after the other. The program must notice
    /// each change before the next one, hence the long delay.
    /// </summary>
    public void Type(string text)
    {
        foreach (var part in Regex.Matches(text, @"\p{IsBasicLatin}+|\P{IsBasicLatin}+").Select(part => part.Value))
            Run("type", "--delay", char.IsAscii(part[0]) ? "5" : "500", part);
    }

    void Run(params string[] arguments)
    {
        var start = new ProcessStartInfo("xdotool", arguments) { Environment = { ["DISPLAY"] = Name, ["LC_ALL"] = "C.UTF-8" } };
        using var tool = Process.Start(start)!;
        tool.WaitForExit();
        Assert.Equal(0, tool.ExitCode);
    }

    /// <summary>
    /// Returns what the screen shows now. Xvfb keeps this in a file: a header of big-endian numbers, a table of colours, and then the
    /// pixels.
    /// </summary>
    public SKBitmap Picture()
    {
        using var file = new FileStream(Path.Combine(folder, "Xvfb_screen0"), FileMode.Open, FileAccess.Read, FileShare.ReadWrite);
        var dump = new byte[file.Length];
        file.ReadExactly(dump);
        const int headerSize = 0, width = 4, height = 5, bytesPerLine = 12, colours = 19, bytesPerColour = 12;
        var pixels = Number(headerSize) + Number(colours) * bytesPerColour;
        var picture = new SKBitmap(new SKImageInfo(Number(width), Number(height), SKColorType.Bgra8888, SKAlphaType.Opaque));
        for (var y = 0; y < picture.Height; y++)
            dump.AsSpan(pixels + y * Number(bytesPerLine), picture.RowBytes).CopyTo(picture.GetPixelSpan()[(y * picture.RowBytes)..]);
        return picture;

        int Number(int place) => BinaryPrimitives.ReadInt32BigEndian(dump.AsSpan(place * 4));
    }

    public void Dispose()
    {
        server.Kill();
        server.WaitForExit();
        server.Dispose();
        Directory.Delete(folder, recursive: true);
    }
}
