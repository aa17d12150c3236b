using CoachHop.Board;

namespace CoachHop.Levels;

/// <summary>
/// One move: the player drags a seat from one cell to another. A seat that covers several cells counts as being on its anchor cell.
/// </summary>
public readonly record struct Move(int From, int To)
{
    public static Move Parse(string text) =>
        text.Split('>') is [var from, var to] && int.TryParse(from, out var start) && int.TryParse(to, out var end)
            ? new(start, end) : throw new FormatException($"\"{text}\" is no drop.");

    public override string ToString() => $"{From}>{To}";

    /// <summary>
    /// Makes the move. Then passengers sit down until nobody else can reach a place. If a player couldn't make this move, does nothing and
    /// returns false.
    /// </summary>
    public bool Play(BoardState board)
    {
        var seat = board.SeatAt(From);
        if (seat < 0 || board.Seat(seat).AnchorCell != From || !board.Seat(seat).CanBePickedUp
            || (board.FindReachableCells(seat) & Vehicle.Bit(To)) == 0)
            return false;
        board.Move(seat, To);
        board.Settle();
        return true;
    }
}
