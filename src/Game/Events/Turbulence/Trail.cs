using System.Numerics;
using CoachHop.Art;
using CoachHop.Engine;
using SkiaSharp;

namespace CoachHop.Game.Events;

/// <summary>
/// Draws the road that winds uphill, with one stop at its beginning and one for each win. The first stop is at (0, 0), and Y grows
/// downwards.
/// </summary>
static class Trail
{
    /// <summary>How much higher each stop is than the one before.</summary>
    public const float Rise = 2 * Radius;

    /// <summary>Position of the stones on the way from one stop to the next, from 0 to 1.</summary>
    public const float BumpPosition = 0.4f;

    // This radius makes the distance between two stops a whole number of pixels in the usual windows. Otherwise the joints between the
    // pieces of the road could be seen.
    const float Radius = 304, Straight = 105, Width = 225;
    const float LegLength = 2 * Straight + MathF.PI * Radius;

    static readonly SKColor earth = new(0xFFE9C08A), rut = new(0xFFD3A168), border = new(0xFFB98350);

    /// <summary>The ground behind everything else, with its colours from the last stop down to the first.</summary>
    public static Picture Ground { get; } = new("trail/ground", new(0, 0, 16, 1024), canvas =>
    {
        using var shader = SKShader.CreateLinearGradient(new(0, 0), new(0, 1024),
            [new(0xFFD3E5FA), new(0xFFEFF6FF), new(0xFFF2C57C), new(0xFFF3CF83), new(0xFFF8E6AC), new(0xFFF6E3A6), new(0xFFA9DE7C),
                new(0xFF8FD469)],
            [0, 0.31f, 0.37f, 0.47f, 0.53f, 0.63f, 0.7f, 1], SKShaderTileMode.Clamp);
        using var paint = new SKPaint { Shader = shader };
        canvas.DrawRect(0, 0, 16, 1024, paint);
    });

    /// <summary>
    /// The border of the road from one stop to the next. Index 0: the road leaves the lower stop to the left. Index 1: to the right.
    /// </summary>
    public static IReadOnlyList<Picture> Borders { get; } = [Piece("border", -1, DrawBorder), Piece("border", 1, DrawBorder)];

    /// <summary>
    /// The road from one stop to the next, drawn over <see cref="Borders"/>. Index 0: the road leaves the lower stop to the left. Index 1:
    /// to the right.
    /// </summary>
    public static IReadOnlyList<Picture> Roads { get; } = [Piece("road", -1, DrawRoad), Piece("road", 1, DrawRoad)];

    /// <summary>
    /// The straight road between the edge of the window and the first or last stop. Index 0: at the left edge. Index 1: at the right edge.
    /// The pictures can be stretched to that edge.
    /// </summary>
    public static IReadOnlyList<Picture> Ends { get; } = [.. ((int[])[-1, 1]).Select(side =>
    {
        var end = Piece("end", side, DrawEnd);
        return end with { StretchArea = new(side * 300 - 50, end.Bounds.Top, side * 300 + 50, end.Bounds.Bottom) };
    })];

    /// <summary>Stones that have rolled onto the road.</summary>
    public static Picture Stones { get; } = new("trail/stones", new(-130, -110, 130, 110), canvas =>
    {
        foreach (var (x, y, size) in ((float, float, float)[])
            [(-70, -40, 26), (40, -52, 20), (-16, 6, 34), (74, 22, 28), (-66, 52, 18), (20, 62, 22)])
        {
            canvas.Shadow(Shape.Oval(x, y + size * 0.4f, size, size * 0.6f), 12, 4, 0.45f);
            var stone = Shape.Box(x - size, y - size * 0.8f, size * 2, size * 1.4f, size * 0.6f);
            canvas.Fill(stone.Moved(0, 7), Tone.Grey.Deep);
            canvas.Fill(stone, Tone.Grey.Light, Tone.Grey.Main);
            canvas.Fill(Shape.Oval(x - size * 0.25f, y - size * 0.4f, size * 0.45f, size * 0.2f), SKColors.White.Fade(0.5f));
        }
    });

    /// <summary>The signpost at a stop. It turns green when the stop is reached.</summary>
    public static Picture Sign(int stop, bool isReached) => new($"trail/sign/{stop}/{isReached}", new(-100, -210, 100, 30), canvas =>
    {
        var tone = isReached ? Tone.Green : Tone.Blue;
        canvas.Shadow(Shape.Oval(0, 2, 30, 10), 12, 0, 0.45f);
        canvas.Line(Shape.Of("M0 0V-90"), Tone.Wood.Main, Tone.Wood.Deep, 16);
        new Block(new(-58, -170, 58, -74), 32, 9, tone) { Border = 7, Gloss = 0.7f, Shadow = 0.7f }.Draw(canvas);
        using var number = new TextLayout($"{stop}", TextStyles.On(tone, 76) with { MinSize = null });
        canvas.At(-number.BoxSize.Width / 2, -130 - number.BoxSize.Height / 2, () => number.Draw(canvas));
    });

    /// <summary>The prize at the end of the race.</summary>
    public static Picture Goal { get; } = new("trail/goal", new(-420, -460, 420, 154), canvas =>
    {
        canvas.Glow(Shape.Disc(0, -150, 300), new(0, -150), 300, Tone.Yellow.Light.Fade(0.9f), Tone.Yellow.Light.Fade(0));
        canvas.Shadow(Shape.Oval(0, 20, 300, 44), 36, 0, 0.4f);
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
        {
            canvas.Line(Shape.Of($"M{side * 330} 30V-330"), Tone.Wood.Main, Tone.Wood.Deep, 22);
            canvas.Fill(Shape.Disc(side * 330, -344, 22), Tone.Yellow.Light, Tone.Yellow.Side);
        }
        canvas.Line(Shape.Of("M-330 -320Q0 -180 330 -320"), SKColors.White, 7);
        for (var i = 0; i < 9; i++)
        {
            var part = (i + 0.5f) / 9;
            var x = -330 + 660 * part;
            var y = -320 + 280 * part * (1 - part);
            var tone = Tone.Passengers[i % 7];
            canvas.Fill(Shape.Of($"M{x - 30} {y}H{x + 30}L{x} {y + 62}Z").Expanded(4), tone.Light, tone.Main);
        }
        foreach (var (x, y, size) in ((float, float, float)[])[(-170, -40, 210), (170, -40, 210), (0, -14, 230)])
            canvas.At(x, y, () => Icons.Of(Icon.Coins, size).Draw(canvas));
        canvas.At(0, -120, () => Icons.Of(Icon.OpenChest, 280).Draw(canvas));
    });

    /// <summary>
    /// Returns the plants beside the road at a stop. The positions fit a stop that the road leaves to the right. For other stops, X has to
    /// be mirrored. The higher the stop, the later the season in which the plants are shown.
    /// </summary>
    public static IReadOnlyList<(Picture Picture, float X, float Y, float Size)> PropsOf(int stop)
    {
        var season = (stop / 2) switch { 0 => Season.Usual, 1 => Season.Summer, 2 => Season.Autumn, _ => Season.Winter };
        return
        [
            (Town.Tree(stop + 1, season), -470, -455, 0.62f), (Town.Bush(stop, season), -240, -400, 0.5f),
            (Town.Tree(stop, season), -400, -245, 0.7f), (Town.Bush(stop + 1, season), -520, -150, 0.5f),
            // These plants are farther away from the road and fill wide windows.
            .. Enumerable.Range(0, 60).Select(i => (i % 3 == 0 ? Town.Bush(i, season) : Town.Tree(i, season),
                (i % 2 == 0 ? 1 : -1) * (650 + i / 2 * 190 + i * 53 % 90), -120f - i * 167 % 460, 0.6f + i % 3 * 0.12f)),
        ];
    }

    /// <summary>Returns the point of the road after this many stops, and the direction in which the road leads there.</summary>
    public static (Vector2 At, Vector2 Heading) At(float stops)
    {
        var leg = Math.Clamp(MathF.Floor(stops), 0, Turbulence.Goal);
        var side = leg % 2 == 0 ? 1 : -1;
        var distance = (stops - leg) * LegLength;
        // Before the first stop and after the last one, the road is straight.
        if (distance < Straight || leg == Turbulence.Goal)
            return (new(side * distance, -leg * Rise), new(side, 0));
        if (distance > LegLength - Straight)
            return (new(side * (LegLength - distance), -(leg + 1) * Rise), new(-side, 0));
        var (sin, cos) = MathF.SinCos((distance - Straight) / Radius);
        return (new(side * (Straight + Radius * sin), -leg * Rise - Radius + Radius * cos), new(side * cos, -sin));
    }

    public static float DistanceInStops(float distance) => distance / LegLength;

    /// <summary>Returns where a rider lands who is thrown off after this stop. Each number gives a different spot.</summary>
    public static Vector2 Landing(int stop, int number)
    {
        var side = stop % 2 == 0 ? 1 : -1;
        var (sin, cos) = MathF.SinCos(number * 2.4f);
        var far = 34 + number * 24;
        return new(side * (Straight - 10) + far * cos, -stop * Rise - Radius + far * 0.8f * sin);
    }

    static Picture Piece(string name, int side, Action<SKCanvas> draw, float reach = 570)
    {
        SKRect bounds = new(side < 0 ? -reach : -20, -760, side < 0 ? 20 : reach, 160);
        return new($"trail/{name}/{side}", bounds, canvas =>
        {
            canvas.Save();
            canvas.Scale(side, 1);
            // Two pieces of the road meet at X = 0. Each reaches a little beyond that joint, as otherwise the ground would shine through.
            canvas.ClipRect(new(-6, bounds.Top, reach, bounds.Bottom));
            draw(canvas);
            canvas.Restore();
        });
    }

    static SKPath Line(float inwards = 0)
    {
        var radius = Radius - inwards;
        var y = -inwards;
        return Shape.Of($"M-200 {y}H{Straight}A{radius} {radius} 0 0 0 {Straight} {y - 2 * radius}H-200");
    }

    /// <summary>
    /// Draws the shadow of a piece of the road. The shadow ends where the next piece begins, because two shadows on top of each other would
    /// be darker.
    /// </summary>
    static void DrawShade(SKCanvas canvas, SKPath line)
    {
        canvas.Save();
        canvas.ClipRect(new(0, -2000, 3000, 2000));
        canvas.Shadow(line.Stroked(Width + 20), 20, 12, 0.25f);
        canvas.Restore();
    }

    static void DrawBorder(SKCanvas canvas)
    {
        DrawShade(canvas, Line());
        canvas.Line(Line(), border, Width + 26);
    }

    static void DrawEnd(SKCanvas canvas)
    {
        var line = Shape.Of("M-200 0H2800");
        DrawShade(canvas, line);
        canvas.Line(line, border, Width + 26);
        canvas.Line(line, earth, Width);
        foreach (var y in (ReadOnlySpan<int>)[-52, 52])
            canvas.Line(line.Moved(0, y), rut, 20);
    }

    static void DrawRoad(SKCanvas canvas)
    {
        canvas.Line(Line(), earth, Width);
        foreach (var inwards in (ReadOnlySpan<int>)[-52, 52])
            canvas.Line(Line(inwards), rut, 20);
        for (var i = 0; i < 22; i++)
        {
            var (sin, cos) = MathF.SinCos(i * MathF.PI / 21);
            var radius = Radius + (i % 2 == 0 ? 1 : -1) * (84 + i * 37 % 20);
            var pebble = Shape.Oval(Straight + radius * sin, -Radius + radius * cos, 8 + i * 5 % 8, 6 + i * 3 % 5);
            canvas.Fill(pebble, SKColors.White.Fade(0.45f));
        }
    }
}
