using CoachHop.Game.Board;

namespace CoachHop.Levels;

/// <summary>One drop: the seat whose anchor is on one cell is dragged until its anchor is on another.</summary>
public readonly record struct Move(int From, int To)
{
    public static Move Parse(string text) =>
        text.Split('>') is [var from, var to] && int.TryParse(from, out var start) && int.TryParse(to, out var end)
            ? new(start, end) : throw new FormatException($"\"{text}\" is no drop.");

    public override string ToString() => $"{From}>{To}";

    /// <summary>
    /// Makes the drop and waits until all passengers who can reach a place have sat down. If a player couldn't make this drop, does nothing
    /// and returns false.
    /// </summary>
    public bool Play(BoardState board)
    {
        var seat = board.SeatAt(From);
        if (seat < 0 || board.Seat(seat).Cell != From || !board.Seat(seat).CanBePickedUp || (board.Reach(seat) & Vehicle.Bit(To)) == 0)
            return false;
        board.Move(seat, To);
        board.Settle();
        return true;
    }
}
