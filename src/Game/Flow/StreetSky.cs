using CoachHop.Engine;
using CoachHop.Game.Art;
using SkiaSharp;

namespace CoachHop.Game.Flow;

/// <summary>The sky over the whole window, with a sun and clouds that drift by.</summary>
public sealed class StreetSky : Drawn
{
    const int Clouds = 7, Rays = 12;

    static readonly SKPoint Sun = new(390, -700);
    static readonly SKVertices rays = MakeRays();

    readonly Picture[] clouds = [Town.Cloud(0), Town.Cloud(1), Town.Cloud(2)];

    readonly SKPaint light = new() { Color = SKColors.White };

    public Picture Sky { get; set; } = Town.Sky();

    public override void Draw(Painter painter)
    {
        var window = World.View.Size;
        painter.Draw(Sky, new SKRect(-window.X / 2, -window.Y / 2, window.X / 2, 40));
        var time = (float)World.Clock.RealTime;
        DrawRays(painter.Canvas, time * 2);
        painter.Draw(Town.Sun, Sun.X, Sun.Y);

        var way = window.X + 500;
        for (var i = 0; i < Clouds; i++)
        {
            var x = (i * 0.37f * way + time * (9 + i % 3 * 5)) % way - way / 2;
            painter.Draw(clouds[i % 3], x, -760 + i * 173 % 560, 0.7f + i % 3 * 0.2f, alpha: 0.95f);
        }
    }

    protected override void OnDestroy() => light.Dispose();

    void DrawRays(SKCanvas canvas, float turn)
    {
        canvas.Save();
        canvas.ClipRect(new(-World.View.Size.X / 2, -World.View.Size.Y / 2, World.View.Size.X / 2, 40));
        canvas.Translate(Sun.X, Sun.Y);
        canvas.RotateDegrees(turn);
        canvas.DrawVertices(rays, SKBlendMode.Modulate, light);
        canvas.Restore();
    }

    /// <summary>Each is bright along its middle and fades to its sides, which is cheap to draw and needs no smooth edges.</summary>
    static SKVertices MakeRays()
    {
        const float length = 5000;
        var (points, colors) = (new List<SKPoint>(), new List<SKColor>());
        for (var i = 0; i < Rays; i++)
            foreach (var side in (ReadOnlySpan<float>)[-0.3f, 0.3f])
            {
                points.AddRange([default, End(i), End(i + side)]);
                colors.AddRange([SKColors.White.Fade(0.2f), SKColors.White.Fade(0.2f), SKColors.White.Fade(0)]);
            }
        return SKVertices.CreateCopy(SKVertexMode.Triangles, [.. points], [.. colors]);

        static SKPoint End(float ray)
        {
            var (sin, cos) = MathF.SinCos(MathF.Tau * ray / Rays);
            return new(sin * length, cos * length);
        }
    }
}
