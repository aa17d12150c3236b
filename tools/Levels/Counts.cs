using System.Numerics;
using CoachHop.Game.Board;

namespace CoachHop.Levels;

/// <summary>What designers want to know about all levels of the ordinary table.</summary>
sealed class Counts(Shelf shelf)
{
    /// <summary>By then everything was explained, and special vehicles are as full as they will stay.</summary>
    const int Settled = 200;

    /// <summary>The vehicles that the game looks forward to.</summary>
    static readonly int[] special = [5, 6, 7, 8, 9, 10, 12];

    readonly List<TimerData> table =
        Shelf.Read<TimerDatas>(Path.Combine(shelf.Content, "tables", "TimeData.json")).timerDataList;

    IEnumerable<(TimerData Row, LevelDesign Design)> Rows
    {
        get
        {
            if (table.Find(row => !shelf.Levels.ContainsKey(row.orjinalLevelID)) is { } missing)
                throw new ArgumentException($"Level {missing.level} names the design {missing.orjinalLevelID}, which isn't there.");
            return table.Select(row => (row, shelf.Levels[row.orjinalLevelID].Design));
        }
    }

    /// <summary>How full each special vehicle is: cells that nobody has a place on, and kinds of seats.</summary>
    public void PrintVehicles()
    {
        Console.WriteLine("vehicle        levels  cells  empty cells  a level  seats  double seats");
        var levels = Rows.Skip(Settled).ToLookup(row => row.Design.seatPanelNumber, row => row.Design);
        foreach (var number in special)
        {
            var vehicle = shelf.Vehicles[number];
            var cells = BitOperations.PopCount(vehicle.Floor & ~(vehicle.Closed | vehicle.Expander));
            var designs = levels[number].ToList();
            var empty = designs.Sum(design => cells - Line(design).Count());
            var mean = designs.Count == 0 ? 0 : (float)empty / designs.Count;
            var seats = designs.SelectMany(design => design.seatData).ToList();
            Console.WriteLine($"{vehicle.Kind,-14} {designs.Count,6} {cells,6} {empty,12} {mean,8:0.0} {seats.Count,6}"
                + $" {seats.Count(seat => seat.doubleSeat),13}");
        }
    }

    /// <summary>Locked seats and passengers of every level.</summary>
    public object Seats() => new LevelDataSeatDataJson
    {
        levelDataSeatDatas = [.. Rows.Select(row => new LevelDataSeatData
        {
            levelNumber = row.Row.level,
            levelID = row.Row.orjinalLevelID,
            lockedSeatCount = row.Design.seatData.Count(seat => seat.isLocked),
            totalSeatCount = Line(row.Design).Count(),
        })],
    };

    /// <summary>The designs with a seat of some kind, in the order of the table.</summary>
    public object With(Predicate<SeatData> kind) => new LevelIdList
    {
        levelIDs = [.. Rows.Where(row => row.Design.seatData.Exists(kind)).Select(row => row.Row.orjinalLevelID).Distinct()],
    };

    /// <summary>How many passengers of a colour there are in every level.</summary>
    public object Passengers(SeatColorEnum color) => new LevelBlueCounts
    {
        bluePassangers = [.. Rows.Select(row => new LevelBluePassanger
        {
            levelID = row.Row.orjinalLevelID, count = Line(row.Design).Count(passenger => passenger.customerSiralistesi == (int)color),
        })],
    };

    /// <summary>Lets the table that is played in a circle go on with late levels of the ordinary one.</summary>
    public void ExtendLoop()
    {
        const int first = 950, count = 50;
        var file = Path.Combine(shelf.Content, "tables", "TimeDataLoop.json");
        var rows = Shelf.Read<TimerDataLoop>(file).timerDataList;
        if (table.Count < first + count)
            throw new ArgumentException($"The ordinary table has {table.Count} levels, and {first + count} are needed.");
        if (rows.Exists(row => row.level == first))
            throw new ArgumentException("They are in the table already.");
        LoopTable.Write(file, rows.Concat(table.Skip(first).Take(count).Select((row, i) => new LoopTime
        {
            level = first + i, orjinalLevelID = [row.orjinalLevelID], _time = [row._time],
        })));
    }

    static IEnumerable<CustomerF> Line(LevelDesign design) =>
        design.customerSiralistesi.Concat(design.secondDoor ? design.customerSiralistesi2 : []);

    sealed class LevelDataSeatDataJson
    {
        public List<LevelDataSeatData> levelDataSeatDatas = [];
    }

    sealed class LevelDataSeatData
    {
        public int levelNumber, levelID, lockedSeatCount, totalSeatCount;
    }

    sealed class LevelIdList
    {
        public List<int> levelIDs = [];
    }

    sealed class LevelBlueCounts
    {
        public List<LevelBluePassanger> bluePassangers = [];
    }

    sealed class LevelBluePassanger
    {
        public int levelID, count;
    }
}
