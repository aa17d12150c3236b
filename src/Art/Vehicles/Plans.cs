using CoachHop.Board;
using CoachHop.Engine;
using SkiaSharp;

namespace CoachHop.Art;

/// <summary>
/// A level drawn as a plan, mostly for the level editor: flat pieces show what is on each cell and in which direction passengers look. Each
/// piece is drawn around the middle of its anchor cell, like the thing that it stands for.
/// </summary>
public static class Plans
{
    const float CellSize = Seats.CellSize;

    static readonly SKPath plate = Shape.Box(-70, -70, 140, 140, 18);

    /// <summary>A cell of the floor, without its number.</summary>
    public static Picture Floor { get; } = Flat("plan-cell", 1, 1, canvas =>
    {
        canvas.Fill(plate, new SKColor(0xFFF4F7FF));
        canvas.Inside(plate, () => canvas.Line(plate, new SKColor(0xFFB6C2E2), 5));
    });

    /// <summary>
    /// The number of a cell, drawn from its upper left corner. It's dark on a free cell, and white with an outline on an occupied one.
    /// </summary>
    public static Picture Number(int cell, bool isFree) => new($"plan-number/{cell}/{isFree}", new(-8, -8, 70, 50), canvas =>
    {
        var style = new TextStyle(34, isFree ? new SKColor(0xFF66749F) : SKColors.White) { Outline = isFree ? null : Tone.Navy.Deep };
        using var layout = new TextLayout($"{cell}", style);
        layout.Draw(canvas);
    });

    /// <summary>A seat with bars for its backrests, and arrows that show where passengers look.</summary>
    public static Picture Seat(SeatShape shape, int facing, Tone tone, SeatKind kind)
    {
        var area = Seats.CellBounds(shape, facing);
        return new($"plan-seat/{shape}/{facing}/{tone.Name}/{kind}", area, canvas =>
        {
            var box = Shape.Box(SKRect.Inflate(area, -7, -7), 24);
            var (ground, dark) = kind switch
            {
                SeatKind.Glass => (SKColors.White, tone.Main),
                SeatKind.Bolted => (Tone.Grey.Main, Tone.Grey.Deep),
                _ => (tone.Main, tone.Side),
            };
            canvas.Fill(box, ground);
            canvas.Inside(box, () => DrawRim(canvas, box, dark, kind == SeatKind.Glass));
            for (var place = 0; place < shape.Capacity(); place++)
            {
                var at = Seats.Middle(shape, facing, place);
                canvas.At(at.X, at.Y, () =>
                {
                    canvas.Fill(Shape.Box(-40, 42, 80, 13, 6), kind == SeatKind.Glass ? tone.Main : Ink.Mix(dark, SKColors.Black, 0.25f));
                    var arrow = Shape.Of("M0 -16L15 11H-15Z").Expanded(3);
                    canvas.Fill(arrow, kind == SeatKind.Plain ? SKColors.White.Fade(0.92f) : tone.Main);
                }, turn: shape.FacingOf(facing, place) * 90);
            }
        });
    }

    /// <summary>A coloured tile as a ring at the edge of its cell, where it's visible around any seat.</summary>
    public static Picture Tile(Tone tone) => Flat($"plan-tile/{tone.Name}", 1, 1, canvas =>
    {
        canvas.Line(Shape.Box(-63, -63, 126, 126, 16), SKColors.White, 19);
        canvas.Line(Shape.Box(-63, -63, 126, 126, 16), tone.Main, 14);
    });

    /// <summary>The frame of a hatch. Its middle is left out, so that what is below the hatch stays visible.</summary>
    public static Picture Hatch(int columns, int rows) => Flat($"plan-hatch/{columns}x{rows}", columns, rows, canvas =>
    {
        var pit = Floors.Pit(columns, rows);
        var inner = Shape.Box(
            new(-CellSize / 2 + 17, -CellSize / 2 + 17, (columns - 0.5f) * CellSize - 17, (rows - 0.5f) * CellSize - 17), 20);
        canvas.Save();
        canvas.ClipPath(inner, SKClipOperation.Difference, true);
        pit.Draw(canvas);
        canvas.Restore();
    });

    /// <summary>A cell that the level's design blocks.</summary>
    public static Picture Blocked { get; } = Flat("plan-blocked", 1, 1, canvas =>
    {
        var box = Shape.Box(-58, -58, 116, 116, 20);
        var cross = Shape.Of("M-40 -40L40 40M40 -40L-40 40");
        DrawLines(SKColors.White.Fade(0.8f), 19);
        DrawLines(Tone.Red.Main, 12);

        void DrawLines(SKColor color, float width)
        {
            canvas.Line(box, color, width);
            canvas.Line(cross, color, width);
        }
    });

    static void DrawRim(SKCanvas canvas, SKPath box, SKColor color, bool isDashed)
    {
        using var pen = Ink.Pen(14);
        using var dashes = isDashed ? SKPathEffect.CreateDash([20, 22], 0) : null;
        pen.Color = color;
        pen.PathEffect = dashes;
        canvas.DrawPath(box, pen);
    }

    static Picture Flat(string name, int columns, int rows, Action<SKCanvas> draw) =>
        new(name, new(-CellSize / 2 - 4, -CellSize / 2 - 4, (columns - 0.5f) * CellSize + 4, (rows - 0.5f) * CellSize + 4), draw);
}
