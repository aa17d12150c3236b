using CoachHop.Engine;
using SkiaSharp;

namespace CoachHop.Art;

/// <summary>
/// The badges that players win with badge points and show on their portraits. There are four kinds with four tiers each: bronze, silver,
/// gold and many colours. A badge's number is its kind times <see cref="Tiers"/>, plus its tier.
/// </summary>
public static class Badges
{
    public const int Tiers = 4, Count = 16;

    static readonly Tone[] kindTones = [Tone.Green, Tone.Blue, Tone.Red, Tone.Orange];
    static readonly Tone[] metalTones = [Tone.Bronze, Tone.Silver, Tone.Yellow, Tone.Purple];

    /// <param name="isGrey">Whether the badge is grey, because the player hasn't won it yet.</param>
    public static Picture Of(int number, float size, bool isGrey = false) =>
        new($"badge-{number}/{isGrey}/{size:0.#}", new(-size * 0.62f, -size * 0.6f, size * 0.62f, size * 0.68f),
            canvas => canvas.At(0, 0, () => Draw(canvas, number / Tiers, number % Tiers, isGrey), scale: size / 100))
        {
            SolidArea = new(-size / 2, -size / 2, size / 2, size / 2),
        };

    static void Draw(SKCanvas canvas, int kind, int tier, bool isGrey)
    {
        var metal = isGrey ? Tone.Grey : metalTones[tier];
        var outline = tier switch
        {
            0 => Shape.Disc(0, 0, 43),
            1 => Shape.Star(0, 0, 43, 36, 8).Expanded(2.5f),
            2 => Shape.Star(0, 0, 44, 34, 12).Expanded(2),
            _ => Shape.Star(0, 0, 46, 32, 8).Expanded(2),
        };
        canvas.Shadow(outline, 8, 5, 0.35f);
        canvas.Fill(outline.Moved(0, 5).Union(outline.Moved(0, 2.5f)), metal.Deep);
        canvas.Fill(outline, metal.Light, metal.Main, 0.1f, 0.7f);
        if (tier == 3 && !isGrey)
            canvas.Inside(outline, () => DrawColours(canvas));
        canvas.Inside(outline, () => canvas.Line(outline, SKColors.White.Fade(0.7f), SKColors.White.Fade(0.05f), 5));

        var tone = isGrey ? Tone.Steel.Shaded : kindTones[kind];
        var ground = Shape.Disc(0, 0, 29);
        canvas.Line(ground, metal.Deep.Fade(0.55f), 5);
        canvas.Fill(ground, tone.Light, tone.Main, 0, 0.65f);
        canvas.Inside(ground, () => canvas.Line(ground, tone.Deep.Fade(0.5f), tone.Light.Fade(0.3f), 4));
        var emblem = Emblem(kind);
        canvas.Fill(emblem.Moved(0, 2.5f), tone.Deep.Fade(0.55f));
        canvas.Fill(emblem, SKColors.White, new SKColor(0xFFE9EFFF), 0.5f);
    }

    static void DrawColours(SKCanvas canvas)
    {
        Tone[] tones = [Tone.Pink, Tone.Orange, Tone.Yellow, Tone.Green, Tone.Purple, Tone.Blue, Tone.Teal, Tone.Red];
        for (var i = 0; i < tones.Length; i++)
        {
            var tone = tones[i];
            canvas.At(0, 0, () =>
            {
                canvas.Fill(Shape.Of("M0 0L-21 -51H0Z"), tone.Light, tone.Main);
                canvas.Fill(Shape.Of("M0 0L21 -51H0Z"), tone.Main, tone.Side);
            }, turn: i * 45);
        }
    }

    /// <summary>The icon in the middle of a badge, which shows the badge's kind: a ticket, headphones, an anchor or a seat.</summary>
    static SKPath Emblem(int kind) => kind switch
    {
        0 => Shape.Box(-19, -11, 38, 22, 4).Without(Shape.Disc(-20, 0, 5)).Without(Shape.Disc(20, 0, 5))
            .Without(Shape.Star(0, 0.5f, 7, 3.4f))
            .Without(Shape.Of("M-11.5 -8V-7M-11.5 0V0.1M-11.5 8V7M11.5 -8V-7M11.5 0V0.1M11.5 8V7").Stroked(2.4f)),
        1 => Shape.Of("M-15 5V0A15 15 0 0 1 15 0V5").Stroked(5).Union(Shape.Box(-20, 2, 10, 16, 4.5f))
            .Union(Shape.Box(10, 2, 10, 16, 4.5f)),
        2 => Shape.Disc(0, -14, 5.5f).Without(Shape.Disc(0, -14, 2.2f))
            .Union(Shape.Of("M0 -9V16M-8 -4H8M-16 4Q-14 16 0 17Q14 16 16 4").Stroked(4.6f))
            .Union(Shape.Of("M-20 7L-16 -1L-11 6Z").Expanded(1)).Union(Shape.Of("M20 7L16 -1L11 6Z").Expanded(1)),
        _ => Shape.Box(-10, -19, 20, 24, 6).Union(Shape.Box(-17, -3, 8, 17, 4)).Union(Shape.Box(9, -3, 8, 17, 4))
            .Union(Shape.Box(-12, 3, 24, 11, 3)).Union(Shape.Of("M-11 14V18M11 14V18").Stroked(4)),
    };
}
