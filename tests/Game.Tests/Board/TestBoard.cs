using CoachHop.Board;

namespace CoachHop.Game.Tests.Board;

/// <summary>
/// Makes boards from short texts. A seat is a text like "4 red double t1 ice2": anchor cell, colour, then shape, facing and kinds. A line
/// of passengers is a text like "red red blue".
/// </summary>
static class TestBoard
{
    static readonly string[] Colors = ["blue", "green", "yellow", "red", "pink", "purple", "orange"];

    /// <summary>Five rows of four cells, numbered from the right, with the door at cell 0.</summary>
    public static readonly string[] Van = ["...1", "....", "....", "....", "...."];

    public static LevelDesign Design(string line, params string[] seats) => new()
    {
        customerSiralistesi = Line(line),
        seatData = [.. seats.Select(Seat)],
    };

    public static BoardState Build(LevelDesign design, params string[] floor) =>
        new(Vehicles.Draw(floor.Length == 0 ? Van : floor), design) { Events = new() };

    public static BoardState Build(string line, params string[] seats) => Build(Design(line, seats));

    public static List<CustomerF> Line(string colors) =>
        [.. colors.Split(' ', StringSplitOptions.RemoveEmptyEntries).Select(color => new CustomerF { customerSiralistesi = Color(color) })];

    public static int Color(string name) => name switch
    {
        "driver" => CustomerF.Driver,
        "elderly" => CustomerF.Elderly,
        _ => Array.IndexOf(Colors, name),
    };

    public static SeatData Seat(string text)
    {
        var words = text.Split(' ');
        return new()
        {
            seatNumber = int.Parse(words[0]),
            colorNumber = Color(words[1]),
            doubleSeat = words.Contains("double"),
            tripleSeat = words.Contains("triple"),
            fourSeater = words.Contains("four"),
            firstClass = words.Contains("first"),
            staticSeat = words.Contains("grey"),
            isLocked = words.Contains("locked"),
            split = words.Contains("zipper"),
            vanish = words.Contains("rocket"),
            transparentSeat = words.Contains("transparent"),
            turnNumber = Number("t"),
            iceCount = Number("ice"),
        };

        int Number(string stem) =>
            words.FirstOrDefault(word => word.StartsWith(stem) && char.IsDigit(word[^1])) is { } found ? int.Parse(found[stem.Length..]) : 0;
    }

    public static HoleObstacleData Hole(string color, int count, params int[] cells) => new()
    {
        affectedSeatAreaNumbers = [.. cells],
        xSize = cells.Length,
        ySize = 1,
        blockSettings = new()
        {
            colorCounts = [.. Colors.Select((name, index) => new ColorCount { colorIndex = index, count = name == color ? count : 0 })],
        },
    };

    public static List<BoardEvent> Take(this BoardState board)
    {
        var events = new List<BoardEvent>();
        while (board.Events!.TryTake(out var next))
            events.Add(next);
        return events;
    }

    /// <summary>
    /// Lets time pass until nothing on the board moves any more. Returns the cells to which passengers went, in the order in which they set
    /// off.
    /// </summary>
    public static int[] Cells(this BoardState board)
    {
        board.Settle();
        return [.. board.Take().Where(happened => happened.Kind == BoardEventKind.SetOff).Select(happened => happened.Cell)];
    }

    /// <summary>Makes a design with random seats of all shapes and facings, as far as they fit, and a passenger for each place.</summary>
    public static LevelDesign Random(Vehicle vehicle, Random random, int tries, int colors = 3)
    {
        var design = new LevelDesign();
        var taken = vehicle.ClosedCells | vehicle.ExpanderCells;
        for (var i = 0; i < tries; i++)
        {
            var shape = (SeatShape)random.Next(SeatShapes.Count);
            var facing = random.Next(4);
            var anchor = random.Next(vehicle.CellCount);
            var color = random.Next(colors);
            var cells = vehicle.Footprint(shape, facing, anchor);
            if (cells == 0 || (cells & taken) != 0)
                continue;
            taken |= cells;
            design.seatData.Add(new()
            {
                seatNumber = anchor, turnNumber = facing, colorNumber = color, doubleSeat = shape == SeatShape.Double,
                tripleSeat = shape == SeatShape.Triple, fourSeater = shape == SeatShape.Four, firstClass = shape == SeatShape.FirstClass,
            });
            for (var place = 0; place < shape.Capacity(); place++)
                design.customerSiralistesi.Insert(random.Next(design.customerSiralistesi.Count + 1), new() { customerSiralistesi = color });
        }
        return design;
    }
}
