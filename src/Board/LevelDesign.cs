namespace CoachHop.Board;

/// <summary>
/// The design of one level, or of one vehicle in a level with several. Field names are the keys of the level files, in the same order. A
/// missing key keeps the default given here. Nothing in a design changes while it is played.
/// </summary>
public sealed class LevelDesign
{
    public int ID;

    /// <summary>Time limit in seconds. Only backup designs use it; other levels have theirs in the level tables.</summary>
    public int moveCount;

    /// <summary>Which vehicle the level is played in: an index into the vehicle list.</summary>
    public int seatPanelNumber;

    public bool secondDoor;

    /// <summary>The passengers who wait at door 1, beginning with the first in line.</summary>
    public List<CustomerF> customerSiralistesi = [];

    /// <summary>The passengers who wait at door 2, if <see cref="secondDoor"/> is true.</summary>
    public List<CustomerF> customerSiralistesi2 = [];

    public List<SeatData> seatData = [];
    public List<ObstacleList> obstacleList = [];
    public List<SeatAreaSettings> seatAreaSettings = [];
    public List<HoleObstacleData> holeObstacles = [];
    public List<ColoredGridData> coloredGridDatas = [];

    /// <summary>
    /// Cells that are blocked for the whole level although no obstacle fills them. Cells under a hatch aren't among them, as opening it
    /// frees them.
    /// </summary>
    public IEnumerable<int> BlockedCells => seatAreaSettings.Where(cell => cell.isBlocked).Select(cell => cell.seatAreaNumber)
        .Except(obstacleList.Select(obstacle => obstacle.seatAreaNumber))
        .Except(holeObstacles.SelectMany(hole => hole.affectedSeatAreaNumbers));

    /// <summary>Cells whose seat has an armrest on the passenger's left.</summary>
    public List<int> seatLeftArmList = [];

    /// <summary>Cells whose seat has an armrest on the passenger's right.</summary>
    public List<int> seatRightArmList = [];

    /// <summary>Cells whose seat has a base under it.</summary>
    public List<int> seatAltList = [];

    /// <summary>
    /// Returns a copy whose seats and lines can be changed without changing this design. The two share all other lists, and the passengers.
    /// </summary>
    public LevelDesign Copy()
    {
        var copy = (LevelDesign)MemberwiseClone();
        copy.customerSiralistesi = [.. customerSiralistesi];
        copy.customerSiralistesi2 = [.. customerSiralistesi2];
        copy.seatData = seatData.ConvertAll(seat => seat.Copy());
        return copy;
    }
}

/// <summary>One waiting passenger.</summary>
public sealed class CustomerF
{
    /// <summary>Numbers that stand in place of a colour for the driver and for elderly passengers, who have seats of their own.</summary>
    public const int Driver = 500, Elderly = 501;

    /// <summary>The <see cref="id"/> of a passenger whose colour is hidden until the passenger is first in line.</summary>
    public const int Covered = 3;

    /// <summary>The passenger's colour from 0 to 6, <see cref="Driver"/> or <see cref="Elderly"/>.</summary>
    public int customerSiralistesi;

    public int id;

    /// <summary>Whether the passenger's colour is hidden until the passenger is first in line.</summary>
    public bool IsCovered => id == Covered && customerSiralistesi < Driver;
}

/// <summary>One seat. At most one of the shape flags is set; without any it is a single seat.</summary>
public sealed class SeatData
{
    /// <summary>
    /// The cell of the seat's anchor. The seat's other cells follow from its shape and from the direction in which it faces.
    /// </summary>
    public int seatNumber;

    /// <summary>Whether the seat is grey, and can't be moved until the brush booster has painted it.</summary>
    public bool staticSeat;

    public bool fourSeater;
    public bool doubleSeat;
    public bool isLocked;
    public int colorNumber;

    /// <summary>The direction in which the seat faces: 0 is to the front, and each further number is a quarter turn clockwise.</summary>
    public int turnNumber;

    /// <summary>Whether this is a zipper seat, which becomes two singles once two passengers sit on it.</summary>
    public bool split;

    /// <summary>Whether this is a rocket seat, which flies off when it's full.</summary>
    public bool vanish;

    public bool transparentSeat;
    public bool firstClass;

    /// <summary>Number of passengers who must sit down, on any seat, before the ice on this one breaks. 0 or less means no ice.</summary>
    public int iceCount;

    public bool tripleSeat;

    public SeatData Copy() => (SeatData)MemberwiseClone();
}

/// <summary>A block that fills one cell for the whole level.</summary>
public sealed class ObstacleList
{
    public int seatAreaNumber;

    /// <summary>The kind of luggage that is shown there, counted from 0.</summary>
    public int obstackleNumber;
}

public sealed class SeatAreaSettings
{
    public int seatAreaNumber;
    public bool isBlocked;
    public int id = -1;
}

/// <summary>A closed hatch over a block of cells.</summary>
public sealed class HoleObstacleData
{
    public List<int> affectedSeatAreaNumbers = [];
    public BlockSettings blockSettings = new();
    public int xSize;
    public int ySize;
}

/// <summary>The passengers that a hatch waits for.</summary>
public sealed class BlockSettings
{
    public int id;
    public int gridIndex;

    /// <summary>How many passengers of each colour the hatch waits for: seven entries in the order of the colours.</summary>
    public List<ColorCount> colorCounts = [];
}

public sealed class ColorCount
{
    public int colorIndex;
    public int count;
}

/// <summary>A coloured floor tile. Its <see cref="colorIndex"/> is the number of the passengers' colour plus one.</summary>
public sealed class ColoredGridData
{
    public int colorIndex;
    public int seatNumber;
}
