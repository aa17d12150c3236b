using System.Numerics;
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

    ulong HatchCells => hatches.Aggregate(0UL, (sum, hatch) => sum | hatch);

    void AddObstacles()
    {
        var left = Pick(recipe.Obstacles);
        for (var tries = 50; left > 0 && tries > 0; tries--)
        {
            var cell = random.Next(vehicle.CellCount);
            if (((takenCells | doorCells) & Vehicle.Bit(cell)) != 0)
                continue;
            var rest = vehicle.Floor & ~(takenCells | Vehicle.Bit(cell));
            var reachable = vehicle.Flood(Vehicle.Bit(vehicle.Doors[0]), rest, vehicle.Slides(SeatShape.Single, 0));
            if (reachable != rest)
                continue;
            takenCells |= Vehicle.Bit(cell);
            design.obstacleList.Add(new() { seatAreaNumber = cell, obstackleNumber = random.Next(DesignCheck.ObstacleKindCount) });
            left--;
        }
    }

    void AddHatches()
    {
        var left = Pick(recipe.Holes);
        for (var tries = 50; left > 0 && tries > 0; tries--)
        {
            var (columns, rows) = hatchSizes[random.Next(hatchSizes.Length)];
            var first = random.Next(vehicle.CellCount);
            var cells = Enumerable.Range(0, rows * columns)
                .Select(place => vehicle.CellAt(vehicle.Column(first) + place % columns, vehicle.Row(first) + place / columns)).ToList();
            if (cells.Contains(-1))
                continue;
            var area = cells.Aggregate(0UL, (sum, cell) => sum | Vehicle.Bit(cell));
            if ((area & (takenCells | doorCells | HatchCells | vehicle.WalledCells)) != 0)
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

        var openCount = BitOperations.PopCount(vehicle.Floor & ~takenCells);
        var floorCount = BitOperations.PopCount(vehicle.Floor & ~(vehicle.ClosedCells | vehicle.ExpanderCells));
        var freeCount = Math.Max(2, floorCount * Pick(recipe.Free) / 100);
        for (var left = openCount - freeCount; left > 0; left--)
            Place(new());

        Mark(recipe.Grey, seat => !BlocksDoor(seat), seat => seat.staticSeat = true);
        Mark(recipe.Locked, _ => true, seat => seat.isLocked = true);
        Mark(recipe.Rockets, seat => seat is { tripleSeat: false, fourSeater: false, split: false }, seat => seat.vanish = true);
        Mark(recipe.Transparent, seat => seat is { fourSeater: false, split: false }, seat => seat.transparentSeat = true);
        Mark(recipe.Iced, seat => seat is { tripleSeat: false, fourSeater: false, firstClass: false, split: false },
            seat => seat.iceCount = random.Next(3, 10));

        void Add(int[] count, Func<SeatData> make)
        {
            for (var left = Pick(count); left > 0; left--)
                kinds.Add(make());
        }
    }

    /// <summary>
    /// Makes some random seats special, as <paramref name="mark"/> says. Seats that are special already or under a hatch are left out.
    /// </summary>
    void Mark(int[] count, Func<SeatData, bool> canBeMarked, Action<SeatData> mark)
    {
        var hidden = HatchCells;
        var plain = design.seatData.Where(seat => seat is { colorNumber: < 7, staticSeat: false, isLocked: false, vanish: false,
            transparentSeat: false, iceCount: 0 } && (hidden & Vehicle.Bit(seat.seatNumber)) == 0).ToArray();
        random.Shuffle(plain);
        var wanted = Pick(count);
        foreach (var seat in plain.Where(canBeMarked).Take(wanted))
            mark(seat);
    }

    bool BlocksDoor(SeatData seat) => (vehicle.Footprint(seat.Shape()!.Value, seat.turnNumber, seat.seatNumber) & doorCells) != 0;

    void Place(SeatData seat)
    {
        var shape = seat.Shape()!.Value;
        var hasPartner = isMirrored && unpairedSeat?.Shape() == shape && unpairedSeat.split == seat.split && seat.colorNumber < 7;
        if (hasPartner && Mirror(unpairedSeat!, shape) is { } image)
        {
            Stand(seat, shape, image.Anchor, image.Facing);
            unpairedSeat = null;
            return;
        }
        for (var tries = 0; tries < 60; tries++)
        {
            var anchor = random.Next(vehicle.CellCount);
            var facing = PickFacing(seat, shape);
            var barred = seat.colorNumber == CustomerF.Driver ? takenCells | doorCells : takenCells;
            if (!HasRoom(vehicle, barred, hatches, shape, facing, anchor))
                continue;
            Stand(seat, shape, anchor, facing);
            unpairedSeat = seat;
            return;
        }
    }

    int PickFacing(SeatData seat, SeatShape shape)
    {
        if (seat.colorNumber > 6)
            return 0;
        var turnedPercentage = shape == SeatShape.Single ? recipe.Turned : 50;
        return random.Next(100) < turnedPercentage ? random.Next(4) : 0;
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
        {
            // Grey seats are for blue passengers, so blue must be among the chosen colours.
            var blue = Array.IndexOf(colors, 0);
            (colors[0], colors[blue]) = (colors[blue], colors[0]);
        }
        colors = colors[..Pick(recipe.Colors)];
        var places = new int[7];
        var seats = design.seatData.Where(seat => seat.colorNumber < 7).ToArray();
        random.Shuffle(seats);
        foreach (var seat in seats.OrderByDescending(seat => seat.staticSeat).ThenByDescending(seat => seat.Shape()!.Value.Capacity()))
        {
            seat.colorNumber = seat.staticSeat ? 0 : colors.OrderBy(color => places[color] + random.NextDouble() * 2).First();
            places[seat.colorNumber] += seat.Shape()!.Value.Capacity();
        }
        var transparent = design.seatData.Where(seat => seat.transparentSeat).ToList();
        if (transparent.Count > 0)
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
        rest &= ~HatchCells;
        var first = FindTileSquare(rest);
        if (first < 0)
            return;
        for (var place = 0; place < 4; place++)
        {
            var cell = first + place % 2 + place / 2 * vehicle.Columns;
            if ((rest & Vehicle.Bit(cell)) != 0)
                design.coloredGridDatas.Add(new() { colorIndex = color + 1, seatNumber = cell });
        }
    }

    /// <summary>
    /// Looks for four cells that form a square, with room for tiles on two opposite ones. Returns the first cell, or -1 if none was found.
    /// </summary>
    /// <param name="rest">The cells that can have a tile.</param>
    int FindTileSquare(ulong rest)
    {
        var square = Vehicle.Bit(0) | Vehicle.Bit(1) | Vehicle.Bit(vehicle.Columns) | Vehicle.Bit(vehicle.Columns + 1);
        for (var tries = 0; tries < 60; tries++)
        {
            var first = random.Next(vehicle.CellCount);
            var last = vehicle.CellAt(vehicle.Column(first) + 1, vehicle.Row(first) + 1);
            var hasRoom = last >= 0 && (rest & Vehicle.Bit(first)) != 0 && (rest & Vehicle.Bit(last)) != 0;
            var isAnyVisible = (square << first & rest & ~takenCells) != 0;
            if (hasRoom && isAnyVisible)
                return first;
        }
        return -1;
    }

    /// <summary>
    /// Chooses how many passengers of which colours must sit down before a hatch opens. There must be seats for them outside all hatches,
    /// as otherwise this hatch might never open.
    /// </summary>
    void SetColorCounts(HoleObstacleData hole)
    {
        var hidden = HatchCells;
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
