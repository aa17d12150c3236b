namespace CoachHop.Board;

/// <summary>
/// The colours of passengers and seats. Level files contain only the numbers 0 to 6, and <see cref="CustomerF.Driver"/> and
/// <see cref="CustomerF.Elderly"/> in place of a colour.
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
