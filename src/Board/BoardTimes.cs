namespace CoachHop.Game.Board;

/// <summary>
/// How long everything on the board takes, in seconds. Rules and pictures both read this table, so that what is shown and what is
/// true never drift apart.
/// </summary>
public sealed record BoardTimes
{
    public static readonly BoardTimes Default = new();

    /// <summary>A line moves up by one.</summary>
    public double MoveUp { get; init; } = 0.2;

    /// <summary>Walking speed in units a second.</summary>
    public double WalkSpeed { get; init; } = 8;

    /// <summary>With <see cref="EvenWalks"/> every way of three cells or more takes about the same time, set by this number.</summary>
    public double WalkTime { get; init; } = 50;
    public bool EvenWalks { get; init; }

    /// <summary>From the head of a line to the middle of the cell inside its door.</summary>
    public double DoorStep { get; init; } = 2;

    /// <summary>The last stretch to the seat is not walked but jumped.</summary>
    public double JumpReach { get; init; } = 1;

    /// <summary>From the arrival at the seat: the jump begins, a rocket starts, the passenger has landed.</summary>
    public double SitJump { get; init; } = 0.03;
    public double SitLaunch { get; init; } = 0.37;
    public double SitLand { get; init; } = 0.43;

    /// <summary>Ice and holes notice a new sitter this long after the arrival.</summary>
    public double Notice { get; init; } = 0.5;

    /// <summary>The jump booster throws the head of a line onto a seat.</summary>
    public double BoosterJump { get; init; } = 0.5;

    /// <summary>A hole opens: counters vanish, the hatch opens, seats rise one after another and settle.</summary>
    public double HatchWait { get; init; } = 0.87;
    public double HatchOpen { get; init; } = 0.2;
    public double SeatsWait { get; init; } = 0.1;
    public double SeatStagger { get; init; } = 0.15;
    public double SeatRise { get; init; } = 0.7;
    public double BarsDrop { get; init; } = 0.3;
    public double SeatSettle { get; init; } = 0.45;
    public double HoleRelease { get; init; } = 0.1;

    /// <summary>A rocket seat's cells are free this long after its launch.</summary>
    public double LaunchClear { get; init; } = 0.1;

    /// <summary>The rocket booster's rocket settles on a seat before that can start.</summary>
    public double RocketSettle { get; init; } = 0.175;

    /// <summary>From the second sitter of a zipper seat: the zipper starts, the seat comes apart.</summary>
    public double ZipperStart { get; init; } = 0.2;
    public double ZipperSplit { get; init; } = 0.8;

    public double BrushSweep { get; init; } = 1.25;
    public double ExpanderOpen { get; init; } = 0.7;

    /// <summary>From the head of the line to the jump onto the seat, over a path of so many cells.</summary>
    public double Walk(int cells)
    {
        var speed = EvenWalks && cells > 2 ? cells / WalkTime * 90 : WalkSpeed;
        return (DoorStep + (cells - 1) * Vehicle.Pitch - JumpReach) / speed;
    }

    /// <summary>From the last count of a hole until its cells are free.</summary>
    public double HoleOpening(int seats) =>
        HatchWait + HatchOpen + SeatsWait + Math.Max(seats * SeatStagger + SeatRise, (seats + 1) * SeatStagger + BarsDrop)
        + SeatSettle + HoleRelease;
}
