using CoachHop.Art;
using CoachHop.Engine;
using SkiaSharp;

namespace CoachHop.Game.Events;

/// <summary>Pictures of the win streak's road and of its surroundings, from the meadow up to the stars.</summary>
static class StreakScenery
{
    /// <summary>A narrow picture of the sky, which is stretched over the whole road.</summary>
    public static Picture Sky { get; } = new("streak/sky", new(0, 0, 16, 1024), canvas =>
    {
        using var shader = SKShader.CreateLinearGradient(new(0, 0), new(0, 1024),
            [new(0xFF2A2A78), new(0xFF4B4BB8), new(0xFF4F8FF0), new(0xFF7CC6FF), new(0xFFD6F2FF), new(0xFFF3F8D8)],
            [0, 0.2f, 0.42f, 0.66f, 0.9f, 1], SKShaderTileMode.Clamp);
        using var paint = new SKPaint { Shader = shader };
        canvas.DrawRect(0, 0, 16, 1024, paint);
    });

    public static Picture Mountains { get; } = new("streak/mountains", new(-500, -760, 500, 700), canvas =>
    {
        foreach (var (x, height, width, rock) in ((float, float, float, SKColor)[])
            [(-250, 560, 660, new(0xFFA9B9E8)), (270, 700, 800, new(0xFF93A6DE)), (-20, 430, 660, new(0xFF7F95D2))])
        {
            var mountain = Shape.Of($"M{x - width} 700L{x - 24} {-height}Q{x} {-height - 26} {x + 24} {-height}L{x + width} 700Z");
            var snow = Shape.Of($"M{x - 400} {-height - 60}H{x + 400}V{-height + 120}L{x + 60} {-height + 190}L{x + 10} {-height + 130}"
                + $"L{x - 50} {-height + 200}L{x - 400} {-height + 120}Z");
            // The side of the mountain that is in shadow.
            var shade = Shape.Of($"M{x} {-height - 40}L{x + 46} {-height + 190}L{x - 34} {-height + 400}"
                + $"L{x + 70} {-height + 640}L{x - 20} 700H{x + width}Z");
            canvas.Fill(mountain, rock, Ink.Mix(rock, SKColors.White, 0.45f), 0.1f);
            canvas.Inside(mountain, () =>
            {
                canvas.Fill(snow, SKColors.White, new SKColor(0xFFE8F2FF));
                canvas.Fill(shade, Tone.Navy.Main.Fade(0.2f), Tone.Navy.Main.Fade(0.05f));
            });
        }
    });

    public static Picture Hills { get; } = new("streak/hills", new(-500, -760, 500, 700), canvas =>
    {
        foreach (var (x, y, radius, near) in ((float, float, float, float)[])
            [(-260, 380, 620, 0), (330, 520, 640, 0.35f), (-120, 900, 800, 0.7f)])
        {
            var hill = Shape.Disc(x, y, radius);
            canvas.Fill(hill, Ink.Mix(new(0xFFB9EE8E), Tone.Green.Light, near), Ink.Mix(new(0xFF8EDB74), Tone.Green.Main, near), 0, 0.5f);
            canvas.Inside(hill, () => canvas.Line(hill, SKColors.White.Fade(0.5f), SKColors.White.Fade(0), 12));
        }
    });

    /// <summary>A stone for one step of the road. There is a larger one at every chest.</summary>
    public static Picture Stone(bool isReached, bool isLarge) => new($"streak/{isReached}/{isLarge}", new(-110, -60, 110, 90), canvas =>
    {
        var tone = !isReached ? Tone.Steel : isLarge ? Tone.Orange : Tone.Yellow;
        var (width, height) = isLarge ? (88f, 36f) : (58f, 25f);
        canvas.Shadow(Shape.Oval(0, 26, width, height), 16, 10, 0.35f);
        var side = Shape.Oval(0, 0, width, height).Union(Shape.Oval(0, 20, width, height)).Union(Shape.Box(-width, 0, 2 * width, 20, 0));
        canvas.Fill(side, tone.Side, tone.Deep);
        canvas.Fill(Shape.Oval(0, 0, width, height), SKColors.White);
        canvas.Fill(Shape.Oval(0, 1, width - 7, height - 5), tone.Light, tone.Main);
        canvas.Fill(Shape.Oval(-width * 0.2f, -height * 0.35f, width * 0.45f, height * 0.22f), SKColors.White.Fade(0.5f));
    });

    /// <summary>One of the dots that lead from one stone to the next.</summary>
    public static Picture Dot { get; } = new("streak/dot", new(-12, -12, 12, 12),
        canvas => canvas.Fill(Shape.Oval(0, 0, 10, 7), SKColors.White.Fade(0.8f)));

    static Picture Star { get; } = new("streak/star", new(-60, -60, 60, 60), canvas =>
    {
        canvas.Glow(Shape.Disc(0, 0, 56), default, 56, SKColors.White.Fade(0.5f), SKColors.White.Fade(0));
        canvas.Fill(Shape.Star(0, 0, 26, 9, 4), SKColors.White, Tone.Yellow.Light);
    });

    static Picture Moon { get; } = new("streak/moon", new(-220, -220, 220, 220), canvas =>
    {
        canvas.Glow(Shape.Disc(0, 0, 210), default, 210, Tone.Yellow.Light.Fade(0.6f), Tone.Yellow.Light.Fade(0));
        canvas.Fill(Shape.Disc(0, 0, 96).Without(Shape.Disc(46, -30, 84)), SKColors.White, Tone.Yellow.Light);
    });

    /// <summary>
    /// Objects beside the road. `Step`: height above the lower end of the road, in steps. `Lag`: 0 for objects that scroll together with
    /// the road, up to 1 for objects that don't scroll at all.
    /// </summary>
    public static readonly (Picture Picture, float X, float Step, float Size, float Lag)[] Props =
    [
        (Town.Tree(0), -330, 3.8f, 0.5f, 0.25f), (Town.Tree(1), 350, 2.2f, 0.55f, 0.25f), (Town.Tree(1), -375, 2.6f, 0.6f, 0.25f),
        (Town.Bush(0), 300, 1.6f, 0.5f, 0.25f), (Town.Tree(0), 380, 0.4f, 0.7f, 0.25f), (Town.Bush(1), -320, 0.2f, 0.6f, 0.25f),
        (Town.Bush(0), -120, -1.9f, 0.6f, 0.25f),
        .. Enumerable.Range(0, 26).Select(i =>
            (Town.Cloud(i), Side(i) * (120 + i * 67 % 260), 13 + i * 1.15f, 0.5f + i % 3 * 0.25f, 0.1f + i % 3 * 0.12f)),
        .. Enumerable.Range(0, 34).Select(i => (Star, Side(i) * (40 + i * 71 % 360), 34 + i * 0.62f, 0.4f + i * 7 % 5 * 0.17f, 0.3f)),
        (Moon, 250, 48.5f, 1, 0.3f),
    ];

    static int Side(int i) => i % 2 == 0 ? 1 : -1;
}
