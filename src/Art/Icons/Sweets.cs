/*
 * Paints a glass jar that fills up with sweets as its level rises, and the single sweet it is
 * filled with. Jar sets the picture's name, bounds and scale; DrawJar then works in fixed design
 * units and paints from back to front, calling Draw for each sweet.
 */
using CoachHop.Engine;
using SkiaSharp;

namespace CoachHop.Art;

/// <summary>Glass jars on a foot of toy plastic, which fill with round sweets.</summary>
public static class Sweets
{
    /// <summary>The level of a full jar; 0 is an empty one.</summary>
    public const int Most = 4;

    public static readonly IReadOnlyList<Tone> Colors = [Tone.Pink, Tone.Orange, Tone.Teal, Tone.Purple, Tone.Green];

    const float Design = 100;

    public static Picture Jar(int level, Tone tone, float size)
    {
        var half = size * 0.62f;
        return new($"jar/{level}/{tone.Name}/{size:0.#}", new(-half, -half, half, half),
            canvas => canvas.At(0, 0, () => DrawJar(canvas, level, tone), 0, size / Design));
    }

    static void DrawJar(SKCanvas canvas, int level, Tone tone)
    {
        var foot = Shape.Of("M-22 22H22L31 43H-31Z").Swollen(4);
        var glass = Shape.Disc(0, -7, 35);
        canvas.Shadow(foot.And(glass), 10, 5, 0.35f);
        canvas.Fill(foot.Moved(0, 4), tone.Deep);
        canvas.Fill(foot, tone.Light, tone.Main, 0, 0.7f);
        canvas.Fill(Shape.Box(-9, 29, 18, 11, 5), tone.Deep);
        canvas.Fill(glass, new SKColor(0xFFEAF6FF), new SKColor(0xFFB9DCF6));
        canvas.Inside(glass, () =>
        {
            // Each level adds nine sweets, in rows of six from the bottom up, with every second
            // row shifted by 6. Sweet 7 is the second in row 1, so it lies at x -12.75 and y 13.5.
            // Since 5 and 7 share no factor, seven sweets in succession use seven different tone
            // indexes.
            for (var i = 0; i < level * 9; i++)
                Draw(canvas, (i % 6 - 2.5f) * 12.5f + i / 6 % 2 * 6, 24 - i / 6 * 10.5f, 7.6f, Tone.Passengers[i * 5 % 7]);
            canvas.Line(glass, SKColors.White.Fade(0.9f), new SKColor(0xFF6FA9D6), 6);
            canvas.Line(Shape.Of("M-23 -17A26 26 0 0 1 -8 -31"), SKColors.White.Fade(0.9f), 6);
        });
        var lid = Shape.Box(-19, -48, 38, 13, 6);
        canvas.Fill(lid.Moved(0, 3), tone.Deep);
        canvas.Fill(lid, tone.Light, tone.Main, 0, 0.8f);
        canvas.Fill(Shape.Disc(0, -50, 6), tone.Light, tone.Side);
    }

    /// <summary>A round sweet.</summary>
    public static void Draw(SKCanvas canvas, float x, float y, float radius, Tone tone)
    {
        canvas.Fill(Shape.Disc(x, y + 1, radius), tone.Deep);
        canvas.Fill(Shape.Disc(x, y, radius - 0.6f), tone.Light, tone.Main, 0, 0.7f);
        // The shine has a fixed size and offset, so it doesn't shrink with the radius.
        canvas.Fill(Shape.Disc(x - 2.4f, y - 2.6f, 1.9f), SKColors.White.Fade(0.85f));
    }
}
