using System.Numerics;
using Newtonsoft.Json;

namespace CoachHop.Board;

/// <summary>
/// A vehicle's floor, with tables of what passengers and seats can do on it. Cell 0 is the front right corner. Numbers grow to the left
/// along a row, then row by row to the back: n + 1 is to the left of n, and n + <see cref="Columns"/> is behind it. A floor has at most 64
/// cells, so that a set of cells is one number with a bit for each, and most checks take only a few operations on such numbers.
/// </summary>
public sealed class Vehicle
{
    /// <summary>Distance between the centres of two neighbouring cells.</summary>
    public const float Pitch = 1.2f;

    /// <summary>Added to the size of the view when passengers also wait at a second door.</summary>
    const float SecondDoorMargin = 1.5f;

    readonly ulong[] footprints = new ulong[SeatShapes.Count * 4 * 64];
    readonly ulong[] slides = new ulong[SeatShapes.Count * 4], anchors = new ulong[SeatShapes.Count * 4];
    readonly sbyte[] places = new sbyte[SeatShapes.Count * 4 * 4];
    readonly ulong[] entrances = new ulong[5 * 64];
    readonly sbyte[] reachableNeighbours = new sbyte[4 * 64];
    readonly byte[] columns = new byte[64], rows = new byte[64];
    readonly VehicleData data;

    public Vehicle(int number, VehicleData data)
    {
        this.data = data;
        Number = number;
        Rows = data.Floor.Length;
        Columns = data.Floor.Length == 0 ? 0 : data.Floor[0].Count(IsCell);
        if (CellCount is 0 or > 64)
            throw new FormatException($"Vehicle {number} ({Kind}) has {CellCount} cells; a floor has 1 to 64.");
        Floor = ulong.MaxValue >> (64 - CellCount);
        for (var cell = 0; cell < CellCount; cell++)
            (columns[cell], rows[cell]) = ((byte)(cell % Columns), (byte)(cell / Columns));
        ReadFloor();
        MeasureSeats();
    }

    /// <summary>The vehicle's index in the vehicle list, by which designs name it.</summary>
    public int Number { get; }

    public string Kind => data.Kind;

    /// <summary>The kind with a capital letter, as it's written on signs.</summary>
    public string Title => char.ToUpperInvariant(Kind[0]) + Kind[1..];

    public int Columns { get; }
    public int Rows { get; }
    public int CellCount => Columns * Rows;

    /// <summary>All cells of the floor.</summary>
    public ulong Floor { get; }

    /// <summary>Cells that are closed for the whole level.</summary>
    public ulong ClosedCells { get; private set; }

    /// <summary>
    /// The extra column on the left. It's closed until the expander opens all of its cells except <see cref="ClosedExpanderCells"/>.
    /// </summary>
    public ulong ExpanderCells { get; private set; }

    public ulong ClosedExpanderCells { get; private set; }

    /// <summary>
    /// Cells with a wall on their right side. Seats can't cross it, and passengers only with <see cref="BoardState.UsesOldPathFinding"/>.
    /// </summary>
    public ulong WalledCells { get; private set; }

    /// <summary>The cells inside door 1 and, on some vehicles, door 2.</summary>
    public IReadOnlyList<int> Doors { get; private set; } = [];

    /// <summary>Number of columns, not counting the one that the expander opens.</summary>
    public int OrdinaryColumns => ExpanderCells == 0 ? Columns : Columns - 1;

    /// <summary>Coordinates of the centres of the outermost rows and ordinary columns.</summary>
    public float MaxX => (OrdinaryColumns - 1) * Pitch / 2;
    public float MinX => -MaxX;
    public float MaxZ => (Rows - 1) * Pitch / 2 - 0.4f;
    public float MinZ => MaxZ - (Rows - 1) * Pitch;

    /// <summary>Coordinates of the two ends of the vehicle's body, on the same axis as <see cref="MaxZ"/>.</summary>
    public float Front => MaxZ + Pitch / 2 + data.Nose;
    public float Back => MinZ - Pitch / 2 - data.Tail;

    /// <summary>Reads the text of content/vehicles.json. Keep the result, as each call builds the tables of all vehicles again.</summary>
    public static List<Vehicle> ReadAll(string? json) =>
        [.. JsonConvert.DeserializeObject<List<VehicleData>>(json ?? "[]")!.Select((data, number) => new Vehicle(number, data))];

    public static ulong Bit(int cell) => 1UL << cell;

    /// <summary>The column of a cell, counted from 0 on the right.</summary>
    public int Column(int cell) => columns[cell];

    /// <summary>The row of a cell, counted from 0 at the front.</summary>
    public int Row(int cell) => rows[cell];

    /// <summary>The centre of a cell on the vehicle's floor, with X to the right and Y to the front.</summary>
    public Vector2 Centre(int cell) => new(MaxX - Column(cell) * Pitch, MaxZ - Row(cell) * Pitch);

    /// <summary>The cell under a point of the floor, or -1 if the point is outside.</summary>
    public int CellAt(Vector2 point)
    {
        var column = (int)MathF.Round((MaxX - point.X) / Pitch);
        var row = (int)MathF.Round((MaxZ - point.Y) / Pitch);
        return CellAt(column, row);
    }

    public int CellAt(int column, int row) =>
        column >= 0 && column < Columns && row >= 0 && row < Rows ? row * Columns + column : -1;

    /// <summary>The neighbouring cell on one side, or -1 at the edge. Walls are ignored.</summary>
    public int Neighbour(int cell, Side side) => side switch
    {
        Side.Front => CellAt(Column(cell), Row(cell) - 1),
        Side.Right => CellAt(Column(cell) - 1, Row(cell)),
        Side.Left => CellAt(Column(cell) + 1, Row(cell)),
        _ => CellAt(Column(cell), Row(cell) + 1),
    };

    /// <summary>
    /// Neighbours of a seat's cell from which a passenger can step onto the seat. Walls block the way, and so does the backrest, except on
    /// four-seat pieces.
    /// </summary>
    public ulong Entrances(SeatShape shape, int facing, int cell) => entrances[((shape == SeatShape.Four ? 4 : facing) << 6) + cell];

    /// <summary>The neighbours of a cell to the right, left, front and back, in this order. -1 stands for an edge or a wall.</summary>
    public ReadOnlySpan<sbyte> ReachableNeighbours(int cell) => reachableNeighbours.AsSpan(cell << 2, 4);

    public int Distance(int from, int to) => Math.Abs(columns[from] - columns[to]) + Math.Abs(rows[from] - rows[to]);

    /// <summary>The cells that a seat covers, or 0 where it would cross the edge of the floor or a wall.</summary>
    public ulong Footprint(SeatShape shape, int facing, int anchor) => footprints[(((int)shape << 2 | facing) << 6) + anchor];

    /// <summary>The cell under one place of a seat.</summary>
    public int CellOf(SeatShape shape, int facing, int anchor, int place) => anchor + places[((int)shape << 2 | facing) << 2 | place];

    /// <summary>The cells on which a seat's anchor can be if the seat may cover only cells of <paramref name="open"/>.</summary>
    public ulong Anchors(SeatShape shape, int facing, ulong open)
    {
        var kind = (int)shape << 2 | facing;
        var fits = anchors[kind];
        for (var place = 0; place < shape.CellCount(); place++)
        {
            var offset = places[kind << 2 | place];
            fits &= offset < 0 ? open << -offset : open >> offset;
        }
        return fits;
    }

    /// <summary>The cells from which a seat's anchor can slide one cell to the left without the seat meeting an edge or a wall.</summary>
    public ulong Slides(SeatShape shape, int facing) => slides[(int)shape << 2 | facing];

    /// <summary>The start cells and all cells of <paramref name="open"/> that can be reached from them, one step at a time.</summary>
    public ulong Flood(ulong start, ulong open, ulong slides)
    {
        var reached = start;
        while (true)
        {
            var grown = reached | (Neighbours(reached, slides) & open);
            if (grown == reached)
                return reached;
            reached = grown;
        }
    }

    /// <summary>
    /// The cells one step away from the given ones. Sideways, a step is possible only between a cell of <paramref name="slides"/> and the
    /// cell to its left. The result can also contain bits behind the last row.
    /// </summary>
    public ulong Neighbours(ulong cells, ulong slides)
    {
        var left = (cells & slides) << 1;
        var right = cells >> 1 & slides;
        var behind = cells << Columns;
        var inFront = cells >> Columns;
        return left | right | behind | inFront;
    }

    /// <summary>
    /// The area that the camera shows. With a second door, passengers wait on both sides of the vehicle, so it's in the middle of a larger
    /// area.
    /// </summary>
    public VehicleView View(bool expanded, bool secondDoor)
    {
        var view = expanded ? data.ExpandedView : data.View;
        if (!secondDoor)
            return view;
        var middle = expanded ? -Pitch / 2 : 0;
        return new(middle, view.Z, view.Size + SecondDoorMargin);
    }

    void ReadFloor()
    {
        var doors = new int[] { -1, -1 };
        for (var row = 0; row < Rows; row++)
        {
            var plan = data.Floor[row];
            if (plan.Count(IsCell) != Columns)
                throw new FormatException($"Vehicle {Number} ({Kind}): row {row} doesn't have {Columns} cells.");

            var cell = row * Columns + Columns;
            foreach (var sign in plan)
            {
                if (sign == '|')
                    WalledCells |= Bit(cell);
                if (!IsCell(sign))
                    continue;
                cell--;
                if (sign is '1' or '2')
                    doors[sign - '1'] = cell;
                if (sign is '#')
                    ClosedCells |= Bit(cell);
                if (sign is '+' or '-')
                    ExpanderCells |= Bit(cell);
                if (sign is '-')
                    ClosedExpanderCells |= Bit(cell);
            }
        }
        if (doors[0] < 0)
            throw new FormatException($"Vehicle {Number} ({Kind}) has no door.");
        if (doors[1] >= 0 && (ExpanderCells & ~ClosedExpanderCells & Bit(doors[1] + 1)) == 0)
            throw new FormatException($"Vehicle {Number} ({Kind}): the expander must open the cell to the left of door 2.");
        Doors = doors[1] < 0 ? [doors[0]] : doors;
    }

    void MeasureSeats()
    {
        for (var shape = SeatShape.Single; shape <= SeatShape.FirstClass; shape++)
            for (var facing = 0; facing < 4; facing++)
                MeasureSeat(shape, facing);
        for (var cell = 0; cell < CellCount; cell++)
            MeasureSteps(cell);
    }

    void MeasureSeat(SeatShape shape, int facing)
    {
        var kind = (int)shape << 2 | facing;
        for (var place = 0; place < shape.CellCount(); place++)
        {
            var (column, row) = shape.PlaceOffset(facing, place);
            places[kind << 2 | place] = (sbyte)(column + row * Columns);
        }
        for (var anchor = 0; anchor < CellCount; anchor++)
        {
            var footprint = FindFootprint(shape, facing, anchor);
            footprints[(kind << 6) + anchor] = footprint;
            if (footprint != 0)
                anchors[kind] |= Bit(anchor);
        }
        for (var anchor = 0; anchor < CellCount - 1; anchor++)
        {
            var here = Footprint(shape, facing, anchor);
            var left = Footprint(shape, facing, anchor + 1);
            if (Row(anchor) == Row(anchor + 1) && here != 0 && left != 0 && (left & ~here & WalledCells) == 0)
                slides[kind] |= Bit(anchor);
        }
    }

    /// <summary>Finds the neighbours that can be reached from a cell, and those from which a seat on this cell can be entered.</summary>
    void MeasureSteps(int cell)
    {
        var around = Neighbours(Bit(cell), Slides(SeatShape.Single, 0)) & Floor;
        ReadOnlySpan<Side> order = [Side.Right, Side.Left, Side.Front, Side.Behind];
        for (var i = 0; i < 4; i++)
        {
            var next = Neighbour(cell, order[i]);
            var isReachable = next >= 0 && (around & Bit(next)) != 0;
            reachableNeighbours[cell << 2 | i] = (sbyte)(isReachable ? next : -1);
        }

        for (var facing = 0; facing < 4; facing++)
        {
            var behind = Neighbour(cell, Sides.BackrestSide(facing));
            entrances[(facing << 6) + cell] = behind < 0 ? around : around & ~Bit(behind);
        }
        // Four-seat pieces, which can be entered from all sides, come after the four facings.
        entrances[(4 << 6) + cell] = around;
    }

    ulong FindFootprint(SeatShape shape, int facing, int anchor)
    {
        var cells = 0UL;
        for (var place = 0; place < shape.CellCount(); place++)
        {
            var (column, row) = shape.PlaceOffset(facing, place);
            var cell = CellAt(Column(anchor) + column, Row(anchor) + row);
            if (cell < 0)
                return 0;
            cells |= Bit(cell);
        }
        var cellsWithRightNeighbour = cells & cells << 1;
        return (cellsWithRightNeighbour & WalledCells) == 0 ? cells : 0;
    }

    static bool IsCell(char sign) => sign is not ('|' or ' ');
}
