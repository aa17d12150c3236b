using CoachHop.Board;

namespace CoachHop.Levels;

/// <summary>Makes a random design from a recipe, with everything but the lines of passengers.</summary>
sealed class Sketch
{
    static readonly (int Columns, int Rows)[] hatchSizes = [(2, 1), (1, 2), (2, 2), (3, 1), (3, 2), (2, 3)];

    readonly Recipe recipe;
    readonly Random random;
    readonly Vehicle vehicle;
    readonly LevelDesign design;
    readonly List<ulong> hatches = [];
    readonly ulong doorCells;
    readonly bool isMirrored;
    ulong takenCells;

    /// <summary>The last seat that was placed at random and still has no mirror image, or null.</summary>
    SeatData? unpairedSeat;

    Sketch(Recipe recipe, IReadOnlyList<Vehicle> vehicles, Random random, bool isMirrored)
    {
        (this.recipe, this.random, this.isMirrored) = (recipe, random, isMirrored);
        vehicle = vehicles[recipe.Vehicles[random.Next(recipe.Vehicles.Length)]];
        design = new() { seatPanelNumber = vehicle.Number, secondDoor = recipe.SecondDoor && vehicle.Doors.Count > 1 };
        takenCells = vehicle.ClosedCells | vehicle.ExpanderCells;
        foreach (var door in vehicle.Doors)
            doorCells |= Vehicle.Bit(door);
    }

    /// <param name="isMirrored">Whether the left and the right half should be mirror images, as far as the numbers of seats allow.</param>
    public static LevelDesign Draw(Recipe recipe, IReadOnlyList<Vehicle> vehicles, Random random, bool isMirrored)
    {
        var sketch = new Sketch(recipe, vehicles, random, isMirrored);
        sketch.AddObstacles();
        sketch.AddHatches();
        sketch.AddSeats();
        sketch.AddColors();
        sketch.design.holeObstacles.ForEach(sketch.SetColorCounts);
        return sketch.design;
    }

    /// <summary>
    /// Whether a seat has room at a place: all cells that it needs must be free, and either all under one hatch or all outside the hatches.
    /// </summary>
    public static bool HasRoom(Vehicle vehicle, ulong taken, IEnumerable<ulong> holes, SeatShape shape, int facing, int anchor)
    {
        var cells = vehicle.Footprint(shape, facing, anchor);
        return cells != 0 && (cells & taken) == 0 && holes.All(hole => (cells & hole) == 0 || (cells & ~hole) == 0);
    }

    /// <summary>Chooses a random number that a recipe allows. For an empty list, this is 0.</summary>
    public static int Pick(int[] count, Random random) => count.Length == 0 ? 0 : random.Next(count[0], count[^1] + 1);

    int Pick(int[] count) => Pick(count, random);

    void AddObstacles()
    {
        for (var (left, tries) = (Pick(recipe.Obstacles), 50); left > 0 && tries > 0; tries--)
        {
            var cell = random.Next(vehicle.CellCount);
            var rest = vehicle.Floor & ~(takenCells | Vehicle.Bit(cell));
            if (((takenCells | doorCells) & Vehicle.Bit(cell)) != 0
                || vehicle.Flood(Vehicle.Bit(vehicle.Doors[0]), rest, vehicle.Slides(SeatShape.Single, 0)) != rest)
                continue;
            takenCells |= Vehicle.Bit(cell);
            design.obstacleList.Add(new() { seatAreaNumber = cell, obstackleNumber = random.Next(DesignCheck.ObstacleKindCount) });
            left--;
        }
    }

    void AddHatches()
    {
        for (var (left, tries) = (Pick(recipe.Holes), 50); left > 0 && tries > 0; tries--)
        {
            var (columns, rows) = hatchSizes[random.Next(hatchSizes.Length)];
            var first = random.Next(vehicle.CellCount);
            var cells = Enumerable.Range(0, rows).SelectMany(row => Enumerable.Range(0, columns).Select(column =>
                vehicle.CellAt(vehicle.Column(first) + column, vehicle.Row(first) + row))).ToList();
            if (cells.Contains(-1))
                continue;
            var area = cells.Aggregate(0UL, (sum, cell) => sum | Vehicle.Bit(cell));
            if ((area & (takenCells | doorCells | hatches.Aggregate(0UL, (sum, hole) => sum | hole))) != 0
                || (area & vehicle.WalledCells) != 0)
                continue;
            hatches.Add(area);
            design.holeObstacles.Add(new()
            {
                affectedSeatAreaNumbers = cells,
                xSize = columns,
                ySize = rows,
                blockSettings = new() { id = hatches.Count - 1, gridIndex = first % 2 },
            });
            left--;
        }
    }

    void AddSeats()
    {
        var kinds = new List<SeatData>();
        Add(recipe.Fours, () => new() { fourSeater = true });
        Add(recipe.Triples, () => new() { tripleSeat = true });
        Add(recipe.FirstClass, () => new() { firstClass = true });
        Add(recipe.Zippers, () => new() { doubleSeat = true, split = true });
        Add(recipe.Doubles, () => new() { doubleSeat = true });
        foreach (var seat in kinds)
            Place(seat);
        kinds.Clear();
        Add(recipe.Drivers, () => new() { colorNumber = CustomerF.Driver });
        Add(recipe.Elderly, () => new() { colorNumber = CustomerF.Elderly });
        foreach (var seat in kinds)
            Place(seat);

        var open = vehicle.Floor & ~takenCells;
        var free = Math.Max(2, System.Numerics.BitOperations.PopCount(vehicle.Floor & ~(vehicle.ClosedCells | vehicle.ExpanderCells)) * Pick(recipe.Free) / 100);
        for (var left = System.Numerics.BitOperations.PopCount(open) - free; left > 0; left--)
            Place(new());

        Mark(recipe.Grey, seat => Blocks(seat) ? null : seat.staticSeat = true);
        Mark(recipe.Locked, seat => seat.isLocked = true);
        Mark(recipe.Rockets, seat => seat.tripleSeat || seat.fourSeater || seat.split ? null : seat.vanish = true);
        Mark(recipe.Transparent, seat => seat.fourSeater || seat.split ? null : seat.transparentSeat = true);
        Mark(recipe.Iced, seat =>
        {
            if (seat.tripleSeat || seat.fourSeater || seat.firstClass || seat.split)
                return null;
            seat.iceCount = random.Next(3, 10);
            return true;
        });

        void Add(int[] count, Func<SeatData> make)
        {
            for (var left = Pick(count); left > 0; left--)
                kinds.Add(make());
        }
    }

    /// <summary>
    /// Makes some random seats special, as <paramref name="mark"/> says. Seats that are special already or under a hatch are left out.
    /// </summary>
    void Mark(int[] count, Func<SeatData, bool?> mark)
    {
        var plain = design.seatData.Where(seat => seat is { colorNumber: < 7, staticSeat: false, isLocked: false, vanish: false,
            transparentSeat: false, iceCount: 0 } && hatches.All(hatch => (hatch & Vehicle.Bit(seat.seatNumber)) == 0)).ToArray();
        random.Shuffle(plain);
        var left = Pick(count);
        foreach (var seat in plain)
            if (left > 0 && mark(seat) == true)
                left--;
    }

    bool Blocks(SeatData seat) => (vehicle.Footprint(seat.Shape()!.Value, seat.turnNumber, seat.seatNumber) & doorCells) != 0;

    void Place(SeatData seat)
    {
        var shape = seat.Shape()!.Value;
        if (isMirrored && unpairedSeat is not null && unpairedSeat.Shape() == shape && unpairedSeat.split == seat.split && seat.colorNumber < 7 && Mirror(unpairedSeat, shape) is var (cell, turn))
        {
            Stand(seat, shape, cell, turn);
            unpairedSeat = null;
            return;
        }
        for (var tries = 0; tries < 60; tries++)
        {
            var anchor = random.Next(vehicle.CellCount);
            var facing = seat.colorNumber > 6 || random.Next(100) >= (shape == SeatShape.Single ? recipe.Turned : 50) ? 0 : random.Next(4);
            var barred = seat.colorNumber == CustomerF.Driver ? takenCells | doorCells : takenCells;
            if (!HasRoom(vehicle, barred, hatches, shape, facing, anchor))
                continue;
            Stand(seat, shape, anchor, facing);
            unpairedSeat = seat;
            return;
        }
    }

    void Stand(SeatData seat, SeatShape shape, int anchor, int facing)
    {
        seat.seatNumber = anchor;
        seat.turnNumber = facing;
        takenCells |= vehicle.Footprint(shape, facing, anchor);
        design.seatData.Add(seat);
    }

    /// <summary>Returns where the mirror image of a seat has to be, or null if there is no room for it.</summary>
    (int Anchor, int Facing)? Mirror(SeatData seat, SeatShape shape)
    {
        var image = 0UL;
        for (var place = 0; place < shape.CellCount(); place++)
        {
            var cell = vehicle.CellOf(shape, seat.turnNumber, seat.seatNumber, place);
            image |= Vehicle.Bit(vehicle.CellAt(vehicle.OrdinaryColumns - 1 - vehicle.Column(cell), vehicle.Row(cell)));
        }
        var facing = seat.turnNumber % 2 == 0 ? seat.turnNumber : 4 - seat.turnNumber;
        for (var turn = 0; turn < 4; turn++)
            for (var anchor = 0; anchor < vehicle.CellCount; anchor++)
                if ((turn == facing || shape == SeatShape.Four) && vehicle.Footprint(shape, turn, anchor) == image
                    && HasRoom(vehicle, takenCells, hatches, shape, turn, anchor))
                    return (anchor, turn);
        return null;
    }

    /// <summary>Gives the seats their colours, so that each colour has about as many places as the others.</summary>
    void AddColors()
    {
        var colors = new int[] { 0, 1, 2, 3, 4, 5, 6 };
        random.Shuffle(colors);
        if (design.seatData.Any(seat => seat.staticSeat))
            (colors[0], colors[Array.IndexOf(colors, 0)]) = (0, colors[0]);
        colors = colors[..Pick(recipe.Colors)];
        var places = new int[7];
        var seats = design.seatData.Where(seat => seat.colorNumber < 7).ToArray();
        random.Shuffle(seats);
        foreach (var seat in seats.OrderByDescending(seat => seat.staticSeat).ThenByDescending(seat => seat.Shape()!.Value.Capacity()))
        {
            seat.colorNumber = seat.staticSeat ? 0 : colors.OrderBy(color => places[color] + random.NextDouble() * 2).First();
            places[seat.colorNumber] += seat.Shape()!.Value.Capacity();
        }
        if (design.seatData.Where(seat => seat.transparentSeat).ToList() is { Count: > 0 } transparent)
            AddTiles(colors[random.Next(colors.Length)], transparent);
    }

    /// <summary>
    /// Adds coloured tiles for the glass seats. All have one colour: with two, a wrong choice early on could leave a passenger without a
    /// seat for good. At least one tile isn't covered by a seat, so that the player sees what the glass seats are for.
    /// </summary>
    void AddTiles(int color, List<SeatData> transparent)
    {
        foreach (var seat in transparent)
            seat.colorNumber = color;
        var rest = vehicle.Floor & ~(vehicle.ClosedCells | vehicle.ExpanderCells | doorCells);
        foreach (var obstacle in design.obstacleList)
            rest &= ~Vehicle.Bit(obstacle.seatAreaNumber);
        foreach (var hatch in hatches)
            rest &= ~hatch;
        var first = -1;
        var square = Vehicle.Bit(0) | Vehicle.Bit(1) | Vehicle.Bit(vehicle.Columns) | Vehicle.Bit(vehicle.Columns + 1);
        for (var tries = 0; tries < 60 && first < 0; tries++)
        {
            var cell = random.Next(vehicle.CellCount);
            if ((rest & Vehicle.Bit(cell)) != 0 && (square << cell & rest & ~takenCells) != 0
                && vehicle.CellAt(vehicle.Column(cell) + 1, vehicle.Row(cell) + 1) is var last and >= 0 && (rest & Vehicle.Bit(last)) != 0)
                first = cell;
        }
        if (first < 0)
            return;
        for (var place = 0; place < 4; place++)
            if (first + place % 2 + place / 2 * vehicle.Columns is var cell && (rest & Vehicle.Bit(cell)) != 0)
                design.coloredGridDatas.Add(new() { colorIndex = color + 1, seatNumber = cell });
    }

    /// <summary>
    /// Chooses how many passengers of which colours must sit down before a hatch opens. There must be seats for them outside all hatches,
    /// as otherwise this hatch might never open.
    /// </summary>
    void SetColorCounts(HoleObstacleData hole)
    {
        var hidden = hatches.Aggregate(0UL, (sum, hole) => sum | hole);
        var places = design.seatData.Where(seat => seat.colorNumber < 7 && (hidden & Vehicle.Bit(seat.seatNumber)) == 0)
            .GroupBy(seat => seat.colorNumber).ToDictionary(seats => seats.Key, seats => seats.Sum(seat => seat.Shape()!.Value.Capacity()));
        var colors = places.Keys.ToArray();
        random.Shuffle(colors);
        colors = colors[..Math.Min(colors.Length, random.Next(1, 3))];
        hole.blockSettings.colorCounts = [.. Enumerable.Range(0, 7).Select(color => new ColorCount
        {
            colorIndex = color,
            count = colors.Contains(color) ? random.Next(1, Math.Min(4, places[color]) + 1) : 0,
        })];
    }
}
