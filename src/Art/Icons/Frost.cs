using System.Numerics;
using CoachHop.Engine;
using SkiaSharp;

namespace CoachHop.Art;

/// <summary>Draws frost on the edges of the window, and ice on the clock of a level.</summary>
public static class Frost
{
    const float Width = 1080, Height = 1920, Edge = 300;

    /// <summary>A frame of frost that can be stretched to a window of any shape, while its edges keep their width.</summary>
    public static Picture Window { get; } = new("frost/window", new(-Width / 2, -Height / 2, Width / 2, Height / 2), DrawWindow)
    {
        StretchArea = new(-Width / 2 + Edge, -Height / 2 + Edge, Width / 2 - Edge, Height / 2 - Edge)
    };

    /// <summary>A coat of ice with icicles, for a round clock or for one on a plate with round ends.</summary>
    public static Picture Coat(float width, float height) => new($"frost/coat/{width}x{height}",
        new(-width / 2 - 20, -height / 2 - 20, width / 2 + 20, height / 2 + 60), canvas =>
    {
        var body = Shape.Box(-width / 2, -height / 2, width, height, height / 2);
        var random = new Random(4);
        var icicles = Shape.Path(path =>
        {
            // Icicles hang from the straight part of the lower edge. A circular plate has no such part, so they hang from its curve.
            var left = Math.Min(height * 0.55f, width * 0.2f);
            var right = Math.Min(height * 0.4f, width * 0.2f);
            for (var x = -width / 2 + left; x < width / 2 - right; x += 26 + random.Next(12))
            {
                var half = 9 + random.Next(6);
                var length = 14 + random.Next(26);
                var edge = EdgeAt(x);
                path.MoveTo(x - half, EdgeAt(x - half) - 4);
                path.QuadTo(x - half * 0.3f, edge + length * 0.4f, x, edge + length);
                path.QuadTo(x + half * 0.3f, edge + length * 0.4f, x + half, EdgeAt(x + half) - 4);
                path.Close();
            }
        });
        canvas.Fill(icicles.Expanded(3), SKColors.White, Sky, 0.1f);
        canvas.Line(body, SKColors.White, Sky, 12);
        canvas.Inside(body, () =>
        {
            canvas.Fill(body, Sky.Fade(0.45f), SKColors.White.Fade(0.1f));
            canvas.Line(body, SKColors.White.Fade(0.85f), 26);
        });

        // Returns how far the lower edge of the plate is below its middle.
        float EdgeAt(float x)
        {
            var end = Math.Max(0, Math.Abs(x) - (width - height) / 2);
            var round = height / 2;
            return MathF.Sqrt(round * round - end * end);
        }
    });

    static readonly SKColor Sky = new(0xFFB9E6FF);

    static void DrawWindow(SKCanvas canvas)
    {
        DrawHaze(canvas);
        var random = new Random(11);
        var thick = new List<(Vector2, Vector2)>();
        var thin = new List<(Vector2, Vector2)>();
        for (var way = 0f; way < 2 * (Width + Height); way += 38)
        {
            var (root, inwards) = PointOnEdge(way);
            var corner = Math.Max(0, 1 - DistanceToCorner(root) / 420);
            var length = 34 + random.NextSingle() * 46 + corner * 170;
            Grow(root, inwards, length, random, thick, thin);
        }
        canvas.Line(Lines(thick), SKColors.White.Fade(0.85f), 7);
        canvas.Line(Lines(thin), SKColors.White.Fade(0.75f), 4);
    }

    /// <summary>Draws haze along the edges and in the corners. It uses gradients, because a blur would take longer than a frame.</summary>
    static void DrawHaze(SKCanvas canvas)
    {
        const float depth = 110, corner = 330;
        for (var side = 0; side < 4; side++)
        {
            var (length, away) = side % 2 == 0 ? (Width, Height / 2) : (Height, Width / 2);
            canvas.At(0, 0, () =>
            {
                canvas.Fill(Shape.Box(-length / 2, -away, length, depth, 0), Sky.Fade(0.8f), Sky.Fade(0));
                canvas.Fill(Shape.Box(-length / 2, -away, length, depth * 0.4f, 0), SKColors.White.Fade(0.7f), SKColors.White.Fade(0));
                canvas.Glow(Shape.Disc(-length / 2, -away, corner), new(-length / 2, -away), corner,
                    SKColors.White.Fade(0.8f), Sky.Fade(0));
            }, turn: side * 90);
        }
    }

    /// <summary>Adds a feather of ice to the lines: a stem with pairs of barbs that get shorter towards its tip.</summary>
    static void Grow(
        Vector2 root, Vector2 inwards, float length, Random random, List<(Vector2, Vector2)> thick, List<(Vector2, Vector2)> thin)
    {
        var direction = Vector2.Transform(inwards, Matrix3x2.CreateRotation((random.NextSingle() - 0.5f) * 1.1f));
        thick.Add((root, root + direction * length));
        for (var part = 0.25f; part < 0.95f; part += 0.17f)
        {
            AddBarb(part, -0.95f);
            AddBarb(part, 0.95f);
        }

        void AddBarb(float part, float angle)
        {
            var at = root + direction * length * part;
            var barb = Vector2.Transform(direction, Matrix3x2.CreateRotation(angle));
            thin.Add((at, at + barb * length * 0.34f * (1.05f - part)));
        }
    }

    static (Vector2 Root, Vector2 Inwards) PointOnEdge(float way) => way switch
    {
        < Width => (new(way - Width / 2, -Height / 2), new(0, 1)),
        < Width + Height => (new(Width / 2, way - Width - Height / 2), new(-1, 0)),
        < 2 * Width + Height => (new(Width / 2 - (way - Width - Height), Height / 2), new(0, -1)),
        _ => (new(-Width / 2, Height / 2 - (way - 2 * Width - Height)), new(1, 0))
    };

    static float DistanceToCorner(Vector2 at) => (new Vector2(Width, Height) / 2 - Vector2.Abs(at)).Length();

    static SKPath Lines(List<(Vector2 From, Vector2 To)> lines) => Shape.Path(path =>
    {
        foreach (var (from, to) in lines)
        {
            path.MoveTo(from.X, from.Y);
            path.LineTo(to.X, to.Y);
        }
    });
}
