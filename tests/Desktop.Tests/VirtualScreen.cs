using System.Buffers.Binary;
using System.Diagnostics;
using System.Text.RegularExpressions;
using SkiaSharp;

namespace CoachHop.Desktop.Tests;

/// <summary>A screen that exists in memory only, with a finger to press on it. Needs Linux with Xvfb and xdotool.</summary>
sealed class VirtualScreen : IDisposable
{
    public const int Width = 1280, Height = 1024;

    /// <summary>Where a window of the usual size opens: in the middle.</summary>
    public static readonly SKPointI Corner = new((Width - 540) / 2, (Height - 960) / 2);

    readonly string folder = Directory.CreateTempSubdirectory("screen").FullName;
    readonly Process server;

    public VirtualScreen()
    {
        // With "-r", a key that a busy machine lets go late isn't repeated.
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

    /// <summary>What a program needs as DISPLAY to show its windows here.</summary>
    public string Name { get; }

    /// <summary>Moves, presses and types, in the words of xdotool.</summary>
    public void Do(string actions) => Run(actions.Split(' '));

    /// <summary>
    /// Types any text. Letters that the keyboard lacks take turns on one of its keys, and the program has to hear of each before the next.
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
    /// What the screen shows now. The server keeps it in a file: a header of big-endian numbers, colours, then the pixels.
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
