using CoachHop.Board;
using CoachHop.Engine;
using SkiaSharp;

namespace CoachHop.Art;

public enum SeatKind
{
    Plain,

    /// <summary>
    /// Screwed to the floor until the brush booster paints the seat. The frame is grey, and only the cushion shows the colour of the seat.
    /// </summary>
    Bolted,

    /// <summary>A clear seat without a colour yet.</summary>
    Glass,
}

/// <summary>
/// Draws seats as they look on the board, around the middle of their anchor cell. Passengers are drawn between two pictures:
/// <see cref="Body"/> behind them, and <see cref="BackrestsInFront"/> in front of them.
/// </summary>
public static partial class Seats
{
    public const float CellSize = 144;

    const float Edge = 8, Base = 12;

    /// <summary>The middle of a cushion's top for each facing.</summary>
    static readonly SKPoint[] cushions = [new(0, -20), new(16, -6), new(0, 10), new(-16, -6)];

    /// <summary>The area of a seat's cells on the canvas.</summary>
    public static SKRect CellBounds(SeatShape shape, int facing)
    {
        var area = SKRect.Empty;
        for (var place = 0; place < shape.CellCount(); place++)
        {
            var middle = Middle(shape, facing, place);
            var cell = SKRect.Create(middle.X - CellSize / 2, middle.Y - CellSize / 2, CellSize, CellSize);
            area = place == 0 ? cell : SKRect.Union(area, cell);
        }
        return area;
    }

    /// <summary>The middle of one of a seat's cells.</summary>
    public static SKPoint Middle(SeatShape shape, int facing, int place)
    {
        var (column, row) = shape.PlaceOffset(facing, place);
        return new(-column * CellSize, row * CellSize);
    }

    /// <summary>The parts of a seat that are drawn behind its passengers. The armrests of ordinary seats are separate pictures.</summary>
    public static Picture Body(SeatShape shape, int facing, Tone tone, SeatKind kind = SeatKind.Plain, bool hasSymbol = false,
        SeatTrim trim = SeatTrim.Pad)
        => Piece($"seat/{shape}/{facing}/{tone.Name}/{kind}/{hasSymbol}/{trim}", shape, facing, canvas => DrawPainted(canvas, kind, () =>
        {
            var seatTone = ToneOf(tone, kind);
            var cushion = kind == SeatKind.Bolted ? tone : seatTone;
            DrawBase(canvas, shape, facing, seatTone);
            if (shape == SeatShape.FirstClass)
                DrawLounger(canvas, facing, seatTone, cushion, front: false);
            else
                foreach (var (at, looks) in ByDepth(shape, facing))
                    canvas.At(at.X, at.Y, () => DrawPlace(canvas, looks, seatTone, trim, front: false, cushion));
            if (kind == SeatKind.Bolted)
            {
                DrawBolts(canvas, CellBounds(shape, facing), near: false);
                if (!HasNearBackrest(shape, facing))
                    DrawBolts(canvas, CellBounds(shape, facing), near: true);
            }
            if (kind == SeatKind.Glass)
                DrawGlint(canvas, SolidArea(shape, facing));
            if (hasSymbol && kind != SeatKind.Glass)
                foreach (var (at, looks) in ByDepth(shape, facing))
                    ColorSymbols.Draw(canvas, tone, at.X + cushions[looks].X, at.Y + cushions[looks].Y, 42);
        }));

    /// <summary>
    /// The backrests of places that face away from the viewer, which are drawn over the passengers. Null if there are none.
    /// </summary>
    public static Picture? BackrestsInFront(SeatShape shape, int facing, Tone tone, SeatKind kind = SeatKind.Plain,
        SeatTrim trim = SeatTrim.Pad)
        => ByDepth(shape, facing).All(place => place.Facing != 0) ? null
        : Piece($"seat-front/{shape}/{facing}/{tone.Name}/{kind}/{trim}", shape, facing, canvas => DrawPainted(canvas, kind, () =>
        {
            var seatTone = ToneOf(tone, kind);
            if (shape == SeatShape.FirstClass)
                DrawLounger(canvas, facing, seatTone, seatTone, front: true);
            else
                foreach (var (at, looks) in ByDepth(shape, facing))
                    if (looks == 0)
                        canvas.At(at.X, at.Y, () => DrawPlace(canvas, 0, seatTone, trim, front: true));
            if (kind == SeatKind.Bolted && HasNearBackrest(shape, facing))
                DrawBolts(canvas, CellBounds(shape, facing), near: true);
        }));

    /// <summary>A seat with nobody on it, as a single picture.</summary>
    public static Picture Whole(SeatShape shape, int facing, Tone tone, SeatKind kind = SeatKind.Plain, bool hasSymbol = false,
        SeatTrim trim = SeatTrim.Pad)
        => Piece($"seat-whole/{shape}/{facing}/{tone.Name}/{kind}/{hasSymbol}/{trim}", shape, facing, canvas =>
        {
            Body(shape, facing, tone, kind, hasSymbol, trim).Draw(canvas);
            BackrestsInFront(shape, facing, tone, kind, trim)?.Draw(canvas);
        }) with { SolidArea = CellBounds(shape, facing) };

    /// <summary>
    /// The backrests alone, with a white rim. To make the backrests of a seat shake, the caller moves this picture to and fro over them.
    /// </summary>
    public static Picture Backrests(SeatShape shape, int facing, Tone tone, SeatKind kind = SeatKind.Plain, SeatTrim trim = SeatTrim.Pad)
        => Piece($"seat-backs/{shape}/{facing}/{tone.Name}/{kind}/{trim}", shape, facing, canvas =>
        {
            foreach (var (at, looks) in ByDepth(shape, facing))
                canvas.At(at.X, at.Y, () =>
                {
                    var (top, height) = BackrestSize(shape, looks);
                    canvas.Fill(Shape.Box(top with { Bottom = top.Bottom + height }, 16).Expanded(10), SKColors.White);
                    if (shape == SeatShape.FirstClass)
                        DrawWingedBack(canvas, top, height, ToneOf(tone, kind));
                    else
                        DrawBackrest(canvas, top, height, ToneOf(tone, kind), trim);
                });
        });

    /// <summary>The shadow of a seat on the floor. It's larger and softer while the seat is lifted.</summary>
    public static Picture Shadow(SeatShape shape, int facing, bool lifted = false)
        => Piece($"seat-shadow/{shape}/{facing}/{lifted}", shape, facing, canvas =>
        {
            var box = Shape.Box(SolidArea(shape, facing), 34);
            canvas.Shadow(box, lifted ? 40 : 18, lifted ? 30 : 8, lifted ? 0.38f : 0.45f);
        }, spread: 90);

    /// <summary>A line around a seat that can be chosen, or around the cells from which a seat was picked up.</summary>
    public static Picture Outline(SeatShape shape, int facing, SKColor color)
        => Piece($"seat-outline/{shape}/{facing}/{color}", shape, facing, canvas =>
        {
            var box = Shape.Box(SolidArea(shape, facing), 34);
            canvas.Shadow(box.Expanded(8), 20, 0, 0.5f, color);
            canvas.Line(box, color, 18);
        });

    static Picture Piece(string name, SeatShape shape, int facing, Action<SKCanvas> draw, float spread = 34)
    {
        var bounds = CellBounds(shape, facing);
        bounds.Inflate(spread, spread);
        return new(name, bounds, draw);
    }

    static SKRect SolidArea(SeatShape shape, int facing)
    {
        var box = CellBounds(shape, facing);
        box.Inflate(-Edge, -Edge);
        return box;
    }

    /// <summary>The places of a seat in drawing order, from far to near, since a near backrest covers what is behind it.</summary>
    static IEnumerable<(SKPoint At, int Facing)> ByDepth(SeatShape shape, int facing)
        => Enumerable.Range(0, shape.Capacity()).Select(place => (At: Middle(shape, facing, place), shape.FacingOf(facing, place)))
            .OrderBy(place => place.At.Y);

    /// <summary>Whether the seat has a backrest at the edge that is nearest to the viewer.</summary>
    static bool HasNearBackrest(SeatShape shape, int facing) => facing == 0 && shape != SeatShape.Four;

    static Tone ToneOf(Tone tone, SeatKind kind) => kind switch { SeatKind.Bolted => Tone.Grey, SeatKind.Glass => Tone.Glass, _ => tone };

    static void DrawPainted(SKCanvas canvas, SeatKind kind, Action draw)
    {
        using var clear = new SKPaint { Color = SKColors.White.Fade(kind == SeatKind.Glass ? 0.66f : 1) };
        canvas.SaveLayer(clear);
        draw();
        canvas.Restore();
    }

    static void DrawBase(SKCanvas canvas, SeatShape shape, int facing, Tone paint)
    {
        var foot = SolidArea(shape, facing);
        foot.Top += Base;
        new Block(foot, 34, Base, paint.Shaded) { Gloss = 0, Shadow = 0, Rim = 2.5f }.Draw(canvas);
    }

    static (SKRect Top, float Height) BackrestSize(SeatShape shape, int facing) => (shape == SeatShape.FirstClass, facing) switch
    {
        (false, 0) => (new(-54, 12, 54, 40), 20),
        (false, 1) => (new(-56, -58, -24, 32), 20),
        (false, 2) => (new(-54, -60, 54, -28), 16),
        (false, _) => (new(24, -58, 56, 32), 20),
        (true, 0) => (new(-60, 8, 60, 40), 22),
        (true, 1) => (new(-60, -62, -22, 34), 20),
        (true, 2) => (new(-60, -62, 60, -26), 18),
        (true, _) => (new(22, -62, 60, 34), 20),
    };

    /// <summary>Draws one place of an ordinary seat: the backrest with its decoration, the cushion, or both.</summary>
    static void DrawPlace(SKCanvas canvas, int facing, Tone paint, SeatTrim trim, bool front, Tone? cushion = null)
    {
        var (top, height) = BackrestSize(SeatShape.Single, facing);
        if (front || facing != 0)
            DrawBackrest(canvas, top, height, paint, trim);
        if (!front)
            DrawCushion(canvas, CushionTop(facing), cushion ?? paint);
    }

    static SKRect CushionTop(int facing) => facing switch
    {
        0 => new(-52, -56, 52, 18),
        1 => new(-19, -50, 55, 38),
        2 => new(-52, -14, 52, 42),
        _ => new(-55, -50, 19, 38),
    };

    static void DrawCushion(SKCanvas canvas, SKRect top, Tone paint)
    {
        var foot = top;
        foot.Offset(0, 10);
        canvas.Shadow(Shape.Box(foot, 24), 8, 3, 0.35f, paint.Deep);
        new Block(foot, 24, 10, paint) { Gloss = 0, Shadow = 0, Rim = 3.5f }.Draw(canvas);
        top.Inflate(-top.Width * 0.18f, -top.Height * 0.2f);
        var hollow = Shape.Box(top, 14);
        canvas.Fill(hollow, paint.Side.Fade(0.38f), paint.Light.Fade(0.12f));
        canvas.Inside(hollow, () => canvas.Line(hollow, paint.Side.Fade(0.25f), SKColors.White.Fade(0.28f), 4));
    }

    static void DrawBackrest(SKCanvas canvas, SKRect top, float height, Tone paint, SeatTrim trim)
    {
        var foot = top;
        foot.Offset(0, height);
        canvas.Shadow(Shape.Box(foot, 16), 10, 5, 0.4f, paint.Deep);
        new Block(foot, 16, height, paint) { Gloss = 0, Shadow = 0, Rim = 4 }.Draw(canvas);
        DrawTrim(canvas, top, paint, trim);
    }

    static void DrawGlint(SKCanvas canvas, SKRect solid)
    {
        var box = Shape.Box(new(solid.Left, solid.Top, solid.Right, solid.Bottom - Base), 34);
        canvas.Inside(box, () =>
        {
            canvas.Fill(Shape.Of("M0 84L84 0H112L0 112Z").Moved(solid.Left, solid.Top), SKColors.White.Fade(0.6f));
            canvas.Line(box, SKColors.White, 9);
        });
    }

    static void DrawBolts(SKCanvas canvas, SKRect cells, bool near)
    {
        cells.Inflate(-24, -24);
        var y = near ? cells.Bottom - 8 : cells.Top - 2;
        DrawBolt(cells.Left, near ? -20 : 30);
        DrawBolt(cells.Right, near ? 50 : -40);

        void DrawBolt(float x, float turn) => canvas.At(x, y, () =>
        {
            canvas.Fill(Shape.Disc(0, 3, 10), Tone.Grey.Deep);
            canvas.Fill(Shape.Disc(0, 0, 10), SKColors.White, Tone.Grey.Light);
            canvas.At(0, 0, () => canvas.Line(Shape.Of("M-5 0H5"), Tone.Grey.Deep, 3.5f), turn);
        });
    }
}
