using CoachHop.Engine;
using SkiaSharp;

namespace CoachHop.Art;

// Cells for prizes, and stickers for offers.
public static partial class WidgetPictures
{
    /// <summary>The ground behind a prize: a square with a white rim, lit from within.</summary>
    public static Picture Cell(float size, Tone tone) => Sized($"cell/{tone.Name}", size, size, canvas =>
    {
        const float thickness = 7, rim = 7;
        var radius = size * 0.25f;
        var foot = Around(size, size);
        var body = Shape.Box(foot, radius);
        canvas.Shadow(body, 14, 6, 0.35f);
        canvas.Fill(body, tone.Deep);
        var top = foot with { Bottom = foot.Bottom - thickness };
        canvas.Fill(Shape.Box(top, radius), SKColors.White, new SKColor(0xFFE6ECFF), 0.6f);
        var ground = Shape.Box(SKRect.Inflate(top, -rim, -rim), radius - rim);
        canvas.Fill(ground, tone.Main, Ink.Mix(tone.Main, tone.Side, 0.6f), 0.3f);
        canvas.Inside(ground, () =>
        {
            canvas.At(0, -thickness, () => Rays(size * 0.8f, SKColors.White.Fade(0.22f)).Draw(canvas), 15);
            canvas.Glow(ground, new(0, -thickness), size * 0.5f, tone.Light.Fade(0.85f), tone.Light.Fade(0));
            canvas.Line(ground, tone.Side, tone.Light.Fade(0.6f), 6);
        });
    });

    /// <summary>A label with a jagged edge, for a word or a number that praises an offer.</summary>
    public static Picture Sticker(float size, Tone tone) => Sized($"sticker/{tone.Name}", size, size, canvas =>
    {
        var edge = Shape.Star(0, 0, size * 0.43f, size * 0.37f, 18).Expanded(size * 0.015f);
        var whole = edge.Expanded(size * 0.04f);
        canvas.Shadow(whole, 16, 8, 0.4f);
        canvas.Fill(whole.Moved(0, size * 0.035f), tone.Deep);
        canvas.Fill(whole, SKColors.White);
        canvas.Fill(edge, tone.Light, tone.Main, 0.1f, 0.6f);
        canvas.Inside(edge, () => canvas.Fill(Shape.Oval(0, -size * 0.24f, size * 0.34f, size * 0.17f), SKColors.White.Fade(0.3f),
            SKColors.White.Fade(0.05f)));
    });
}
