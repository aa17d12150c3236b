namespace CoachHop.Game.Board;

/// <summary>
/// The colours of passengers and seats. Level files use 0 to 6, besides <see cref="CustomerF.Driver"/> and <see cref="CustomerF.Elderly"/>.
/// </summary>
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
