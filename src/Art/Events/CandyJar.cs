using CoachHop.Engine;
using SkiaSharp;

namespace CoachHop.Art;

/// <summary>
/// A glass jar in the sweet missions event. It fills with sweets while the player collects points for a stage of the event.
/// </summary>
public sealed class CandyJar : Drawable
{
    public const float Width = 246;

    const int InRow = 8, Rows = 9;
    const float Beside = 25.5f, Above = 27, Bottom = 118, DropInterval = 0.03f, DropSeconds = 0.5f;

    static readonly Picture glass = new("candy-jar", new(-150, -180, 150, 180), canvas =>
    {
        canvas.Shadow(Shape.Oval(0, 134, 112, 14), 12, 0, 0.4f);
        canvas.Fill(Inside, SKColors.White.Fade(0.85f), new SKColor(0xFFD3DCFA).Fade(0.9f));
    });

    static readonly Picture front = new("candy-jar-front", new(-150, -180, 150, 180), canvas =>
    {
        canvas.Inside(Inside, () => canvas.Line(Inside, SKColors.White, new SKColor(0xFF9FB2E6), 10));
        canvas.Line(Shape.Of("M-92 -70Q-98 0 -92 84"), SKColors.White.Fade(0.75f), 12);
        canvas.Line(Shape.Of("M92 -60V-10"), SKColors.White.Fade(0.5f), 8);
    });

    static readonly Picture[] sweets = [.. Tone.Passengers.Select(tone =>
        new Picture($"sweet/{tone.Name}", new(-18, -18, 18, 18), canvas => DrawSweet(canvas, 0, 0, 15, tone)))];

    Picture? settledPicture, nextPicture;
    int count, falling;
    double since;

    /// <summary>How full the jar is, from 0 to 1.</summary>
    public float FilledPart { get; set; }

    public Tone LidTone { get; set; } = Tone.Pink;

    static SKPath Inside => Shape.Box(-113, -104, 226, 240, 44);

    /// <summary>Drops sweets into the jar until it's filled to the given share, from 0 to 1.</summary>
    public void FillTo(float filledPart)
    {
        FilledPart = filledPart;
        falling = Math.Max(0, CountOf(filledPart) - count);
        since = World.Clock.RealTime;
        nextPicture = SettledSweets(count + falling);
        // Another thread can already draw the fuller jar while the sweets are still falling.
        World.Screen.TryPrepare(Owner);
    }

    public override void Draw(Painter painter)
    {
        var time = (float)(World.Clock.RealTime - since);
        if (falling > 0 && time > FallSeconds)
        {
            count += falling;
            falling = 0;
            settledPicture = nextPicture;
        }
        painter.Draw(glass);
        painter.Draw(settledPicture ??= SettledSweets(count));
        if (nextPicture != null)
            painter.Draw(nextPicture, alpha: 0);
        for (var i = 0; i < falling; i++)
        {
            var part = (time - i * DropInterval) / DropSeconds;
            if (part <= 0)
                continue;
            var at = PositionOf(count + i);
            painter.Draw(sweets[PseudoRandom(count + i) % 7], at.X, at.Y - (1 - Ease.OutBounce(Math.Min(1, part))) * 300);
        }
        painter.Draw(front);
        var open = LidOpeningAt(time);
        painter.Draw(LidOf(LidTone), 78 * open, -46 * open, 1, 24 * open);
    }

    protected override void OnCreate() => count = CountOf(FilledPart);

    /// <summary>Seconds until the last of the falling sweets has come to rest.</summary>
    float FallSeconds => falling * DropInterval + DropSeconds;

    /// <summary>How far the jar's lid is open, from 0 to 1. It's open while sweets drop in.</summary>
    float LidOpeningAt(float time)
    {
        const float openingSeconds = 0.2f;
        if (falling == 0)
            return 0;
        var timeLeft = FallSeconds - time;
        return Ease.InOutSine(Math.Clamp(Math.Min(time, timeLeft) / openingSeconds, 0, 1));
    }

    static int CountOf(float share) => (int)MathF.Round(Math.Clamp(share, 0, 1) * InRow * Rows);

    static SKPoint PositionOf(int number)
    {
        var row = number / InRow;
        var place = number % InRow;
        var aside = PseudoRandom(number) % 7 - 3;
        var up = PseudoRandom(number + 50) % 6 - 3;
        return new((place - (InRow - 1) / 2f) * Beside + (row % 2 == 0 ? -5 : 5) + aside, Bottom - row * Above + up);
    }

    /// <summary>
    /// Returns a number from 0 to 1023 that looks random, but is always the same for the same sweet. So each sweet keeps its place and
    /// colour.
    /// </summary>
    static int PseudoRandom(int number) => (int)((uint)(number + 7) * 2654435769 >> 20 & 1023);

    static Picture SettledSweets(int count) => new($"sweets/{count}", new(-125, -130, 125, 145), canvas => canvas.Inside(Inside, () =>
    {
        for (var i = 0; i < count; i++)
        {
            var at = PositionOf(i);
            DrawSweet(canvas, at.X, at.Y, 15, Tone.Passengers[PseudoRandom(i) % 7]);
        }
    }));

    static Picture LidOf(Tone tone) => new($"jar-lid/{tone.Name}", new(-130, -190, 130, -50), canvas =>
    {
        canvas.Fill(Shape.Disc(0, -158, 20), tone.Light, tone.Main);
        new Block(new(-102, -144, 102, -88), 22, 10, tone) { Shadow = 0.5f, Gloss = 0.8f }.Draw(canvas);
        for (var x = -84; x < 90; x += 17)
            canvas.Line(Shape.Of($"M{x} -128V-106"), tone.Side.Fade(0.45f), 4);
    });

    static void DrawSweet(SKCanvas canvas, float x, float y, float radius, Tone tone)
    {
        canvas.Fill(Shape.Disc(x, y + 1, radius), tone.Deep);
        canvas.Fill(Shape.Disc(x, y, radius - 0.6f), tone.Light, tone.Main, 0, 0.7f);
        canvas.Fill(Shape.Disc(x - 2.4f, y - 2.6f, 1.9f), SKColors.White.Fade(0.85f));
    }
}
