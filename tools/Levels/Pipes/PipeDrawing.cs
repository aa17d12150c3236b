/*
 * Solves each pipe level and paints it onto pages that are saved as PNG files. `Write` cuts the
 * levels into pages and gives each level a column, with the unsolved board on top and the turned
 * one below. For each board, one `Draw` builds a `PipeState`, settles it and places the pieces,
 * and the other picks the picture of a single piece from its spot.
 */
using CoachHop.Art;
using CoachHop.Engine;
using CoachHop.Pipes;
using SkiaSharp;

namespace CoachHop.Levels;

/// <summary>
/// Draws two pictures of each pipe level. The upper one shows the start, with the water that already runs. The lower one shows the solution
/// with the fewest turns.
/// </summary>
static class PipeDrawing
{
    const int Columns = 5, Width = 420, Height = 500;
    const float CellSize = 48;

    /// <summary>Writes pages of five levels each into a folder, as PNG files.</summary>
    public static void Write(IEnumerable<(int Id, PipeLevelData Level)> levels, string folder)
    {
        Directory.CreateDirectory(folder);
        using var world = new TestWorld();
        // The last page may hold fewer levels, but it keeps its full width of 5 * 420 = 2100
        // pixels.
        foreach (var (index, page) in levels.Chunk(Columns).Index())
        {
            using var surface = SKSurface.Create(new SKImageInfo(Columns * Width, 2 * Height));
            surface.Canvas.Clear(new SKColor(0xFF8794D2));
            foreach (var (place, (id, level)) in page.Index())
            {
                var solved = new PipeSolver().Solve(level);
                // A level for which the solver returns null gets "?" instead of its turns, and its
                // lower half stays empty.
                Draw(surface.Canvas, level, place, 0, $"{id}: {(solved == null ? "?" : PipeSolver.CountTurns(level, solved))}");
                if (solved != null)
                    Draw(surface.Canvas, level.Turned(solved), place, 1, "");
            }
            // Numbers begin at 1 in each call, so another call with the same folder overwrites
            // pages of the same number.
            var file = Path.Combine(folder, $"pipes-{index + 1}.png");
            using var data = surface.Snapshot().Encode(SKEncodedImageFormat.Png, 100);
            File.WriteAllBytes(file, data.ToArray());
            Console.WriteLine(file);
        }
    }

    static void Draw(SKCanvas canvas, PipeLevelData level, int column, int row, string name)
    {
        var board = new PipeState(level);
        board.Settle();
        var layout = board.Layout;
        canvas.At((column + 0.5f) * Width, (row + 0.5f) * Height, () =>
        {
            Pipework.Board(layout.Columns, layout.Rows, CellSize, board.PieceCells).Draw(canvas);
            for (var cell = 0; cell < layout.CellCount; cell++)
                if (board[cell].IsPiece)
                {
                    var (x, y) = layout.PositionOf(cell);
                    // Cells are placed around the centre of the board, and y is flipped because it
                    // grows downwards on the canvas. With 5 rows, y = 0 lies 2 * 48 = 96 below the
                    // centre.
                    canvas.At((x - (layout.Columns - 1) / 2f) * CellSize, ((layout.Rows - 1) / 2f - y) * CellSize,
                        () => Draw(canvas, board[cell]), scale: CellSize / Pipework.CellSize);
                }
        });
        using var text = new TextLayout(name, new(30, SKColors.White) { Outline = SKColors.Black });
        canvas.At(column * Width + 8, row * Height + 4, () => text.Draw(canvas));
    }

    static void Draw(SKCanvas canvas, PipeSpot spot)
    {
        // Only sources and fountains use this first open side, as pipes are drawn with all their
        // openings.
        var side = Array.Find(PipeSideExtensions.All, side => spot.Openings.Has(side));
        var isFull = spot.Content != PipeColor.None;
        var picture = spot.Kind switch
        {
            PipeType.Start => Pipework.Source(side, Tone.Of(spot.Color)),
            PipeType.End => Pipework.Fountain(side, Tone.Of(spot.Color), isFull),
            _ => Pipework.Pipe(spot.Openings, isFull ? Tone.Of(spot.Content) : null),
        };
        picture.Draw(canvas);
        // Drawn after the fountain, so the gush lies on top of it.
        if (spot.Kind == PipeType.End && isFull)
            Pipework.Gush(Tone.Of(spot.Color)).Draw(canvas);
    }
}
