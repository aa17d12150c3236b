using SkiaSharp;

namespace CoachHop.Art;

/// <summary>Makes and changes the shapes that <see cref="Ink"/> draws.</summary>
public static class Shape
{
    /// <summary>
    /// A box with soft corners that merge smoothly into its sides, like those of a pebble. With the largest possible radius it is a pill.
    /// </summary>
    public static SKPath Box(SKRect box, float radius)
    {
        const float swell = 1.3f, circle = 0.448f, pebble = 0.34f;
        var half = Math.Min(box.Width, box.Height) / 2;
        radius = Math.Min(radius, half);
        if (radius <= 0)
            return Path(builder => builder.AddRect(box, SKPathDirection.Clockwise));

        var reach = Math.Min(radius * swell, half);
        var pull = reach * (circle + (pebble - circle) * (reach / radius - 1) / (swell - 1));
        var l = box.Left;
        var t = box.Top;
        var r = box.Right;
        var b = box.Bottom;
        return Path(p =>
        {
            p.MoveTo(l + reach, t);
            p.LineTo(r - reach, t);
            p.CubicTo(r - pull, t, r, t + pull, r, t + reach);
            p.LineTo(r, b - reach);
            p.CubicTo(r, b - pull, r - pull, b, r - reach, b);
            p.LineTo(l + reach, b);
            p.CubicTo(l + pull, b, l, b - pull, l, b - reach);
            p.LineTo(l, t + reach);
            p.CubicTo(l, t + pull, l + pull, t, l + reach, t);
            p.Close();
        });
    }

    public static SKPath Box(float x, float y, float width, float height, float radius) => Box(SKRect.Create(x, y, width, height), radius);

    /// <summary>An oval around a point.</summary>
    public static SKPath Oval(float x, float y, float halfWidth, float halfHeight)
        => Path(builder => builder.AddOval(new(x - halfWidth, y - halfHeight, x + halfWidth, y + halfHeight), SKPathDirection.Clockwise));

    public static SKPath Disc(float x, float y, float radius) => Oval(x, y, radius, radius);

    /// <summary>
    /// A star with sharp points; <see cref="Expanded"/> rounds them. With many points and an inner radius close to the outer one, the star
    /// is a disc with a jagged edge.
    /// </summary>
    public static SKPath Star(float x, float y, float outer, float inner, int points = 5, float turn = 0) => Path(builder =>
    {
        for (var i = 0; i < points * 2; i++)
        {
            var (sin, cos) = MathF.SinCos(MathF.PI * i / points + turn * MathF.PI / 180);
            var radius = i % 2 == 0 ? outer : inner;
            if (i == 0)
                builder.MoveTo(x + sin * radius, y - cos * radius);
            else
                builder.LineTo(x + sin * radius, y - cos * radius);
        }
        builder.Close();
    });

    /// <summary>Reads a path in the notation of SVG, a short way to write down a small drawing.</summary>
    public static SKPath Of(string data) => SKPath.ParseSvgPathData(data) ?? throw new FormatException($"Not a path: {data}");

    public static SKPath Path(Action<SKPathBuilder> build)
    {
        using var builder = new SKPathBuilder();
        build(builder);
        return builder.Detach();
    }

    public static SKPath Union(this SKPath shape, SKPath other) => shape.Op(other, SKPathOp.Union);

    public static SKPath Without(this SKPath shape, SKPath other) => shape.Op(other, SKPathOp.Difference);

    public static SKPath Moved(this SKPath shape, float x, float y)
    {
        var moved = new SKPath();
        shape.Transform(SKMatrix.CreateTranslation(x, y), moved);
        return moved;
    }

    public static SKPath Scaled(this SKPath shape, float size)
    {
        var sized = new SKPath();
        shape.Transform(SKMatrix.CreateScale(size, size), sized);
        return sized;
    }

    /// <summary>Makes a shape larger by this much on all sides, which also rounds its corners.</summary>
    public static SKPath Expanded(this SKPath shape, float by) => shape.Union(shape.Stroked(by * 2));

    /// <summary>Turns a line into a shape of this width with round ends.</summary>
    public static SKPath Stroked(this SKPath line, float width)
    {
        using var pen = Ink.Pen(width);
        return pen.GetFillPath(line)!;
    }
}
