using CoachHop.Engine;
using SkiaSharp;

namespace CoachHop.Art;

/// <summary>
/// Drawings of a canal lock at the harbour, seen from above: the sea, a wall with a gate, and in front of it the dry floor of the lock
/// between two quays. Most positions are measured from the middle of the window's upper edge.
/// </summary>
public static partial class Harbour
{
    /// <summary>
    /// Distance from the window's upper edge to the lower edge of the sea (`SeaEnd`), the parapet (`ParapetEnd`) or the wall (`WallEnd`).
    /// </summary>
    public const float SeaEnd = 342, ParapetEnd = 394, WallEnd = 574;

    /// <summary>Half the width of the canal lock.</summary>
    public const float HalfWidth = 488;

    /// <summary>
    /// Distance from the middle of the canal lock to the outer edge of a quay (`QuayEnd`) or of the promenade behind it (`PromenadeEnd`).
    /// </summary>
    public const float QuayEnd = 540, PromenadeEnd = 1075;

    static readonly SKColor joint = new(0xFF7583C6), stone = new(0xFFCFA878), foam = new(0xFFF4FCFF);

    /// <summary>The sea and the wall that holds it back, between two horizontal positions.</summary>
    public static Picture Wall(float left, float right)
        => new($"harbour/wall/{left:0}/{right:0}", new(left, 0, right, WallEnd + 30), canvas =>
    {
        var width = right - left;
        canvas.Fill(Shape.Box(left, -2, width, SeaEnd + 4, 0), new SKColor(0xFF3FA9E8), new SKColor(0xFF63C8F2));
        canvas.Fill(Shape.Box(left, WallEnd - 4, width, 34, 0), Ink.Shade.Fade(0.35f), Ink.Shade.Fade(0));
        canvas.Fill(Shape.Box(left, ParapetEnd, width, WallEnd - ParapetEnd, 0), new SKColor(0xFFF4DFBC), stone);
        DrawBricks(canvas, left, right);
        canvas.Fill(Shape.Box(left, ParapetEnd + 110, width, WallEnd - ParapetEnd - 110, 0),
            new SKColor(0x005E7A6A), new SKColor(0x905E7A6A));
        canvas.Fill(Shape.Box(left, ParapetEnd, width, 14, 0), Ink.Shade.Fade(0.28f), Ink.Shade.Fade(0));

        // The striped cloth on the parapet, on which spectators lean.
        canvas.Fill(Shape.Box(left, SeaEnd + 20, width, ParapetEnd - SeaEnd - 20, 0), SKColors.White, new SKColor(0xFFE3EAFB));
        for (var x = MathF.Floor(left / 74) * 74; x < right; x += 74)
            canvas.Fill(Shape.Box(x, SeaEnd + 20, 37, ParapetEnd - SeaEnd - 20, 0), Tone.Blue.Light, new SKColor(0xFF4AAEFA));
        canvas.Fill(Shape.Box(left, SeaEnd - 6, width, 28, 0), SKColors.White, new SKColor(0xFFDCE5F8));
        canvas.Fill(Shape.Box(left, SeaEnd + 20, width, 6, 0), Ink.Shade.Fade(0.2f), Ink.Shade.Fade(0));
        DrawBunting(canvas, left, right);
    });

    /// <summary>The floor of the canal lock from the wall to the window's lower edge, and the quays beside it.</summary>
    public static Picture Basin(float height)
        => new($"harbour/basin/{height:0}", new(-QuayEnd - 30, WallEnd, QuayEnd + 30, height), canvas =>
    {
        DrawFloor(canvas, SKRect.Create(-HalfWidth, WallEnd, HalfWidth * 2, height - WallEnd));
        (float, float, float)[] puddles =
            [(-400, 690, 108), (440, 640, 74), (-250, height - 270, 120), (430, height - 310, 90), (-470, height - 430, 60)];
        foreach (var (x, y, size) in puddles)
        {
            canvas.Fill(Shape.Oval(x, y, size, size * 0.25f), new SKColor(0x8C74BDF0));
            canvas.Line(Shape.Of($"M{x - size * 0.5f} {y - 3}Q{x - size * 0.1f} {y - 10} {x + size * 0.3f} {y - 4}"),
                SKColors.White.Fade(0.55f), 4);
        }
        canvas.Fill(Shape.Box(-HalfWidth, WallEnd, HalfWidth * 2, 46, 0), Ink.Shade.Fade(0.38f), Ink.Shade.Fade(0));
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
        {
            canvas.Save();
            canvas.Scale(side, 1);
            canvas.Fill(Shape.Box(HalfWidth - 34, WallEnd, 34, height - WallEnd, 0), Ink.Shade.Fade(0.12f));
            canvas.Fill(Shape.Box(HalfWidth, WallEnd, 16, height - WallEnd, 0), stone, new SKColor(0xFFBF9563));
            canvas.Fill(Shape.Box(HalfWidth + 14, WallEnd, QuayEnd - HalfWidth + 16, height - WallEnd, 0), new SKColor(0xFFFFF2DA));
            canvas.Line(Shape.Of($"M{HalfWidth + 17} {WallEnd}V{height}"), SKColors.White, 5);
            for (var y = WallEnd + 70; y < height; y += 120)
                canvas.Line(Shape.Of($"M{HalfWidth + 18} {y}H{QuayEnd + 30}"), new SKColor(0xFFEBD3A9), 4);
            canvas.Restore();
            for (var y = WallEnd + 120; y < height; y += 400)
                canvas.At(side * (QuayEnd - 18), y, () => DrawBollard(canvas));
        }
    });

    /// <summary>The floor of the canal lock with nothing on it, as a background of the given size.</summary>
    public static Picture Floor(float width, float height) => new(
        $"harbour/floor/{width:0}/{height:0}", new(-width / 2, -height / 2, width / 2, height / 2),
        canvas => DrawFloor(canvas, new(-width / 2, -height / 2, width / 2, height / 2)));

    static void DrawFloor(SKCanvas canvas, SKRect area)
    {
        canvas.Fill(Shape.Box(area, 0), new SKColor(0xFF8794D2), new SKColor(0xFF98A5DE));
        var isShifted = false;
        for (var y = area.Top + 40; y < area.Bottom; y += 222)
        {
            canvas.Line(Shape.Of($"M{area.Left} {y}H{area.Right}"), joint.Fade(0.7f), 5);
            for (var x = area.Left + (isShifted ? 110 : 270); x < area.Right; x += 320)
                canvas.Line(Shape.Of($"M{x} {y}V{y + 222}"), joint.Fade(0.7f), 5);
            isShifted = !isShifted;
        }
    }

    static void DrawBollard(SKCanvas canvas)
    {
        canvas.Shadow(Shape.Oval(0, 6, 13, 9), 8, 3, 0.4f);
        canvas.Fill(Shape.Box(-12, -14, 24, 28, 11), Tone.Navy.Light, Tone.Navy.Deep);
        canvas.Line(Shape.Of("M-11 -1Q0 5 11 -1M-11 6Q0 12 11 6"), Tone.Cream.Main, 3.5f);
    }

    static void DrawBricks(SKCanvas canvas, float left, float right)
    {
        var line = new SKColor(0xFFDDBE8D);
        var shift = 0;
        for (var y = ParapetEnd; y < WallEnd; y += 45)
        {
            canvas.Line(Shape.Of($"M{left} {y}H{right}"), line, 4);
            for (var x = MathF.Floor(left / 150) * 150 + shift; x < right; x += 150)
                canvas.Line(Shape.Of($"M{x} {y}v45"), line, 4);
            shift = 75 - shift;
        }
    }

    static void DrawBunting(SKCanvas canvas, float left, float right)
    {
        Tone[] tones = [Tone.Blue, Tone.Pink, Tone.Green, Tone.Yellow, Tone.Red, Tone.Orange];
        const float apart = 56;
        for (var i = (int)MathF.Floor(left / apart) - 1; i * apart < right + apart; i++)
        {
            var x = i * apart + 28;
            var y = ParapetEnd + 6 + 9 * MathF.Abs(MathF.Sin(i * 0.8f));
            var tone = tones[((i % 6) + 6) % 6];
            var flag = Shape.Of($"M{x - 22} {y}H{x + 22}L{x} {y + 44}Z").Expanded(1.5f);
            canvas.Fill(flag.Moved(5, 9), Ink.Shade.Fade(0.18f));
            canvas.Fill(flag, tone.Light, tone.Main);
        }
    }
}
