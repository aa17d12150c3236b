using CoachHop.Engine;
using SkiaSharp;

namespace CoachHop.Art;

/// <summary>
/// Canoes seen from above with their bows up, drawn around the middle of the hull. The waves that they make are separate pictures.
/// </summary>
public static class Canoes
{
    public const float HalfLength = 150, HalfWidth = 44, PersonScale = 0.62f;

    /// <summary>
    /// Positions of the two people in a canoe, measured from the middle of the hull towards the stern. The one at the bow comes first.
    /// </summary>
    public static readonly float[] BenchPositions = [-34, 56];

    static readonly SKColor foam = new(0xFFF4FCFF);

    public static Picture Hull(Tone tone) => new($"canoe/{tone.Name}", new(-100, -190, 100, 210), canvas =>
    {
        var hull = Shape.Of($"M0 {-HalfLength}C26 -118 {HalfWidth} -62 {HalfWidth} 4C{HalfWidth} 66 28 118 0 146"
            + $"C-28 118 {-HalfWidth} 66 {-HalfWidth} 4C{-HalfWidth} -62 -26 -118 0 {-HalfLength}Z");
        canvas.Shadow(hull, 20, 18, 0.4f);
        canvas.Fill(hull.Moved(0, 16).Union(hull.Moved(0, 8)), tone.Side, tone.Deep, 0.2f, 0.9f);
        canvas.Fill(hull, Ink.Mix(tone.Light, tone.Main, 0.2f), tone.Main, 0, 0.7f);
        canvas.Inside(hull, () =>
        {
            foreach (var y in (ReadOnlySpan<float>)[-96, 100])
                canvas.Line(Shape.Of($"M-60 {y + 14}Q0 {y - 14} 60 {y + 14}"), SKColors.White.Fade(0.9f), 11);
            canvas.Line(hull, SKColors.White.Fade(0.85f), tone.Light.Fade(0.3f), 9);
        });

        var inside = Shape.Of("M0 -86C20 -66 29 -30 29 4C29 44 20 76 0 94C-20 76 -29 44 -29 4C-29 -30 -20 -66 0 -86Z");
        canvas.Fill(inside.Expanded(5), tone.Side, tone.Main);
        canvas.Fill(inside, Tone.Wood.Deep, Tone.Wood.Main);
        canvas.Inside(inside, () =>
        {
            for (var y = -70; y < 90; y += 17)
                canvas.Line(Shape.Of($"M-30 {y}Q0 {y + 8} 30 {y}"), Tone.Wood.Deep.Fade(0.55f), 4);
            canvas.Line(inside, Ink.Shade.Fade(0.55f), SKColors.Transparent, 14);
        });
    });

    /// <summary>A member of the crew, who looks ahead (0), to the right (1), back at the viewer (2) or to the left (3).</summary>
    public static Picture CrewMember(Look look, Tone tone, int facing, bool cheers = false) =>
        People.Of(look, tone, facing, cheers ? Pose.Cheer : Pose.Sit);

    /// <summary>A paddle with its blade to the right, drawn around the hand at its other end.</summary>
    public static Picture Paddle { get; } = new("canoe/paddle", new(-30, -30, 112, 34), canvas =>
    {
        canvas.Line(Shape.Of("M-16 4H60"), Ink.Shade.Fade(0.3f), 9);
        canvas.Line(Shape.Of("M-18 0H62"), Tone.Wood.Light, Tone.Wood.Side, 9);
        var blade = Shape.Box(54, -14, 46, 28, 13);
        canvas.Fill(blade.Moved(0, 4), Tone.Yellow.Deep);
        canvas.Fill(blade, Tone.Yellow.Light, Tone.Yellow.Main);
        canvas.Line(Shape.Of("M60 0H92"), SKColors.White.Fade(0.7f), 4);
    });

    /// <summary>The water that a bow pushes aside.</summary>
    public static Picture BowWave { get; } = new("canoe/bow-wave", new(-100, -190, 100, 90), canvas =>
    {
        var wave = Shape.Of("M0 -176C30 -148 56 -96 74 -20C80 10 84 40 92 74C70 44 62 8 50 -36C40 -80 22 -124 0 -146"
            + "C-22 -124 -40 -80 -50 -36C-62 8 -70 44 -92 74C-84 40 -80 10 -74 -20C-56 -96 -30 -148 0 -176Z");
        canvas.Fill(wave, foam, foam.Fade(0.15f), 0.1f, 1);
    });

    /// <summary>The trail behind a canoe that is moving, from its stern down.</summary>
    public static Picture Wake { get; } = new("canoe/wake", new(-100, 80, 100, 460), canvas =>
    {
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
            canvas.Fill(Shape.Of($"M{side * 40} 60C{side * 56} 150 {side * 74} 260 {side * 96} 440C{side * 70} 320 {side * 46} 200 {side * 26} 96Z"),
                foam.Fade(0.7f), foam.Fade(0));
        canvas.Fill(Shape.Of("M0 120C26 160 30 250 18 400C8 430 -8 430 -18 400C-30 250 -26 160 0 120Z"), foam.Fade(0.75f), foam.Fade(0));
        for (var i = 0; i < 14; i++)
            canvas.Fill(Shape.Disc(i * 37 % 46 - 23, 140 + i * 20, 8 - i * 0.4f), SKColors.White.Fade(0.8f - i * 0.055f));
    });

    /// <summary>The splash where a paddle dips into the water.</summary>
    public static Picture Splash { get; } = new("canoe/splash", new(-40, -40, 40, 40), canvas =>
    {
        canvas.Line(Shape.Disc(0, 0, 24), SKColors.White.Fade(0.8f), 6);
        for (var i = 0; i < 6; i++)
        {
            var (sin, cos) = MathF.SinCos(i * MathF.Tau / 6);
            canvas.Fill(Shape.Disc(sin * 30, cos * 30, i % 2 == 0 ? 6 : 4), SKColors.White);
        }
    });

    /// <summary>The label below the stern of the player's own canoe.</summary>
    public static Picture YouLabel { get; } = new("canoe/you", new(-110, -60, 110, 90), canvas =>
    {
        canvas.Fill(Shape.Of("M-20 -22L0 -44L20 -22Z").Expanded(4), Tone.Green.Side);
        new Block(new(-66, -22, 66, 42), 32, 8, Tone.Green) { Border = 6, Gloss = 0.5f }.Draw(canvas);
        using var word = new TextLayout("You", TextStyles.On(Tone.Green, 46));
        canvas.At(-word.BoxSize.Width / 2, 2 - word.BoxSize.Height / 2, () => word.Draw(canvas));
    });

    public static Picture Cloud { get; } = new("canoe/cloud", new(-130, -90, 130, 70), canvas =>
    {
        var cloud = Shape.Disc(-50, 0, 36).Union(Shape.Disc(0, -20, 48)).Union(Shape.Disc(52, -2, 38))
            .Union(Shape.Box(-84, -4, 172, 42, 21));
        canvas.Shadow(cloud, 16, 8, 0.3f);
        canvas.Fill(cloud, new SKColor(0xFFDDE5F5), new SKColor(0xFF97A6CC));
        canvas.Inside(cloud, () => canvas.Line(cloud, SKColors.White.Fade(0.8f), new SKColor(0xFF7D8DB8).Fade(0.6f), 8));
    });

    public static Picture Raindrop { get; } = new("canoe/drop", new(-12, -20, 12, 20), canvas =>
        canvas.Line(Shape.Of("M2 -10L-2 8"), SKColors.White, new SKColor(0xFFB9DEFA), 8));

    /// <summary>A bright strip over the player's own lane on the river.</summary>
    public static Picture LaneLight { get; } = new("canoe/lane", new(-64, -64, 64, 64), canvas =>
    {
        canvas.Fill(Shape.Box(-64, -64, 128, 128, 0), SKColors.White.Fade(0.16f));
        foreach (var x in (ReadOnlySpan<float>)[-64, 56])
            canvas.Fill(Shape.Box(x, -64, 8, 128, 0), SKColors.White.Fade(0.3f));
    }) { StretchArea = new(-40, -40, 40, 40) };

    public static Picture Buoy(int number, Tone tone) => new($"canoe/buoy/{number}/{tone.Name}", new(-60, -70, 60, 60), canvas =>
    {
        canvas.Fill(Shape.Oval(0, 20, 46, 20), foam.Fade(0.6f));
        canvas.Fill(Shape.Oval(0, 14, 36, 20), tone.Deep);
        var ball = Shape.Disc(0, -6, 36);
        canvas.Fill(ball, tone.Light, tone.Main);
        canvas.Inside(ball, () =>
        {
            canvas.Fill(Shape.Oval(-10, -26, 16, 8), SKColors.White.Fade(0.6f));
            canvas.Line(ball, SKColors.White.Fade(0.7f), tone.Side, 8);
        });
        Numbers.Of(number, 38, tone.Deep).Draw(canvas);
    });
}
