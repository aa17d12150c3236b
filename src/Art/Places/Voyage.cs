using CoachHop.Engine;
using SkiaSharp;

namespace CoachHop.Art;

/// <summary>The sea in front of a city, for the Champions League's cruise. Its strips can be repeated side by side.</summary>
public static class Voyage
{
    /// <summary>The promenade between the city and the sea, drawn from its lower edge up.</summary>
    public static Picture Quay { get; } = Town.StripOf("voyage/quay", 100, canvas =>
    {
        canvas.Fill(Shape.Box(Town.Left, -34, Town.FullWidth, 54, 0), new SKColor(0xFFF3D5DE), new SKColor(0xFFC79ABF));
        canvas.Fill(Shape.Box(Town.Left, -40, Town.FullWidth, 10, 0), SKColors.White);
        canvas.Fill(Shape.Box(Town.Left, -78, Town.FullWidth, 9, 0), SKColors.White, new SKColor(0xFFE6CFE2));
        for (var x = -Town.StripWidth / 2 + 18; x < Town.StripWidth / 2; x += 36)
            canvas.Fill(Shape.Box(x - 4, -74, 8, 36, 3), SKColors.White, new SKColor(0xFFE0C4DC));
    });

    /// <summary>The water below the quay, with small waves.</summary>
    public static Picture Water { get; } = new("voyage/water", Town.StripBounds(-4, 1400), canvas =>
    {
        canvas.Fill(Shape.Box(Town.Left, -4, Town.FullWidth, 1404, 0), new SKColor(0xFF8FD6F5), new SKColor(0xFF2F8FDC), 0, 0.3f);
        canvas.Fill(Shape.Box(Town.Left, -4, Town.FullWidth, 26, 0), new SKColor(0xFF3A7CC0).Fade(0.35f), SKColors.Transparent);
        foreach (var (i, y) in new[] { 52, 96, 150, 210, 262, 340, 430, 520 }.Index())
            for (var k = 0; k < 4; k++)
            {
                var x = -Town.StripWidth / 2 + (i * 0.37f + k * 0.25f) % 1 * (Town.StripWidth - 120) + 30;
                canvas.Line(Shape.Of($"M{x} {y}q14 -10 28 0q14 10 28 0"), SKColors.White.Fade(0.6f), 5);
            }
    });

    /// <summary>The low sun's reflection on the water.</summary>
    public static Picture Glitter { get; } = new("voyage/glitter", new(-220, -10, 220, 240), canvas =>
    {
        foreach (var (i, (y, half)) in new[] { (14, 190f), (48, 150), (78, 170), (110, 110), (144, 130), (180, 70) }.Index())
            canvas.Fill(Shape.Oval(i % 2 * 16 - 8, y, half, 9), new SKColor(0xFFFFE9A0).Fade(0.75f - i * 0.08f));
    });

    /// <summary>A buoy with room for a number on top.</summary>
    public static Picture Buoy(Tone tone) => new($"voyage/buoy/{tone.Name}", new(-100, -60, 100, 60), canvas =>
    {
        canvas.Line(Shape.Oval(0, 22, 88, 20), SKColors.White.Fade(0.55f), 4);
        canvas.Fill(Shape.Oval(0, 20, 76, 17), Ink.Shade.Fade(0.25f));
        var side = Shape.Of("M-66 -12V6A66 24 0 0 0 66 6V-12Z");
        canvas.Fill(side, tone.Side, tone.Deep);
        canvas.Fill(Shape.Oval(0, -12, 66, 27), tone.Light, tone.Main, 0, 0.8f);
        canvas.Line(Shape.Oval(0, -12, 61, 22.5f), SKColors.White.Fade(0.7f), tone.Light.Fade(0.3f), 4);
    });

    /// <summary>One float of the rope between two buoys.</summary>
    public static Picture RopeFloat { get; } = new("voyage/float", new(-12, -12, 12, 12), canvas =>
    {
        canvas.Fill(Shape.Oval(0, 3, 9, 5), Ink.Shade.Fade(0.25f));
        canvas.Fill(Shape.Disc(0, 0, 7), SKColors.White, Tone.Red.Light);
    });
}
