using CoachHop.Engine;
using SkiaSharp;

namespace CoachHop.Art;

/// <summary>
/// The background of the Drivers Cup, which is a contest: a full grandstand behind the race track, and an arch over the track. The origin
/// of both pictures is on the ground below their middle.
/// </summary>
public static class Grandstand
{
    const float Left = Town.Left, FullWidth = Town.FullWidth, Edge = -Town.StripWidth / 2, ArchY = -646, ArchHalfWidth = 526;

    static readonly SKColor haze = new(0xFFBFE0FF);

    /// <summary>
    /// The crowd on the grandstand, as a strip that can be repeated side by side. It's pale, so that it doesn't distract from the podium.
    /// </summary>
    public static Picture Crowd { get; } = Town.StripOf("grandstand/crowd", 600, canvas =>
    {
        const int count = 14;
        const float size = 0.78f, apart = Town.StripWidth / count;
        using var air = new SKPaint { Color = haze.Fade(0.42f), BlendMode = SKBlendMode.SrcATop };
        canvas.SaveLayer();
        for (var row = 0; row < 3; row++)
        {
            var y = -418 + row * 82;
            canvas.Fill(Shape.Box(Left, y - 30, FullWidth, 320, 0), new SKColor(0xFF9FB6E4), new SKColor(0xFF7F97CE), 0, 0.4f);
            canvas.Fill(Shape.Box(Left, y - 30, FullWidth, 8, 0), SKColors.White.Fade(0.7f));
            // People at one edge of the strip are drawn at the other edge, too. Otherwise, strips side by side would cut them in half.
            for (var place = -1; place <= count; place++)
            {
                var i = (place + count) % count;
                var look = Look.All[(i * 7 + row * 5) % Look.All.Count];
                var clothes = Tone.Passengers[(i * 3 + row * 2) % 7];
                var pose = (i + row) % 3 == 0 ? Pose.Stand : Pose.Cheer;
                var person = People.Of(look, clothes, 2, pose, mood: Mood.Joy);
                canvas.At(Edge + (place + row % 2 * 0.5f) * apart, y, () => person.Draw(canvas), scale: size);
            }
        }
        canvas.DrawRect(new(Left, -600, Left + FullWidth, 24), air);
        canvas.Restore();

        canvas.Fill(Shape.Box(Left, -206, FullWidth, 230, 0), new SKColor(0xFF8796D4), new SKColor(0xFF6474B8));
        var fence = Shape.Box(Left, -262, FullWidth, 58, 0);
        canvas.Fill(fence, SKColors.White, new SKColor(0xFFDDE5F7));
        canvas.Inside(fence, () =>
        {
            for (var x = Edge - 168; x < -Edge + 108; x += 108)
                canvas.Fill(Shape.Of($"M{x} -204l46 -58h54l-46 58Z"), Tone.Red.Light, Tone.Red.Main);
        });
        canvas.Fill(Shape.Box(Left, -206, FullWidth, 12, 0), Ink.Shade.Fade(0.25f));
    });

    /// <summary>The arch over the race track, with chequered ends and two poles.</summary>
    public static Picture Gantry { get; } = new(
        "grandstand/gantry", new(-ArchHalfWidth - 30, ArchY - 80, ArchHalfWidth + 30, -150), canvas =>
    {
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
        {
            var pole = Shape.Box(side * 490 - 15, ArchY, 30, 470, 0);
            canvas.Fill(pole, SKColors.White, new SKColor(0xFFD7E0F4));
            canvas.Inside(pole, () =>
            {
                for (var y = ArchY + 70; y < -170; y += 96)
                    canvas.Fill(Shape.Box(side * 490 - 20, y, 40, 48, 0), Tone.Red.Light, Tone.Red.Main);
            });
        }
        new Block(new(-ArchHalfWidth, ArchY - 44, ArchHalfWidth, ArchY + 58), 26, 14, Tone.Red) { Shadow = 0.8f, Gloss = 0.5f }
            .Draw(canvas);
        DrawChequeredEnd(canvas, -ArchHalfWidth + 8);
        DrawChequeredEnd(canvas, ArchHalfWidth - 146);
    });

    static void DrawChequeredEnd(SKCanvas canvas, float left) => canvas.Inside(Shape.Box(left, ArchY - 50, 138, 84, 16), () =>
    {
        for (var row = 0; row < 3; row++)
            for (var column = 0; column < 5; column++)
            {
                var square = Shape.Box(left + column * 28, ArchY - 50 + row * 28, 28.5f, 28.5f, 0);
                canvas.Fill(square, (row + column) % 2 == 0 ? SKColors.White : Tone.Navy.Side);
            }
    });
}
