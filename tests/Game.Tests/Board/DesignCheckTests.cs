/*
 * Tests two checks of a level design: FindFaults, which reports what doesn't work with the given
 * vehicles, and FindImbalances, which compares the passengers with the places. Broken pairs a
 * faulty design with a piece of the expected message, and the theory runs once for each pair.
 */
using CoachHop.Board;

namespace CoachHop.Game.Tests.Board;

public class DesignCheckTests
{
    static readonly Vehicle Van = Vehicles.Draw("...1", "..|..", "....");

    /// <summary>
    /// The van's cells are numbered 0 to 11 from the right, so 12 is the first missing one. A
    /// double seat also covers the cell to the right of its anchor: from 2 it reaches into the
    /// occupied cell 1, and from 4 it would stick out of the van.
    /// </summary>
    public static TheoryData<string, LevelDesign> Broken => new()
    {
        { "missing cell 12", new() { seatData = [new() { seatNumber = 12 }] } },
        { "missing cell -1", new() { obstacleList = [new() { seatAreaNumber = -1 }] } },
        { "more than one shape", new() { seatData = [new() { seatNumber = 1, doubleSeat = true, firstClass = true }] } },
        { "no obstacle 99", new() { obstacleList = [new() { seatAreaNumber = 1, obstackleNumber = 99 }] } },
        { "no vehicle 3", new() { seatPanelNumber = 3 } },
        { "unknown colour 7", new() { seatData = [new() { seatNumber = 1, colorNumber = 7 }] } },
        { "no room", new() { seatData = [new() { seatNumber = 1 }, new() { seatNumber = 2, doubleSeat = true }] } },
        { "no room", new() { seatData = [new() { seatNumber = 4, doubleSeat = true }] } },
        { "no second door", new() { secondDoor = true } },
        { "half of the seat", new()
        {
            seatData = [new() { seatNumber = 9, doubleSeat = true }],
            holeObstacles = [Hole(9)],
        } },
    };

    [Theory]
    [MemberData(nameof(Broken))]
    public void The_check_of_a_design_says_what_is_wrong(string reason, LevelDesign design) =>
        Assert.Contains(reason, string.Join(", ", DesignCheck.FindFaults(design, [Van])));

    [Fact]
    public void The_design_of_a_hatch_may_name_cells_that_do_not_exist()
    {
        // A seat or an obstacle in a missing cell is a fault, but a hatch may name cell 40 as long
        // as its other cells hold whole seats.
        var design = new LevelDesign { seatData = [new() { seatNumber = 8, colorNumber = 3 }], holeObstacles = [Hole(8, 40)] };
        Assert.Empty(DesignCheck.FindFaults(design, [Van]));
    }

    [Fact]
    public void Every_colour_needs_as_many_passengers_as_places()
    {
        // The double seat has two places for the two passengers of colour 3, and the transparent
        // seat, which names no colour, balances the passenger of colour 1. Removing one passenger
        // of colour 3 leaves one for two places.
        var design = new LevelDesign
        {
            seatData = [new() { seatNumber = 1, doubleSeat = true, colorNumber = 3 }, new() { seatNumber = 5, transparentSeat = true }],
            customerSiralistesi = [Red(), Red(), new() { customerSiralistesi = 1 }],
        };
        Assert.Empty(DesignCheck.FindImbalances(design));
        design.customerSiralistesi.Remove(design.customerSiralistesi[0]);
        Assert.NotEmpty(DesignCheck.FindImbalances(design));
    }

    static CustomerF Red() => new() { customerSiralistesi = 3 };

    static HoleObstacleData Hole(params int[] cells) => TestBoard.Hole("red", 1, cells);
}
