using CoachHop.Engine;
using SkiaSharp;

namespace CoachHop.Art;

/// <summary>The crests of teams: coloured shields with an icon. A crest's number stands for both its colour and its icon.</summary>
public static class Crests
{
    const string Outline = "M0 -40C12 -32 24 -30 35 -30C37 6 24 28 0 39C-24 28 -37 6 -35 -30C-24 -30 -12 -32 0 -40Z";

    public static IReadOnlyList<Tone> Tones => Tone.All;

    public static IReadOnlyList<Icon> Emblems { get; } =
    [
        Icon.Star, Icon.Bus, Icon.Rocket, Icon.Crown, Icon.Heart, Icon.Canoe,
        Icon.Snowflake, Icon.Gem, Icon.Helm, Icon.Sweet, Icon.Key, Icon.Ticket
    ];

    public static int Count => Tones.Count * Emblems.Count;

    public static int IdOf(int tone, int emblem) => tone * Emblems.Count + emblem;

    /// <summary>
    /// Returns the indexes of a crest's colour in <see cref="Tones"/> and of its icon in <see cref="Emblems"/>. Any number gives a crest,
    /// even a negative one.
    /// </summary>
    public static (int Tone, int Emblem) Split(int number) => Math.DivRem((int)((uint)number % (uint)Count), Emblems.Count);

    public static Tone ToneOf(int number) => Tones[Split(number).Tone];

    public static Picture Of(int number, float size)
    {
        var (tone, emblem) = Split(number);
        var half = size * 0.62f;
        return new($"crest/{tone}/{emblem}/{size:0.#}", new(-half, -half, half, half),
            canvas => canvas.At(0, 0, () => Draw(canvas, Tones[tone], Emblems[emblem]), scale: size / 100))
        {
            SolidArea = new(-size / 2, -size / 2, size / 2, size / 2)
        };
    }

    static void Draw(SKCanvas canvas, Tone tone, Icon emblem)
    {
        var field = Shape.Of(Outline);
        var shield = field.Expanded(8);
        canvas.Shadow(shield, 10, 6, 0.4f);
        canvas.Fill(shield.Moved(0, 6).Union(shield), tone.Deep);
        canvas.Fill(shield, SKColors.White, new SKColor(0xFFE6ECFF), 0.4f);
        canvas.Fill(field, tone.Light, tone.Main, 0, 0.7f);
        canvas.Inside(field, () =>
        {
            canvas.Fill(Shape.Box(0, -50, 50, 100, 0), tone.Side.Fade(0.38f));
            canvas.Line(field, tone.Deep.Fade(0.35f), tone.Light.Fade(0.2f), 4);
        });
        // Without this light, an icon could hardly be seen on a shield of its own colour.
        const float middle = -5, light = 30;
        canvas.Glow(Shape.Disc(0, middle, light), new(0, middle), light, SKColors.White.Fade(0.9f), SKColors.White.Fade(0));
        canvas.At(0, middle, () => Icons.Of(emblem, 48).Draw(canvas));
    }
}
