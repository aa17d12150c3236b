using System.Numerics;
using CoachHop.Art;
using CoachHop.Engine;
using CoachHop.Pipes;
using SkiaSharp;

namespace CoachHop.Game.Pipes;

/// <summary>
/// Where everything lies in the lock, in a window of any shape. Places are those of drawings: from the middle of the window's upper edge, y
/// down.
/// </summary>
readonly record struct LockPlan(Vector2 Window, int Columns, int Rows, float Zoom)
{
    /// <summary>The visible part of the shelf with the chests.</summary>
    public const float Shelf = 196;

    /// <summary>What the gate, the pipe below it, the board's frame and the shelf need.</summary>
    const float Around = 976;

    const float LargestCell = 168, Widest = 840;

    /// <summary>Pictures are kept in steps of this size, and are crisp only there.</summary>
    const float Step = 1 / 64f;

    public static LockPlan Of(World world, PipeState board) => new(world.View.Size, board.Layout.Columns, board.Layout.Rows, board.Zoom);

    /// <summary>The size of the board, whose pieces are drawn for the <see cref="Pipework.Cell"/>.</summary>
    public float Scale =>
        MathF.Floor(Math.Min(LargestCell, Math.Min(Widest / Columns, (Window.Y - Around) / Rows)) * Zoom / Pipework.Cell / Step) * Step;

    public float Cell => Scale * Pipework.Cell;

    /// <summary>The middle of the board.</summary>
    public float Middle => Window.Y / 2 + 220;

    /// <summary>Where the pipe to the gate stands in the frame of the board.</summary>
    public float PipeFoot => Middle - Rows * Cell / 2 - 20;

    /// <summary>The middle of a cell, seen from that of the board and as large as it's drawn.</summary>
    public SKPoint Of(GridCell cell) => new((cell.x - (Columns - 1) / 2f) * Cell, ((Rows - 1) / 2f - cell.y) * Cell);

    public SKRect Seen => new(-Window.X / 2, 0, Window.X / 2, Window.Y);
}
