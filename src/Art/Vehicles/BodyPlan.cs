using CoachHop.Board;
using CoachHop.Engine;
using SkiaSharp;

namespace CoachHop.Art;

/// <summary>Positions of the parts of a vehicle's body, in picture units from the vehicle's origin.</summary>
public sealed class BodyPlan
{
    /// <summary>Width of a body's side wall, from the edge of the floor to the outside.</summary>
    public const float WallWidth = 44;

    const float CellSize = Seats.CellSize, Unit = Camera.PictureUnit;

    public BodyPlan(Vehicle vehicle)
    {
        Vehicle = vehicle;
        var half = vehicle.OrdinaryColumns * CellSize / 2;
        var far = Middle(0).Y - CellSize / 2;
        Floor = new(-half, far, half, far + vehicle.Rows * CellSize);
        (Front, Back) = (-vehicle.Front * Unit, -vehicle.Back * Unit);
    }

    public Vehicle Vehicle { get; }

    /// <summary>The area of all cells except those of the expander.</summary>
    public SKRect Floor { get; }

    /// <summary>The far end of the body.</summary>
    public float Front { get; }

    /// <summary>The near end of the body, including the visible height of its near side.</summary>
    public float Back { get; }

    /// <summary>The box of an ordinary straight body.</summary>
    public SKRect Body => new(Floor.Left - WallWidth, Front, Floor.Right + WallWidth, Back - Bodies.SideHeight);

    public SKPoint Middle(int cell)
    {
        var middle = Vehicle.Centre(cell);
        return new(middle.X * Unit, -middle.Y * Unit);
    }

    public SKRect CellBounds(int cell)
    {
        var middle = Middle(cell);
        return SKRect.Create(middle.X - CellSize / 2, middle.Y - CellSize / 2, CellSize, CellSize);
    }

    public float RowTop(int row) => Floor.Top + row * CellSize;

    public IEnumerable<int> Cells(ulong set) => Enumerable.Range(0, Vehicle.CellCount).Where(cell => (set & Vehicle.Bit(cell)) != 0);

    /// <summary>The outline of some cells with a narrow edge around them; all its corners are round.</summary>
    public SKPath Outline(ulong cells)
    {
        const float radius = 26;
        var area = new SKPath();
        foreach (var cell in Cells(cells))
            area = area.Union(Shape.Box(SKRect.Inflate(CellBounds(cell), 7, 7), 0));
        area = area.Without(area.Stroked(radius * 2)).Expanded(radius * 2);
        return area.Without(area.Stroked(radius * 2));
    }

    /// <summary>The areas of the expander's cells that slide out on the left, in their open position.</summary>
    public IEnumerable<SKRect> SlideOutAreas()
    {
        var opens = Vehicle.ExpanderCells & ~Vehicle.ClosedExpanderCells;
        for (var row = 0; row < Vehicle.Rows; row++)
        {
            var first = row;
            while (row < Vehicle.Rows && SlidesOut(row))
                row++;
            if (row > first)
                yield return new(Floor.Left - CellSize, RowTop(first), Floor.Left, RowTop(row));
        }

        bool SlidesOut(int row)
        {
            var cell = (row + 1) * Vehicle.Columns - 1;
            return (opens & Vehicle.Bit(cell)) != 0;
        }
    }
}
