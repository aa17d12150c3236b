/*
 * Builds small pictures, each from a name, a box of coordinates and a drawing around the origin.
 * Shard and Bit turn an outline into a finished picture, while smoke, flame and spark have
 * drawings of their own. All but Spark are made once and kept.
 */
using CoachHop.Engine;
using SkiaSharp;

namespace CoachHop.Game.Art;

/// <summary>Small loose things that fly about when something breaks, starts or is won.</summary>
public static class Pieces
{
    public static IReadOnlyList<Picture> Ice { get; } =
    [
        Shard("ice-1", "M-16 -10L6 -18L18 4L-4 16Z"), Shard("ice-2", "M-10 -14L14 -6L4 14Z"), Shard("ice-3", "M-8 -6L8 -10L10 8L-6 10Z"),
    ];

    public static IReadOnlyList<Picture> Metal { get; } =
    [
        Bit("bolt", "M-7 -7H7V7H-7Z", Tone.Yellow), Bit("bow", "M-12 6A12 12 0 0 1 12 6L6 6A6 6 0 0 0 -6 6Z", Tone.Grey),
    ];

    /// <summary>
    /// One paper for each passenger tone, in the same order.
    /// </summary>
    public static IReadOnlyList<Picture> Confetti { get; } = [.. Tone.Passengers.Select(tone => Bit($"paper-{tone.Name}", "M-9 -5H9V5H-9Z", tone))];

    public static Picture Smoke { get; } = new("smoke", new(-50, -50, 50, 50), canvas =>
    {
        canvas.Glow(Shape.Disc(0, 0, 46), new(0, -8), 46, SKColors.White, SKColors.White.Fade(0));
        // Both colours differ only in their alpha, 0x60 and 0, so the grey fades without changing
        // its hue.
        canvas.Glow(Shape.Disc(0, 4, 40), new(0, 14), 40, new SKColor(0x60C4CEEA), new SKColor(0x00C4CEEA));
    });

    /// <summary>
    /// The flame points down, with its tip at y 58, so the box reaches further below the origin
    /// than above it.
    /// </summary>
    public static Picture Flame { get; } = new("flame", new(-30, -30, 30, 70), canvas =>
    {
        var flame = Shape.Of("M-14 -14C-20 10 -8 34 0 58C8 34 20 10 14 -14Z");
        canvas.Shadow(flame, 14, 0, 0.9f, Tone.Orange.Main);
        canvas.Fill(flame, Tone.Yellow.Light, Tone.Red.Main);
        canvas.Fill(Shape.Of("M-7 -14C-9 4 -4 16 0 28C4 16 9 4 7 -14Z"), SKColors.White, Tone.Yellow.Light);
    });

    /// <summary>A glowing drop of colour that flies to whatever counts it.</summary>
    public static Picture Spark(Tone tone) => new($"spark/{tone.Name}", new(-40, -40, 40, 40), canvas =>
    {
        canvas.Glow(Shape.Disc(0, 0, 38), default, 38, tone.Light.Fade(0.9f), tone.Light.Fade(0));
        canvas.Fill(Shape.Disc(0, 0, 15), SKColors.White, tone.Light);
    });

    static Picture Shard(string name, string outline) => new(name, new(-24, -24, 24, 24), canvas =>
    {
        var shard = Shape.Of(outline).Swollen(2);
        canvas.Fill(shard, SKColors.White, new SKColor(0xFFB5DDF7));
        canvas.Line(shard, SKColors.White, new SKColor(0xFF7DB9E2), 2.5f);
    });

    /// <summary>
    /// The outline must leave room within 20 units for the swelling of 1.5 and the dark edge 2.5
    /// below.
    /// </summary>
    static Picture Bit(string name, string outline, Tone tone) => new($"piece/{name}", new(-20, -20, 20, 20), canvas =>
    {
        var bit = Shape.Of(outline).Swollen(1.5f);
        canvas.Fill(bit.Moved(0, 2.5f), tone.Deep);
        canvas.Fill(bit, tone.Light, tone.Main);
    });
}
