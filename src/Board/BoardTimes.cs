namespace CoachHop.Board;

/// <summary>
/// How long things on the board take, in seconds unless a comment says otherwise. The rules and the animations both read these values, so
/// that neither runs ahead of the other.
/// </summary>
public sealed record BoardTimes
{
    public static readonly BoardTimes Default = new();

    /// <summary>Seconds in which a line moves up by one passenger.</summary>
    public double MoveUp { get; init; } = 0.2;

    /// <summary>Walking speed in world units a second.</summary>
    public double WalkSpeed { get; init; } = 8;

    /// <summary>
    /// Determines how long a walk over three or more cells takes if <see cref="HasFixedWalkTime"/> is true: about this number divided by
    /// 75, in seconds.
    /// </summary>
    public double WalkTimeFactor { get; init; } = 50;

    /// <summary>Whether all walks over three or more cells take about the same time, however long they are.</summary>
    public bool HasFixedWalkTime { get; init; }

    /// <summary>Distance from the first passenger in a line to the middle of the cell inside the door.</summary>
    public double DoorDistance { get; init; } = 2;

    /// <summary>Length of the last part of the way to a seat, which passengers jump instead of walking.</summary>
    public double JumpReach { get; init; } = 1;

    /// <summary>Seconds from the end of a walk until the passenger jumps onto the seat.</summary>
    public double SitJump { get; init; } = 0.03;

    /// <summary>Seconds from the end of a walk until a rocket seat that is now full flies off.</summary>
    public double SitLaunch { get; init; } = 0.37;

    /// <summary>Seconds from the end of a walk until the passenger has landed on the seat.</summary>
    public double SitLand { get; init; } = 0.43;

    /// <summary>
    /// Seconds from a passenger's arrival at a seat until this passenger counts for the hatches and iced seats that wait for a number of
    /// passengers. After the jump booster, the passenger counts for iced seats immediately.
    /// </summary>
    public double CountDelay { get; init; } = 0.5;

    /// <summary>Seconds that the jump booster takes to throw a passenger onto a seat.</summary>
    public double BoosterJump { get; init; } = 0.5;

    /// <summary>Seconds that a hatch waits before its lid begins to open. Its counters disappear meanwhile.</summary>
    public double HatchWait { get; init; } = 0.87;

    /// <summary>Seconds that the lid of a hatch takes to open, together with <see cref="SeatsWait"/>.</summary>
    public double HatchOpen { get; init; } = 0.2;
    public double SeatsWait { get; init; } = 0.1;

    /// <summary>Seconds from the moment when one seat under a hatch begins to rise until the next one does.</summary>
    public double SeatStagger { get; init; } = 0.15;
    public double SeatRise { get; init; } = 0.7;

    /// <summary>Seconds that the floor takes to close under the seats that rise from a hatch.</summary>
    public double FloorClose { get; init; } = 0.3;
    public double SeatSettle { get; init; } = 0.45;
    public double HatchRelease { get; init; } = 0.1;

    /// <summary>Seconds from the launch of a rocket seat until its cells are free.</summary>
    public double LaunchClear { get; init; } = 0.1;

    /// <summary>Seconds from the landing of the rocket booster's rocket until a seat that is already full flies off.</summary>
    public double RocketSettle { get; init; } = 0.175;

    /// <summary>Seconds from the landing of a zipper seat's second passenger until the zipper begins to open.</summary>
    public double ZipperStart { get; init; } = 0.2;

    /// <summary>Seconds from the landing of a zipper seat's second passenger until the seat comes apart.</summary>
    public double ZipperSplit { get; init; } = 0.8;

    public double BrushSweep { get; init; } = 1.25;
    public double ExpanderOpen { get; init; } = 0.7;

    /// <summary>Seconds that the first passenger in line takes to walk over this many cells, up to the jump onto the seat.</summary>
    public double WalkSeconds(int cells)
    {
        var speed = HasFixedWalkTime && cells > 2 ? cells / WalkTimeFactor * 90 : WalkSpeed;
        return (DoorDistance + (cells - 1) * Vehicle.Pitch - JumpReach) / speed;
    }

    /// <summary>Seconds that a hatch takes to open and free its cells, if this many of them are covered by seats.</summary>
    public double HatchOpeningSeconds(int seats)
    {
        var untilSeatsAreUp = seats * SeatStagger + SeatRise;
        var untilFloorIsClosed = (seats + 1) * SeatStagger + FloorClose;
        return HatchWait + HatchOpen + SeatsWait + Math.Max(untilSeatsAreUp, untilFloorIsClosed) + SeatSettle + HatchRelease;
    }
}
