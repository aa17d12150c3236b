namespace CoachHop.Game.Board;

/// <summary>The passenger colours. Level files hold 0 to 6 only; the driver and the elderly have numbers of their own.</summary>
public enum SeatColorEnum
{
    NONE = -1,
    Blue,
    Green,
    Yellow,
    Red,
    Pink,
    Purple,
    Orange,
    Transparent = 1000,
}
