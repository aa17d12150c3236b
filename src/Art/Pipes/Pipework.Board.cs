using CoachHop.Engine;
using SkiaSharp;

namespace CoachHop.Art;

public static partial class Pipework
{
    const float Frame = 26, Thickness = 22;

    /// <summary>The tray in which the pieces of the pipe game lie. A turntable under each piece shows that it can be turned.</summary>
    /// <param name="cell">The size of a cell on the canvas.</param>
    /// <param name="pipes">One bit for each cell, set if the cell has a piece. Cells are counted from the lower left corner to the right,
    /// then upwards.</param>
    public static Picture Board(int columns, int rows, float cell, ulong pipes)
    {
        var field = SKRect.Create(-columns * cell / 2, -rows * cell / 2, columns * cell, rows * cell);
        return new($"pipes/board/{columns}x{rows}/{cell}/{pipes}", SKRect.Inflate(field, 100, 130), canvas =>
        {
            var inner = Shape.Box(SKRect.Inflate(field, 10, 10), 40);
            var outer = SKRect.Inflate(field, 10 + Frame, 10 + Frame);
            var foot = Shape.Box(outer with { Bottom = outer.Bottom + Thickness }, 64);
            canvas.Shadow(foot, 44, 16, 0.45f);
            canvas.Fill(foot, Tone.Teal.Deep);
            var rim = Shape.Box(outer, 64);
            canvas.Fill(rim, new SKColor(0xFF5FE6D6), new SKColor(0xFF2FC9BD));
            canvas.Inside(rim, () => canvas.Line(rim, SKColors.White.Fade(0.85f), Tone.Teal.Light.Fade(0.3f), 9));
            canvas.Fill(inner.Expanded(3), Tone.Teal.Deep);
            canvas.Fill(inner, new SKColor(0xFFC7D1EC), new SKColor(0xFFD3DCF2));
            canvas.Inside(inner, () => canvas.Line(inner, Ink.Shade.Fade(0.3f), SKColors.White.Fade(0.2f), 10));
            for (var i = 0; i < columns * rows; i++)
            {
                var x = field.Left + (i % columns + 0.5f) * cell;
                var y = field.Bottom - (i / columns + 0.5f) * cell;
                var hasPipe = (pipes >> i & 1) != 0;
                canvas.At(x, y, () => DrawCell(canvas, hasPipe), scale: cell / CellSize);
            }
        });
    }

    static void DrawCell(SKCanvas canvas, bool turns)
    {
        var plate = Shape.Box(-75, -75, 150, 150, 26);
        canvas.Fill(plate, new SKColor(0xFFDDE5F7), new SKColor(0xFFEAF0FC));
        canvas.Inside(plate, () => canvas.Line(plate, SKColors.White.Fade(0.2f), SKColors.White, 6));
        if (!turns)
            return;
        var table = Shape.Disc(0, 0, 74);
        canvas.Fill(table.Moved(0, 5), new SKColor(0xFFA9B7DF));
        canvas.Fill(table, new SKColor(0xFFC3CFEC), new SKColor(0xFFD4DEF5));
        canvas.Inside(table, () => canvas.Line(table, SKColors.White, SKColors.White.Fade(0.1f), 6));
    }
}
