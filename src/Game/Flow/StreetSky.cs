using CoachHop.Art;
using CoachHop.Engine;
using SkiaSharp;

namespace CoachHop.Game.Flow;

/// <summary>The sky across the whole width of the window, with a sun or a moon and clouds that drift by.</summary>
public sealed class StreetSky : Drawable
{
    const int CloudCount = 7, RayCount = 12;

    /// <summary>Positions of the sun at noon, the sun in the evening, and the moon.</summary>
    static readonly SKPoint[] positions = [new(390, -700), new(372, -500), new(390, -690)];

    static readonly SKVertices rays = MakeRays();

    readonly Picture[] clouds = [Town.Cloud(0), Town.Cloud(1), Town.Cloud(2)];

    readonly Picture[] skies = [.. Enum.GetValues<Hour>().Select(Town.Sky)], sunsAndMoon = [Town.Sun, Town.LowSun, Town.Moon];
    readonly Picture[] stars = [Town.Stars(0), Town.Stars(1)];

    readonly SKPaint rayPaint = new() { Color = SKColors.White };

    public Hour Hour { get; set; }

    public override void Draw(Painter painter)
    {
        var window = World.View.Size;
        painter.Draw(skies[(int)Hour], new SKRect(-window.X / 2 - 2, -window.Y / 2 - 2, window.X / 2 + 2, 40));
        var time = (float)World.Clock.RealTime;
        var at = positions[(int)Hour];
        if (Hour == Hour.Night)
            DrawStars(painter, time);
        else
            DrawRays(painter.Canvas, at, time * 2);
        painter.Draw(sunsAndMoon[(int)Hour], at.X, at.Y);

        var way = window.X + 500;
        for (var i = 0; i < CloudCount; i++)
        {
            var x = (i * 0.37f * way + time * (9 + i % 3 * 5)) % way - way / 2;
            painter.Draw(clouds[i % 3], x, -760 + i * 173 % 560, 0.7f + i % 3 * 0.2f, alpha: Hour == Hour.Night ? 0.22f : 0.95f);
        }
    }

    protected override void OnDestroy() => rayPaint.Dispose();

    /// <summary>Draws the stars in two layers, one of which twinkles.</summary>
    void DrawStars(Painter painter, float time)
    {
        var window = World.View.Size;
        var sides = (int)MathF.Ceiling(window.X / Town.StripWidth / 2 - 0.5f);
        for (var i = -sides; i <= sides; i++)
        {
            painter.Draw(stars[0], i * Town.StripWidth, 480 - window.Y / 2);
            painter.Draw(stars[1], i * Town.StripWidth, 480 - window.Y / 2, alpha: 0.6f + 0.4f * MathF.Sin(time * 2.3f));
        }
    }

    void DrawRays(SKCanvas canvas, SKPoint sun, float turn)
    {
        canvas.Save();
        canvas.ClipRect(new(-World.View.Size.X / 2, -World.View.Size.Y / 2, World.View.Size.X / 2, 40));
        canvas.Translate(sun.X, sun.Y);
        canvas.RotateDegrees(turn);
        canvas.DrawVertices(rays, SKBlendMode.Modulate, rayPaint);
        canvas.Restore();
    }

    /// <summary>
    /// Makes the rays of the sun. Each is bright along its middle and fades towards both sides, which is cheap to draw: such edges need no
    /// antialiasing.
    /// </summary>
    static SKVertices MakeRays()
    {
        const float first = 80, length = 5000;
        var bright = SKColors.White.Fade(0.24f);
        var clear = SKColors.White.Fade(0);
        var points = new List<SKPoint>();
        var colors = new List<SKColor>();
        // Each ray consists of several pieces. In a single one, the light would fade unevenly.
        for (var from = first; from < length; from *= 2)
            for (var i = 0; i < RayCount; i++)
                foreach (var side in (ReadOnlySpan<float>)[-0.5f, 0.5f])
                {
                    var middle = At(i, from);
                    var edge = At(i + side, from);
                    var far = At(i, from * 2);
                    var farEdge = At(i + side, from * 2);
                    points.AddRange([middle, edge, far, edge, far, farEdge]);
                    colors.AddRange([bright, clear, bright, clear, bright, clear]);
                }
        return SKVertices.CreateCopy(SKVertexMode.Triangles, [.. points], [.. colors]);

        static SKPoint At(float ray, float distance)
        {
            var (sin, cos) = MathF.SinCos(MathF.Tau * ray / RayCount);
            return new(sin * distance, cos * distance);
        }
    }
}
