/*
 * Provides the small pictures for effects: splinters, paper, smoke, flames, sparks and a spinning
 * coin. Fixed pictures are created once with the class and shared, while Spark and Sparkle make
 * one for the tone they are given. Each picture has a name, bounds and a drawing callback, and the
 * private methods build families of similar pictures from an outline or a few numbers. Bounds have
 * to leave room for strokes, glows and undersides as well as for the shape itself.
 */
using CoachHop.Engine;
using SkiaSharp;

namespace CoachHop.Art;

/// <summary>
/// Pictures of small things that fly about when something breaks, lands, starts or is won. Most are drawn around their middle.
/// </summary>
public static class Pieces
{
    /// <summary>Four different splinters of ice.</summary>
    public static IReadOnlyList<Picture> Ice { get; } =
    [
        Splinter(1, "M-20 -12L8 -22L22 4L-2 20Z"), Splinter(2, "M-12 -18L16 -8L6 18Z"), Splinter(3, "M-10 -8L10 -12L13 10L-8 13Z"),
        Splinter(4, "M-18 4L-4 -16L18 -6L2 14Z"),
    ];

    /// <summary>The pieces of a broken padlock: its shackle and the two halves of its body.</summary>
    public static IReadOnlyList<Picture> Metal { get; } =
    [
        Bit("lock-bow", 40, Shape.Of("M-20 16V-4A20 20 0 0 1 20 -4V6").Stroked(11), Tone.Grey),
        Bit("lock-left", 40, Shape.Of("M-26 -20H4L-6 -6L6 4L-4 22H-26Z").Expanded(4), Tone.Yellow),
        Bit("lock-right", 40, Shape.Of("M24 -20H-2L-12 -6L0 4L-10 22H24Z").Expanded(4), Tone.Yellow),
    ];

    /// <summary>Strips, curls and dots of paper in all passenger colours.</summary>
    public static IReadOnlyList<Picture> Confetti { get; } =
        [.. Tone.Passengers.Select((tone, i) => Bit($"paper/{tone.Name}", 26, PaperShape(i), tone))];

    /// <summary>Three different puffs of smoke.</summary>
    public static IReadOnlyList<Picture> Smoke { get; } =
    [
        Puff("smoke-1", 64, (-16, 4, 26), (14, -8, 30), (18, 16, 20)), Puff("smoke-2", 64, (-12, -10, 24), (14, 6, 28), (-14, 16, 20)),
        Puff("smoke-3", 64, (0, 0, 34), (-20, 12, 18), (22, 10, 18)),
    ];

    /// <summary>A low cloud of dust, which spreads where something lands.</summary>
    public static Picture Dust { get; } = Puff("dust", 80, (-34, 6, 17), (-10, -2, 22), (18, 0, 20), (38, 8, 14));

    /// <summary>The ring that spreads on the floor when something heavy lands.</summary>
    public static Picture Thump { get; } = new("effect/thump", new(-130, -90, 130, 90), canvas =>
    {
        // A wide faint stroke below a narrow bright one gives the ring soft edges. It reaches 112
        // + 11 = 123 to the sides, within the bounds of 130.
        canvas.Line(Shape.Oval(0, 0, 112, 72), SKColors.White.Fade(0.35f), 22);
        canvas.Line(Shape.Oval(0, 0, 112, 72), SKColors.White.Fade(0.9f), 8);
    });

    /// <summary>A rocket's flame, drawn downwards from the nozzle.</summary>
    public static Picture Flame { get; } = new("effect/flame", new(-48, -30, 48, 112), canvas =>
    {
        // Builds a flame from half its width and its length. The base lies at y = -6, slightly
        // above the nozzle, the sides bulge near the top, and the tip is at (0, reach). Tongue(20,
        // 88) has a base from x = -14 to 14 and ends at y = 88.
        static SKPath Tongue(float half, float reach) => Shape.Of(
            $"M{-half * 0.7f} -6C{-half * 1.3f} {reach * 0.3f} {-half * 0.3f} {reach * 0.7f} 0 {reach}"
            + $"C{half * 0.3f} {reach * 0.7f} {half * 1.3f} {reach * 0.3f} {half * 0.7f} -6Z");
        canvas.Shadow(Tongue(20, 88), 20, 0, 0.9f, Tone.Orange.Light);
        // The tongues go from the largest to the smallest, so that the hot white core ends up on
        // top.
        canvas.Fill(Tongue(20, 88), Tone.Orange.Light, Tone.Red.Main);
        canvas.Fill(Tongue(13, 60), Tone.Yellow.Light, Tone.Yellow.Main);
        canvas.Fill(Tongue(7, 35), SKColors.White);
    });

    /// <summary>Six frames of a spinning coin: from its front (0) to its edge (3) and back.</summary>
    public static IReadOnlyList<Picture> CoinFrames { get; } = [.. Enumerable.Range(0, 6).Select(Turned)];

    /// <summary>The letter Z, which shows that somebody is asleep.</summary>
    public static Picture Snooze { get; } = new("effect/snooze", new(-44, -44, 44, 50), canvas =>
    {
        var z = Shape.Of("M-17 -18H17L-17 18H17");
        // The same line is stroked three times. The white one is 12 wide on a dark one of 24,
        // which leaves an outline of 6, and the lowest one, moved down by 4, gives the letter some
        // depth.
        canvas.Line(z.Moved(0, 4), Tone.Navy.Deep, 26);
        canvas.Line(z, Tone.Navy.Side, 24);
        canvas.Line(z, SKColors.White, Tone.Blue.Light, 12);
    });

    public static Picture Spark(Tone tone) => new($"effect/spark/{tone.Name}", new(-40, -40, 40, 40), canvas =>
    {
        // The glow fades to nothing at its radius of 38, so no edge shows within the bounds of 40.
        canvas.Glow(Shape.Disc(0, 0, 38), default, 38, tone.Light.Fade(0.9f), tone.Light.Fade(0));
        canvas.Fill(Shape.Disc(0, 0, 15), SKColors.White, tone.Light);
    });

    /// <summary>A glint with four points.</summary>
    public static Picture Sparkle(Tone tone) => new($"effect/sparkle/{tone.Name}", new(-60, -60, 60, 60), canvas =>
    {
        canvas.Glow(Shape.Disc(0, 0, 56), default, 56, tone.Light.Fade(0.75f), tone.Light.Fade(0));
        canvas.Fill(Shape.Of("M0 -50Q5 -5 50 0Q5 5 0 50Q-5 5 -50 0Q-5 -5 0 -50Z").Expanded(2), SKColors.White);
    });

    /// <summary>
    /// Repeats strip, curl and dot: the passenger colour at index 4 gets 4 % 3 = 1, a curl. A
    /// colour's shape therefore depends on its place in Tone.Passengers.
    /// </summary>
    static SKPath PaperShape(int number) => (number % 3) switch
    {
        0 => Shape.Box(-13, -7, 26, 14, 2),
        1 => Shape.Of("M-14 4Q-8 -10 0 0T14 -4").Stroked(8),
        _ => Shape.Disc(0, 0, 9),
    };

    /// <summary>
    /// The number becomes part of the picture's name, so each splinter needs a different one.
    /// </summary>
    static Picture Splinter(int number, string outline) => new($"effect/ice-{number}", new(-32, -32, 32, 34), canvas =>
    {
        var ice = Shape.Of(outline).Expanded(2.5f);
        canvas.Fill(ice.Moved(0, 4), new SKColor(0xFF6FB2E2));
        canvas.Fill(ice, SKColors.White, new SKColor(0xFFC8E8FB));
        canvas.Inside(ice, () =>
        {
            // A slanted band of light that is longer than the splinter. The clip cuts it to the
            // ice and also keeps just the inner half of the rim.
            canvas.Fill(Shape.Of("M-30 10L10 -30H22L-20 20Z"), SKColors.White.Fade(0.8f));
            canvas.Line(ice, SKColors.White, new SKColor(0xFF9CCBEB), 5);
        });
    });

    /// <summary>
    /// The name has to differ for each piece. The bounds must hold the shape and its darker
    /// underside, which shows 3 below it.
    /// </summary>
    static Picture Bit(string name, float half, SKPath shape, Tone tone) => new($"effect/{name}", new(-half, -half, half, half), canvas =>
    {
        canvas.Fill(shape.Moved(0, 3), tone.Side);
        canvas.Fill(shape, tone.Light, tone.Main);
        canvas.Inside(shape, () => canvas.Line(shape, SKColors.White.Fade(0.6f), tone.Light.Fade(0.1f), 3));
    });

    static Picture Puff(string name, float half, params (float X, float Y, float Size)[] balls)
        => new($"effect/{name}", new(-half, -half, half, half), canvas =>
        {
            // Merges the balls into one outline, so that shadow, gradient and shade treat the
            // cloud as a whole. The order of the balls doesn't matter.
            var cloud = balls.Aggregate(new SKPath(), (all, ball) => all.Union(Shape.Disc(ball.X, ball.Y, ball.Size)));
            canvas.Shadow(cloud, 12, 2, 0.8f, SKColors.White);
            canvas.Fill(cloud, SKColors.White, new SKColor(0xFFDCE4F6));
            // Removing a copy moved up by 6 leaves a strip along the lower edges. A ball of radius
            // 34 around 0 keeps y = 28 to 34 at its lowest point, which gets the shade.
            canvas.Inside(cloud, () => canvas.Fill(cloud.Without(cloud.Moved(0, -6)), new SKColor(0xFFC2CEEA).Fade(0.7f)));
        });

    /// <summary>
    /// Six frames cover half a turn, after which the coin looks as it did at the start, so frame 0
    /// can follow frame 5.
    /// </summary>
    static Picture Turned(int frame) => new($"effect/coin-{frame}", new(-40, -40, 40, 46), canvas =>
    {
        // The widths are 1, 0.87, 0.5, 0.16, 0.5 and 0.87. In frame 3 the cosine is about 0, and
        // the minimum of 0.16 keeps the coin visible from its edge.
        var width = MathF.Max(0.16f, MathF.Abs(MathF.Cos(MathF.PI * frame / 6)));
        // The 3 isn't scaled with the width, so the rim stays visible when the coin is narrow: the
        // half width goes from 33 in frame 0 to 7.8 in frame 3.
        var edge = Shape.Oval(0, 0, 30 * width + 3, 31);
        canvas.Fill(edge.Moved(0, 4), Tone.Yellow.Deep);
        canvas.Fill(edge, Tone.Yellow.Light, Tone.Yellow.Side);
        canvas.Save();
        // Squeezes the face and the star only, because the edge already contains the width.
        // Restore ends the scaling before the callback returns.
        canvas.Scale(width, 1);
        canvas.Fill(Shape.Disc(0, 0, 24), Tone.Yellow.Main, Tone.Yellow.Light);
        canvas.Fill(Shape.Star(0, 1, 15, 7).Expanded(1.5f), SKColors.White.Fade(0.9f));
        canvas.Restore();
    });
}
