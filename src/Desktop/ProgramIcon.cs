using System.Buffers.Binary;
using CoachHop.Art;
using SDL;
using SkiaSharp;
using static SDL.SDL3;

namespace CoachHop.Desktop;

/// <summary>Draws the game's icon, a bus, for title bars, lists of windows and folders.</summary>
static unsafe class ProgramIcon
{
    const int Side = 256;

    public static void Show(SDL_Window* window)
    {
        using var icon = Draw(Side);
        var pixels = SDL_CreateSurfaceFrom(Side, Side, SDL_PixelFormat.SDL_PIXELFORMAT_ARGB8888, icon.GetPixels(), icon.RowBytes);
        SDL_SetWindowIcon(window, pixels);
        SDL_DestroySurface(pixels);
    }

    /// <summary>
    /// Writes the icons of the published program for Windows and macOS. The project has a copy of both files in its folder "Package".
    /// </summary>
    public static void Write(string folder)
    {
        File.WriteAllBytes(Path.Combine(folder, "CoachHop.ico"), ForWindows([16, 24, 32, 48, 64, 128, Side]));
        File.WriteAllBytes(Path.Combine(folder, "CoachHop.icns"), ForMac([("ic07", 128), ("ic08", 256), ("ic09", 512), ("ic10", 1024)]));
    }

    static SKBitmap Draw(int side)
    {
        var icon = new SKBitmap(new SKImageInfo(side, side, SKColorType.Bgra8888, SKAlphaType.Unpremul));
        using var surface = SKSurface.Create(new SKImageInfo(side, side, SKColorType.Bgra8888));
        surface.Canvas.Translate(side / 2f, side / 2f);
        surface.Canvas.Scale(side / (float)Side);
        WidgetPictures.Button(228, 218, Tone.Blue).Draw(surface.Canvas);
        Icons.Of(Icon.Bus, 215).Draw(surface.Canvas);
        using var picture = surface.Snapshot();
        picture.ReadPixels(icon.Info, icon.GetPixels());
        return icon;
    }

    static byte[] Png(int side)
    {
        using var icon = Draw(side);
        using var data = icon.Encode(SKEncodedImageFormat.Png, 100);
        return data.ToArray();
    }

    /// <summary>Returns an icon file for Windows: a header, an entry of 16 bytes for each size, and then the pictures.</summary>
    static byte[] ForWindows(int[] sides)
    {
        using var file = new MemoryStream();
        using var writer = new BinaryWriter(file);
        writer.Write((short)0);
        writer.Write((short)1);
        writer.Write((short)sides.Length);
        var pictures = sides.Select(Png).ToList();
        var start = 6 + 16 * sides.Length;
        foreach (var (side, picture) in sides.Zip(pictures))
        {
            writer.Write((short)((byte)side << 8 | (byte)side));
            writer.Write((short)0);
            writer.Write((short)1);
            writer.Write((short)32);
            writer.Write(picture.Length);
            writer.Write(start);
            start += picture.Length;
        }
        pictures.ForEach(writer.Write);
        return file.ToArray();
    }

    /// <summary>Returns an icon file for macOS. Each picture in it follows a name and a length, and so do all pictures together.</summary>
    static byte[] ForMac((string Name, int Side)[] kinds) =>
        Part("icns", [.. kinds.SelectMany(kind => Part(kind.Name, Png(kind.Side)))]);

    static byte[] Part(string name, byte[] content)
    {
        var length = new byte[4];
        BinaryPrimitives.WriteInt32BigEndian(length, content.Length + 8);
        return [.. name.Select(letter => (byte)letter), .. length, .. content];
    }
}
