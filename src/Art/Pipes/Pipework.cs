using CoachHop.Engine;
using CoachHop.Pipes;
using SkiaSharp;

namespace CoachHop.Art;

/// <summary>
/// Drawings for the pipe game: glass pipes with metal collars, and the water in them. Pieces are drawn around the middle of their cell.
/// Each facing of a piece has a picture of its own, because the light always comes from the upper left.
/// </summary>
public static partial class Pipework
{
    public const float CellSize = 160;

    /// <summary>Width of a pipe, from one side of its glass to the other.</summary>
    public const float GlassWidth = 74;

    public const float WaterWidth = 58;

    const float HalfCell = CellSize / 2, CollarWidth = 92, CollarDepth = 18;

    static readonly SKColor glass = new(0xFFD5E2FC), depth = new(0xFF7D93D2), outline = new(0xFF6F84C2);

    /// <summary>A pipe full of water, or an empty one if <paramref name="water"/> is null.</summary>
    public static Picture Pipe(PipeSides openings, Tone? water = null) => Celled($"pipe/{openings}/{water?.Name}", canvas =>
    {
        var body = Body(openings, GlassWidth);
        var inner = Body(openings, WaterWidth);
        canvas.Shadow(body, 14, 9, 0.28f);
        canvas.Fill(body, water == null ? glass.Fade(0.8f) : SKColors.White);
        canvas.Inside(body, () =>
        {
            canvas.Line(body, depth.Fade(0.5f), 38);
            if (water != null)
                Fill(canvas, inner, water);
            canvas.Line(body, SKColors.White.Fade(0.95f), 18);
            canvas.Line(body, outline, 6);
            DrawShine(canvas, openings, water == null ? 0.85f : 0.5f);
        });
        foreach (var side in PipeSideExtensions.All)
            if (openings.Has(side))
                DrawCollar(canvas, side);
    });

    /// <summary>
    /// A crescent of light with a shadow behind it, which shows that water is flowing. It's drawn for water that runs to the right.
    /// </summary>
    public static Picture FlowMark(Tone water) => new($"pipes/mark/{water.Name}", new(-46, -32, 18, 32), canvas =>
    {
        using var shader = SKShader.CreateLinearGradient(new(-44, 0), new(8, 0), [water.Side.Fade(0), water.Side.Fade(0.5f)],
            SKShaderTileMode.Clamp);
        using var paint = new SKPaint { IsAntialias = true, Shader = shader };
        canvas.DrawPath(Shape.Of("M-8 -28Q20 0 -8 28H-44V-28Z"), paint);
        canvas.Fill(Shape.Of("M-10 -27Q24 0 -10 27Q7 0 -10 -27Z"), Ink.Mix(water.Light, SKColors.White, 0.75f));
    });

    /// <summary>
    /// The foam at the front of water that fills a pipe, with drops that fly ahead. It's drawn for water that runs to the right.
    /// </summary>
    public static Picture FlowFront(Tone water) => new($"pipes/front/{water.Name}", new(-30, -40, 50, 40), canvas =>
    {
        var foam = Shape.Of("M-16 -28Q14 -20 14 0T-16 28Q-2 12 -3 0T-16 -28Z")
            .Union(Shape.Disc(-4, -19, 8)).Union(Shape.Disc(7, -8, 9)).Union(Shape.Disc(7, 9, 9)).Union(Shape.Disc(-4, 20, 8));
        canvas.Fill(foam, SKColors.White, Ink.Mix(water.Light, SKColors.White, 0.75f));
        foreach (var (x, y, size) in ((float, float, float)[])[(27, -13, 5.5f), (40, -3, 3.5f), (30, 11, 4.5f)])
            DrawDrop(canvas, x, y, size, water);
    });

    /// <summary>Drops on the glass of a pipe that has just run dry. The caller makes them fade.</summary>
    public static Picture Drops(PipeSides openings, Tone water)
        => new($"pipes/drops/{openings}/{water.Name}", new(-HalfCell, -HalfCell, HalfCell, HalfCell), canvas =>
        canvas.Inside(Body(openings, WaterWidth), () =>
        {
            foreach (var (x, y, size) in ((float, float, float)[])
                [(-56, 6, 5), (-38, -14, 6), (-30, 15, 5), (-14, -3, 6.5f), (4, 16, 5), (8, -16, 6), (24, 4, 7), (40, -14, 5), (52, 12, 6),
                    (-8, 40, 6), (12, 54, 5), (-14, 62, 5), (10, -44, 6), (-12, -56, 5)])
                DrawDrop(canvas, x, y, size, water);
        }));

    static void DrawDrop(SKCanvas canvas, float x, float y, float size, Tone water)
    {
        canvas.Fill(Shape.Disc(x, y, size), water.Main, water.Side);
        canvas.Fill(Shape.Disc(x - size * 0.3f, y - size * 0.35f, size * 0.34f), SKColors.White.Fade(0.9f));
    }

    /// <summary>Fills a pipe with water, which is darker along the glass.</summary>
    static void Fill(SKCanvas canvas, SKPath inner, Tone water)
    {
        canvas.Fill(inner, Ink.Mix(water.Main, water.Light, 0.28f));
        canvas.Inside(inner, () =>
        {
            foreach (var width in (ReadOnlySpan<float>)[34, 24, 14])
                canvas.Line(inner, water.Side.Fade(0.17f), width);
        });
    }

    /// <summary>
    /// Draws the highlight along the upper left side of a pipe. The highlight is interrupted in bends, and where the pipe has a branch on
    /// that side.
    /// </summary>
    static void DrawShine(SKCanvas canvas, PipeSides openings, float strength)
    {
        // A straight way, if there is one.
        var way = Ways(openings).OrderByDescending(it => it.IsStraight).First();
        foreach (var (from, to) in ShinyParts(openings, way))
        {
            var (_, _, turn) = way.At(from < 0.5f ? 0 : 1);
            // Seen in the direction of the water, the highlight is on the left if the water runs to the right or up, and otherwise on the
            // right.
            var aside = MathF.Round(turn / 90) % 4 is 0 or 3 or -1 ? -20 : 20;
            canvas.Line(Shape.Path(path =>
            {
                for (var i = 0; i <= 8; i++)
                {
                    var (x, y, _) = way.At(from + (to - from) * i / 8, aside);
                    if (i == 0)
                        path.MoveTo(x, y);
                    else
                        path.LineTo(x, y);
                }
            }), SKColors.White.Fade(strength), 7);
        }
    }

    /// <summary>The parts of a way that have a highlight, each from where it begins to where it ends.</summary>
    static (float From, float To)[] ShinyParts(PipeSides openings, PipeWay way)
    {
        if (!way.IsStraight)
            return [(0.16f, 0.36f), (0.66f, 0.86f)];
        var upperLeftSide = way.From == PipeSide.Up ? PipeSide.Left : PipeSide.Up;
        return openings.Has(upperLeftSide) ? [(0.16f, 0.24f), (0.76f, 0.86f)] : [(0, 1)];
    }

    /// <summary>Draws the metal ring at the end of a pipe, on one edge of its cell.</summary>
    static void DrawCollar(SKCanvas canvas, PipeSide side)
    {
        var isAcross = side is PipeSide.Up or PipeSide.Down;
        var (x, y, _) = new PipeWay(side, null).At(CollarDepth / 2 / HalfCell);
        var (width, height) = isAcross ? (CollarWidth, CollarDepth) : (CollarDepth, CollarWidth);
        var ring = Shape.Box(x - width / 2, y - height / 2, width, height, 8);
        canvas.Shadow(ring, 8, 5, 0.3f);
        // The gradient runs along the ring.
        var (reachX, reachY) = isAcross ? (width / 2, 0f) : (0f, height / 2);
        using var shader = SKShader.CreateLinearGradient(new(x - reachX, y - reachY), new(x + reachX, y + reachY),
            [new(0xFFC4CDE4), SKColors.White, new(0xFFE3E9F7), new(0xFFAAB6D2), new(0xFF7C89AE)], [0, 0.2f, 0.45f, 0.8f, 1],
            SKShaderTileMode.Clamp);
        using var paint = new SKPaint { IsAntialias = true, Shader = shader };
        canvas.DrawPath(ring, paint);
        canvas.Line(ring, new SKColor(0xFF66749E), 2.5f);
    }

    /// <summary>The outline of a pipe with the given openings.</summary>
    static SKPath Body(PipeSides openings, float width) =>
        Ways(openings).Select(way => Band(way, width)).Aggregate((all, band) => all.Union(band));

    static IEnumerable<PipeWay> Ways(PipeSides openings)
    {
        var sides = PipeSideExtensions.All.Where(side => openings.Has(side)).ToList();
        if (sides.Count == 1)
            return [new(sides[0], null)];
        return from a in sides from b in sides where a < b select new PipeWay(a, b);
    }

    static SKPath Band(PipeWay way, float width) => Shape.Path(path =>
    {
        const int steps = 24;
        path.MoveTo(At(0, -width / 2));
        for (var i = 1; i <= steps; i++)
            path.LineTo(At(i, -width / 2));
        for (var i = steps; i >= 0; i--)
            path.LineTo(At(i, width / 2));
        path.Close();

        SKPoint At(int step, float aside)
        {
            var (x, y, _) = way.At(step / (float)steps, aside);
            return new(x, y);
        }
    });

    static Picture Celled(string name, Action<SKCanvas> draw)
        => new($"pipes/{name}", new(-HalfCell - 18, -HalfCell - 18, HalfCell + 18, HalfCell + 26), draw)
    {
        SolidArea = new(-HalfCell, -HalfCell, HalfCell, HalfCell),
    };
}
