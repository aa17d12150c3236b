using CoachHop.Engine;
using SkiaSharp;

namespace CoachHop.Art;

/// <summary>
/// Vehicles as they stand at the kerb, seen from the side with their door towards the viewer. They head to the right. Their origin is on
/// the ground below their middle.
/// </summary>
public static partial class Coaches
{
    /// <summary>Approximate size of a vehicle's body, seen from the side.</summary>
    public const float Width = 900, Height = 460;

    /// <summary>Horizontal positions of an ordinary coach's wheels, from its middle.</summary>
    public static readonly float[] Axles = [-262, 268];

    const float Floor = -64, Roof = -430, Left = -440, Right = 440;

    /// <summary>The body of an ordinary coach, with its driver and two passengers.</summary>
    public static Picture Body(Tone tone, string sign) => Body(tone, sign, null);

    /// <summary>A coach with a happy passenger at every window.</summary>
    /// <param name="clothes">The colours of the passengers' clothes, which are repeated if there are more passengers than colours.</param>
    public static Coach Full(Tone tone, string sign, IReadOnlyList<Tone> clothes) => new(Body(tone, sign, clothes), Axles);

    static Picture Body(Tone tone, string sign, IReadOnlyList<Tone>? clothes)
    {
        var riders = clothes == null ? "" : $"/{clothes[0].Name}{clothes.Count}";
        return Piece(tone, sign + riders, canvas =>
        {
            Shadow.Draw(canvas);
            DrawBody(canvas, tone, sign, clothes);
        });
    }

    public static Picture Shadow { get; } = new("coach-shadow", new(-590, -70, 590, 110),
        canvas => canvas.Shadow(Shape.Oval(0, 8, 470, 26), 34, 0, 0.5f));

    /// <summary>
    /// The part of a coach between two horizontal positions, without its shadow, for a scene in which the coach comes apart.
    /// </summary>
    public static Picture Part(Tone tone, float from, float to) => Piece(tone, $"part/{from}/{to}", canvas =>
    {
        canvas.Save();
        canvas.ClipRect(new(from, -610, to, 110));
        DrawBody(canvas, tone, "", null);
        canvas.Restore();
    });

    static void DrawBody(SKCanvas canvas, Tone tone, string sign, IReadOnlyList<Tone>? clothes)
    {
        var body = Shape.Of($"M{Left} {Floor}V-330Q{Left} {Roof} -340 {Roof}H330Q410 {Roof} 424 -330L{Right} -190V{Floor}Z").Expanded(6);
        DrawLuggage(canvas, tone);
        canvas.Fill(Shape.Box(Left - 8, Floor - 46, Right - Left + 24, 60, 22), Tone.Navy.Side, Tone.Navy.Deep);
        canvas.Fill(body, tone.Light, tone.Main, 0, 0.42f);
        canvas.Inside(body, () =>
        {
            canvas.Fill(Shape.Box(Left - 20, -150, 920, 100, 0), tone.Main, tone.Side, 0, 0.9f);
            canvas.Fill(Shape.Box(Left - 20, -196, 920, 26, 0), SKColors.White.Fade(0.92f));
            canvas.Fill(Shape.Box(Left - 20, -166, 920, 9, 0), SKColors.White.Fade(0.92f));
            canvas.Line(body, SKColors.White.Fade(0.75f), tone.Side.Fade(0.2f), 12);
        });
        DrawWindows(canvas, tone, clothes);
        DrawDoor(canvas, tone);
        DrawNose(canvas, tone);
        DrawArches(canvas, Axles, 1, tone);
        DrawSign(canvas, sign);
    }

    /// <summary>A wheel, drawn around its middle so that it can turn.</summary>
    public static Picture Wheel { get; } = new("coach-wheel", new(-66, -66, 66, 66), canvas =>
    {
        canvas.Fill(Shape.Disc(0, 0, 62), new SKColor(0xFF3A4270), new SKColor(0xFF1A2048));
        canvas.Fill(Shape.Disc(0, 0, 36), SKColors.White, new SKColor(0xFFB9C3DE));
        canvas.Fill(Shape.Disc(0, 0, 24), new SKColor(0xFF9AA6C8), new SKColor(0xFFDCE3F4));
        for (var i = 0; i < 5; i++)
        {
            var (sin, cos) = MathF.SinCos(MathF.Tau * i / 5);
            canvas.Fill(Shape.Disc(sin * 15, cos * 15, 4.5f), Tone.Navy.Main);
        }
    });

    public static Picture Puff { get; } = new("puff", new(-40, -40, 40, 40),
        canvas => canvas.Glow(Shape.Disc(0, 0, 38), default, 38, SKColors.White.Fade(0.9f), SKColors.White.Fade(0)));

    static Picture Piece(Tone tone, string sign, Action<SKCanvas> draw) => new($"coach/{tone.Name}/{sign}", new(-590, -610, 610, 110), draw);

    /// <summary>Draws the passengers' luggage, which is tied to the roof.</summary>
    static void DrawLuggage(SKCanvas canvas, Tone tone)
    {
        new Block(SKRect.Create(-355, Roof - 32, 210, 60), 20, 0, Tone.Cream) { Shadow = 0, Gloss = 0.6f }.Draw(canvas);
        new Block(SKRect.Create(-55, Roof - 32, 150, 60), 20, 0, tone) { Shadow = 0, Gloss = 0.6f }.Draw(canvas);
        new Block(SKRect.Create(140, Roof - 58, 110, 80), 18, 0, Tone.Red) { Shadow = 0, Gloss = 0.5f }.Draw(canvas);
        new Block(SKRect.Create(224, Roof - 40, 90, 60), 16, 0, Tone.Yellow) { Shadow = 0, Gloss = 0.5f }.Draw(canvas);
        canvas.Line(Shape.Of($"M126 {Roof - 8}H330"), Tone.Grey.Light, Tone.Grey.Side, 8);
    }

    static void DrawWindows(SKCanvas canvas, Tone tone, IReadOnlyList<Tone>? clothes)
    {
        var mood = clothes == null ? Mood.Calm : Mood.Joy;
        for (var i = 0; i < 4; i++)
        {
            var x = -412 + i * 142;
            DrawWindow(canvas, Shape.Box(x, -376, 126, 142, 26), tone, RiderAt(i, tone, clothes), x + 63, mood: mood);
        }
        DrawWindow(canvas, Shape.Of("M306 -364H346Q376 -364 384 -330L408 -226Q410 -214 396 -214H318Q306 -214 306 -228Z").Expanded(8), tone,
            (Look.Driver, Tone.Blue, 1), 336);
    }

    static (Look, Tone, int)? RiderAt(int window, Tone tone, IReadOnlyList<Tone>? clothes)
    {
        if (clothes != null)
            return (Look.Of(window * 3 + 1), clothes[window % clothes.Count], 2);
        return window switch
        {
            0 => (Look.Of(tone.Name.Length), Tone.Yellow, 1),
            2 => (Look.Of(tone.Name.Length + 3), Tone.Pink, 2),
            _ => null,
        };
    }

    static void DrawNose(SKCanvas canvas, Tone tone)
    {
        canvas.Fill(Shape.Box(410, -158, 44, 46, 20), Tone.Yellow.Light, Tone.Yellow.Main);
        canvas.Fill(Shape.Box(418, -152, 22, 16, 8), SKColors.White.Fade(0.9f));
        canvas.Fill(Shape.Box(-454, -158, 24, 54, 11), Tone.Red.Light, Tone.Red.Main);
        canvas.Fill(Shape.Box(388, -92, 76, 30, 14), Tone.Grey.Light, Tone.Grey.Side);
        canvas.Fill(Shape.Box(-466, -92, 62, 30, 14), Tone.Grey.Light, Tone.Grey.Side);
        canvas.Line(Shape.Of("M420 -322Q462 -330 466 -296"), Tone.Navy.Side, 9);
        new Block(SKRect.Create(448, -304, 34, 70), 14, 0, tone) { Shadow = 0, Gloss = 0.5f }.Draw(canvas);
    }
}
