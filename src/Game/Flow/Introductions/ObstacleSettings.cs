namespace CoachHop.Game.Flow;

public sealed class ObstacleSettings
{
    public ObstacleTypeData lockedSeat = new() { startLevel = 100, originalID = 807 };
    public ObstacleTypeData rocketSeat = new() { startLevel = 1251, originalID = 1672 };
    public ObstacleTypeData zipperSeat = new() { startLevel = 1351, originalID = 1748 };
    public ObstacleTypeData seatHatch = new() { startLevel = 1451, originalID = 1876 };
    public ObstacleTypeData coloredTile = new() { startLevel = 1551, originalID = 1989 };
    public ObstacleTypeData vipSeat = new() { startLevel = 1651, originalID = 2150 };
    public ObstacleTypeData iceSeat = new() { startLevel = 1751, originalID = 2299 };
    public ObstacleTypeData tripleSeat = new() { startLevel = 1851, originalID = 2397 };
    public ObstacleTypeData greySeat = new() { startLevel = 7, originalID = 1011 };
    public ObstacleTypeData coveredPassenger = new() { startLevel = 10, originalID = 4 };
}

/// <summary>
/// When to introduce a new kind of seat, floor or passenger: in the level design `originalID`, and not before the player's level
/// `startLevel`.
/// </summary>
public sealed class ObstacleTypeData
{
    public int startLevel;
    public int originalID;
}
