namespace CoachHop.Pipes;

/// <summary>
/// One of the five boards for levels, which name it by its index in <see cref="All"/>. Cells are numbered from the lower left corner to the
/// right, then upwards.
/// </summary>
/// <param name="CameraSize">Half the height of the picture at the board's full size. Higher values in levels shrink the board.</param>
/// <param name="Camera">The camera's position for level files. The game doesn't use it.</param>
public sealed record PipeLayout(int Columns, int Rows, float CameraSize, CameraPlace Camera)
{
    public static readonly IReadOnlyList<PipeLayout> All =
    [
        new(5, 5, 11.2f, new(9.75f, 10, 9.2f)),
        new(5, 6, 12, new(9.75f, 10, 10)),
        new(6, 6, 13.5f, new(9.75f, 10, 9.25f)),
        new(6, 7, 14, new(9.75f, 10, 9.45f)),
        new(7, 8, 15.75f, new(9.75f, 10, 9.45f)),
    ];

    public int Count => Columns * Rows;

    public bool Has(GridCell position) => position.x >= 0 && position.x < Columns && position.y >= 0 && position.y < Rows;

    public int CellAt(GridCell position) => position.y * Columns + position.x;

    public GridCell PositionOf(int cell) => new(cell % Columns, cell / Columns);

    /// <summary>The cell next to another, or -1 beyond the edge.</summary>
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
