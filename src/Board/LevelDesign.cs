namespace CoachHop.Game.Board;

/// <summary>
/// Everything that is fixed about one level. Field names are the keys of the level files, in their order; a missing key keeps the
/// default given here. Nothing in a design changes while it is played.
/// </summary>
public sealed class LevelDesign
{
    public int ID;

    /// <summary>Level time in seconds, used only by designs of the fallback list.</summary>
    public int moveCount;

    /// <summary>Which vehicle the level is played in: an index into the vehicle list.</summary>
    public int seatPanelNumber;

    public bool secondDoor;

    /// <summary>The line at door 1, front passenger first.</summary>
    public List<CustomerF> customerSiralistesi = [];

    /// <summary>The line at door 2; read only with <see cref="secondDoor"/>.</summary>
    public List<CustomerF> customerSiralistesi2 = [];

    public List<SeatData> seatData = [];
    public List<ObstacleList> obstacleList = [];
    public List<SeatAreaSettings> seatAreaSettings = [];
    public List<HoleObstacleData> holeObstacles = [];
    public List<ColoredGridData> coloredGridDatas = [];

    /// <summary>Cells that stay blocked though nothing fills them. Those under a hatch are free once it has opened.</summary>
    public IEnumerable<int> BlockedCells => seatAreaSettings.Where(cell => cell.isBlocked).Select(cell => cell.seatAreaNumber)
        .Except(obstacleList.Select(obstacle => obstacle.seatAreaNumber))
        .Except(holeObstacles.SelectMany(hole => hole.affectedSeatAreaNumbers));

    /// <summary>Cells whose seat shows only its left armrest, only its right one, or its base.</summary>
    public List<int> seatLeftArmList = [], seatRightArmList = [], seatAltList = [];
}

/// <summary>One waiting passenger.</summary>
public sealed class CustomerF
{
    /// <summary>Colour numbers of the two passengers that have a seat kind of their own instead of a colour.</summary>
    public const int Driver = 500, Elderly = 501;

    /// <summary>The <see cref="id"/> of a passenger whose colour stays covered until it heads the line.</summary>
    public const int Covered = 3;

    /// <summary>Colour 0..6, <see cref="Driver"/> or <see cref="Elderly"/>.</summary>
    public int customerSiralistesi;

    public int id;

    /// <summary>Nobody sees his colour until he heads the line.</summary>
    public bool IsCovered => id == Covered && customerSiralistesi < Driver;
}

/// <summary>One seat. At most one of the shape flags is set; without any it is a single seat.</summary>
public sealed class SeatData
{
    /// <summary>The anchor cell; the others follow from shape and facing.</summary>
    public int seatNumber;

    /// <summary>Grey: cannot be moved until the brush has painted it.</summary>
    public bool staticSeat;

    public bool fourSeater;
    public bool doubleSeat;
    public bool isLocked;
    public int colorNumber;

    /// <summary>Facing 0..3, in quarter turns.</summary>
    public int turnNumber;

    /// <summary>Zipper seat: becomes two singles once both places are taken.</summary>
    public bool split;

    /// <summary>Rocket seat: flies off when full.</summary>
    public bool vanish;

    public bool transparentSeat;
    public bool firstClass;

    /// <summary>How many passengers must sit down anywhere before the ice breaks; none or less means no ice.</summary>
    public int iceCount;

    public bool tripleSeat;
}

/// <summary>A block that fills one cell for the whole level.</summary>
public sealed class ObstacleList
{
    public int seatAreaNumber;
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

/// <summary>What a hatch waits for.</summary>
public sealed class BlockSettings
{
    public int id;
    public int gridIndex;

    /// <summary>Seven entries in colour order.</summary>
    public List<ColorCount> colorCounts = [];
}

public sealed class ColorCount
{
    public int colorIndex;
    public int count;
}

/// <summary>A coloured floor tile; its colour is the passenger colour plus one.</summary>
public sealed class ColoredGridData
{
    public int colorIndex;
    public int seatNumber;
}
