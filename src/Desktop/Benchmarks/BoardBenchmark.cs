using System.Diagnostics;
using CoachHop.Board;
using CoachHop.Engine;

namespace CoachHop.Desktop;

/// <summary>Measures how long the game needs to work out moves of seats and passengers, in many randomly filled vehicles.</summary>
static class BoardBenchmark
{
    const int Boards = 2000;

    /// <summary>Prints a row for each measurement, with its name, result and target.</summary>
    public static void Run()
    {
        var vehicles = Vehicle.ReadAll(new Content().ReadText("vehicles"));
        var random = new Random(1);
        var designs = Enumerable.Range(0, Boards).Select(_ => Crowd(vehicles[random.Next(vehicles.Count)], random)).ToArray();
        var boards = designs.Select(design => new BoardState(vehicles[design.seatPanelNumber], design)).ToArray();
        var spare = boards.Select(board => board.Copy()).ToArray();

        PrintRow("copy", 1, MeasureSlowest(i => spare[i].CopyFrom(boards[i])));
        PrintRow("copy and seat choice", 5, MeasureSlowest(Choose));
        foreach (var board in boards)
            board.UsesOldPathFinding = true;
        PrintRow("with the older search", 50, MeasureSlowest(Choose));
        foreach (var board in boards)
            board.UsesOldPathFinding = false;
        PrintRow("path", 5, MeasureSlowest(i => FindPath(boards[i])));
        PrintRow("reach of a dragged seat", 5, MeasureSlowest(i => boards[i].FindReachableCells(0)));
        PrintRow("copy and settle", 100, MeasureSlowest(i =>
        {
            spare[i].CopyFrom(boards[i]);
            spare[i].Settle();
        }));
        PrintRow("build", 1000, MeasureSlowest(i => new BoardState(boards[i].Vehicle, designs[i])));

        var before = GC.GetAllocatedBytesForCurrentThread();
        for (var i = 0; i < Boards; i++)
        {
            spare[i].CopyFrom(boards[i]);
            spare[i].Settle();
        }
        var allocated = GC.GetAllocatedBytesForCurrentThread() - before;
        BenchmarkTable.PrintRow("board: allocated by copy and settle", allocated, "bytes", 0);

        void Choose(int i)
        {
            spare[i].CopyFrom(boards[i]);
            spare[i].Advance(0);
        }

        static void PrintRow(string name, double target, double measured) =>
            BenchmarkTable.PrintRow($"board: {name}", measured, "µs", target);
    }

    static void FindPath(BoardState board)
    {
        Span<byte> path = stackalloc byte[64];
        board.FindPath(0, board.Seat(board.SeatCount - 1).AnchorCell, path);
    }

    /// <summary>
    /// Returns how many microseconds an action takes in the slowest vehicle. Each vehicle is measured several times and its best time
    /// counts, because other programs may cause delays.
    /// </summary>
    static double MeasureSlowest(Action<int> action)
    {
        const int Rounds = 7, Repeats = 20;
        // Warms up first: the compiler optimises a method only after the method has run for a while.
        var warmUp = Stopwatch.StartNew();
        for (var i = 0; warmUp.ElapsedMilliseconds < 500; i++)
            action(i % Boards);
        var slowest = 0.0;
        for (var i = 0; i < Boards; i++)
        {
            var best = double.MaxValue;
            for (var round = 0; round < Rounds; round++)
            {
                var start = Stopwatch.GetTimestamp();
                for (var repeat = 0; repeat < Repeats; repeat++)
                    action(i);
                best = Math.Min(best, Stopwatch.GetElapsedTime(start).TotalMicroseconds / Repeats);
            }
            slowest = Math.Max(slowest, best);
        }
        return slowest;
    }

    /// <summary>
    /// Returns a level with many seats, most of them in the same colour, and one waiting passenger for each place on the seats.
    /// </summary>
    static LevelDesign Crowd(Vehicle vehicle, Random random)
    {
        var design = new LevelDesign { seatPanelNumber = vehicle.Number };
        var taken = vehicle.ClosedCells | vehicle.ExpanderCells | Vehicle.Bit(vehicle.Doors[0]);
        for (var tries = random.Next(20, 200); tries > 0; tries--)
        {
            var shape = random.Next(2) == 0 ? SeatShape.Single : (SeatShape)random.Next(SeatShapes.Count);
            var facing = random.Next(4);
            var anchor = random.Next(vehicle.CellCount);
            var cells = vehicle.Footprint(shape, facing, anchor);
            if (cells == 0 || (cells & taken) != 0)
                continue;
            taken |= cells;
            var color = random.Next(4) / 3;
            design.seatData.Add(new()
            {
                seatNumber = anchor, turnNumber = facing, colorNumber = color, doubleSeat = shape == SeatShape.Double,
                tripleSeat = shape == SeatShape.Triple, fourSeater = shape == SeatShape.Four, firstClass = shape == SeatShape.FirstClass,
            });
            for (var place = 0; place < shape.Capacity(); place++)
                design.customerSiralistesi.Add(new() { customerSiralistesi = color });
        }
        return design;
    }
}
