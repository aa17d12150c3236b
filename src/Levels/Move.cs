using CoachHop.Game.Board;

namespace CoachHop.Levels;

/// <summary>One drop: the seat that is anchored on one cell is dragged until its anchor stands on another.</summary>
public readonly record struct Move(int From, int To)
{
    public static Move Parse(string text) =>
        text.Split('>') is [var from, var to] && int.TryParse(from, out var start) && int.TryParse(to, out var end)
            ? new(start, end) : throw new FormatException($"\"{text}\" is no drop.");

    public override string ToString() => $"{From}>{To}";

    /// <summary>Makes the drop and waits until everybody sits who can. Does nothing and returns false where a finger could not do it.</summary>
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
