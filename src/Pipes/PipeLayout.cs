namespace CoachHop.Pipes;

/// <summary>
/// The size of a board in the pipe game. There are five, and each level names one by its index in <see cref="All"/>. Cells are numbered row
/// by row, from the lower left corner.
/// </summary>
/// <param name="CameraSize">
/// Half the height of what the camera shows when the board has its full size. A level with a higher value shows the board smaller.
/// </param>
/// <param name="Camera">The camera's position, which is only written to level files. The game doesn't use it.</param>
public sealed record PipeLayout(int Columns, int Rows, float CameraSize, CameraPosition Camera)
{
    public static readonly IReadOnlyList<PipeLayout> All =
    [
        new(5, 5, 11.2f, new(9.75f, 10, 9.2f)),
        new(5, 6, 12, new(9.75f, 10, 10)),
        new(6, 6, 13.5f, new(9.75f, 10, 9.25f)),
        new(6, 7, 14, new(9.75f, 10, 9.45f)),
        new(7, 8, 15.75f, new(9.75f, 10, 9.45f)),
    ];

    public int CellCount => Columns * Rows;

    public bool Has(GridCell position) => position.x >= 0 && position.x < Columns && position.y >= 0 && position.y < Rows;

    public int CellAt(GridCell position) => position.y * Columns + position.x;

    public GridCell PositionOf(int cell) => new(cell % Columns, cell / Columns);

    /// <summary>The neighbouring cell on the given side, or -1 if the board ends there.</summary>
    public int Neighbour(int cell, PipeSide side)
    {
        var (x, y) = PositionOf(cell);
        GridCell next = side switch
        {
            PipeSide.Up => new(x, y + 1),
            PipeSide.Right => new(x + 1, y),
            PipeSide.Down => new(x, y - 1),
            _ => new(x - 1, y),
        };
        return Has(next) ? CellAt(next) : -1;
    }
}
