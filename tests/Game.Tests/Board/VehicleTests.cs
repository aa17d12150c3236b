/*
 * Checks the geometry of vehicles: which cells a seat covers, where it doesn't fit, and which cell
 * a point belongs to. Small floors drawn as text serve for exact cell numbers, and the shipped
 * vehicles are checked for reachable cells and for their size on the screen. Cells are numbered
 * from the right end of the first row, so the drawn text reads against the numbering. A footprint
 * is a bit mask, and 0 means that the seat doesn't fit.
 */
using CoachHop.Board;

namespace CoachHop.Game.Tests.Board;

public class VehicleTests
{
    /// <summary>
    /// <paramref name="others"/> are the other cells of a seat, relative to its anchor cell, in a vehicle with 10 cells in each row.
    /// </summary>
    [Theory]
    [InlineData(SeatShape.Double, 0, new[] { -1 })]
    [InlineData(SeatShape.Double, 1, new[] { 10 })]
    [InlineData(SeatShape.Double, 2, new[] { 1 })]
    [InlineData(SeatShape.Double, 3, new[] { -10 })]
    [InlineData(SeatShape.FirstClass, 0, new[] { -10 })]
    [InlineData(SeatShape.FirstClass, 1, new[] { -1 })]
    [InlineData(SeatShape.FirstClass, 2, new[] { 10 })]
    [InlineData(SeatShape.FirstClass, 3, new[] { 1 })]
    [InlineData(SeatShape.Triple, 0, new[] { -1, -2 })]
    [InlineData(SeatShape.Triple, 1, new[] { 10, 20 })]
    [InlineData(SeatShape.Triple, 2, new[] { 1, 2 })]
    [InlineData(SeatShape.Triple, 3, new[] { -10, -20 })]
    [InlineData(SeatShape.Four, 0, new[] { -1, 9, 10 })]
    [InlineData(SeatShape.Four, 1, new[] { 10, 11, 1 })]
    [InlineData(SeatShape.Four, 2, new[] { 1, -9, -10 })]
    [InlineData(SeatShape.Four, 3, new[] { -10, -11, -1 })]
    public void A_seat_covers_the_cells_of_its_shape_and_facing(SeatShape shape, int facing, int[] others)
    {
        // Cell 24 lies in the middle row, with at least two cells on each side, so even a triple
        // seat fits in every facing.
        var vehicle = Vehicles.Draw("..........", "..........", "..........", "..........", ".........1");
        const int Anchor = 24;
        // Place 0 is the anchor itself, so the comparison starts at 1. It also checks the order of
        // the places, which the mask below can't show.
        Assert.Equal(others, Enumerable.Range(1, shape.CellCount() - 1)
            .Select(place => vehicle.CellOf(shape, facing, Anchor, place) - Anchor));
        Assert.Equal(others.Aggregate(Vehicle.Bit(Anchor), (cells, other) => cells | Vehicle.Bit(Anchor + other)),
            vehicle.Footprint(shape, facing, Anchor));
    }

    [Fact]
    public void A_seat_does_not_fit_across_an_edge_a_row_end_or_a_wall()
    {
        var vehicle = Vehicles.Draw("..1", ".|..", "...");
        // The second cell would be 1 - 3 = -2, in front of the first row.
        Assert.Equal(0UL, vehicle.Footprint(SeatShape.Double, 3, 1));
        // Cells 3 and 2 have adjacent numbers but lie at opposite ends of two rows.
        Assert.Equal(0UL, vehicle.Footprint(SeatShape.Double, 0, 3));
        // The wall stands between cells 5 and 4.
        Assert.Equal(0UL, vehicle.Footprint(SeatShape.Double, 0, 5));
        // Cells 4 and 3 lie on the same side of the wall, so the refusals above don't come from
        // the row itself.
        Assert.NotEqual(0UL, vehicle.Footprint(SeatShape.Double, 0, 4));
    }

    [Fact]
    public void Each_shipped_vehicle_fits_the_view_and_all_its_open_cells_can_be_reached()
    {
        Assert.Equal(20, Vehicles.Shipped.Count);
        Assert.Equal(20, Vehicles.Shipped.Select(vehicle => vehicle.Kind).Distinct().Count());
        var bus = Vehicles.Shipped[11];
        var carnival = Vehicles.Shipped[19];
        // These two share one layout and differ in kind, so a change to the floor of one must be
        // made to the other as well.
        Assert.Equal((bus.Floor, bus.Columns, bus.ClosedCells, bus.ExpanderCells, bus.WalledCells),
            (carnival.Floor, carnival.Columns, carnival.ClosedCells, carnival.ExpanderCells, carnival.WalledCells));
        Assert.Equal(bus.Doors, carnival.Doors);

        foreach (var vehicle in Vehicles.Shipped)
        {
            var open = vehicle.Floor & ~vehicle.ClosedCells & ~vehicle.ClosedExpanderCells;
            // Floods from the first door with the steps of a single seat. The open cells must be
            // connected both with the expander cells and without them.
            foreach (var cells in new[] { open, open & ~vehicle.ExpanderCells })
                Assert.Equal(cells, vehicle.Flood(Vehicle.Bit(vehicle.Doors[0]), cells, vehicle.Slides(SeatShape.Single, 0)));

            foreach (var expanded in new[] { false, true })
            {
                var view = vehicle.View(expanded, secondDoor: false);
                // Size is half the height of the view, so this is half the width on an upright
                // 9:16 screen: a size of 16 gives 9.
                var width = view.Size * 9 / 16;
                // An expanded vehicle is one cell wider on the left.
                var left = vehicle.MinX - (expanded ? Vehicle.Pitch : 0);
                Assert.True(left - 0.8f > view.X - width && vehicle.MaxX + 2.3f < view.X + width, $"{vehicle.Kind} is too wide");
                Assert.True(vehicle.Front < view.Z + view.Size * 0.85f, $"{vehicle.Kind} is too long");
            }
        }
    }

    [Fact]
    public void A_point_on_the_floor_belongs_to_the_cell_around_it()
    {
        var vehicle = Vehicles.Shipped[1];
        for (var cell = 0; cell < vehicle.CellCount; cell++)
            Assert.Equal(cell, vehicle.CellAt(vehicle.Centre(cell) + new System.Numerics.Vector2(0.5f, -0.5f)));
        // Cell 0 is at the right edge, so 0.7 to its right is already off the floor, while 0.5
        // above still belongs to the cell.
        Assert.Equal(-1, vehicle.CellAt(vehicle.Centre(0) + new System.Numerics.Vector2(0.7f, 0)));
    }
}
