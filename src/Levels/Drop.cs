using System.Numerics;
using CoachHop.Board;

namespace CoachHop.Levels;

/// <summary>A move that is possible on a certain board, with the number that its seat has on that board.</summary>
public readonly record struct Drop(int Seat, Move Move)
{
    /// <summary>Lists all moves that a player could make on the board now.</summary>
    public static void Find(BoardState board, List<Drop> drops)
    {
        drops.Clear();
        for (var seat = 0; seat < board.SeatCount; seat++)
        {
            ref readonly var piece = ref board.Seat(seat);
            if (!piece.CanBePickedUp)
                continue;
            for (var anchors = board.FindReachableCells(seat) & ~Vehicle.Bit(piece.AnchorCell); anchors != 0; anchors &= anchors - 1)
                drops.Add(new(seat, new(piece.AnchorCell, BitOperations.TrailingZeroCount(anchors))));
        }
    }

    /// <summary>
    /// Copies the first board to the second and makes the move there. Then passengers sit down until nobody else can reach a place.
    /// </summary>
    public void Play(BoardState from, BoardState onto)
    {
        onto.CopyFrom(from);
        onto.Move(Seat, Move.To);
        onto.Settle();
    }
}
