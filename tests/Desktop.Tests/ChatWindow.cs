using CoachHop.Art;
using CoachHop.Engine;
using SkiaSharp;

namespace CoachHop.Desktop.Tests;

/// <summary>Finds chat bubbles and texts in a picture of the game's window, while the chat is open.</summary>
sealed class ChatWindow : IDisposable
{
    /// <summary>
    /// The x positions at which the colour of a bubble can be seen beside its text: `Left` for the bubbles of others, `Right` for the
    /// player's own.
    /// </summary>
    const int Left = 81, Right = 515;

    /// <summary>The top and bottom of the area for chat bubbles, which is between the header and the text field.</summary>
    const int Top = 92, Bottom = 764;

    /// <summary>
    /// Two pictures count as the same text if their likeness is greater than this. Pictures of the same text have a likeness of 0.98, and
    /// those of texts that only begin in the same way have 0.77.
    /// </summary>
    const double Same = 0.9;

    readonly SKBitmap window;

    public ChatWindow(Player player) => window = player.See();

    public void Dispose() => window.Dispose();

    public List<SKRectI> Theirs => Find(Left, color => color is { Red: > 240, Green: > 235, Blue: > 215 });
    public List<SKRectI> Own => Find(Right, color => color is { Red: < 130, Green: > 185, Blue: < 110 });
    public List<SKRectI> OnTheirWay => Find(Right, color => color is { Red: > 205 and < 238, Green: > 238, Blue: > 195 and < 235 });
    public List<SKRectI> TheirPleas => Find(Left, IsPink);
    public List<SKRectI> OwnPleas => Find(Right, IsPink);

    static bool IsPink(SKColor color) => color is { Red: > 245, Green: > 185 and < 232, Blue: > 215 and < 248 };

    /// <summary>Whether the text field contains the given text.</summary>
    public bool Writes(string text) => Reads(text, new(100, 785, 440, 830), size: 46);

    /// <summary>Whether a text in the chat's typeface can be seen somewhere in an area.</summary>
    public bool Reads(string text, SKRectI area, float size = 44)
    {
        using var layout = new TextLayout(text, TextStyles.Plain(size) with { IsRichText = false });
        using var expected = new SKBitmap((int)layout.Size.Width / 2, (int)layout.Size.Height / 2);
        using var canvas = new SKCanvas(expected);
        canvas.Clear(SKColors.White);
        canvas.Scale(0.5f);
        layout.Draw(canvas);
        var letters = Ink(expected, new(0, 0, expected.Width, expected.Height));
        var seen = Ink(window, area);
        for (var y = 0; y <= area.Height - expected.Height; y++)
            for (var x = 0; x <= area.Width - expected.Width; x++)
                if (Likeness(letters, seen, expected.Width, area.Width, y * area.Width + x) > Same)
                    return true;
        return false;
    }

    static float[] Ink(SKBitmap picture, SKRectI area)
    {
        var ink = new float[area.Width * area.Height];
        for (var i = 0; i < ink.Length; i++)
            ink[i] = 255 - picture.GetPixel(area.Left + i % area.Width, area.Top + i / area.Width).Green;
        return ink;
    }

    /// <summary>The likeness of two pictures of texts, from 0 for nothing in common to 1 for the same.</summary>
    static double Likeness(float[] letters, float[] seen, int width, int step, int from)
    {
        double both = 0, first = 0, second = 0;
        for (var i = 0; i < letters.Length; i++)
        {
            var a = letters[i];
            var b = seen[from + i / width * step + i % width];
            both += a * b;
            first += a * a;
            second += b * b;
        }
        return both / Math.Sqrt(first * second + 1);
    }

    /// <summary>
    /// Finds the chat bubbles that have a certain colour at this x position, from top to bottom. The returned areas extend from this
    /// position to the opposite edge of the window.
    /// </summary>
    List<SKRectI> Find(int x, Func<SKColor, bool> isMeant)
    {
        const int least = 25;
        var all = new List<SKRectI>();
        var begin = Top;
        for (var y = Top; y <= Bottom; y++)
            if (y == Bottom || !isMeant(window.GetPixel(x, y)))
            {
                if (y - begin > least)
                    all.Add(x == Left ? new(x, begin, window.Width, y) : new(0, begin, x, y));
                begin = y + 1;
            }
        return all;
    }
}
