using System.Numerics;
using CoachHop.Board;
using CoachHop.Engine;

namespace CoachHop.Game.Tools;

/// <summary>Why a change to a level was refused, and the cells that are the reason.</summary>
public sealed record Refusal(string Reason, ulong Cells);

/// <summary>
/// A level design that is being edited. The methods here refuse a change for which there is no room, and then leave the design as it is. So
/// the level can still be built from it.
/// </summary>
public sealed partial class Blueprint(LevelDesign design, IReadOnlyList<Vehicle> vehicles)
{
    /// <summary>The greatest width and length of a hatch, in cells.</summary>
    public const int MaxHatchLength = 4;

    public LevelDesign Design { get; } = design;

    public Vehicle Vehicle => vehicles[Design.seatPanelNumber];

    /// <summary>Cells on which nothing can be placed: cells that are always closed, and the extra column.</summary>
    public ulong ClosedCells => Vehicle.ClosedCells | Vehicle.ExpanderCells;

    public static T Copy<T>(T record) where T : class => RecordJson.Read<T>(RecordJson.Write(record))!;

    public SeatData? SeatOn(int cell) => Design.seatData.Find(seat => (CellsOf(seat) >> cell & 1) != 0);
    public ObstacleList? ObstacleOn(int cell) => Design.obstacleList.Find(obstacle => obstacle.seatAreaNumber == cell);
    public ColoredGridData? TileOn(int cell) => Design.coloredGridDatas.Find(tile => tile.seatNumber == cell);
    public HoleObstacleData? HatchOn(int cell) => Design.holeObstacles.Find(hatch => hatch.affectedSeatAreaNumbers.Contains(cell));
    public bool IsBlocked(int cell) => Design.seatAreaSettings.Exists(setting => setting.seatAreaNumber == cell && setting.isBlocked);

    public ulong CellsOf(SeatData seat) => Vehicle.Footprint(seat.Shape() ?? SeatShape.Single, seat.turnNumber, seat.seatNumber);

    /// <summary>Puts luggage on a free cell, or replaces the luggage that is there.</summary>
    public Refusal? PutObstacle(int cell, int kind)
    {
        if (ObstacleOn(cell) is { } there)
        {
            there.obstackleNumber = kind;
            return null;
        }
        if (Vehicle.Doors.Contains(cell))
            return new("Nothing may block a door", Vehicle.Bit(cell));
        if (SeatOn(cell) is { } seat)
            return new("A seat is in the way", CellsOf(seat));
        Design.obstacleList.Add(new() { seatAreaNumber = cell, obstackleNumber = kind });
        return null;
    }

    /// <summary>Removes the seat or luggage from a cell, but neither a tile nor a hatch.</summary>
    public void Clear(int cell)
    {
        if (SeatOn(cell) is { } seat)
            Remove(seat);
        Design.obstacleList.RemoveAll(obstacle => obstacle.seatAreaNumber == cell);
    }

    /// <summary>
    /// Puts a tile in the colour of some passengers on a cell, in place of any other tile. If the cell already has the same tile, removes
    /// it.
    /// </summary>
    public void SetTile(int cell, int color)
    {
        var isThere = TileOn(cell)?.colorIndex == color + 1;
        Design.coloredGridDatas.RemoveAll(tile => tile.seatNumber == cell);
        if (!isThere)
            Design.coloredGridDatas.Add(new() { seatNumber = cell, colorIndex = color + 1 });
    }

    public Refusal? ToggleBlocked(int cell)
    {
        var was = IsBlocked(cell);
        if (!was && Vehicle.Doors.Contains(cell))
            return new("Nothing may block a door", Vehicle.Bit(cell));
        Design.seatAreaSettings.RemoveAll(setting => setting.seatAreaNumber == cell);
        if (!was)
            Design.seatAreaSettings.Add(new() { seatAreaNumber = cell, isBlocked = true });
        return null;
    }

    /// <summary>Puts a small hatch over a cell. If there is a seat on the cell, the hatch covers the whole seat.</summary>
    public Refusal? PutHatch(int cell)
    {
        var covered = SeatOn(cell) is { } seat ? CellsOf(seat) : Vehicle.Bit(cell);
        var anchor = Corner(Each(covered));
        var columns = Across(covered, Vehicle.Column);
        var rows = Across(covered, Vehicle.Row);
        var hatch = new HoleObstacleData();
        hatch.blockSettings.colorCounts = [.. Enumerable.Range(0, 7).Select(color => new ColorCount { colorIndex = color })];
        var isSingleCell = columns * rows == 1;
        (int Columns, int Rows)[] sizes = isSingleCell ? [(1, 2), (2, 1), (1, 1)] : [(columns, rows), (columns + 1, rows)];
        Refusal? first = null;
        foreach (var size in sizes)
        {
            if (Fit(hatch, anchor, size.Columns, size.Rows) is not { } refused)
                return null;
            first ??= refused;
        }
        return first;
    }

    /// <summary>Makes a hatch larger or smaller, to the next size that fits. Its front left cell stays the same.</summary>
    public Refusal? Resize(HoleObstacleData hatch, int wider, int longer)
    {
        Refusal? first = null;
        for (var by = 1; by < MaxHatchLength; by++)
        {
            var (columns, rows) = (hatch.xSize + wider * by, hatch.ySize + longer * by);
            if (columns is < 1 or > MaxHatchLength || rows is < 1 or > MaxHatchLength)
                break;
            if (Fit(hatch, AnchorOf(hatch), columns, rows) is not { } refused)
                return null;
            first ??= refused;
        }
        return first;
    }

    /// <summary>The front left cell of a hatch.</summary>
    public int AnchorOf(HoleObstacleData hatch) => Corner(hatch.affectedSeatAreaNumbers);

    int Corner(IEnumerable<int> cells) => Vehicle.CellAt(cells.Max(Vehicle.Column), cells.Min(Vehicle.Row));

    static int Across(ulong cells, Func<int, int> line) => Each(cells).Max(line) - Each(cells).Min(line) + 1;

    Refusal? Fit(HoleObstacleData hatch, int cell, int columns, int rows)
    {
        List<int> cells = [];
        var isInside = true;
        for (var row = 0; row < rows; row++)
            for (var column = columns - 1; column >= 0; column--)
            {
                var next = Vehicle.CellAt(Vehicle.Column(cell) - column, Vehicle.Row(cell) + row);
                isInside &= next >= 0;
                if (next >= 0)
                    cells.Add(next);
            }
        var covered = SetOf(cells);
        var closed = covered & ClosedCells;
        if (!isInside || closed != 0)
            return new("The hatch would reach beyond the floor", closed | Vehicle.Bit(cell));
        var doors = covered & SetOf(Vehicle.Doors);
        if (doors != 0)
            return new("Nothing may block a door", doors);
        var otherHatches = Design.holeObstacles.Where(other => other != hatch);
        var shared = covered & SetOf(otherHatches.SelectMany(other => other.affectedSeatAreaNumbers));
        if (shared != 0)
            return new("Another hatch is in the way", shared);
        if (Design.seatData.Find(seat => IsHalf(CellsOf(seat), covered)) is { } half)
            return new("It would cover half of a seat", CellsOf(half));
        hatch.affectedSeatAreaNumbers = cells;
        hatch.xSize = columns;
        hatch.ySize = rows;
        hatch.blockSettings.gridIndex = cell & 1;
        if (!Design.holeObstacles.Contains(hatch))
            Design.holeObstacles.Add(hatch);
        return null;
    }

    static bool IsHalf(ulong seat, ulong hatch) => (seat & hatch) != 0 && (seat & ~hatch) != 0;

    static ulong SetOf(IEnumerable<int> cells) => cells.Aggregate(0UL, (all, cell) => all | Vehicle.Bit(cell));

    /// <summary>Returns the numbers of the cells in a set, in ascending order.</summary>
    public static IEnumerable<int> Each(ulong cells)
    {
        for (; cells != 0; cells &= cells - 1)
            yield return BitOperations.TrailingZeroCount(cells);
    }
}
