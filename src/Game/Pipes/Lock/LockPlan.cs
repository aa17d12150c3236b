using System.Numerics;
using CoachHop.Art;
using CoachHop.Engine;
using CoachHop.Pipes;
using SkiaSharp;

namespace CoachHop.Game.Pipes;

/// <summary>
/// Calculates the positions of things in the scene of the pipe game, for a window of any shape. Most positions are measured from the middle
/// of the window's upper edge, with y pointing down.
/// </summary>
readonly record struct LockPlan(Vector2 Window, int Columns, int Rows, float Zoom)
{
    /// <summary>Height of the visible part of the shelf with the chests.</summary>
    public const float ShelfHeight = 196;

    /// <summary>
    /// Height that isn't available for the board's cells, because the gate, the pipe below it, the board's frame and the shelf need it.
    /// </summary>
    const float ReservedHeight = 976;

    const float MaxCellSize = 168, MaxWidth = 840;

    /// <summary>
    /// The board's scale is always a multiple of this number. Bitmaps are made only for such scales, and would be less sharp at others.
    /// </summary>
    const float Step = 1 / 64f;

    public static LockPlan Of(World world, PipeState board) => new(world.View.Size, board.Layout.Columns, board.Layout.Rows, board.Zoom);

    /// <summary>Scale at which the board is drawn. At a scale of 1, its cells have the size <see cref="Pipework.CellSize"/>.</summary>
    public float Scale
    {
        get
        {
            var fittingSize = Math.Min(MaxWidth / Columns, (Window.Y - ReservedHeight) / Rows);
            var cellSize = Math.Min(MaxCellSize, fittingSize) * Zoom;
            return MathF.Floor(cellSize / Pipework.CellSize / Step) * Step;
        }
    }

    public float CellSize => Scale * Pipework.CellSize;

    /// <summary>Distance from the window's upper edge to the middle of the board.</summary>
    public float BoardMiddleY => Window.Y / 2 + 220;

    /// <summary>
    /// Distance from the window's upper edge to the lower end of the pipe that leads from the board's frame up to the gate.
    /// </summary>
    public float PipeFoot => BoardMiddleY - Rows * CellSize / 2 - 20;

    /// <summary>Returns the middle of a cell, measured from the middle of the board as it's drawn.</summary>
    public SKPoint MiddleOf(GridCell cell) => new((cell.x - (Columns - 1) / 2f) * CellSize, ((Rows - 1) / 2f - cell.y) * CellSize);

    public SKRect VisibleArea => new(-Window.X / 2, 0, Window.X / 2, Window.Y);
}
