using CoachHop.Engine;
using SkiaSharp;

namespace CoachHop.Art;

// The gate of the canal lock with its bolts, and the pipes whose water opens the bolts.
public static partial class Harbour
{
    public const float GateHalfWidth = 220, TowerWidth = 80;

    /// <summary>Vertical positions of the gate's bolts, from the lowest up. Each stage of the pipe game opens the next bolt.</summary>
    public static readonly float[] BoltPositions = [WallEnd - 32, WallEnd - 90, WallEnd - 148];

    /// <summary>How far a bolt slides to the side when it opens.</summary>
    public const float BoltTravel = 118;

    /// <summary>Vertical position of the upper end of the glass pipe between the pipe game's board and the gate.</summary>
    public const float MiddlePipeTop = 594;

    public const float MiddlePipeHalfWidth = 50;

    static readonly SKColor[] metal = [new(0xFFC9D2E8), SKColors.White, new(0xFFE7ECF8), new(0xFFB3BEDA), new(0xFF8793B8)];

    /// <summary>One half of the gate, from the middle to the tower beside it.</summary>
    public static Picture GateLeaf(bool isLeft)
        => new($"harbour/wing/{isLeft}", new(-GateHalfWidth - 4, SeaEnd - 8, GateHalfWidth + 4, WallEnd + 2), canvas =>
    {
        canvas.Scale(isLeft ? -1 : 1, 1);
        canvas.Save();
        canvas.ClipRect(new(0, SeaEnd - 8, GateHalfWidth + 4, WallEnd + 2));
        DrawPlanks(canvas, new(0, SeaEnd + 30, GateHalfWidth + 4, WallEnd), 42);
        canvas.Fill(Shape.Box(0, WallEnd - 40, GateHalfWidth + 4, 40, 0), Tone.Teal.Deep.Fade(0), Tone.Teal.Deep.Fade(0.5f));
        DrawStripes(canvas, new(1, SeaEnd + 2, GateHalfWidth + 4, SeaEnd + 34));
        canvas.Line(Shape.Of($"M0 {SeaEnd}V{WallEnd}"), Tone.Teal.Deep, 5);
        canvas.Line(Shape.Of($"M5 {SeaEnd + 40}V{WallEnd}"), SKColors.White.Fade(0.5f), 2);
        canvas.Restore();
    });

    /// <summary>A bracket that holds a bolt. Each half of the gate has one for each bolt.</summary>
    public static Picture Bracket { get; } = new("harbour/bracket", new(-52, -48, 52, 62), canvas =>
        new Block(new(-24, -20, 24, 25), 9, 7, Tone.Navy) { Gloss = 0.5f, Rim = 2, Shadow = 0.5f }.Draw(canvas));

    /// <summary>The part of a bracket that is in front of the bolt.</summary>
    public static Picture Strap { get; } = new("harbour/strap", new(-24, -34, 24, 40), canvas =>
    {
        var strap = Shape.Box(-14, -24, 28, 50, 8);
        canvas.Shadow(strap, 8, 4, 0.4f);
        canvas.Fill(strap, Tone.Navy.Light, Tone.Navy.Main, 0, 0.6f);
        canvas.Fill(Shape.Box(-8, -19, 16, 6, 3), SKColors.White.Fade(0.45f));
    });

    /// <summary>A bolt of the gate, drawn around the ball at one of its ends.</summary>
    public static Picture Bolt(bool isDrawn, bool toLeft)
        => new($"harbour/bolt/{isDrawn}/{toLeft}", new(toLeft ? -220 : -40, -36, toLeft ? 40 : 220, 46), canvas =>
    {
        canvas.Scale(toLeft ? -1 : 1, 1);
        var bar = Shape.Box(4, -17, 192, 34, 16);
        canvas.Shadow(bar, 12, 7, 0.4f);
        canvas.Fill(bar, SKColors.White, new SKColor(0xFF9AA6C8));
        canvas.Fill(Shape.Box(26, -11, 156, 8, 4), SKColors.White.Fade(0.9f));
        canvas.Line(bar, new SKColor(0xFF6C79A4).Fade(0.7f), 2.5f);
        var tone = isDrawn ? Tone.Green : Tone.Orange;
        canvas.Fill(Shape.Disc(0, 4, 21), tone.Deep);
        canvas.Fill(Shape.Disc(0, 0, 21), tone.Light, tone.Main);
        canvas.Fill(Shape.Oval(-6, -10, 8, 5), SKColors.White.Fade(0.75f));
    });

    /// <summary>A tower beside the gate. A glass tube on its front shows how far the water has risen.</summary>
    public static Picture GateTower(int side) => new($"harbour/tower/{side}", new(-80, 230, 80, WallEnd + 40), canvas =>
    {
        var body = Shape.Box(-TowerWidth / 2, 300, TowerWidth, WallEnd + 10 - 300, 10);
        canvas.Shadow(body, 24, 6, 0.4f);
        canvas.Fill(body, new SKColor(0xFFFBE9CB), new SKColor(0xFFE2C190));
        canvas.Inside(body, () => canvas.Line(body, SKColors.White.Fade(0.8f), stone.Fade(0.4f), 8));
        canvas.Fill(Shape.Oval(0, 388, 24, 12), Ink.Shade.Fade(0.35f));
        canvas.Fill(Shape.Box(-TowerWidth / 2, 276, TowerWidth, 60, 26), SKColors.White, new SKColor(0xFFE6ECFA));
        new Block(new(-50, 316, 50, 360), 16, 14, Tone.Navy) { Gloss = 0.8f, Shadow = 0.7f }.Draw(canvas);
        var glass = Shape.Box(-17, 392, 34, WallEnd + 6 - 392, 4);
        canvas.Fill(glass, new SKColor(0xFFE8EEFC));
        canvas.Inside(glass, () =>
        {
            canvas.Line(glass, new SKColor(0xFF8E9CCB), 12);
            canvas.Line(Shape.Of($"M-7 392V{WallEnd}"), SKColors.White, 7);
        });
    });

    /// <summary>The water in the glass tube of a tower, when the tube is full.</summary>
    public static Picture TowerWater { get; } = new("harbour/tower-water", new(-11, 396, 11, WallEnd), canvas =>
    {
        canvas.Fill(Shape.Box(-11, 396, 22, WallEnd - 396, 0), new SKColor(0xFF8BE9FF), new SKColor(0xFF34B9F4));
        canvas.Fill(Shape.Box(-7, 396, 5, WallEnd - 396, 0), SKColors.White.Fade(0.65f));
    });

    /// <summary>A clamp around the glass tube of a tower. Its lamp shows whether the bolt at the same height is open.</summary>
    public static Picture Lamp(bool isDrawn) => new($"harbour/lamp/{isDrawn}", new(-36, -24, 36, 30), canvas =>
    {
        var clamp = Shape.Box(-25, -13, 50, 26, 7);
        canvas.Shadow(clamp, 6, 4, 0.35f);
        canvas.Fill(clamp, SKColors.White, new SKColor(0xFFA0ACCB));
        var tone = isDrawn ? Tone.Green : Tone.Red;
        canvas.Fill(Shape.Disc(0, 0, 8.5f), tone.Deep);
        canvas.Fill(Shape.Disc(0, 0, 6.5f), tone.Light, tone.Main);
        if (isDrawn)
            canvas.Glow(Shape.Disc(0, 0, 20), default, 20, tone.Light.Fade(0.6f), tone.Light.Fade(0));
    });

    /// <summary>The pipe along the foot of the gate, from one tower to the other.</summary>
    public static Picture CrossPipe { get; } = new("harbour/cross-pipe", new(-290, WallEnd - 26, 290, WallEnd + 76), canvas =>
    {
        const float y = WallEnd + 24;
        var pipe = Shape.Box(-254, y - 20, 508, 40, 6);
        canvas.Shadow(pipe, 20, 14, 0.4f);
        canvas.Fill(pipe, SKColors.White, new SKColor(0xFF96A2C6));
        canvas.Fill(Shape.Box(-250, y - 13, 500, 8, 4), SKColors.White);
        foreach (var x in (ReadOnlySpan<int>)[-250, -130, 130, 250])
        {
            var ring = Shape.Box(x - 13, y - 28, 26, 56, 8);
            canvas.Shadow(ring, 6, 4, 0.3f);
            canvas.Fill(ring, SKColors.White, new SKColor(0xFF8E9ABF));
            canvas.Line(ring, new SKColor(0xFF7380A8).Fade(0.6f), 2);
        }
    });

    /// <summary>The glass pipe from the pipe game's board up to the gate.</summary>
    /// <param name="bottom">Vertical position of the pipe's lower end, on the frame of the board.</param>
    public static Picture MiddlePipe(float bottom) => new($"harbour/middle/{bottom:0}", new(-100, MiddlePipeTop - 34, 100, bottom + 64), canvas =>
    {
        canvas.Shadow(Shape.Oval(0, bottom + 4, 56, 26), 20, 8, 0.5f);
        var glass = Shape.Box(-MiddlePipeHalfWidth, MiddlePipeTop, MiddlePipeHalfWidth * 2, bottom - MiddlePipeTop, 0);
        canvas.Fill(glass, new SKColor(0xE0D5DEF6));
        canvas.Inside(glass, () =>
        {
            (float, float, SKColor)[] lines =
            [
                (-50, 4, new(0xFF7F8DBE)), (-46, 10, SKColors.White), (-33, 9, SKColors.White.Fade(0.75f)),
                (31, 9, new(0xFF9EADDA)), (40, 7, SKColors.White), (46, 4, new(0xFF7F8DBE)),
            ];
            foreach (var (x, width, color) in lines)
                canvas.Fill(Shape.Box(x, MiddlePipeTop, width, bottom - MiddlePipeTop, 0), color);
            canvas.Fill(Shape.Box(-50, MiddlePipeTop, 100, 34, 0), Ink.Shade.Fade(0.3f), Ink.Shade.Fade(0));
        });
        DrawFlange(canvas, MiddlePipeTop + 10, 66, 34);
        DrawFlange(canvas, bottom - 18, 58, 26);
        DrawFlange(canvas, bottom, 65, 28);
    });

    /// <summary>The water in the glass pipe to the gate, when the pipe is full.</summary>
    public static Picture MiddleWater(float bottom)
        => new($"harbour/middle-water/{bottom:0}", new(-40, MiddlePipeTop + 27, 40, bottom - 31), canvas =>
    {
        var water = Shape.Box(-34, MiddlePipeTop + 27, 68, bottom - 58 - MiddlePipeTop, 0);
        canvas.Fill(water, new SKColor(0xFF9CF1FF), new SKColor(0xFF3EC5F8));
        canvas.Fill(Shape.Box(-30, MiddlePipeTop + 27, 9, bottom - 58 - MiddlePipeTop, 0), SKColors.White.Fade(0.6f));
        canvas.Line(Shape.Of($"M33 {MiddlePipeTop + 27}V{bottom}"), new SKColor(0xFF1F93D6).Fade(0.5f), 7);
    });

    static void DrawFlange(SKCanvas canvas, float y, float half, float height)
    {
        var ring = Shape.Box(-half, y - height / 2, half * 2, height, 10);
        canvas.Shadow(ring, 10, 6, 0.35f);
        using var shader = SKShader.CreateLinearGradient(new(-half, 0), new(half, 0), metal, [0, 0.18f, 0.45f, 0.8f, 1],
            SKShaderTileMode.Clamp);
        using var paint = new SKPaint { IsAntialias = true, Shader = shader };
        canvas.DrawPath(ring, paint);
        canvas.Line(ring, new SKColor(0xFF6C79A4).Fade(0.8f), 2.5f);
    }

    /// <summary>Draws upright planks side by side.</summary>
    static void DrawPlanks(SKCanvas canvas, SKRect area, float width)
    {
        canvas.Fill(Shape.Box(area, 0), new SKColor(0xFF44D9CB), new SKColor(0xFF27B3AB));
        for (var x = area.Left + width; x < area.Right; x += width)
        {
            canvas.Fill(Shape.Box(x - 2.5f, area.Top, 5, area.Height, 0), Tone.Teal.Side.Fade(0.75f));
            canvas.Fill(Shape.Box(x + 2.5f, area.Top, 3, area.Height, 0), SKColors.White.Fade(0.3f));
        }
    }

    /// <summary>Draws yellow and navy stripes, which warn of moving parts.</summary>
    static void DrawStripes(SKCanvas canvas, SKRect area)
    {
        canvas.Fill(Shape.Box(area with { Bottom = area.Bottom + 5 }, 0), Tone.Orange.Side);
        canvas.Inside(Shape.Box(area, 3), () =>
        {
            canvas.Fill(Shape.Box(area, 0), Tone.Yellow.Light, Tone.Yellow.Main);
            for (var x = area.Left - area.Height; x < area.Right; x += 44)
                canvas.Fill(Shape.Of($"M{x} {area.Bottom}l{area.Height} {-area.Height}h22l{-area.Height} {area.Height}Z"), Tone.Navy.Side);
        });
    }
}
