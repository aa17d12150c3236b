/*
 * Opens the pipe game in a hidden window at two sizes and measures the longest frame while it
 * opens, then the time and memory of a frame after it has run for a while. Run calls Measure for
 * each size, with a new game each time. Snake builds the level, which has to be prepared before
 * the scene is loaded.
 */
using CoachHop.Game.Flow;
using CoachHop.Game.Pipes;
using CoachHop.Pipes;

namespace CoachHop.Desktop;

/// <summary>Measures the pipe game with water in every cell of its largest board.</summary>
static class PipeBenchmark
{
    const int Frames = 90;

    public static void Run()
    {
        Measure(540, 960, 4);
        // This picture has four times as many pixels as the one before, but may take only three
        // times as long.
        Measure(1080, 1920, 12);
    }

    static void Measure(int width, int height, double target)
    {
        using var game = new HiddenGame(width, height);
        game.World.Preferences.SetInt("LEVEL", 60);
        Lessons.SkipAll();
        game.Test.Open("Launch");
        game.Test.Run(4);
        PipeVisit.PrepareTrial(Snake(), "Main");
        game.World.Scenes.Load(PipePage.SceneName);
        var size = $"{width} × {height}";
        BenchmarkTable.PrintRow($"pipes: longest frame while they open at {size}", game.MeasureLongestFrame(Frames), "ms", 33);
        game.Test.Run(9);
        var (time, bytes) = DrawingBenchmark.MeasureFrames(game);
        BenchmarkTable.PrintRow($"pipes: frame at {size}", time, "ms", target);
        BenchmarkTable.PrintRow("pipes: allocated in a frame at rest", bytes, "bytes", 0);
    }

    /// <summary>
    /// Returns a level of the pipe game in which a single way leads through all cells. The fountain at its end needs water of another
    /// colour. Otherwise the level would be over when the water arrives.
    /// </summary>
    static PipeLevelData Snake()
    {
        // The layout and the sceneIndex below must name the same board, here the last one in the
        // list.
        var layout = PipeLayout.All[^1];
        // Even rows run forwards and odd rows backwards, so that successive cells always touch.
        // With 5 columns, place 4 is column 4 of row 0, and place 5 is column 4 of row 1.
        var way = Enumerable.Range(0, layout.CellCount).Select(i => (Row: i / layout.Columns, Column: i % layout.Columns))
            .Select(at => new GridCell(at.Row % 2 == 0 ? at.Column : layout.Columns - 1 - at.Column, at.Row)).ToList();
        var level = new PipeLevelData { sceneIndex = PipeLayout.All.Count - 1 };
        foreach (var (i, cell) in way.Index())
        {
            var sides = PipeSides.None;
            foreach (var side in PipeSideExtensions.All)
            {
                var neighbour = layout.Neighbour(layout.CellAt(cell), side);
                // A pipe opens only towards the cells before and after it on the way. Cells that
                // merely touch, such as places 3 and 6 with 5 columns, stay closed to each other.
                if (neighbour >= 0 && (IsAt(neighbour, i - 1) || IsAt(neighbour, i + 1)))
                    sides |= side.ToSides();
            }
            var isStraight = sides is (PipeSides.Up | PipeSides.Down) or (PipeSides.Left | PipeSides.Right);
            var type = i == 0 ? PipeType.Start
                : i == way.Count - 1 ? PipeType.End
                : isStraight ? PipeType.Straight
                : PipeType.Turn;
            // Finds the turn, from 0 to 3, at which this type of pipe has exactly these openings.
            // First throws if there is none.
            var facing = Enumerable.Range(0, 4).First(turn => type.OpeningsAt(turn) == sides);
            level.pipes.Add(new()
            {
                position = cell, type = type, desiredDirection = facing, sourceID = i == 0 ? 0 : -1,
                color = i < way.Count - 1 ? "Blue" : "Red",
            });
        }
        return level;

        // The start asks for place -1 and the end for one past the last, so the range is checked
        // before the list is read.
        bool IsAt(int cell, int place) => place >= 0 && place < way.Count && way[place] == layout.PositionOf(cell);
    }
}
