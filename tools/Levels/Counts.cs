using System.Numerics;
using CoachHop.Board;

namespace CoachHop.Levels;

/// <summary>Counts seats and passengers in the levels of the ordinary level table, for designers.</summary>
sealed class Counts(LevelLibrary library)
{
    /// <summary>
    /// Number of levels at the beginning that are left out when the special vehicles are counted. After these levels, everything has been
    /// introduced, and the special vehicles are as full as they get.
    /// </summary>
    const int SkippedLevelCount = 200;

    /// <summary>Numbers of the special vehicles that are counted here. The game has some other special vehicles, too.</summary>
    static readonly int[] specialVehicles = [5, 6, 7, 8, 9, 10, 12];

    readonly List<TimerData> table =
        LevelLibrary.Read<TimerDatas>(Path.Combine(library.ContentFolder, "tables", "TimeData.json")).timerDataList;

    IEnumerable<(TimerData Row, LevelDesign Design)> Rows
    {
        get
        {
            if (table.Find(row => !library.Levels.ContainsKey(row.orjinalLevelID)) is { } missing)
                throw new ArgumentException($"Level {missing.level} names the design {missing.orjinalLevelID}, which isn't there.");
            return table.Select(row => (row, library.Levels[row.orjinalLevelID].Design));
        }
    }

    /// <summary>Prints how full each special vehicle is: its cells without a passenger, its seats and its double seats.</summary>
    public void PrintVehicles()
    {
        Console.WriteLine("vehicle        levels  cells  empty cells  a level  seats  double seats");
        var levels = Rows.Skip(SkippedLevelCount).ToLookup(row => row.Design.seatPanelNumber, row => row.Design);
        foreach (var number in specialVehicles)
        {
            var vehicle = library.Vehicles[number];
            var cells = BitOperations.PopCount(vehicle.Floor & ~(vehicle.ClosedCells | vehicle.ExpanderCells));
            var designs = levels[number].ToList();
            var empty = designs.Sum(design => cells - Line(design).Count());
            var mean = designs.Count == 0 ? 0 : (float)empty / designs.Count;
            var seats = designs.SelectMany(design => design.seatData).ToList();
            Console.WriteLine($"{vehicle.Kind,-14} {designs.Count,6} {cells,6} {empty,12} {mean,8:0.0} {seats.Count,6}"
                + $" {seats.Count(seat => seat.doubleSeat),13}");
        }
    }

    /// <summary>The numbers of locked seats and of passengers in each level.</summary>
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

    /// <summary>IDs of the designs that have a certain kind of seat, in the order of the table.</summary>
    public object DesignsWith(Predicate<SeatData> kind) => new LevelIdList
    {
        levelIDs = [.. Rows.Where(row => row.Design.seatData.Exists(kind)).Select(row => row.Row.orjinalLevelID).Distinct()],
    };

    /// <summary>The number of passengers of one colour in each level.</summary>
    public object Passengers(SeatColorEnum color) => new LevelBlueCounts
    {
        bluePassangers = [.. Rows.Select(row => new LevelBluePassanger
        {
            levelID = row.Row.orjinalLevelID, count = Line(row.Design).Count(passenger => passenger.customerSiralistesi == (int)color),
        })],
    };

    /// <summary>
    /// Adds late levels of the ordinary level table to the loop table. Players who have finished the ordinary table play the levels of the
    /// loop table again and again.
    /// </summary>
    public void ExtendLoop()
    {
        const int first = 950, count = 50;
        var file = Path.Combine(library.ContentFolder, "tables", "TimeDataLoop.json");
        var rows = LevelLibrary.Read<TimerDataLoop>(file).timerDataList;
        if (table.Count < first + count)
            throw new ArgumentException($"The ordinary table has {table.Count} levels, and {first + count} are needed.");
        if (rows.Exists(row => row.level == first))
            throw new ArgumentException("They are in the table already.");
        var added = table.Skip(first).Take(count).Select((row, i) => new LoopTime
        {
            level = first + i, orjinalLevelID = [row.orjinalLevelID], _time = [row._time],
        });
        LoopTable.Write(file, rows.Concat(added));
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
