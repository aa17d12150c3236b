using CoachHop.Engine;
using SkiaSharp;

namespace CoachHop.Art;

/// <summary>
/// The name of the game, as the menu and the loading screen show it. Its letters are tilted and at different heights, as if they hopped.
/// </summary>
public static class Wordmark
{
    static readonly TextStyle style = new(0, SKColors.White)
    {
        Outline = Tone.Navy.Deep, OutlineWidth = 0.046f, BottomThickness = 0.055f, Bold = true,
    };

    /// <summary>The white rim around the whole name. It keeps the name readable in front of any sky.</summary>
    static readonly TextStyle rim = style with { Outline = SKColors.White, OutlineWidth = 0.1f, BottomThickness = 0.08f };

    public static Picture Picture { get; } = new("wordmark", new(-450, -270, 450, 270), canvas =>
    {
        WriteName(canvas, rim);
        WriteName(canvas, style);
    });

    static void WriteName(SKCanvas canvas, TextStyle letters)
    {
        Write(canvas, letters, "Coach", 188, -114, SKColors.White, new(0xFFBFE6FF), [(10, -7), (-8, -3), (-14, 0), (-8, 3), (10, 7)]);
        Write(canvas, letters, "Hop", 246, 66, Tone.Yellow.Light, Tone.Orange.Main, [(6, -8), (-26, 5), (6, 9)]);
    }

    /// <param name="hops">
    /// For each letter, the distance by which it's lower than usual (negative if it's higher), and the angle in degrees by which it leans.
    /// </param>
    static void Write(SKCanvas canvas, TextStyle letters, string text, float size, float y, SKColor above, SKColor below,
        ReadOnlySpan<(float Down, float Lean)> hops)
    {
        using var layout = new TextLayout(text, letters with { Size = size, Color = above, ColorBelow = below, Spacing = 0.02f });
        foreach (var (i, letter) in layout.Chars.Index())
        {
            letter.Offset = new(0, hops[i].Down);
            letter.Angle = hops[i].Lean;
        }
        canvas.Save();
        canvas.Translate(-layout.BoxSize.Width / 2, y - layout.BoxSize.Height / 2);
        layout.Draw(canvas);
        canvas.Restore();
    }
}
