using CoachHop.Engine;
using SkiaSharp;

namespace CoachHop.Art;

/// <summary>Pictures for the backgrounds of podiums and the hall of fame. Most have their origin on the ground below the middle.</summary>
public static class Honours
{
    static readonly Tone[] tones = [Tone.Blue, Tone.Red, Tone.Orange, Tone.Yellow, Tone.Purple, Tone.Green, Tone.Pink];

    /// <summary>Rays of light, to be drawn over a blue wall. They fade towards the top, where the menu's counters are.</summary>
    public static Picture Light { get; } = new("honour-light", new(-760, -740, 760, 20), canvas =>
    {
        const float y = -330;
        using var fade = SKShader.CreateLinearGradient(new(0, -690), new(0, -500), [SKColors.Transparent, SKColors.White], SKShaderTileMode.Clamp);
        using var mask = new SKPaint { Shader = fade, BlendMode = SKBlendMode.DstIn };
        canvas.SaveLayer();
        for (var i = 0; i < 14; i++)
            canvas.At(0, y, () => canvas.Glow(Shape.Of("M0 0L-100 -900H100Z"), default, 760, SKColors.White.Fade(0.34f), SKColors.White.Fade(0)),
                turn: i * 360 / 14f + 6);
        canvas.Glow(Shape.Disc(0, y, 430), new(0, y), 430, new SKColor(0xB0FFFBE0), new SKColor(0x00FFFBE0));
        canvas.DrawRect(new(-800, -800, 800, 40), mask);
        canvas.Restore();
    }) { IsSoft = true };

    /// <summary>A line of small flags. It's wider than the scene, because most windows are, too.</summary>
    public static Picture Bunting { get; } = Flags(-16, 16);

    /// <summary>The two ends of the line of flags, for wide windows. They rise until they leave the window at the top.</summary>
    public static IReadOnlyList<Picture> BuntingEnds { get; } = [Flags(-30, -17), Flags(17, 30)];

    /// <summary>A part of the line of flags. The flags are numbered from the middle of the line.</summary>
    static Picture Flags(int first, int last)
    {
        const float step = 66, low = -548, bend = 9500;
        var (left, right) = ((first - 0.5f) * step, (last + 0.5f) * step);
        var from = Height(left);
        var to = Height(right);
        var pull = low - left * right / bend;
        var top = Math.Min(from, to) - 30;
        var bottom = Math.Max(low, Math.Max(from, to)) + 100;
        return new($"bunting/{first}", new(left, top, right, bottom), canvas =>
        {
            canvas.Line(Shape.Of($"M{left} {from}Q{(left + right) / 2} {pull} {right} {to}"), SKColors.White, 5);
            for (var i = first; i <= last; i++)
            {
                // Flags on the left have negative numbers, but an index must not be negative.
                var tone = tones[(i + 10 * tones.Length) % tones.Length];
                canvas.At(i * step, Height(i * step), () =>
                {
                    var flag = Shape.Of("M-21 0H21L0 46Z").Expanded(2);
                    canvas.Fill(flag.Moved(0, 4), Ink.Shade.Fade(0.18f));
                    canvas.Fill(flag, tone.Light, tone.Main);
                }, turn: i * -0.8f);
            }
        });

        static float Height(float x) => low - x * x / bend;
    }

    /// <summary>Confetti in the air, arranged differently for each <paramref name="kind"/>.</summary>
    public static Picture Confetti(int kind) => new($"confetti/{kind}", new(-540, -620, 540, -60), canvas =>
    {
        for (var i = 0; i < 26; i++)
        {
            // These factors spread the pieces evenly, but without a visible pattern.
            var x = (i * 0.618f + kind * 0.37f) % 1 * 1040 - 520;
            var y = (i * 0.755f + kind * 0.21f) % 1 * -480 - 90;
            var tone = tones[(i + kind) % tones.Length];
            canvas.At(x, y, () =>
            {
                if (i % 3 == 0)
                    canvas.Line(Shape.Of("M-14 -4Q-8 -14 -2 -4T12 -4"), tone.Main, 7);
                else if (i % 3 == 1)
                    canvas.Fill(Shape.Box(-9, -6, 18, 12, 3), tone.Light, tone.Main);
                else
                    canvas.Fill(Shape.Disc(0, 0, 7), tone.Main);
            }, turn: i * 47);
        }
    });

    /// <summary>A pillar on which something or somebody stands, drawn around the middle of its top.</summary>
    public static Picture Pillar(float half, float height) => new($"pillar/{half}/{height}", new(-half - 20, -30, half + 20, height), canvas =>
    {
        canvas.Fill(Shape.Box(-half * 0.8f, 20, half * 1.6f, height, 0), SKColors.White, new SKColor(0xFFDDE6FA));
        var top = Shape.Box(-half, 0, half * 2, 38, 14);
        canvas.Shadow(top, 14, 8, 0.3f);
        canvas.Fill(top.Moved(0, 8).Union(top), new SKColor(0xFFA9B8E0));
        canvas.Fill(top, SKColors.White, new SKColor(0xFFF0F4FF));
    });
}
