/*
 * Checks a level design against the floor of its vehicle and against its own passenger lines, and
 * yields one readable sentence per problem. The fault search picks the vehicle first, because the
 * checks that follow measure cells, seats and doors with its tables. Those checks run while the
 * result is enumerated, so enumerating it twice does the work twice. Cell sets are bit masks as in
 * the vehicle, so an overlap is a single AND. The search for imbalances needs no vehicle and only
 * compares counts for each colour.
 */
namespace CoachHop.Board;

/// <summary>
/// Finds faults in level designs, for the log, the level editor and the level tool. If <see cref="FindFaults"/> finds one, the design isn't
/// loaded. If only <see cref="FindImbalances"/> does, the design can be played, but its passengers don't match its seats.
/// </summary>
public static class DesignCheck
{
    /// <summary>How many kinds of obstacle block there are; designs number them from 0.</summary>
    public const int ObstacleKindCount = 4;

    /// <param name="isInWork">
    /// Whether a designer is still working on the level. Its hatches may then wait for any number of colours, or none.
    /// </param>
    public static IEnumerable<string> FindFaults(LevelDesign design, IReadOnlyList<Vehicle> vehicles, bool isInWork = false)
    {
        // Without a vehicle no other check can run, so this fault is returned alone.
        if (design.seatPanelNumber < 0 || design.seatPanelNumber >= vehicles.Count)
            return [$"there is no vehicle {design.seatPanelNumber}"];
        var vehicle = vehicles[design.seatPanelNumber];
        return FindMissingCells(design, vehicle)
            .Concat(FindPassengerFaults(design, vehicle))
            .Concat(FindPieceFaults(design, vehicle))
            .Concat(FindHatchFaults(design, vehicle, isInWork));
    }

    /// <summary>
    /// Names the colours that have more or fewer passengers than places. A vehicle is won when all its places are taken, so the numbers
    /// must be equal for each colour. Glass seats are for the passengers left over.
    /// </summary>
    public static IEnumerable<string> FindImbalances(LevelDesign design)
    {
        // Glass seats are grouped under -1, apart from the colours, which start at 0. A lookup
        // gives an empty group for an absent key, so the sums below are then 0.
        var places = design.seatData.ToLookup(seat => seat.transparentSeat ? -1 : seat.colorNumber, CountPlaces);
        var line = design.customerSiralistesi.Concat(design.secondDoor ? design.customerSiralistesi2 : []);
        var passengers = line.ToLookup(passenger => passenger.customerSiralistesi);
        var glassPlaceCount = places[-1].Sum();
        var leftOverCount = 0;
        // The union also brings in colours that have only seats or only passengers.
        var colors = places.Select(color => color.Key).Union(passengers.Select(color => color.Key)).Where(color => color >= 0);
        foreach (var color in colors)
        {
            var passengerCount = passengers[color].Count();
            var placeCount = places[color].Sum();
            // Only surpluses add up; a colour with too few passengers doesn't lower the sum. With
            // 5 blue passengers for 3 blue places, 2 are left over, and one double glass seat
            // takes them exactly.
            leftOverCount += Math.Max(passengerCount - placeCount, 0);
            if (passengerCount < placeCount || (passengerCount > placeCount && glassPlaceCount == 0))
                yield return $"{NameOf(color)} has {FormatCount(passengerCount, "passenger")} for {FormatCount(placeCount, "place")}";
        }
        // Without glass places, each surplus has already been reported with its colour.
        if (glassPlaceCount > 0 && glassPlaceCount != leftOverCount)
            yield return $"the glass seats have {FormatCount(glassPlaceCount, "place")} for {FormatCount(leftOverCount, "passenger")}";
    }

    static string FormatCount(int count, string what) => $"{count} {what}{(count == 1 ? "" : "s")}";

    /// <summary>
    /// A number without a name in the enum is printed as digits.
    /// </summary>
    static string NameOf(int color) => color switch
    {
        CustomerF.Driver => "the driver's colour",
        CustomerF.Elderly => "the elderly's colour",
        _ => $"{(SeatColorEnum)color}".ToLowerInvariant(),
    };

    /// <summary>
    /// A seat with contradictory shape flags counts as one place here; its flags are reported as a
    /// fault elsewhere.
    /// </summary>
    static int CountPlaces(SeatData seat) => (seat.Shape() ?? SeatShape.Single).Capacity();

    static IEnumerable<string> FindMissingCells(LevelDesign design, Vehicle vehicle)
    {
        IEnumerable<(string What, int Cell)> named =
        [
            .. design.seatData.Select(seat => ("seat", seat.seatNumber)),
            .. design.obstacleList.Select(obstacle => ("obstacle", obstacle.seatAreaNumber)),
            .. design.seatAreaSettings.Select(setting => ("cell setting", setting.seatAreaNumber)),
            .. design.coloredGridDatas.Select(tile => ("tile", tile.seatNumber)),
            .. design.seatAltList.Concat(design.seatLeftArmList).Concat(design.seatRightArmList).Select(cell => ("seat part", cell)),
        ];
        return named.Where(entry => !Exists(entry.Cell, vehicle)).Select(entry => $"the {entry.What} is on the missing cell {entry.Cell}");
    }

    /// <summary>
    /// The limits matter beyond this check: a shift by 64 wraps round, so cell 64 would pass for
    /// cell 0 in a mask. The later checks therefore filter by this before they use a cell.
    /// </summary>
    static bool Exists(int cell, Vehicle vehicle) => cell >= 0 && cell < vehicle.CellCount;

    static IEnumerable<string> FindPassengerFaults(LevelDesign design, Vehicle vehicle)
    {
        // Both lines are checked, even if the design doesn't use the second door.
        foreach (var passenger in design.customerSiralistesi.Concat(design.customerSiralistesi2))
            if (!IsColor(passenger.customerSiralistesi))
                yield return $"a passenger has the unknown colour {passenger.customerSiralistesi}";
        if (design.secondDoor && vehicle.Doors.Count < 2)
            yield return $"vehicle {vehicle.Number} has no second door";
    }

    static bool IsColor(int color) => color is >= 0 and <= 6 or CustomerF.Driver or CustomerF.Elderly;

    static IEnumerable<string> FindPieceFaults(LevelDesign design, Vehicle vehicle)
    {
        // Grows with each piece, so of two overlapping pieces the later one is reported. Expander
        // cells count as taken because they are closed at the start.
        var taken = vehicle.ClosedCells | vehicle.ExpanderCells;
        foreach (var seat in design.seatData.Where(seat => Exists(seat.seatNumber, vehicle)))
        {
            var name = $"the seat on cell {seat.seatNumber}";
            if (!IsColor(seat.colorNumber))
                yield return $"{name} has the unknown colour {seat.colorNumber}";
            // The facing must be checked before the footprint is looked up, as it's part of the
            // table index: a single seat with facing 4 would read the entry of a double with
            // facing 0. The size limits rely on the order of the shapes, so an iced double passes
            // and an iced triple doesn't. A seat that fails here takes no cells.
            if (seat.turnNumber is < 0 or > 3)
                yield return $"{name} has the unknown facing {seat.turnNumber}";
            else if (seat.Shape() is not { } shape)
                yield return $"{name} has more than one shape";
            else if ((shape > SeatShape.Single && seat.colorNumber > 6) || (shape > SeatShape.Double && seat.iceCount > 0))
                yield return $"{name} is too big to be iced or for a driver or elderly passenger";
            else
            {
                var cells = vehicle.Footprint(shape, seat.turnNumber, seat.seatNumber);
                if (cells == 0 || (cells & taken) != 0)
                    yield return $"{name} has no room there";
                taken |= cells;
            }
        }
        foreach (var obstacle in design.obstacleList.Where(obstacle => Exists(obstacle.seatAreaNumber, vehicle)))
        {
            var cell = Vehicle.Bit(obstacle.seatAreaNumber);
            if (obstacle.obstackleNumber is < 0 or >= ObstacleKindCount)
                yield return $"there is no obstacle {obstacle.obstackleNumber}";
            // Doors aren't in the mask, so they are tested separately, and only for obstacles.
            if ((cell & taken) != 0 || vehicle.Doors.Contains(obstacle.seatAreaNumber))
                yield return $"the obstacle on cell {obstacle.seatAreaNumber} has no room there";
            taken |= cell;
        }
        foreach (var tile in design.coloredGridDatas)
            if (tile.colorIndex is < 1 or > 7)
                yield return $"the tile on cell {tile.seatNumber} has the unknown colour {tile.colorIndex}";
    }

    static IEnumerable<string> FindHatchFaults(LevelDesign design, Vehicle vehicle, bool isInWork)
    {
        foreach (var hatch in design.holeObstacles)
        {
            var cells = 0UL;
            foreach (var cell in hatch.affectedSeatAreaNumbers.Where(cell => Exists(cell, vehicle)))
                cells |= Vehicle.Bit(cell);
            var counts = hatch.blockSettings.colorCounts;
            if (hatch.xSize < 1 || hatch.ySize < 1 || cells == 0)
                yield return $"a hatch of {hatch.xSize} by {hatch.ySize} covers nothing";
            // While the level is in work, all counts may be 0, but there must still be seven, none
            // negative.
            if (counts.Count != 7 || counts.Any(color => color.count < 0)
                || (!isInWork && counts.Count(color => color.count > 0) is not (1 or 2)))
                yield return "a hatch must count one or two of the seven colours";
            if (vehicle.Doors.Any(door => (cells & Vehicle.Bit(door)) != 0))
                yield return "a hatch covers a door";
            foreach (var seat in design.seatData.Where(seat => Exists(seat.seatNumber, vehicle) && seat.turnNumber is >= 0 and <= 3))
            {
                // A seat without room has footprint 0, so it isn't reported again here.
                var covered = vehicle.Footprint(seat.Shape() ?? SeatShape.Single, seat.turnNumber, seat.seatNumber);
                // Partly inside and partly outside: a seat on cells 4 and 5 is reported for a
                // hatch over 5 and 6, but not for one over 4 and 5.
                if ((covered & cells) != 0 && (covered & ~cells) != 0)
                    yield return $"a hatch covers half of the seat on cell {seat.seatNumber}";
            }
        }
    }
}
